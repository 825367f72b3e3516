import type {
  CampaignEvaluation,
  CampaignListQuery,
  CampaignRecord,
  CampaignState,
  DecimalString,
  EvaluateCampaignsRequest,
  UpsertCampaignRequest,
} from '@/domain';
import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import { createQueries, type ListFilters } from '../../queries/queries';

export type Campaign = CampaignRecord & {
  /** The names of the scope's products, categories or brands, in the order of their ids. */
  scopeNames: string[];
  /** What the campaign has taken off so far. */
  totalDiscount: DecimalString;
  state: CampaignState;
};

const { list } = createQueries('inv:campaigns:');

export const campaigns = {
  list: (query: ListFilters<CampaignListQuery>) => list<Campaign>('campaigns', { query }),
  create: (body: UpsertCampaignRequest) => apiClient.post('campaigns', body),
  update: (id: string, body: UpsertCampaignRequest) => apiClient.put(apiPath`campaigns/${id}`, body),
  setActive: (id: string, isActive: boolean) =>
    apiClient.patch<Campaign>(apiPath`campaigns/${id}/active`, { isActive }),
  remove: (id: string) => apiClient.delete(apiPath`campaigns/${id}`),
  evaluate: (cart: EvaluateCampaignsRequest) =>
    apiClient.post<CampaignEvaluation>('campaigns/evaluate', cart, { readOnly: true }),
};
