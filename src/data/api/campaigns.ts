import type {
  CampaignEvaluation,
  CampaignListQuery,
  CampaignRecord,
  CampaignState,
  DecimalString,
  EvaluateCampaignsRequest,
  UpsertCampaignRequest,
} from '@/domain';
import { apiClient } from '../http/api-client';
import { apiPath } from '../http/api-path';
import { allOf, createQueries, entryOf, type ListFilters } from '../queries/queries';
import { createWrites } from '../queries/writes';

export type Campaign = CampaignRecord & {
  /** The names of the scope's products, categories or brands, in the order of their ids. */
  scopeNames: string[];
  /** What the campaign has taken off so far. */
  totalDiscount: DecimalString;
  state: CampaignState;
};

const queries = createQueries('inv:campaigns:');
const { post, put, patch, remove } = createWrites('inv:campaigns:');
const list = (query: ListFilters<CampaignListQuery>) => queries.list<Campaign>('campaigns', { query });

export const campaigns = {
  list,
  /** The service tells of no campaign by itself, so this looks through the list. */
  get: (id: string) => entryOf(allOf(list({ state: 'ALL', pageSize: 200 })), id),
  create: (body: UpsertCampaignRequest) => post('campaigns', body),
  update: (id: string, body: UpsertCampaignRequest) => put(apiPath`campaigns/${id}`, body),
  setActive: (id: string, isActive: boolean) =>
    patch<Campaign>(apiPath`campaigns/${id}/active`, { isActive }),
  remove: (id: string) => remove(apiPath`campaigns/${id}`),
  evaluate: (cart: EvaluateCampaignsRequest) =>
    apiClient.post<CampaignEvaluation>('campaigns/evaluate', cart, { readOnly: true }),
};
