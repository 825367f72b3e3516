import { DEFAULT_ROLE_PERMISSIONS } from '@/data/session/roles';
import { type AccessPolicyRequest, AppError, ipAllowed } from '@/domain';
import type { CompanyRecords, ServiceRecords } from '../records';
import { now, type Stored } from '../store';
import type { Organization } from '../users/tenants';

/** A role that the company has made itself. */
export type CompanyRole = { name: string; permissionKeys: readonly string[] };

export const builtInRoles: Readonly<Record<string, readonly string[]>> = DEFAULT_ROLE_PERMISSIONS;

/** What a member may do, by the name of a built-in role or the id of one of the company's own. */
export const permissionsOf = ({ roles }: CompanyRecords, role: string): readonly string[] =>
  builtInRoles[role] ?? roles.get(role).permissionKeys;

export const openToAll: AccessPolicyRequest = {
  ipRestrictionEnabled: false,
  allowedIps: [],
  deviceApprovalEnabled: false,
};

/** Where all requests seem to come from: this service has no network of its own. */
export const clientIp = '203.0.113.24';

/** Refuses members who are elsewhere than the organization allows. Its owner may be anywhere. */
export function requireAllowedAddress({ ownerId, accessPolicy = openToAll }: Organization, userId: string) {
  const { ipRestrictionEnabled, allowedIps } = accessPolicy;
  if (!ipRestrictionEnabled || userId === ownerId || ipAllowed(clientIp, allowedIps)) return;
  throw new AppError('FORBIDDEN', `Şirketinize ${clientIp} adresinden erişilemez.`, 403);
}

/** Requests name no device. This service takes each user's app for one. */
const appLabel = 'Kelvora mobil uygulaması';

/** Refuses members on a device that waits for its approval, as a new one does. The owner may use any. */
export function requireApprovedDevice(
  { trustedDevices }: ServiceRecords,
  { id: organizationId, ownerId, accessPolicy = openToAll }: Stored<Organization>,
  userId: string,
) {
  if (!accessPolicy.deviceApprovalEnabled || userId === ownerId) return;
  const known = trustedDevices
    .with('organizationId', organizationId)
    .find((device) => device.userId === userId && device.label === appLabel);
  const seen = { lastIp: clientIp, lastSeenAt: now().toISOString() };
  const { status } = known
    ? trustedDevices.update(known.id, seen)
    : trustedDevices.create({ organizationId, userId, label: appLabel, status: 'PENDING', ...seen });
  if (status === 'PENDING') {
    throw new AppError('FORBIDDEN', 'Bu cihaz henüz onaylanmadı. Şirket yöneticinizden onay isteyin.', 403);
  }
  if (status === 'REJECTED') throw new AppError('FORBIDDEN', 'Bu cihazın erişimi kaldırıldı.', 403);
}
