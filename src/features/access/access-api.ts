import { apiPath, createQueries, createWrites, pageOf, setQueryData } from '@/data';
import type {
  AccessPolicyRequest,
  ApprovalRuleRequest,
  ApprovalSubject,
  CreateApiKeyRequest,
  TrustedDeviceStatus,
} from '@/domain';
import { createMutex } from '@/lib';

/** Of a built-in role the name is its key. */
export type Role = { id: string; name: string; isSystem: boolean; permissionKeys: string[] };
export type PermissionInfo = { key: string; description?: string };

const roleQueries = createQueries('settings:roles:');
const oneAfterAnother = createMutex();

export const roles = {
  list: () => roleQueries.get<Role[]>('roles'),
  permissions: () => createQueries('settings:permissions:').get<PermissionInfo[]>('permissions'),
  /** The service takes a role's keys as a whole: each change is made to those that the last one has left. */
  allow: (id: string, key: string, isAllowed: boolean) =>
    oneAfterAnother(async () => {
      const list = roles.list();
      const stored = await list.fetch({ fresh: true });
      const role = stored.find((one) => one.id === id);
      if (!role) throw new Error('Somebody has deleted the role, or another company is open by now.');
      const others = role.permissionKeys.filter((other) => other !== key);
      const changed = await createWrites('settings:roles:').patch<Role>(apiPath`roles/${id}/permissions`, {
        permissionKeys: isAllowed ? [...others, key] : others,
      });
      setQueryData(
        list,
        stored.map((one) => (one.id === id ? changed : one)),
      );
    }),
};

export type AccessPolicy = {
  ipRestrictionEnabled: boolean;
  deviceApprovalEnabled: boolean;
  /** Addresses and networks. */
  allowedIps: string[];
  /** From where the service sees this request come. */
  currentIp: string;
};

export type TrustedDevice = {
  id: string;
  userName: string;
  label: string;
  status: TrustedDeviceStatus;
  lastIp?: string;
  lastSeenAt: string;
};

const accessControlWrites = createWrites('access:policy:', 'access:devices:');

export const accessControl = {
  policy: () => createQueries('access:policy:').get<AccessPolicy>('access-control/policy', { staleMs: 0 }),
  save: (body: AccessPolicyRequest) => accessControlWrites.put('access-control/policy', body),
  devices: () =>
    createQueries('access:devices:').get<TrustedDevice[]>('access-control/devices', { staleMs: 0 }),
  decide: (deviceId: string, decision: 'approve' | 'reject') =>
    accessControlWrites.post(
      apiPath`access-control/devices/${deviceId}/${decision}`,
      {},
      { idempotent: true },
    ),
};

export type ApiKey = {
  id: string;
  name: string;
  /** How the key begins. */
  prefix: string;
  permissions: string[];
  createdByName: string;
  createdAt: string;
  lastUsedAt?: string;
  expiresAt?: string;
  revokedAt?: string;
};

/** The whole key, which the service tells this once. */
export type CreatedApiKey = { name: string; key: string };

/** A key ends as the day begins, by UTC. */
export const hasExpired = (expiresAt: string) => Date.parse(expiresAt) < Date.now();

const apiKeyWrites = createWrites('settings:api-keys:');

export const apiKeys = {
  list: () => createQueries('settings:api-keys:').get<ApiKey[]>('api-keys'),
  /**
   * Asked for again after a lost answer, it is the same key, unless that has been revoked meanwhile:
   * `revoked` tells how many of the company's keys are.
   */
  create: (body: CreateApiKeyRequest, revoked: number) =>
    apiKeyWrites.post<CreatedApiKey>('api-keys', body, { identity: { ...body, revoked } }),
  revoke: (id: string) => apiKeyWrites.remove(apiPath`api-keys/${id}`),
};

export type ApprovalRule = {
  subject: ApprovalSubject;
  minAmount: number;
  approverIds: string[];
  isActive: boolean;
};

const approvalRuleWrites = createWrites('settings:approval-rules:');

export const approvalRules = {
  list: () => createQueries('settings:approval-rules:').get<ApprovalRule[]>('approvals/rules'),
  save: (body: ApprovalRuleRequest) => approvalRuleWrites.put('approvals/rules', body),
  remove: (subject: ApprovalSubject) => approvalRuleWrites.remove(apiPath`approvals/rules/${subject}`),
};

export type AuditLogEntry = {
  id: string;
  createdAt: string;
  action: string;
  module: string;
  userEmail?: string;
};

const auditQueries = createQueries('settings:audit-logs:');

export const auditLogs = {
  /** Every write adds an entry, so no earlier answer will do. */
  page: (page: number) => ({
    ...pageOf(auditQueries.list<AuditLogEntry>('audit-logs', { query: { pageSize: 20 } }), page),
    staleMs: 0,
  }),
};
