import { apiClient, apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  BusinessSearchRequest,
  CreateCrmActivityRequest,
  CreateCrmOpportunityRequest,
  CrmActivityListQuery,
  CrmActivityType,
  CrmOpportunityListQuery,
  CrmStage,
  DecimalString,
  ImportBusinessRequest,
  MoveCrmOpportunityRequest,
} from '@/domain';

export type CrmScope = 'mine' | 'all';

export type CrmSummary = {
  openAmount: DecimalString;
  /** What the open opportunities come to by their chances. */
  weightedAmount: DecimalString;
  wonThisMonth: { amount: DecimalString };
  /** In percent; missing while none has been won or lost. */
  winRate?: number;
  currency?: string;
};

export type CrmOpportunityRow = {
  id: string;
  title: string;
  amount: DecimalString;
  currency: string;
  customerName: string;
  stage: CrmStage;
  /** In percent. */
  probability: number;
  owner: { name: string };
};

export type CrmActivity = {
  id: string;
  type: CrmActivityType;
  subject: string;
  notes?: string;
  activityAt: string;
  createdBy: { name: string };
};

/** An activity in the log of all, with what it belongs to. */
export type CrmActivityRow = CrmActivity & {
  opportunity?: { id: string; title: string };
  currentAccount?: { id: string; name: string };
};

export type CrmOpportunity = CrmOpportunityRow & {
  /** Absent for a prospect. */
  currentAccount?: { id: string };
  expectedCloseDate?: string;
  contactName?: string;
  phone?: string;
  email?: string;
  lostReason?: string;
  /** Whether this user may move it. */
  canEdit: boolean;
  activities: CrmActivity[];
};

export type BusinessSearchResult = {
  /** The id of the place at the maps provider. */
  placeId: string;
  name: string;
  rating?: number;
  ratingCount?: number;
  category?: string;
  address?: string;
  phone?: string;
  website?: string;
  mapsUrl?: string;
  existingCurrentAccountId?: string;
};

export type BusinessSearchPage = { results: BusinessSearchResult[]; nextPageToken?: string };

export type BusinessImportResult = {
  currentAccountId: string;
  /** False when the place had an account already. */
  created: boolean;
  opportunityId?: string;
};

const { get, list } = createQueries('crm:');
const { post, patch } = createWrites('crm:', 'finance:goals:', 'finance:accounts:timeline:');

/** Opportunities, what was agreed on the way, and businesses that may become customers. */
export const crmApi = {
  summary: (scope: CrmScope) => get<CrmSummary>('crm/summary', { query: { scope } }),
  list: (query: ListFilters<CrmOpportunityListQuery>) =>
    list<CrmOpportunityRow>('crm/opportunities', { query: { pageSize: 30, ...query } }),
  detail: (id: string) => get<CrmOpportunity>(apiPath`crm/opportunities/${id}`),
  create: (body: CreateCrmOpportunityRequest) => post<{ id: string }>('crm/opportunities', body),
  move: (id: string, body: MoveCrmOpportunityRequest) => patch(apiPath`crm/opportunities/${id}/move`, body),
  logActivity: (body: CreateCrmActivityRequest) => post('crm/activities', body),
  activities: ({ type, mine }: Pick<CrmActivityListQuery, 'type' | 'mine'>) =>
    list<CrmActivityRow>('crm/activities', {
      // Any text would count as true, "false" as well.
      query: { pageSize: 30, type, mine: mine ? 'true' : undefined },
    }),
  searchBusinesses: (body: BusinessSearchRequest) =>
    apiClient.post<BusinessSearchPage>('business-search', body, { readOnly: true }),
  importBusiness: (
    { placeId, name, address, phone, website }: BusinessSearchResult,
    createOpportunity: boolean,
  ) => {
    const body: ImportBusinessRequest = { placeId, name, address, phone, website, createOpportunity };
    return post<BusinessImportResult>('business-search/import', body, { changes: ['finance:accounts:'] });
  },
};
