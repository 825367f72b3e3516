/*
 * Lets members with settings.update read and replace their organization's access policy and decide
 * on the devices its members use. Policy and devices hang on the organization, not the company, so
 * a change made from one company holds for its sister companies too.
 */
import { accessPolicyRequestSchema, type TrustedDeviceStatus } from '@/domain';
import { get, type MemberContext, post, put, requireMember } from '../route';
import { notFound } from '../store';
import { clientIp, openToAll } from './rules';

/** A phone, computer or browser that somebody has used to work in the organization. */
export type TrustedDevice = {
  organizationId: string;
  userId: string;
  label: string;
  status: TrustedDeviceStatus;
  lastIp: string | null;
  lastSeenAt: string;
};

const mayRule = requireMember('settings.update');

/**
 * An organization that has stored no policy reads as openToAll. The caller's address goes along
 * with the policy.
 */
const policyOf = ({ service, company }: MemberContext) => ({
  ...(service.organizations.get(company.organizationId).accessPolicy ?? openToAll),
  currentIp: clientIp,
});

const devicesOf = ({ service, company }: MemberContext) =>
  service.trustedDevices
    .with('organizationId', company.organizationId)
    .map((device) => ({ ...device, userName: service.nameOf(device.userId) }));

const decide = (status: TrustedDeviceStatus) => (context: MemberContext) => {
  // Searching only the organization's own devices makes the id of another organization's device
  // end as not found.
  const device = devicesOf(context).find(({ id }) => id === context.param('id'));
  if (!device) throw notFound();
  // The updated record is spread last so that its new status wins, while userName survives from
  // the device found above.
  return { ...device, ...context.service.trustedDevices.update(device.id, { status }) };
};

/** From where, and on which devices, the members of an organization may work. */
export const accessPolicyRoutes = [
  get('access-control/policy', mayRule, policyOf),
  put('access-control/policy', mayRule, (context) => {
    const { service, company, body } = context;
    service.organizations.update(company.organizationId, { accessPolicy: body(accessPolicyRequestSchema) });
    return policyOf(context);
  }),
  get('access-control/devices', mayRule, devicesOf),
  post('access-control/devices/:id/approve', mayRule, decide('APPROVED')),
  post('access-control/devices/:id/reject', mayRule, decide('REJECTED')),
];
