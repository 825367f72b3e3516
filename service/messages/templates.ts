/*
 * Serves the message templates as a plain resource: one schema validates both creation and
 * replacement, and records are returned as stored.
 */
import { z } from 'zod';
import { MESSAGE_CHANNELS, upsertMessageTemplateRequestSchema } from '@/domain';
import { resource } from '../resource';

export type MessageTemplate = z.output<typeof upsertMessageTemplateRequestSchema>;

/**
 * The query schema has no default, so a listing must name its channel. Results are sorted by name
 * and come unpaged.
 */
export const templateRoutes = resource('message-templates', {
  collection: ({ messageTemplates }) => messageTemplates,
  view: (template) => template,
  can: { read: 'crm.view', write: 'crm.manage' },
  query: z.object({ channel: z.enum(MESSAGE_CHANNELS) }),
  paged: false,
  sortBy: ({ name }) => name,
  create: upsertMessageTemplateRequestSchema,
  update: upsertMessageTemplateRequestSchema,
  updateMethod: 'PUT',
  // Any template may be deleted.
  deletable: () => true,
});
