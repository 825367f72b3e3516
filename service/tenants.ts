/*
 * Answers requests about what a signed-in user can reach: organizations with their companies, the
 * members of a company, the user's own permissions, and the appearance and modules of a company.
 * Each route names a guard that runs before its handler, and the handler works with what the guard
 * returns, such as the organization found by the founding guard. Memberships are the link behind
 * it all: they lead from a user to companies, and through those to organizations.
 */
import { hasAnyPermission } from '@/data/permission-catalog';
import { DEFAULT_ROLE_PERMISSIONS, type Role } from '@/data/roles';
import {
  COMPANY_MODULES,
  type CompanyModules,
  companyModulesUpdateSchema,
  createCompanyRequestSchema,
  findModuleDependencyViolation,
  TENANT_HEADERS,
  type UpdateCompanyModulesRequest,
} from '@/domain';
import type { User } from './auth';
import { forbidden, invalid } from './http';
import type { ServiceRecords } from './records';
import type { RequestContext } from './request';
import { get, post, put, requireMember, requireUser } from './route';
import type { Stored } from './store';

export type Organization = { name: string; ownerId: string };
export type Company = { organizationId: string; name: string; taxIdentifier?: string; taxOffice?: string };
/**
 * The role counts in this one company only. The organization isn't stored here; it is reached
 * through the company.
 */
export type Membership = { userId: string; companyId: string; role: Role };

/** Where the user works within one organization. */
const membershipsIn = (
  { memberships, companies }: ServiceRecords,
  organizationId: string,
  user: Stored<User>,
) =>
  memberships
    .all()
    .filter(
      ({ userId, companyId }) =>
        userId === user.id && companies.get(companyId).organizationId === organizationId,
    );

/** Those who may found a company in the organization that the request names. */
function founder(request: RequestContext) {
  const { service, header } = request;
  const caller = requireUser(request);
  // An unknown organization gets the same refusal as a missing right, so the answer doesn't tell
  // the two apart.
  const organization = service.organizations.find(header(TENANT_HEADERS.ORGANIZATION_ID) ?? '');
  if (!organization) throw forbidden();
  const mayFound = membershipsIn(service, organization.id, caller.user).some(({ role }) =>
    hasAnyPermission(DEFAULT_ROLE_PERMISSIONS[role], ['company.create']),
  );
  // The owner passes without any membership. Otherwise nobody could found the first company of an
  // organization, since there are no memberships before it.
  if (!mayFound && organization.ownerId !== caller.user.id) throw forbidden();
  return { ...caller, organization };
}

/** A module that the request doesn't name goes off with what it needs. */
function switched(now: CompanyModules, request: UpdateCompanyModulesRequest): CompanyModules {
  const modules = { ...now, ...request };
  // One pass in the order of the list: a module switched off here takes along those after it that
  // need it. A module that the request names keeps the value asked for, so asking for one whose
  // need is off ends in the refusal below.
  for (const { key, requires } of COMPANY_MODULES) {
    if (request[key] === undefined && requires.some((needed) => !modules[needed])) modules[key] = false;
  }
  const violation = findModuleDependencyViolation(modules);
  if (violation) throw invalid(`${violation.module} modülü için ${violation.requires} açık olmalıdır.`);
  return modules;
}

export const tenantRoutes = [
  get('tenant/options', requireUser, ({ service, user }) => {
    // Organizations where the user is neither a member nor the owner drop out. An owner without
    // companies still gets the organization, with an empty list.
    const organizations = service.organizations.all().flatMap(({ id, name, ownerId }) => {
      const companies = membershipsIn(service, id, user).map(({ companyId }) =>
        service.companies.get(companyId),
      );
      return companies.length > 0 || ownerId === user.id ? [{ id, name, companies }] : [];
    });
    return { organizations };
  }),
  post('companies', founder, ({ service, user, organization, body }) => {
    const { name, taxIdentifier, taxOffice } = body(createCompanyRequestSchema);
    const company = service.companies.create({
      organizationId: organization.id,
      name,
      taxIdentifier,
      taxOffice,
    });
    // Without this membership the new company would be missing from the founder's own tenant
    // options.
    service.memberships.create({ userId: user.id, companyId: company.id, role: 'OWNER' });
    return company;
  }),
  get('users', requireMember('user.view'), ({ service, company }) =>
    service.memberships.with('companyId', company.id).map(({ userId }) => service.users.get(userId)),
  ),
  get('users/me/permissions', requireMember(), ({ permissions }) => ({ permissions })),
  get('customization/appearance', requireMember(), ({ records }) => records.appearance),
  get('customization/modules', requireMember(), ({ records }) => records.appearance.modules),
  put('customization/modules', requireMember('settings.update'), ({ records, body }) => {
    // A refusal is thrown before anything is assigned, so the stored modules stay as they were.
    const modules = switched(records.appearance.modules, body(companyModulesUpdateSchema));
    records.appearance = { ...records.appearance, modules };
    return modules;
  }),
];
