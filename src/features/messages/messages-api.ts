import { apiClient, apiPath, type CampaignChannel, createQueries } from '@/data';
import type {
  MailSettingsRequest,
  SmsProvider,
  SmsSettingsRequest,
  TestIntegrationRequest,
  UpsertMessageTemplateRequest,
} from '@/domain';

export type MessageTemplate = { id: string; name: string; subject?: string | null; body: string };

/** The company's own mail server, or its operator for text messages. */
export type Provider<Config = object> = {
  /** What the service may tell of the settings. */
  config: Partial<Config>;
  /** Whether any are stored. */
  configured: boolean;
  isActive: boolean;
  /** Whether a password or key is stored. The service never returns it. */
  hasSecret: boolean;
  lastError?: string | null;
  lastTestAt?: string | null;
};

export type MailConfig = {
  host: string;
  port: number;
  secure: boolean;
  username: string;
  fromEmail: string;
  fromName: string;
  replyTo: string;
};
export type MailServer = Provider<MailConfig>;
export type SmsOperator = Provider<{ username: string; sender: string }> & { provider?: SmsProvider | null };

/** Begin the keys of what a write changes. */
export const TEMPLATE_KEYS = 'messages:templates:';
export const PROVIDER_KEYS = 'messages:providers:';

const templateQueries = createQueries(TEMPLATE_KEYS);
const providerQueries = createQueries(PROVIDER_KEYS);

export const messageTemplates = {
  list: (channel: CampaignChannel) =>
    templateQueries.get<MessageTemplate[]>('message-templates', { query: { channel } }),
  create: (body: UpsertMessageTemplateRequest) => apiClient.post('message-templates', body),
  update: (id: string, body: UpsertMessageTemplateRequest) =>
    apiClient.put(apiPath`message-templates/${id}`, body),
  remove: (id: string) => apiClient.delete(apiPath`message-templates/${id}`),
};

export const messageProviders = {
  mail: () => providerQueries.get<MailServer>('integration-settings/mail', { secret: true }),
  saveMail: (body: MailSettingsRequest) => apiClient.put<MailServer>('integration-settings/mail', body),
  sms: () => providerQueries.get<SmsOperator>('integration-settings/sms', { secret: true }),
  saveSms: (body: SmsSettingsRequest) => apiClient.put<SmsOperator>('integration-settings/sms', body),
  /** Writes to the address or number with the settings as they are stored. */
  test: (kind: 'mail' | 'sms', body: TestIntegrationRequest) =>
    apiClient.post(apiPath`integration-settings/${kind}/test`, body),
};
