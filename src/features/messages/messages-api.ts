/*
 * Lists the message templates of a channel and creates, changes and removes single ones by id.
 */
import { apiPath, type CampaignChannel, createQueries, createWrites } from '@/data';
import type { UpsertMessageTemplateRequest } from '@/domain';

export type MessageTemplate = { id: string; name: string; subject?: string; body: string };

const templateQueries = createQueries('messages:templates:');
/**
 * Has to name the same prefix as the queries above, since nothing else here ties a write to the
 * lists already read.
 */
const { post, put, remove } = createWrites('messages:templates:');

export const messageTemplates = {
  list: (channel: CampaignChannel) =>
    templateQueries.get<MessageTemplate[]>('message-templates', { query: { channel } }),
  create: (body: UpsertMessageTemplateRequest) => post('message-templates', body),
  update: (id: string, body: UpsertMessageTemplateRequest) => put(apiPath`message-templates/${id}`, body),
  remove: (id: string) => remove(apiPath`message-templates/${id}`),
};
