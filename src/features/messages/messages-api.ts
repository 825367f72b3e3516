import { apiClient, apiPath, type CampaignChannel, createQueries } from '@/data';
import type { UpsertMessageTemplateRequest } from '@/domain';

export type MessageTemplate = { id: string; name: string; subject?: string | null; body: string };

/** Begins the keys of the templates. */
export const TEMPLATE_KEYS = 'messages:templates:';

const templateQueries = createQueries(TEMPLATE_KEYS);

export const messageTemplates = {
  list: (channel: CampaignChannel) =>
    templateQueries.get<MessageTemplate[]>('message-templates', { query: { channel } }),
  create: (body: UpsertMessageTemplateRequest) => apiClient.post('message-templates', body),
  update: (id: string, body: UpsertMessageTemplateRequest) =>
    apiClient.put(apiPath`message-templates/${id}`, body),
  remove: (id: string) => apiClient.delete(apiPath`message-templates/${id}`),
};
