/*
 * Tells users which organizations and companies they can work in, founds new companies and lists a
 * company's people. A membership ties a user to a company, and the company points to its
 * organization, so access to an organization is worked out through its companies or through
 * ownership. Founding a company runs through `founder`, which settles the right to do so before
 * the handler creates the company, its first membership and its starting records.
 */
import { hasAnyPermission } from '@/data/session/permission-catalog';
import { type AccessPolicyRequest, createCompanyRequestSchema, TENANT_HEADERS } from '@/domain';
import { permissionsOf } from '../access/rules';
import { forbidden } from '../http';
import { openUsualTaxRates } from '../inventory/usual-tax-rates';
import { openUsualUnits } from '../inventory/usual-units';
import type { ServiceRecords } from '../records';
import type { RequestContext } from '../request';
import { get, type MemberContext, post, requireMember, requireUser } from '../route';
import type { Stored } from '../store';
import type { User } from './auth';

/**
 * `ownerId` counts apart from memberships: the owner can see the organization and found companies
 * in it without working in any.
 */
export type Organization = {
  name: string;
  ownerId: string;
  /** Whether it is that of the service's own operators. */
  isOperator?: boolean;
  /** Set while its users are refused. */
  suspendedAt?: string | null;
  accessPolicy?: AccessPolicyRequest;
};
export type Company = { organizationId: string; name: string; taxIdentifier?: string; taxOffice?: string };
/** The role is the name of a built-in one, or the id of one that the company has made. */
export type Membership = { userId: string; companyId: string; role: string };

/** Those who work in the caller's company, to choose from. */
export const membersOf = ({ service, company }: MemberContext) =>
  service.memberships
    .with('companyId', company.id)
    .filter(({ userId }) => service.users.get(userId).status === 'ACTIVE')
    .map(({ userId }) => ({ id: userId, name: service.nameOf(userId) }));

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
  // Runs first, since the checks below need to know the user.
  const caller = requireUser(request);
  const organization = service.organizations.find(header(TENANT_HEADERS.ORGANIZATION_ID) ?? '');
  if (!organization) throw forbidden();
  // The permission in one company of the organization is enough. It is looked up in that company's
  // own records because a role may be one the company has made, whose id means nothing elsewhere.
  const mayFound = membershipsIn(service, organization.id, caller.user).some(({ companyId, role }) => {
    const records = service.recordsOf(service.companies.get(companyId));
    return hasAnyPermission(permissionsOf(records, role), ['company.create']);
  });
  // Ownership is the second way in. Without it a fresh organization could never get its first
  // company, as there is no membership yet to carry the permission.
  if (!mayFound && organization.ownerId !== caller.user.id) throw forbidden();
  // Adds the organization to what `requireUser` gave, so the handler needn't look it up again.
  return { ...caller, organization };
}

export const tenantRoutes = [
  get('tenant/options', requireUser, ({ service, user }) => {
    const organizations = service.organizations.all().flatMap(({ id, name, ownerId }) => {
      const companies = membershipsIn(service, id, user).map(({ companyId }) =>
        service.companies.get(companyId),
      );
      // An owner gets the organization even with an empty company list; anybody else needs at
      // least one membership in it. `flatMap` drops the empty arrays.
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
    // Without this membership the founder couldn't be found among the company's users.
    service.memberships.create({ userId: user.id, companyId: company.id, role: 'OWNER' });
    // The records belong to this one company, so they can be asked for only once it exists.
    const records = service.recordsOf(company);
    openUsualUnits(records);
    openUsualTaxRates(records, 20);
    return company;
  }),
  get('users', requireMember('user.view'), ({ service, company }) =>
    service.memberships.with('companyId', company.id).map(({ userId }) => {
      // Picks the fields by name, so whatever else is stored on a user stays out of the answer.
      const { id, firstName, lastName, email, status } = service.users.get(userId);
      return { id, firstName, lastName, email, status };
    }),
  ),
  get('users/me/permissions', requireMember(), ({ permissions }) => ({ permissions })),
];
