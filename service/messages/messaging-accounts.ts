/*
 * Connects, checks, lists and removes the channel accounts through which people write to the
 * company. Creating, updating and refreshing an account each run checkedNow, whose result is
 * stored and from which view derives the status. Removal only marks the account, because
 * conversations still look up its provider for old messages.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import { connectMessagingAccountRequestSchema } from '@/domain';
import { paginationQuerySchema } from '@/domain/core/common';
import { resource } from '../resource';
import { post, remove, requireMember } from '../route';
import { now, type Stored } from '../store';

/** A line or page of the company, through which people write to it. */
export type MessagingAccount = z.output<typeof connectMessagingAccountRequestSchema> & {
  displayHandle?: string;
  webhookVerifyToken: string;
  lastCheckedAt?: string;
  /** Why the channel refused it at the last check. */
  lastError?: string;
  /** The account stays behind its messages. */
  isRemoved?: boolean;
};

/**
 * Takes both secrets out before spreading the rest, and reports only whether each is present. An
 * error outranks an earlier check, and PENDING is left for an account that has never been checked.
 */
function view({ accessToken, appSecret, ...account }: Stored<MessagingAccount>) {
  const { id, lastCheckedAt, lastError } = account;
  return {
    ...account,
    status: lastError ? 'ERROR' : lastCheckedAt ? 'CONNECTED' : 'PENDING',
    hasAccessToken: accessToken !== '',
    hasAppSecret: appSecret !== '',
    webhookUrl: `https://api.kelvora.example/api/v1/messaging/webhook/${id}`,
  };
}

/** No channel is reached from here: an account that has its access token counts as connected. */
const checkedNow = ({ accessToken }: Pick<MessagingAccount, 'accessToken'>) => ({
  lastCheckedAt: now().toISOString(),
  lastError: accessToken ? undefined : 'Erişim anahtarı eksik.',
});

/**
 * The check comes after the spread, so its lastCheckedAt and lastError replace any that were
 * passed in. The verify token is generated once per account, here.
 */
export const newAccount = (account: Omit<MessagingAccount, 'webhookVerifyToken'>): MessagingAccount => ({
  ...account,
  ...checkedNow(account),
  webhookVerifyToken: randomUUID(),
});

/**
 * The list and the write routes come from resource; refresh and removal are added by hand because
 * they do more or less than a plain update or delete.
 */
export const messagingAccountRoutes = [
  ...resource('messaging/accounts', {
    collection: ({ messagingAccounts }) => messagingAccounts,
    view,
    can: { read: 'settings.view', write: 'settings.update' },
    // Hides removed accounts here while their records stay in the collection.
    where: ({ isRemoved }) => !isRemoved,
    query: paginationQuerySchema,
    paged: false,
    sortBy: ({ createdAt }) => createdAt,
    create: ({ body }) => newAccount(body(connectMessagingAccountRequestSchema)),
    // Empty secrets keep the stored ones, since the client never receives them and cannot send
    // them back. The check has to use the merged access token: with the request's own, saving a
    // new name alone would report the key as missing.
    update({ body }, stored) {
      const account = body(connectMessagingAccountRequestSchema);
      const accessToken = account.accessToken || stored.accessToken;
      const appSecret = account.appSecret || stored.appSecret;
      return { ...account, accessToken, appSecret, ...checkedNow({ accessToken }) };
    },
    updateMethod: 'PUT',
  }),
  post('messaging/accounts/:id/refresh', requireMember('settings.view'), ({ records, param }) => {
    // Checks the stored token again and writes only the outcome; the settings stay as they are.
    const account = records.messagingAccounts.get(param('id'));
    return view(records.messagingAccounts.update(account.id, checkedNow(account)));
  }),
  remove(
    'messaging/accounts/:id',
    requireMember('settings.update'),
    ({ records, param }) => void records.messagingAccounts.update(param('id'), { isRemoved: true }),
  ),
];
