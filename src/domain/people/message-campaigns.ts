import { turkishLowerCase } from '@/lib';
import { id, schema } from '../core/common/schema';
import { textOrNull } from '../core/common/texts';
import { z } from '../core/common/zod';

export const MESSAGE_CHANNELS = ['EMAIL', 'SMS', 'WHATSAPP'] as const;
export type MessageChannel = (typeof MESSAGE_CHANNELS)[number];

/** `key` is the placeholder as it stands in a text, braces included. */
export type MessageVariable = { key: string; label: string };

/** The variables that every message may hold. */
export const MESSAGE_VARIABLES: readonly MessageVariable[] = [
  { key: '{{cari}}', label: 'Cari adı' },
  { key: '{{yetkili}}', label: 'Yetkili kişi' },
  { key: '{{bakiye}}', label: 'Güncel bakiye' },
  { key: '{{sirket}}', label: 'Şirket adınız' },
  { key: '{{tarih}}', label: 'Bugünün tarihi' },
];

// İ ends a name: it has no counterpart among the letters that names are made of.
const placeholder = /\{\{\s*([A-Za-zÇçĞğıÖöŞşÜü_]+)\s*\}\}/g;

/**
 * Fills the placeholders of a message from `variables`, which are keyed by bare name ("cari").
 * A placeholder without a value disappears.
 */
export function renderMessageTemplate(
  template: string,
  variables: Readonly<Record<string, string | null | undefined>>,
): string {
  return template.replace(placeholder, (_, name: string) => {
    const key = turkishLowerCase(name);
    return Object.hasOwn(variables, key) ? String(variables[key] ?? '') : '';
  });
}

export const upsertMessageTemplateRequestSchema = schema(() =>
  z.object({
    channel: z.enum(MESSAGE_CHANNELS),
    name: z.string().trim().min(1, 'Ad zorunludur.').max(120),
    subject: textOrNull(200),
    body: z.string().trim().min(1, 'Metin zorunludur.').max(10_000),
  }),
);
export type UpsertMessageTemplateRequest = z.input<typeof upsertMessageTemplateRequestSchema>;

/** The audience of a campaign before it is sent. */
export const messageCampaignPreviewRequestSchema = schema(() =>
  z.object({
    channel: z.enum(['EMAIL', 'SMS']),
    currentAccountIds: z.array(id()).max(5000).default([]),
    filter: z
      .object({
        groupId: id().optional(),
        tagId: id().optional(),
        type: z.enum(['CUSTOMER', 'SUPPLIER', 'BOTH']).optional(),
        withBalanceOnly: z.boolean().optional(),
      })
      .default({}),
    /** Addresses or numbers outside the current accounts. */
    extraRecipients: z.array(z.string().trim().max(255)).max(500).default([]),
  }),
);
export type MessageCampaignPreviewRequest = z.input<typeof messageCampaignPreviewRequestSchema>;

export const createMessageCampaignRequestSchema = schema(() =>
  z
    .object({
      ...messageCampaignPreviewRequestSchema.shape,
      subject: textOrNull(200),
      body: z.string().trim().min(1, 'Mesaj boş olamaz.').max(10_000),
    })
    .refine(({ channel, subject }) => channel !== 'EMAIL' || subject !== null, {
      path: ['subject'],
      error: 'E-posta konusu zorunludur.',
    }),
);
export type CreateMessageCampaignRequest = z.input<typeof createMessageCampaignRequestSchema>;
