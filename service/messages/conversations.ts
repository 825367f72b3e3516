/*
 * Groups the stored channel messages into conversations, shows one thread and records outgoing
 * replies. A conversation is not stored anywhere: it is worked out on each request from the
 * messages that share a channel account and a contact. Reading a thread changes the status of its
 * incoming messages, and that lowers the unread count in the next listing. Replies are written to
 * the same collection, so they show up as the newest message of the same conversation.
 */
import { z } from 'zod';
import { sendMessagingMessageRequestSchema } from '@/domain';
import { groupedBy } from '../grouped-by';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';

export type ChannelMessage = {
  /** The company's account at the channel, and whom it talks to there. */
  accountId: string;
  contactId: string;
  contactName?: string;
  currentAccountId?: string | null;
  direction: 'IN' | 'OUT';
  body: string;
  status: 'RECEIVED' | 'READ' | 'SENT' | 'FAILED';
  error?: string;
};

/**
 * Takes the last value that is neither null nor undefined, so a newer message without a name or
 * linked account does not hide what an older one knew: ['A', undefined] gives 'A'.
 */
const lastOf = <Value>(values: readonly (Value | null | undefined)[]) =>
  values.filter((value) => value !== null && value !== undefined).at(-1);

/**
 * Expects the messages of one conversation in the order they were created, because the last
 * element supplies the time and text shown. The empty array returned for no messages makes flatMap
 * in conversations drop the entry.
 */
function conversationOf(records: CompanyRecords, messages: readonly Stored<ChannelMessage>[]) {
  const last = messages.at(-1);
  if (!last) return [];
  const { accountId, contactId, createdAt, body } = last;
  const account = records.currentAccounts.find(
    lastOf(messages.map(({ currentAccountId }) => currentAccountId)) ?? '',
  );
  return {
    accountId,
    contactId,
    provider: records.messagingAccounts.get(accountId).provider,
    contactName: lastOf(messages.map(({ contactName }) => contactName)),
    currentAccount: account && { id: account.id, name: account.name },
    unread: messages.filter(({ status }) => status === 'RECEIVED').length,
    lastAt: createdAt,
    lastMessage: body,
  };
}

/** The latest first. */
function conversations({ records }: MemberContext) {
  // The account is part of the key because the same contact may write to two of the company's
  // accounts, which gives two conversations.
  const keyOf = ({ accountId, contactId }: ChannelMessage) => `${accountId} ${contactId}`;
  return groupedBy(records.channelMessages.all(), keyOf)
    .flatMap(([, messages]) => conversationOf(records, messages))
    .sort((a, b) => (a.lastAt < b.lastAt ? 1 : -1));
}

/** Who reads a conversation has read what came in. */
function thread({ records, query }: MemberContext) {
  const { accountId, contactId } = query(z.object({ accountId: z.string(), contactId: z.string() }));
  const messages = records.channelMessages
    .with('contactId', contactId)
    .filter((message) => message.accountId === accountId);
  for (const { id, status } of messages) {
    // Only RECEIVED changes; without the check, outgoing messages would lose SENT or FAILED.
    if (status === 'RECEIVED') records.channelMessages.update(id, { status: 'READ' });
  }
  return messages;
}

function send({ records, body }: MemberContext) {
  // The request's `to` is stored as contactId, the field incoming messages use too, so both
  // directions fall under one key.
  const { to, ...message } = body(sendMessagingMessageRequestSchema);
  // A removed account is still found, since removal only marks it, so the mark has to be checked
  // before anything is created.
  if (records.messagingAccounts.get(message.accountId).isRemoved)
    throw invalid('Bu hesabın bağlantısı kaldırıldı.');
  return records.channelMessages.create({ ...message, contactId: to, direction: 'OUT', status: 'SENT' });
}

export const conversationRoutes = [
  get('messaging/conversations', requireMember('crm.view'), conversations),
  get('messaging/messages', requireMember('crm.view'), thread),
  post('messaging/messages', requireMember('crm.manage'), send),
];
