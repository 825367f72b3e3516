/*
 * Holds the messaging channels, the texts and colours that present them, and the requests that
 * connect an account and send a message through it. The provider list drives both the info table
 * and the connect request, so a new channel starts there. An account is connected under its id at
 * the channel, while sending refers to it by `accountId`.
 */
import { openTable } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

export const MESSAGING_PROVIDERS = ['WHATSAPP', 'MESSENGER', 'INSTAGRAM'] as const;
export type MessagingProvider = (typeof MESSAGING_PROVIDERS)[number];

export type MessagingProviderInfo = {
  label: string;
  description: string;
  /** The colour of the channel's brand. */
  color: string;
  /** Names the field that holds the account's id at the channel, and says where to find it. */
  externalIdLabel: string;
  externalIdHint: string;
};

/**
 * Keeps the label it is given and leaves description and hint empty, so whoever shows an entry
 * must cope with blank texts.
 */
const unknownProvider = (label: string): MessagingProviderInfo => ({
  label,
  description: '',
  color: '#64748B',
  externalIdLabel: 'Hesap kimliği',
  externalIdHint: '',
});

/**
 * The id differs by channel: WhatsApp wants the id of the phone number and not the number itself,
 * Messenger that of the page, Instagram that of the professional account.
 */
export const MESSAGING_PROVIDER_INFO = openTable<MessagingProvider, MessagingProviderInfo>(unknownProvider, {
  WHATSAPP: {
    label: 'WhatsApp',
    description: 'Telefon hattınızı, mesaj kalitesini ve onaylı şablonları yönetin.',
    color: '#25D366',
    externalIdLabel: 'Telefon numarası kimliği (Phone number ID)',
    externalIdHint: 'Meta for Developers › WhatsApp › API Setup ekranındaki “Phone number ID”.',
  },
  MESSENGER: {
    label: 'Facebook Messenger',
    description: 'Facebook Sayfanızı bağlayın ve Messenger konuşmalarını yönetin.',
    color: '#1877F2',
    externalIdLabel: 'Facebook Sayfa kimliği (Page ID)',
    externalIdHint: 'Sayfa › Hakkında › Sayfa şeffaflığı bölümündeki sayfa kimliği.',
  },
  INSTAGRAM: {
    label: 'Instagram Direct',
    description: 'Profesyonel Instagram hesabınızı bağlayın ve Direct mesajlarını yönetin.',
    color: '#E1306C',
    externalIdLabel: 'Instagram hesap kimliği (IG User ID)',
    externalIdHint: 'Facebook Sayfasına bağlı profesyonel Instagram hesabının kimliği.',
  },
});

/** Connects an account or changes one; an empty secret then leaves the stored one alone. */
export const connectMessagingAccountRequestSchema = schema(() =>
  z.object({
    provider: z.enum(MESSAGING_PROVIDERS),
    name: z.string().trim().min(1, 'Hesap adı zorunludur.').max(150),
    externalId: z
      .string()
      .trim()
      .regex(/^\d{5,40}$/, 'Kimlik yalnız rakamlardan oluşur.'),
    accessToken: z.string().trim().max(1000).default(''),
    appSecret: z.string().trim().max(200).default(''),
  }),
);
/**
 * Token and secret may be left out here, and parsing turns that into the empty text.
 */
export type ConnectMessagingAccountRequest = z.input<typeof connectMessagingAccountRequestSchema>;

/**
 * Unlike the digits-only `externalId` of an account, `to` may hold any characters. The body is
 * trimmed before it is counted, so blanks alone are refused.
 */
export const sendMessagingMessageRequestSchema = schema(() =>
  z.object({
    accountId: id(),
    /** The contact's id at the channel. */
    to: z.string().trim().min(3).max(64),
    body: z.string().trim().min(1, 'Mesaj boş olamaz.').max(4096),
    currentAccountId: id().nullish(),
  }),
);
export type SendMessagingMessageRequest = z.input<typeof sendMessagingMessageRequestSchema>;
