import type { Area } from '../area';
import { Collection } from '../store';
import { type MessageCampaign, messageCampaignRoutes, type SentMessage } from './message-campaigns';

class MessageRecords {
  readonly messageCampaigns = new Collection<MessageCampaign>();
  readonly sentMessages = new Collection<SentMessage>();
}

export const messages: Area<MessageRecords> = { records: MessageRecords, routes: messageCampaignRoutes };
