import type { Role } from '@/data/roles';
import { anyone, get, member, signedIn } from './route';

export type Organization = { name: string };
export type Company = { organizationId: string; name: string };
export type Membership = { userId: string; companyId: string; role: Role };

export const tenantRoutes = [
  get('public-config', anyone, () => ({ registrationEnabled: false })),
  get('tenant/options', signedIn, ({ service, user }) => {
    const mine = service.memberships.all().filter(({ userId }) => userId === user.id);
    const companies = mine.map(({ companyId }) => service.companies.get(companyId));
    const organizations = service.organizations.all().map(({ id, name }) => ({
      id,
      name,
      companies: companies.filter(({ organizationId }) => organizationId === id),
    }));
    return { organizations: organizations.filter((organization) => organization.companies.length > 0) };
  }),
  get('users/me/permissions', member(), ({ permissions }) => ({ permissions })),
  get('customization/appearance', member(), ({ records }) => records.appearance),
];
