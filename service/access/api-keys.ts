/*
 * Lists, issues and revokes a company's API keys for members who hold settings.update. Issuing
 * compares the requested permissions with the caller's own, stores the prefix and settings, and
 * answers with the whole key. Revoking stamps a time on the record instead of removing it, so the
 * key stays in the list.
 */
import { randomBytes } from 'node:crypto';
import { API_KEY_PREFIX, AppError, createApiKeyRequestSchema } from '@/domain';
import { get, post, remove, requireMember } from '../route';
import { now } from '../store';

export type ApiKey = {
  name: string;
  /** How the key begins; the rest of it is known to nobody but whoever has made it. */
  prefix: string;
  permissions: readonly string[];
  expiresAt: string | null;
  lastUsedAt: string | null;
  revokedAt: string | null;
};

const mayIssue = requireMember('settings.update');

export const newPrefix = () => API_KEY_PREFIX + randomBytes(4).toString('hex');

export const apiKeyRoutes = [
  get('api-keys', mayIssue, ({ service, records }) =>
    records.apiKeys
      .all()
      .map((key) => ({ ...key, createdByName: service.nameOf(key.createdBy) }))
      .reverse(),
  ),
  post('api-keys', mayIssue, ({ records, permissions: held, body }) => {
    const { name, permissions, expiresAt = null } = body(createApiKeyRequestSchema);
    // One permission the caller lacks refuses the whole request before a record is created.
    if (permissions.some((key) => !held.includes(key))) {
      throw new AppError('FORBIDDEN', 'Bir anahtara kendinizde olmayan yetkileri veremezsiniz.', 403);
    }
    const prefix = newPrefix();
    records.apiKeys.create({ name, prefix, permissions, expiresAt, lastUsedAt: null, revokedAt: null });
    // The 24 random bytes become 32 characters after the underscore; no record keeps them, so this
    // answer alone carries them.
    return { name, key: `${prefix}_${randomBytes(24).toString('base64url')}` };
  }),
  remove('api-keys/:id', mayIssue, ({ records, param }) => {
    // Revoking a second time keeps the first time.
    const { id, revokedAt } = records.apiKeys.get(param('id'));
    records.apiKeys.update(id, { revokedAt: revokedAt ?? now().toISOString() });
  }),
];
