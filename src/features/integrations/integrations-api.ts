import { apiPath, createQueries, createWrites, entryOf } from '@/data';
import type {
  ConnectMessagingAccountRequest,
  MessagingProvider,
  WebhookEndpointRequest,
  WebhookEvent,
} from '@/domain';

/** The address at which calendars find what is planned for the user; absent until there is one. */
export type CalendarFeed = {
  url?: string;
  /** The same for the device's own calendar. */
  webcalUrl?: string;
  lastFetchedAt?: string;
};

export const calendarFeed = {
  get: () =>
    createQueries('settings:calendar-feed:').get<CalendarFeed | null>('calendar-feed', {
      secret: true,
      staleMs: 0,
    }),
  /** The old address stops working. */
  renew: () => createWrites('settings:calendar-feed:').post('calendar-feed', {}),
};

/** An address of another program, which the service tells what happens in the company. */
export type WebhookEndpoint = {
  id: string;
  url: string;
  description?: string;
  events: WebhookEvent[];
  isActive: boolean;
  /** How the last delivery ended. */
  lastStatus?: 'OK' | 'FAILED';
};

const webhookList = () =>
  createQueries('settings:webhooks:').get<WebhookEndpoint[]>('webhooks/endpoints', {
    secret: true,
    staleMs: 0,
  });

const webhookWrites = createWrites('settings:webhooks:');

export const webhooks = {
  list: webhookList,
  /** The service may say at once how the delivery ended. */
  test: (id: string) =>
    webhookWrites.post<Pick<WebhookEndpoint, 'lastStatus'> | null>(
      apiPath`webhooks/endpoints/${id}/test`,
      {},
      { idempotent: true, about: null },
    ),
  /** The service takes an endpoint whole, so the rest goes along as it stands by then. */
  async setActive(id: string, isActive: boolean) {
    const { url, description, events } = await entryOf(webhookList(), id).fetch({ fresh: true });
    const body: WebhookEndpointRequest = { url, description: description ?? undefined, events, isActive };
    return webhookWrites.put(apiPath`webhooks/endpoints/${id}`, body);
  },
};

/** A line or page of the company, through which people write to it. */
export type MessagingAccount = {
  id: string;
  provider: MessagingProvider;
  name: string;
  /** What the channel knows it by, and what people see of that. */
  externalId: string;
  displayHandle?: string;
  status: 'CONNECTED' | 'ERROR' | 'PENDING';
  lastCheckedAt?: string;
  lastError?: string;
  /** Whether the secrets are stored. The service never returns them. */
  hasAccessToken: boolean;
  hasAppSecret: boolean;
  /** What to enter at the channel, so that it passes on what comes in. */
  webhookUrl: string;
  webhookVerifyToken: string;
};

const messagingAccountWrites = createWrites('settings:messaging:', 'eng:conversations:');

export const messagingAccounts = {
  list: () =>
    createQueries('settings:messaging:').get<MessagingAccount[]>('messaging/accounts', { secret: true }),
  /** The service tries the account at once, and keeps it also when the channel refuses it. */
  connect: (body: ConnectMessagingAccountRequest) =>
    messagingAccountWrites.post<MessagingAccount>('messaging/accounts', body),
  /** An empty secret keeps the stored one. */
  update: (id: string, body: ConnectMessagingAccountRequest) =>
    messagingAccountWrites.put<MessagingAccount>(apiPath`messaging/accounts/${id}`, body),
  /** Tries the account again. */
  refresh: (id: string) =>
    messagingAccountWrites.post(
      apiPath`messaging/accounts/${id}/refresh`,
      {},
      { idempotent: true, about: null },
    ),
  /** What was written through it stays. */
  remove: (id: string) => messagingAccountWrites.remove(apiPath`messaging/accounts/${id}`),
};
