/*
 * Serves the endpoints through which operators watch over the customers of the service: a summary,
 * the lists of organizations and users, and the changes that suspend, lock or give a new password.
 * Every route passes requireOperator first, so the handlers take the caller's right as settled.
 * The two lists build a row for each record and only then search, filter and page, which lets a
 * search reach values that exist only in the row, such as an owner's email. A change to an
 * organization or to a user's lock answers with the same kind of row, and both routes that act on
 * one user go through customerOf.
 */
import { randomBytes } from 'node:crypto';
import {
  platformOrganizationListQuerySchema,
  platformUserListQuerySchema,
  updatePlatformOrganizationRequestSchema,
  updatePlatformUserRequestSchema,
} from '@/domain';
import { forbidden } from '../http';
import type { ServiceRecords } from '../records';
import type { RequestContext } from '../request';
import { get, patch, post, requireUser } from '../route';
import { matching, now, Page, type Stored } from '../store';
import type { User } from '../users/auth';
import type { Organization } from '../users/tenants';

/** Those who run the service itself. */
export function requireOperator(request: RequestContext) {
  const caller = requireUser(request);
  if (!caller.user.isPlatformAdmin) throw forbidden();
  return caller;
}

/** What the customers who ask for a demo sign in with. */
const demoAccess = {
  configured: true,
  url: 'https://demo.kelvora.example',
  email: 'demo@kelvora.example',
  password: 'Deneme-2027',
};

/**
 * Walks from the organization to its companies and from those to their memberships. The set counts
 * a person in several companies once, and the owner even without any company: an owner with two
 * companies whose members are {owner, A} and {owner, A, B} gives 3. A missing suspendedAt must
 * become null here, since the status filter of the list compares with null and would take
 * undefined for suspended.
 */
function organizationRow(service: ServiceRecords, organization: Stored<Organization>) {
  const { id, name, ownerId, isOperator = false, suspendedAt = null, createdAt } = organization;
  const companies = service.companies.with('organizationId', id);
  const members = companies.flatMap((company) => service.memberships.with('companyId', company.id));
  return {
    id,
    name,
    isOperator,
    suspendedAt,
    owners: [{ email: service.users.get(ownerId).email }],
    companyCount: companies.length,
    userCount: new Set([ownerId, ...members.map(({ userId }) => userId)]).size,
    createdAt,
  };
}

/**
 * A user belongs to an organization by owning it or by a membership in one of its companies.
 * Filtering the organizations, instead of mapping the memberships, names each of them once,
 * however many of its companies the user is in.
 */
function userRow(service: ServiceRecords, user: Stored<User>) {
  const { id, email, status, isPlatformAdmin, lastLoginAt = null, createdAt } = user;
  const companies = service.memberships
    .with('userId', id)
    .map(({ companyId }) => service.companies.get(companyId).organizationId);
  const organizations = service.organizations
    .all()
    .filter((organization) => organization.ownerId === id || companies.includes(organization.id))
    .map(({ name }) => ({ name }));
  // A name of nothing but spaces becomes null, so that the answer has one form for a missing name.
  const name = service.nameOf(id).trim() || null;
  return { id, name, email, status, isPlatformAdmin, organizations, lastLoginAt, createdAt };
}

/** The user of the path, unless that is an operator: those nobody locks out from here. */
function customerOf({ service, param }: RequestContext): Stored<User> {
  const user = service.users.get(param('id'));
  // This covers the callers' own accounts too: an operator can't lock themselves or reset their
  // own password by these routes.
  if (user.isPlatformAdmin) throw forbidden();
  return user;
}

/**
 * 604,800,000 milliseconds. The summary counts back from the present moment, not from the start of
 * a day or week.
 */
const weekMs = 7 * 86_400_000;

export const operatorRoutes = [
  get('platform/summary', requireOperator, ({ service }) => {
    const { leads, users } = service;
    // Operators' own organizations are left out of the three counts and of the recent ones, while
    // the counts of users below take in everybody.
    const organizations = service.organizations.all().filter(({ isOperator }) => !isOperator);
    // The recent lists take the last five in the order that all() gives and turn them round, so
    // the last of them comes first.
    return {
      leads: { new: leads.with('status', 'NEW').length },
      organizations: {
        total: organizations.length,
        newLast7Days: organizations.filter(
          ({ createdAt }) => Date.parse(createdAt) > now().getTime() - weekMs,
        ).length,
        suspended: organizations.filter(({ suspendedAt }) => suspendedAt).length,
      },
      users: {
        active: users.with('status', 'ACTIVE').length,
        disabled: users.with('status', 'DISABLED').length,
      },
      recentLeads: leads.all().slice(-5).reverse(),
      recentOrganizations: organizations
        .slice(-5)
        .reverse()
        .map((organization) => organizationRow(service, organization)),
    };
  }),
  get('platform/lead-assignees', requireOperator, ({ service }) =>
    service.users
      .with('isPlatformAdmin', true)
      .map(({ id, email }) => ({ id, email, name: service.nameOf(id) })),
  ),
  get('platform/demo-access', requireOperator, () => demoAccess),

  get('platform/organizations', requireOperator, ({ service, query }) => {
    const asked = query(platformOrganizationListQuerySchema);
    const rows = service.organizations.all().map((organization) => organizationRow(service, organization));
    // The filter passes a row when both comparisons agree: 'suspended' wants a date and any other
    // status wants null. For a suspended row, 'suspended' gives true === true, and another status
    // gives false === true.
    const found = matching(rows, asked, {
      search: ({ name, owners }) => [name, ...owners.map(({ email }) => email)],
      filters: { status: ({ suspendedAt }, status) => (status === 'suspended') === (suspendedAt !== null) },
    });
    return new Page(found, asked);
  }),
  patch('platform/organizations/:id', requireOperator, ({ service, param, body }) => {
    const { suspended } = body(updatePlatformOrganizationRequestSchema);
    const organization = service.organizations.get(param('id'));
    if (organization.isOperator) throw forbidden();
    // Suspending an organization that is suspended already sets the date anew, and lifting the
    // suspension clears it.
    const suspendedAt = suspended ? now().toISOString() : null;
    return organizationRow(service, service.organizations.update(organization.id, { suspendedAt }));
  }),

  get('platform/users', requireOperator, ({ service, query }) => {
    const asked = query(platformUserListQuerySchema);
    const rows = service.users.all().map((user) => userRow(service, user));
    return new Page(matching(rows, asked, { search: ({ name, email }) => [name, email] }), asked);
  }),
  patch('platform/users/:id', requireOperator, (context) => {
    const { service, body } = context;
    const { locked } = body(updatePlatformUserRequestSchema);
    // Keeps the status to return to. On a first lock it falls back to the present status; on a
    // second one the stored value stays, so DISABLED does not overwrite it. Someone in
    // PENDING_VERIFICATION who is locked twice and then unlocked is in PENDING_VERIFICATION again.
    // Unlocking a user without a stored status leaves the status as it was.
    const { id, status, statusBeforeLock = status } = customerOf(context);
    if (locked) service.auth.endAll(id);
    const changes: Partial<User> = locked
      ? { status: 'DISABLED', statusBeforeLock }
      : { status: statusBeforeLock, statusBeforeLock: undefined };
    return userRow(service, service.users.update(id, changes));
  }),
  post('platform/users/:id/temporary-password', requireOperator, (context) => {
    const { auth } = context.service;
    const { id } = customerOf(context);
    // Nine bytes make exactly twelve base64url characters, without padding or signs that would
    // need escaping in a URL. The password is handed out in this answer, so the operator has to
    // pass it on.
    const temporaryPassword = randomBytes(9).toString('base64url');
    auth.setPassword([id], temporaryPassword);
    auth.endAll(id);
    return { temporaryPassword };
  }),
];
