import { apiPath, createQueries, createWrites, partOf, type Query } from '@/data';
import type {
  ContractListQuery,
  ContractStatus,
  DecimalString,
  MessagingProvider,
  ReminderListQuery,
  ReminderRepeat,
  SalesGoalMetric,
  SendMessagingMessageRequest,
  UpsertReminderRequest,
} from '@/domain';

export type Reminder = {
  id: string;
  title: string;
  note?: string;
  remindAt: string;
  repeat: ReminderRepeat;
  overdue: boolean;
  /** Missing while it is open. */
  doneAt?: string;
  currentAccount?: { name: string };
};

export type SalesGoalProgress = {
  id: string;
  title: string;
  metric: SalesGoalMetric;
  /** Absent for a goal of the whole company. */
  userName?: string;
  periodStart: string;
  periodEnd: string;
  actualValue: DecimalString | number;
  targetValue: DecimalString | number;
  /** In percent of the target; it may pass 100. */
  progress: number;
  /** What should have been reached by now, in percent. */
  expectedProgress: number;
};

export type ContractRow = {
  id: string;
  number: string;
  title: string;
  status: ContractStatus;
  /** Until the end date; absent for a contract without end. */
  daysLeft?: number;
  renewalNoticeDays: number;
  currentAccount?: { name: string };
  startDate: string;
  endDate?: string;
  amount?: DecimalString;
  currency: string;
};

/** The account of the company at a channel and the contact's id there name a conversation together. */
export type MessagingConversation = {
  accountId: string;
  contactId: string;
  provider: MessagingProvider;
  contactName?: string;
  currentAccount?: { id: string; name: string };
  unread: number;
  lastAt: string;
  lastMessage: string;
};

export type MessagingMessage = {
  id: string;
  direction: 'IN' | 'OUT';
  body: string;
  createdAt: string;
  hasFailed: boolean;
  /** Why it could not be delivered. */
  error?: string;
};

type StoredMessage = Omit<MessagingMessage, 'hasFailed'> & { status: string };

const { get } = createQueries('eng:');
const reminderQueries = createQueries('eng:reminders:');
const conversationQueries = createQueries('eng:conversations:');

/** Reminders, goals, contracts and the messages of the company's channels. */
const engagementApiWrites = createWrites('eng:');

/**
 * What was said with a contact, the newest last. Reading it marks the messages as read, so what becomes of them isn't
 * part of it: an answer to them would seem to be about another conversation.
 */
const thread = (accountId: string, contactId: string): Query<MessagingMessage[]> => ({
  ...partOf(
    conversationQueries.get<StoredMessage[]>('messaging/messages', { query: { accountId, contactId } }),
    (messages) =>
      messages
        .map(({ status, ...message }) => ({ ...message, hasFailed: status === 'FAILED' }))
        .sort((a, b) => Date.parse(a.createdAt) - Date.parse(b.createdAt)),
  ),
  staleMs: 5000,
});

export const engagementApi = {
  reminders: (status: ReminderListQuery['status']) =>
    reminderQueries.get<Reminder[]>('reminders', { query: { status, scope: 'mine' } }),
  createReminder: (body: UpsertReminderRequest) => engagementApiWrites.post('reminders', body),
  setDone: (id: string, done: boolean) =>
    engagementApiWrites.post(apiPath`reminders/${id}/done`, { done }, { idempotent: true }),
  snooze: (id: string, minutes: number) =>
    engagementApiWrites.post(apiPath`reminders/${id}/snooze`, { minutes }, { idempotent: true }),
  /** Sales and collections count towards them, calls and won opportunities too. */
  goals: () => createQueries('finance:goals:').get<SalesGoalProgress[]>('goals', { query: { scope: 'all' } }),
  contracts: (status: ContractListQuery['status']) => get<ContractRow[]>('contracts', { query: { status } }),
  conversations: () =>
    conversationQueries.get<MessagingConversation[]>('messaging/conversations', { staleMs: 10_000 }),
  thread,
  send: (body: SendMessagingMessageRequest) =>
    engagementApiWrites.post('messaging/messages', body, { about: thread(body.accountId, body.to).key }),
};
