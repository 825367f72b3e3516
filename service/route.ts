import { hasAnyPermission, type PermissionKey } from '@/data/session/permission-catalog';
import { AppError, type CompanyModuleKey, TENANT_HEADERS } from '@/domain';
import { auditLogOf } from './access/audit';
import { permissionsOf, requireAllowedAddress, requireApprovedDevice } from './access/rules';
import { forbidden, HeldForApproval } from './http';
import type { RequestContext } from './request';
import { withAuthor } from './store';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

export type Route = { method: Method; path: string; answer(request: RequestContext): unknown };

/** Does a write once, and as a whole or not at all. Its repetition gets the first answer again. */
function write({ service, operations, author }: RequestContext, work: () => unknown): unknown {
  const done = operations.find((operation) => service.answers.has(operation));
  let answer = service.answers.get(done ?? '');
  if (!done) {
    try {
      answer = service.atomically(() => withAuthor(author, work));
    } catch (error) {
      if (!(error instanceof HeldForApproval)) throw error;
      withAuthor(author, error.keepRequest);
      answer = error;
    }
    for (const operation of operations) service.answers.set(operation, answer);
  }
  if (answer instanceof HeldForApproval) throw answer;
  return answer;
}

/**
 * A route is its path, who may call it and what it answers. `who` refuses everybody else
 * and tells the handler about the caller; a handler refuses by throwing an `AppError`.
 */
const route =
  (method: Method) =>
  <Caller extends object>(
    path: string,
    who: (request: RequestContext) => Caller,
    handle: (context: RequestContext & Caller) => unknown,
  ): Route => ({
    method,
    path,
    answer(request) {
      const context = { ...request, ...who(request) };
      if (method === 'GET') return handle(context);
      return write(context, () => {
        const answer = handle(context);
        context.auditLogs?.create(auditLogOf(method, path));
        return answer;
      });
    },
  });

export const get = route('GET');
export const post = route('POST');
export const put = route('PUT');
export const patch = route('PATCH');
export const remove = route('DELETE');

/** Nobody in particular, so that nobody can ask for another's answer again. */
export const allowAnyone = () => ({ operations: [] });

export function requireUser({ service, header, operations }: RequestContext) {
  const token = header('Authorization')?.replace(/^Bearer /, '');
  if (!token) throw new AppError('UNAUTHORIZED', 'Lütfen giriş yapın.', 401);
  const session = service.auth.session(token);
  return {
    user: service.users.get(session.userId),
    author: session.userId,
    sessionId: session.id,
    operations: operations.map((operation) => `${session.userId} ${operation}`),
  };
}

/** The permissions of which a caller needs one; none asks for nothing but membership. */
export type Permissions = PermissionKey | readonly PermissionKey[];

/** The members of the company that the request names, if they hold one of the permissions. */
export const requireMember =
  (needed: Permissions = []) =>
  (request: RequestContext) => {
    const { service, header } = request;
    const caller = requireUser(request);
    const companyId = header(TENANT_HEADERS.COMPANY_ID);
    if (!companyId) throw new AppError('TENANT_CONTEXT_REQUIRED', 'Önce bir şirket seçin.');

    const company = service.companies.find(companyId);
    const membership = service.memberships
      .all()
      .find(({ userId, companyId }) => userId === caller.user.id && companyId === company?.id);
    if (!company || !membership || company.organizationId !== header(TENANT_HEADERS.ORGANIZATION_ID)) {
      throw new AppError('TENANT_MISMATCH', 'Bu şirkete erişiminiz yok.', 403);
    }

    const organization = service.organizations.get(company.organizationId);
    if (organization.suspendedAt) {
      throw new AppError('FORBIDDEN', 'Firmanızın erişimi askıya alındı.', 403);
    }
    requireAllowedAddress(organization, caller.user.id);
    requireApprovedDevice(service, organization, caller.user.id);

    const records = service.recordsOf(company);
    const permissions = permissionsOf(records, membership.role);
    const can = (anyOf: Permissions) => hasAnyPermission(permissions, [anyOf].flat());
    if (needed.length > 0 && !can(needed)) throw forbidden();
    return { ...caller, company, records, auditLogs: records.auditLogs, permissions, can };
  };

export type MemberContext = RequestContext & ReturnType<ReturnType<typeof requireMember>>;

/** The route for those companies alone that have the module switched on. */
export const withinModule = (module: CompanyModuleKey, { answer, ...route }: Route): Route => ({
  ...route,
  answer(request) {
    const { modules } = requireMember()(request).records.appearance;
    if (!modules[module]) throw new AppError('FORBIDDEN', 'Bu modül şirketinizde kapalı.', 403);
    return answer(request);
  },
});
