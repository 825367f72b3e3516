/*
 * Gathers the routes on roles, access policy and API keys into one area, together with the
 * collections they work on and a route that pages through the audit log. The routes reach those
 * collections through the records in their context, so the field names in the class below are what
 * the handlers destructure.
 */
import { paginationQuerySchema } from '@/domain';
import type { Area } from '../area';
import { get, requireMember } from '../route';
import { Collection, Page } from '../store';
import { accessHistory } from './access.seed';
import { type ApiKey, apiKeyRoutes } from './api-keys';
import type { AuditLog } from './audit';
import { accessPolicyRoutes } from './policy';
import { roleRoutes } from './roles';
import type { CompanyRole } from './rules';

class AccessRecords {
  readonly roles = new Collection<CompanyRole>();
  readonly apiKeys = new Collection<ApiKey>();
  readonly auditLogs = new Collection<AuditLog>();
}

/** Who may do what in a company and from where, and what they have done. */
export const access: Area<AccessRecords> = {
  records: AccessRecords,
  routes: [
    ...roleRoutes,
    ...accessPolicyRoutes,
    ...apiKeyRoutes,
    get('audit-logs', requireMember('audit.view'), ({ service, records, query }) => {
      const emailOf = (userId = '') => service.users.find(userId)?.email ?? null;
      // The mapped array is new, so reversing it leaves the collection's own order alone; it must
      // happen before paging, or page one would start at the other end.
      const logs = records.auditLogs.all().map((log) => ({ ...log, userEmail: emailOf(log.createdBy) }));
      return new Page(logs.reverse(), query(paginationQuerySchema));
    }),
  ],
  history: { furniture: accessHistory },
};
