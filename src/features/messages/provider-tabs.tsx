/*
 * Shows and edits a company's mail server and SMS operator, one tab for each. Both go the same
 * way: the stored settings are queried, and the permission to update decides between a form and a
 * read-only summary. A form starts from defaults with the stored configuration laid over them, and
 * hasSecret tells it how to label the password field. Beside the fields stands a panel for a trial
 * message, whose recipient is kept apart from the settings.
 */
import { type ReactNode, useState } from 'react';
import { ProviderForm, ProviderTest, StoredProvider } from '@/business/provider-settings';
import { type MailServer, Permission, providers, type SmsOperator, usePermissions, useQuery } from '@/data';
import {
  mailSettingsRequestSchema,
  SMS_PROVIDER_LABELS,
  type SmsProvider,
  smsSettingsRequestSchema,
} from '@/domain';
import {
  Panel,
  PickerField,
  QueryScreen,
  SecretField,
  TextField,
  Toggle,
  useEditForm,
  WholeNumberField,
} from '@/ui';

const mailTexts = {
  about: 'Şirketinizin e-posta sunucusu (SMTP). Gmail/Outlook için “uygulama şifresi” kullanın.',
  switchLabel: 'Gönderim açık',
};

const smsTexts = {
  about:
    'Toplu SMS sağlayıcınızın API bilgileri ve onaylı SMS başlığınız. İleti Merkezi’nde kullanıcı adı yerine API anahtarı, şifre yerine gizli anahtar girilir.',
  switchLabel: 'Gönderim açık',
};

/**
 * Spread into both forms, so a change here reaches mail and SMS alike.
 */
const saving = {
  // The password is forgotten once it is saved.
  clearOnSave: true,
  success: 'Ayarlar kaydedildi.',
  fallback: 'Ayarlar kaydedilemedi.',
};

const CHANGE_PASSWORD = 'Şifre (değiştirmek için girin)';

type TabProps = { head: ReactNode };

export function MailServerTab({ head }: TabProps) {
  const { can } = usePermissions();
  const query = useQuery(providers.mail.settings());
  // The head is given to QueryScreen and again to the form or summary inside, as QueryScreen is
  // told not to be the screen itself. A new view in here has to take it as well, or it would stand
  // without the tabs.
  return (
    <QueryScreen query={query} ownScreen={false} head={head}>
      {(server) =>
        can(Permission.SETTINGS_UPDATE) ? (
          <MailServerForm server={server} head={head} />
        ) : (
          <StoredProvider
            provider={server}
            head={head}
            {...mailTexts}
            values={{
              'SMTP sunucusu': server.config.host,
              Port: server.config.port,
              'SSL/TLS': server.config.secure ? 'Açık' : 'Kapalı',
              'Kullanıcı adı': server.config.username,
              'Gönderen adresi': server.config.fromEmail,
              'Gönderen adı': server.config.fromName,
              'Yanıt adresi': server.config.replyTo,
            }}
          />
        )
      }
    </QueryScreen>
  );
}

/**
 * Gives each field a starting value, for a company that has stored nothing or only a part. Port
 * 587 goes with secure off because encryption there begins after connecting, while 465 is
 * encrypted from the start.
 */
const newServer = {
  host: '',
  port: 587,
  secure: false,
  username: '',
  password: '',
  fromEmail: '',
  fromName: '',
  replyTo: '',
  isActive: true,
};

function MailServerForm({ server, head }: TabProps & { server: MailServer }) {
  const form = useEditForm({
    record: server,
    query: providers.mail.settings(),
    initialValues: newServer,
    // The order decides: stored values replace the defaults, and isActive is set last. A server
    // never configured starts switched on even if its record says inactive (false || true), while
    // a configured one that was switched off stays off (false || false).
    toValues: ({ config, configured, isActive }) => ({
      ...newServer,
      ...config,
      isActive: isActive || !configured,
    }),
    schema: mailSettingsRequestSchema,
    submit: providers.mail.save,
    ...saving,
  });
  // Without 'as const' both values would widen to string and no longer fit the narrower props of
  // TextField.
  const address = { keyboardType: 'email-address', autoCapitalize: 'none' } as const;
  return (
    <ProviderForm
      provider={server}
      head={head}
      {...mailTexts}
      form={form}
      test={
        <TestPanel
          kind="mail"
          recipient="Deneme e-postası adresi"
          sent={(to) => `Deneme e-postası ${to} adresine gönderildi.`}
        />
      }
      testID="mail-settings"
    >
      <TextField
        label="SMTP sunucusu"
        required
        autoCapitalize="none"
        placeholder="smtp.ornek.com"
        maxLength={200}
        {...form.field('host')}
      />
      <WholeNumberField label="Port" required {...form.field('port')} />
      <Toggle label="SSL/TLS (genelde 465 portu)" {...form.field('secure')} />
      <TextField label="Kullanıcı adı" autoCapitalize="none" maxLength={200} {...form.field('username')} />
      <SecretField
        label={server.hasSecret ? CHANGE_PASSWORD : 'Şifre'}
        stored={server.hasSecret}
        maxLength={500}
        {...form.field('password')}
      />
      <TextField label="Gönderen adresi" required {...address} {...form.field('fromEmail')} />
      <TextField label="Gönderen adı" maxLength={120} {...form.field('fromName')} />
      <TextField label="Yanıt adresi (isteğe bağlı)" {...address} {...form.field('replyTo')} />
    </ProviderForm>
  );
}

/**
 * Follows the same course as the mail tab, but the provider stands beside the config and may be
 * missing; the summary then gets no label to look up.
 */
export function SmsOperatorTab({ head }: TabProps) {
  const { can } = usePermissions();
  const query = useQuery(providers.sms.settings());
  return (
    <QueryScreen query={query} ownScreen={false} head={head}>
      {(operator) =>
        can(Permission.SETTINGS_UPDATE) ? (
          <SmsOperatorForm operator={operator} head={head} />
        ) : (
          <StoredProvider
            provider={operator}
            head={head}
            {...smsTexts}
            values={{
              Sağlayıcı: operator.provider && SMS_PROVIDER_LABELS[operator.provider],
              'Kullanıcı adı / API anahtarı': operator.config.username,
              'SMS başlığı': operator.config.sender,
            }}
          />
        )
      }
    </QueryScreen>
  );
}

/**
 * The type is written out because the provider would otherwise be inferred as a plain string, and
 * the picker and the request need a SmsProvider.
 */
const newOperator: {
  provider: SmsProvider;
  username: string;
  password: string;
  sender: string;
  isActive: boolean;
} = { provider: 'NETGSM', username: '', password: '', sender: '', isActive: true };

function SmsOperatorForm({ operator, head }: TabProps & { operator: SmsOperator }) {
  const form = useEditForm({
    record: operator,
    query: providers.sms.settings(),
    initialValues: newOperator,
    // The provider is read from the record itself and placed after both spreads, so nothing in
    // config can replace it. Null or undefined falls back to the default, and isActive follows the
    // same rule as for mail.
    toValues: ({ provider, config, configured, isActive }) => ({
      ...newOperator,
      ...config,
      provider: provider ?? newOperator.provider,
      isActive: isActive || !configured,
    }),
    schema: smsSettingsRequestSchema,
    submit: providers.sms.save,
    ...saving,
  });
  // The sender name stops at 11 characters, which is the most that GSM allows for a sender written
  // in letters.
  return (
    <ProviderForm
      provider={operator}
      head={head}
      {...smsTexts}
      form={form}
      test={
        <TestPanel
          kind="sms"
          recipient="Deneme SMS numarası"
          sent={(to) => `Deneme SMS’i ${to} numarasına gönderildi.`}
        />
      }
      testID="sms-settings"
    >
      <PickerField label="Sağlayıcı" labels={SMS_PROVIDER_LABELS} {...form.field('provider')} />
      <TextField
        label="Kullanıcı adı / API anahtarı"
        required
        autoCapitalize="none"
        maxLength={200}
        {...form.field('username')}
      />
      <SecretField
        label={operator.hasSecret ? CHANGE_PASSWORD : 'Şifre / gizli anahtar'}
        stored={operator.hasSecret}
        maxLength={500}
        {...form.field('password')}
      />
      <TextField
        label="SMS başlığı (en fazla 11 karakter)"
        required
        maxLength={11}
        {...form.field('sender')}
      />
    </ProviderForm>
  );
}

/**
 * The kind picks both the keyboard and the provider that is tried; sent makes the success text out
 * of the recipient.
 */
type TestPanelProps = { kind: 'mail' | 'sms'; recipient: string; sent: (to: string) => string };

function TestPanel({ kind, recipient, sent }: TestPanelProps) {
  // Kept outside the settings form, so typing a recipient neither counts as a change to the
  // settings nor gets saved with them.
  const [to, setTo] = useState('');
  // The success text is built anew at each render, so it names the recipient as typed at that
  // moment.
  return (
    <Panel>
      <TextField
        label={recipient}
        keyboardType={kind === 'mail' ? 'email-address' : 'phone-pad'}
        maxLength={255}
        value={to}
        onChange={setTo}
      />
      <ProviderTest kind={kind} label="Deneme gönder" to={to} success={sent(to)} />
    </Panel>
  );
}
