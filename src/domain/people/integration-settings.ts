import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/** The operators that text messages can go through. */
export const SMS_PROVIDERS = ['NETGSM', 'ILETIMERKEZI', 'MUTLUCELL'] as const;
export type SmsProvider = (typeof SMS_PROVIDERS)[number];

export const SMS_PROVIDER_LABELS = labelled<SmsProvider>({
  NETGSM: 'Netgsm',
  ILETIMERKEZI: 'İleti Merkezi',
  MUTLUCELL: 'Mutlucell',
});

// Blanks around a password belong to it.
const password = () => z.string().max(500).default('');

/** The company's outgoing mail server. */
export const mailSettingsRequestSchema = schema(() =>
  z.object({
    host: z.string().trim().min(1, 'SMTP sunucusu zorunludur.').max(200),
    port: coercedWholeNumber().min(1).max(65_535),
    secure: z.boolean().default(false),
    username: z.string().trim().max(200).default(''),
    password: password(),
    fromEmail: z.string().trim().email('Geçerli bir gönderen adresi girin.'),
    fromName: z.string().trim().max(120).default(''),
    replyTo: z.union([z.string().trim().email(), z.literal('')]).default(''),
    isActive: z.boolean().default(true),
  }),
);
export type MailSettingsRequest = z.input<typeof mailSettingsRequestSchema>;

export const smsSettingsRequestSchema = schema(() =>
  z.object({
    provider: z.enum(SMS_PROVIDERS),
    username: z.string().trim().min(1, 'Kullanıcı adı / API anahtarı zorunludur.').max(200),
    password: password(),
    /** The sender's name as registered at the operator; networks carry no more than 11 characters. */
    sender: z.string().trim().min(2, 'SMS başlığı zorunludur.').max(11),
    isActive: z.boolean().default(true),
  }),
);
export type SmsSettingsRequest = z.input<typeof smsSettingsRequestSchema>;

/** The maps provider, which the business search asks. */
export const mapsSettingsRequestSchema = schema(() =>
  z.object({
    apiKey: z.string().trim().max(200).default(''),
    defaultRegion: z.string().trim().max(100).default(''),
    isActive: z.boolean().default(true),
  }),
);
export type MapsSettingsRequest = z.input<typeof mapsSettingsRequestSchema>;

/** Sends a test with the stored mail or SMS settings to an address or number. */
export const testIntegrationRequestSchema = schema(() =>
  z.object({ to: z.string().trim().max(255).default('') }),
);
export type TestIntegrationRequest = z.input<typeof testIntegrationRequestSchema>;
