/*
 * Judges a client's address against a list of allowed addresses and ranges, and validates the
 * request that sets such a list. Both the validity check and the matching split a rule with the
 * same helper, so they read it alike. Matching relies on a valid prefix, so ipAllowed checks each
 * rule first.
 */
import { labelled } from './common/open-table';
import { schema } from './common/schema';
import { z } from './common/zod';

export const TRUSTED_DEVICE_STATUS_LABELS = labelled({
  PENDING: 'Onay bekliyor',
  APPROVED: 'Onaylı',
  REJECTED: 'Reddedildi',
});

export type TrustedDeviceStatus = keyof typeof TRUSTED_DEVICE_STATUS_LABELS;

const ipv4 = /^(25[0-5]|2[0-4]\d|1?\d?\d)(\.(25[0-5]|2[0-4]\d|1?\d?\d)){3}$/;

const splitRule = (rule: string) => {
  const [address = '', prefix] = rule.trim().split('/');
  return { address, prefix };
};

/** An IPv4 address or range ("85.105.10.0/24"), or a single IPv6 address. */
export function isValidIpRule(rule: string): boolean {
  const { address, prefix } = splitRule(rule);
  if (ipv4.test(address)) return prefix === undefined || (/^\d{1,2}$/.test(prefix) && Number(prefix) <= 32);
  return prefix === undefined && /^[0-9a-f:]*:[0-9a-f:]*$/i.test(address);
}

const ipv4Number = (address: string) =>
  address.split('.').reduce((total, octet) => total * 256 + Number(octet), 0);

function matchesRule(client: string, rule: string): boolean {
  const { address, prefix = '32' } = splitRule(rule);
  if (!ipv4.test(address) || !ipv4.test(client)) return address.toLowerCase() === client.toLowerCase();
  const hostsInRange = 2 ** (32 - Number(prefix));
  // Two addresses share a range when they fall into the same block: a /24 has blocks of 256, so .0
  // and .77 agree. Division also works for /0, where a 32-bit shift by 32 would shift nothing.
  return Math.floor(ipv4Number(address) / hostsInRange) === Math.floor(ipv4Number(client) / hostsInRange);
}

/** Whether one of the rules admits the client. A rule that is none admits nobody. */
export function ipAllowed(clientIp: string, rules: readonly string[]): boolean {
  // A server that listens on IPv6 reports its IPv4 clients in the mapped form.
  const client = clientIp.replace(/^::ffff:/i, '').trim();
  return rules.some((rule) => isValidIpRule(rule) && matchesRule(client, rule));
}

export const accessPolicyRequestSchema = schema(() =>
  z.object({
    ipRestrictionEnabled: z.boolean(),
    allowedIps: z
      .array(
        z
          .string()
          .trim()
          .refine(isValidIpRule, 'Geçersiz IP ya da CIDR (ör. 85.105.10.20 veya 85.105.10.0/24).'),
      )
      .max(100),
    deviceApprovalEnabled: z.boolean(),
  }),
);
export type AccessPolicyRequest = z.input<typeof accessPolicyRequestSchema>;
