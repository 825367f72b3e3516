import type { CreateMessageCampaignRequest, MessageCampaignPreviewRequest } from '@/domain';
import { apiClient } from '../http/api-client';
import { apiPath } from '../http/api-path';
import { createQueries, type Query } from '../queries/queries';
import { createWrites } from '../queries/writes';

/** What is sent to many accounts at once. */
export type CampaignChannel = MessageCampaignPreviewRequest['channel'];

export type CampaignPreview = {
  recipients: number;
  /** Accounts without an address or number. */
  skipped: number;
  /** Some of those who will get it. */
  sample: { name: string }[];
};

export type MessageCampaign = {
  id: string;
  subject?: string;
  body: string;
  status: 'QUEUED' | 'SENDING' | 'DONE' | 'FAILED';
  sent: number;
  total: number;
  failed: number;
  createdAt: string;
  createdByName?: string;
};

export type MessageDelivery = {
  id: string;
  recipient: string;
  recipientName?: string;
  status: 'SENT' | 'FAILED' | 'WAITING';
  error?: string;
};

const { get } = createQueries('finance:accounts:campaigns:');
const { post } = createWrites('finance:accounts:');

/** Messages to many accounts at once. Each shows in the history of those who got it. */
export const messageCampaigns = {
  /** Whom a message would reach. */
  audience: (body: MessageCampaignPreviewRequest): Query<CampaignPreview> => ({
    key: `finance:accounts:audience:${JSON.stringify(body)}`,
    fetch: (options) => apiClient.post('message-campaigns/preview', body, { ...options, readOnly: true }),
  }),
  send: (body: CreateMessageCampaignRequest) => post('message-campaigns', body),
  list: (channel: CampaignChannel) => get<MessageCampaign[]>('message-campaigns', { query: { channel } }),
  deliveries: (id: string) =>
    get<MessageDelivery[]>(apiPath`message-campaigns/${id}/deliveries`, { staleMs: 0 }),
};
