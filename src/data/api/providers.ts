import type {
  MailSettingsRequest,
  MapsSettingsRequest,
  SmsProvider,
  SmsSettingsRequest,
  TestIntegrationRequest,
} from '@/domain';
import { createQueries, partOf } from '../queries/queries';
import { setQueryData } from '../queries/query-cache';
import { createWrites } from '../queries/writes';

/** How the company reaches a service that it has an account with, such as its mail server. */
export type Provider<Config = object> = {
  /** What the service may tell of the settings. */
  config: Partial<Config>;
  /** Whether any are stored. */
  configured: boolean;
  isActive: boolean;
  /** Whether a password or key is stored. The service never returns it. */
  hasSecret: boolean;
  lastError?: string;
  lastTestAt?: string;
};

export type MailServer = Provider<{
  host: string;
  port: number;
  secure: boolean;
  username: string;
  fromEmail: string;
  fromName: string;
  replyTo: string;
}>;
export type SmsOperator = Provider<{ username: string; sender: string }> & { provider?: SmsProvider };
export type MapsProvider = Provider<{ defaultRegion: string }>;

const { get } = createQueries('settings:providers:');
const { post, put } = createWrites('settings:providers:');

/** One of them, by the name that its settings have. */
function provider<Settings extends Provider, Request>(kind: string) {
  const path = `integration-settings/${kind}`;
  /** Where nothing is stored yet, the answer may come without settings. */
  const withConfig = (answer: Settings): Settings => ({ ...answer, config: answer.config ?? {} });
  const settings = () => partOf(get<Settings>(path, { secret: true }), withConfig);
  return {
    settings,
    /** An empty password or key keeps the stored one. */
    save: async (body: Request) => setQueryData(settings(), withConfig(await put<Settings>(path, body))),
    /** Tries the settings as they are stored; a mail server and an operator write to the recipient. */
    test: (body: TestIntegrationRequest) => post(`${path}/test`, body, { idempotent: true }),
  };
}

export const providers = {
  mail: provider<MailServer, MailSettingsRequest>('mail'),
  sms: provider<SmsOperator, SmsSettingsRequest>('sms'),
  maps: provider<MapsProvider, MapsSettingsRequest>('google-maps'),
};
