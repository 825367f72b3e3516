import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  LeadStatus,
  PlatformOrganizationListQuery,
  PlatformUserListQuery,
  UpdatePlatformOrganizationRequest,
  UpdatePlatformUserRequest,
  UserStatus,
} from '@/domain';

/** A customer: an organization that uses the service. */
export type PlatformOrganization = {
  id: string;
  name: string;
  /** Whether it is that of the operators themselves, whom nobody suspends. */
  isOperator: boolean;
  /** Set while its users are refused. */
  suspendedAt?: string;
  owners: { email: string }[];
  companyCount: number;
  userCount: number;
  createdAt: string;
};

export type PlatformUser = {
  id: string;
  name?: string;
  email: string;
  status: UserStatus;
  /** Whether it is an operator, whom nobody locks out from here. */
  isPlatformAdmin: boolean;
  organizations: { name: string }[];
  lastLoginAt?: string;
  createdAt: string;
};

export type PlatformSummary = {
  leads: { new: number };
  organizations: { total: number; newLast7Days: number; suspended: number };
  users: { active: number; disabled: number };
  recentLeads: {
    id: string;
    fullName: string;
    companyName?: string;
    email: string;
    status: LeadStatus;
  }[];
  recentOrganizations: Pick<PlatformOrganization, 'id' | 'name' | 'owners' | 'createdAt'>[];
};

const { get, list } = createQueries('operators:');
const { post, patch } = createWrites('operators:');
const request = { skipTenantHeaders: true, secret: true };

/** The back office of those who run the service. */
export const platformApi = {
  summary: () => get<PlatformSummary>('platform/summary', request),
  organizations: (query: ListFilters<PlatformOrganizationListQuery>) =>
    list<PlatformOrganization>('platform/organizations', { ...request, query: { ...query, pageSize: 30 } }),
  updateOrganization: (id: string, body: UpdatePlatformOrganizationRequest) =>
    patch(apiPath`platform/organizations/${id}`, body, request),
  users: (query: ListFilters<PlatformUserListQuery>) =>
    list<PlatformUser>('platform/users', { ...request, query: { ...query, pageSize: 30 } }),
  updateUser: (id: string, body: UpdatePlatformUserRequest) =>
    // Every list of people shows who is locked out, if the operator works in the same company.
    patch(apiPath`platform/users/${id}`, body, { ...request, changes: [''] }),
  /** Replaces the user's password by one that no later answer tells again. */
  issuePassword: (id: string) =>
    post<{ temporaryPassword: string }>(apiPath`platform/users/${id}/temporary-password`, {}, request),
};
