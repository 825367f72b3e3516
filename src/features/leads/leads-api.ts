import { apiClient, apiPath, createQueries, createWrites, type RequestOptions, setQueryData } from '@/data';
import type { LeadContactPreference, LeadListQuery, LeadStatus, LeadType, UpdateLeadRequest } from '@/domain';

/** Somebody who asked for a demo, or wrote by the form of the public site. */
export type Lead = {
  id: string;
  type: LeadType;
  status: LeadStatus;
  fullName: string;
  companyName?: string;
  email: string;
  phone?: string;
  contactPreference?: LeadContactPreference;
  industry?: string;
  employeeRange?: string;
  currentSoftware?: string;
  estimatedUserCount?: number;
  interestedModules: string[];
  message?: string;
  assignedToUserId?: string;
  internalNote?: string;
  source: string;
  consentAcceptedAt: string;
  ip?: string;
  userAgent?: string;
  createdAt: string;
  updatedAt: string;
};

export type LeadFilters = Pick<LeadListQuery, 'status' | 'type' | 'dateFrom' | 'dateTo' | 'search'>;

const { get, list } = createQueries('leads:');
const { patch } = createWrites('leads:', 'operators:');

function leadsAt(
  path: 'leads' | 'platform/leads',
  request: Pick<RequestOptions, 'skipTenantHeaders' | 'secret'> = {},
) {
  const detail = (id: string) => get<Lead>(path + apiPath`/${id}`, request);
  return {
    list: (filters: LeadFilters) => list<Lead>(path, { ...request, query: { ...filters, pageSize: 30 } }),
    detail,
    async update(id: string, changes: UpdateLeadRequest) {
      const lead = await patch<Lead>(path + apiPath`/${id}`, changes, request);
      setQueryData(detail(id), lead);
      return lead;
    },
    /** The leads that the filters let through, as a table for Excel. */
    exportCsv: (filters: LeadFilters) =>
      apiClient.getBinary(`${path}/export`, { ...request, query: { ...filters } }),
  };
}

export type LeadsApi = ReturnType<typeof leadsAt>;

/** Those who wrote to the selected company. */
export const companyLeads = leadsAt('leads');

const forOperators = { skipTenantHeaders: true, secret: true };

/** Those who wrote to anybody, for the operators of the service. */
export const platformLeads = leadsAt('platform/leads', forOperators);

type Operator = { id: string; name?: string; email: string };

/** The operators, to whom such a lead can be given. */
export const leadAssignees = () => get<Operator[]>('platform/lead-assignees', forOperators);

/** What prospective customers sign in to the demo with. */
export type DemoAccess = { url: string; email: string; password: string };

export const demoAccess = () =>
  get<DemoAccess & { configured: boolean }>('platform/demo-access', forOperators);
