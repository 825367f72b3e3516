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
import { ApiRequestError } from '../../http/errors';
import { createQueries, type ListFilters, type Query } from '../../queries/queries';

export type Campaign = CampaignRecord & {
  /** The names of the scope's products, categories or brands, in the order of their ids. */
  scopeNames: string[];
  /** What the campaign has taken off so far. */
  totalDiscount: DecimalString;
  state: CampaignState;
};

const queries = createQueries('inv:campaigns:');
const list = (query: ListFilters<CampaignListQuery>) => queries.list<Campaign>('campaigns', { query });

export const campaigns = {
  list,
  /** The service tells of no campaign by itself, so this looks through the list. */
  get: (id: string): Query<Campaign> => ({
    key: `inv:campaigns:${id}`,
    async fetch(options) {
      const all = list({ state: 'ALL', pageSize: 200 });
      for (let page = 1, last = 1; page <= last; page += 1) {
        const { items, meta } = await all.fetchPage(page, options);
        const campaign = items.find((item) => item.id === id);
        if (campaign) return campaign;
        last = meta.totalPages;
      }
      throw new ApiRequestError('Bu kayıt artık yok.', 404, 'NOT_FOUND');
    },
  }),
  create: (body: UpsertCampaignRequest) => apiClient.post('campaigns', body),
  update: (id: string, body: UpsertCampaignRequest) => apiClient.put(apiPath`campaigns/${id}`, body),
  setActive: (id: string, isActive: boolean) =>
    apiClient.patch<Campaign>(apiPath`campaigns/${id}/active`, { isActive }),
  remove: (id: string) => apiClient.delete(apiPath`campaigns/${id}`),
  evaluate: (cart: EvaluateCampaignsRequest) =>
    apiClient.post<CampaignEvaluation>('campaigns/evaluate', cart, { readOnly: true }),
};
