/*
 * Joins the records, routes and sample history of messaging into one area for the service to
 * mount. The route lists come from the sibling modules, and their handlers meet only in the shared
 * records: integrations, accounts, templates, campaigns and messages.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { campaignRoutes, type MessageCampaign, type SentMessage } from './campaigns';
import { type ChannelMessage, conversationRoutes } from './conversations';
import { type Integration, integrationRoutes } from './integrations';
import { messagesHistory } from './messages.seed';
import { type MessagingAccount, messagingAccountRoutes } from './messaging-accounts';
import { type MessageTemplate, templateRoutes } from './templates';

/**
 * Holds the state that the handlers reach through their `records` argument. The fields are
 * readonly references, while the collections behind them change with each request that writes.
 */
class MessageRecords {
  readonly messageCampaigns = new Collection<MessageCampaign>();
  readonly sentMessages = new Collection<SentMessage>();
  readonly messageTemplates = new Collection<MessageTemplate>();
  readonly integrations = new Collection<Integration>();
  /** Why the last test failed, by the kind of provider. No collection: the refusal of the test would undo it. */
  readonly failedIntegrationTests = new Map<string, string>();
  readonly messagingAccounts = new Collection<MessagingAccount>();
  readonly channelMessages = new Collection<ChannelMessage>();
}

export const messages: Area<MessageRecords> = {
  records: MessageRecords,
  routes: [
    ...campaignRoutes,
    ...templateRoutes,
    ...integrationRoutes,
    ...messagingAccountRoutes,
    ...conversationRoutes,
  ],
  history: { furniture: messagesHistory },
};
