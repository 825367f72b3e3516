/*
 * Keeps the settings by which a company reaches its mail, SMS and map providers, with one stored
 * entry per kind. A PUT goes through the reader of its kind, which splits the secret from the
 * plain settings, and then through saveIntegration; each route answers with view, which tells only
 * whether a secret exists. The same entries decide in senderFault whether a channel can send at
 * all.
 */
import {
  mailSettingsRequestSchema,
  mapsSettingsRequestSchema,
  smsSettingsRequestSchema,
  testIntegrationRequestSchema,
} from '@/domain';
import { invalid } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, put, requireMember } from '../route';
import { now } from '../store';

type Kind = 'mail' | 'sms' | 'google-maps';

/** How the company reaches one of its providers. */
export type Integration = {
  kind: Kind;
  provider?: string;
  /** What anybody may see of it. */
  config: Readonly<Record<string, string | number | boolean>>;
  /** The password or key, which never leaves the service. */
  secret: string;
  isActive: boolean;
  lastTestAt?: string;
};

/**
 * Returns undefined while nothing has been saved for the kind. The first match is enough because
 * saveIntegration updates an existing entry instead of adding a second.
 */
export const integrationOf = ({ integrations }: CompanyRecords, kind: Kind) =>
  integrations.with('kind', kind)[0];

/**
 * Also answers for a kind that was never saved: configured and isActive are then false and config
 * is empty. The secret is reduced to a boolean here, so new fields of Integration should be added
 * one by one and not by spreading the stored entry.
 */
function view(records: CompanyRecords, kind: Kind) {
  const stored = integrationOf(records, kind);
  return {
    provider: stored?.provider,
    config: stored?.config ?? {},
    configured: stored !== undefined,
    isActive: stored?.isActive ?? false,
    hasSecret: Boolean(stored?.secret),
    lastError: records.failedIntegrationTests.get(kind),
    lastTestAt: stored?.lastTestAt,
  };
}

/** An empty secret keeps the stored one. */
export function saveIntegration(records: CompanyRecords, { secret, ...changes }: Integration) {
  const stored = integrationOf(records, changes.kind);
  // The new secret wins, then the stored one, then an empty string. A form can thus be saved
  // without retyping the password, but a secret cannot be cleared by sending an empty one.
  const integration = { ...changes, secret: secret || stored?.secret || '' };
  if (stored) records.integrations.update(stored.id, integration);
  else records.integrations.create(integration);
}

/** Why no message leaves by this channel: it has no provider, or the company has switched it off. */
export function senderFault(records: CompanyRecords, channel: 'EMAIL' | 'SMS'): string | null {
  // Campaign channels and integration kinds have different names: EMAIL maps to 'mail' and SMS to
  // 'sms'.
  const isMail = channel === 'EMAIL';
  const name = isMail ? 'E-posta' : 'SMS';
  const settings = `${isMail ? 'Mail' : 'SMS'} Merkezi › Ayarlar bölümünden`;
  const stored = integrationOf(records, isMail ? 'mail' : 'sms');
  // The checks run from the most basic fault to the most specific, so the user is told the first
  // thing to put right: not set up, switched off, then no secret.
  if (!stored) return `${name} gönderimi ayarlı değil. ${settings} ayarlayın.`;
  if (!stored.isActive) return `${name} gönderimi kapalı. ${settings} açın.`;
  return stored.secret ? null : missingSecret;
}

/**
 * For callers that must stop: turns the text from senderFault into a refused request and returns
 * quietly when the channel can send.
 */
export function requireSender(records: CompanyRecords, channel: 'EMAIL' | 'SMS') {
  const fault = senderFault(records, channel);
  if (fault) throw invalid(fault);
}

/**
 * One reader per kind, each parsing the body with its own schema. The secret is taken out by name
 * before the rest becomes config, because view returns config as it stands; a secret left in it
 * would reach the client.
 */
const readers: Record<Kind, (context: MemberContext) => Integration> = {
  mail({ body }) {
    const { password: secret, isActive, ...config } = body(mailSettingsRequestSchema);
    return { kind: 'mail', secret, isActive, config };
  },
  sms({ body }) {
    const { password: secret, isActive, provider, ...config } = body(smsSettingsRequestSchema);
    return { kind: 'sms', provider, secret, isActive, config };
  },
  'google-maps'({ body }) {
    const { apiKey: secret, isActive, ...config } = body(mapsSettingsRequestSchema);
    return { kind: 'google-maps', secret, isActive, config };
  },
};

const missingSecret = 'Sağlayıcı oturum açmayı reddetti: şifre veya anahtar eksik.';

/** No provider is reached from here: one that has its secret counts as working. */
function test({ records, body }: MemberContext, kind: Kind) {
  const { to } = body(testIntegrationRequestSchema);
  const stored = integrationOf(records, kind);
  if (!stored) throw invalid('Önce ayarları kaydedin.');
  // Mail and SMS tests need someone to write to; the map test has no recipient.
  if (!to && kind !== 'google-maps') throw invalid('Deneme alıcısını girin.');
  if (!stored.secret) {
    // The reason has to be recorded before the throw, so that a later view can show it as
    // lastError although this request is refused.
    records.failedIntegrationTests.set(kind, missingSecret);
    throw invalid(missingSecret);
  }
  // Success clears the earlier reason and stamps the time. A refused test leaves lastTestAt as it
  // was.
  records.failedIntegrationTests.delete(kind);
  records.integrations.update(stored.id, { lastTestAt: now().toISOString() });
}

/**
 * Builds a GET, a PUT and a test POST for each kind, nine routes in all. `as const` keeps the
 * literal types, so that `kind` can index readers.
 */
export const integrationRoutes = (['mail', 'sms', 'google-maps'] as const).flatMap((kind) => {
  const path = `integration-settings/${kind}`;
  return [
    get(path, requireMember('settings.view'), ({ records }) => view(records, kind)),
    put(path, requireMember('settings.update'), (context) => {
      saveIntegration(context.records, readers[kind](context));
      return view(context.records, kind);
    }),
    post(`${path}/test`, requireMember('settings.update'), (context) => {
      test(context, kind);
      return view(context.records, kind);
    }),
  ];
});
