import { type ReactNode, useState } from 'react';
import { invalidateQueries, Permission, setQueryData, usePermissions, useQuery } from '@/data';
import {
  mailSettingsRequestSchema,
  SMS_PROVIDER_LABELS,
  type SmsProvider,
  smsSettingsRequestSchema,
} from '@/domain';
import {
  Button,
  dateTime,
  type Form,
  FormScreen,
  KeyValues,
  Muted,
  Notice,
  Panel,
  PickerField,
  QueryScreen,
  Screen,
  SecretField,
  TextField,
  Toggle,
  useAction,
  useEditForm,
  WholeNumberField,
} from '@/ui';
import {
  type MailServer,
  messageProviders,
  PROVIDER_KEYS,
  type Provider,
  type SmsOperator,
} from './messages-api';

const TEXTS = {
  mail: {
    about: 'Şirketinizin e-posta sunucusu (SMTP). Gmail/Outlook için “uygulama şifresi” kullanın.',
    recipient: 'Deneme e-postası adresi',
    sent: (to: string) => `Deneme e-postası ${to} adresine gönderildi.`,
  },
  sms: {
    about:
      'Toplu SMS sağlayıcınızın API bilgileri ve onaylı SMS başlığınız. İleti Merkezi’nde kullanıcı adı yerine API anahtarı, şifre yerine gizli anahtar girilir.',
    recipient: 'Deneme SMS numarası',
    sent: (to: string) => `Deneme SMS’i ${to} numarasına gönderildi.`,
  },
} as const;

const saving = {
  // The password is forgotten once it is saved.
  clearOnSave: true,
  success: 'Ayarlar kaydedildi.',
  fallback: 'Ayarlar kaydedilemedi.',
};

const CHANGE_PASSWORD = 'Şifre (değiştirmek için girin)';
const onOrOff = (isOn: boolean) => (isOn ? 'Açık' : 'Kapalı');

type TabProps = { head: ReactNode };

export function MailServerTab({ head }: TabProps) {
  const { can } = usePermissions();
  const query = useQuery(messageProviders.mail());
  return (
    <QueryScreen query={query} ownScreen={false} head={head}>
      {(server) =>
        can(Permission.SETTINGS_UPDATE) ? (
          <MailServerForm server={server} head={head} />
        ) : (
          <StoredSettings
            provider={server}
            head={head}
            values={{
              'SMTP sunucusu': server.config.host,
              Port: server.config.port,
              'SSL/TLS': onOrOff(server.config.secure === true),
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
    query: messageProviders.mail(),
    initialValues: newServer,
    toValues: ({ config, configured, isActive }) => ({
      ...newServer,
      ...config,
      isActive: isActive || !configured,
    }),
    schema: mailSettingsRequestSchema,
    submit: async (request) =>
      setQueryData(messageProviders.mail(), await messageProviders.saveMail(request)),
    ...saving,
  });
  const address = { keyboardType: 'email-address', autoCapitalize: 'none' } as const;
  return (
    <ProviderForm kind="mail" provider={server} form={form} head={head}>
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

export function SmsOperatorTab({ head }: TabProps) {
  const { can } = usePermissions();
  const query = useQuery(messageProviders.sms());
  return (
    <QueryScreen query={query} ownScreen={false} head={head}>
      {(operator) =>
        can(Permission.SETTINGS_UPDATE) ? (
          <SmsOperatorForm operator={operator} head={head} />
        ) : (
          <StoredSettings
            provider={operator}
            head={head}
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
    query: messageProviders.sms(),
    initialValues: newOperator,
    toValues: ({ provider, config, configured, isActive }) => ({
      ...newOperator,
      ...config,
      provider: provider ?? newOperator.provider,
      isActive: isActive || !configured,
    }),
    schema: smsSettingsRequestSchema,
    submit: async (request) => setQueryData(messageProviders.sms(), await messageProviders.saveSms(request)),
    ...saving,
  });
  return (
    <ProviderForm kind="sms" provider={operator} form={form} head={head}>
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

type ProviderFormProps<Values> = TabProps & {
  kind: 'mail' | 'sms';
  provider: Provider;
  form: Form<Values>;
  children: ReactNode;
};

/** What both providers have in common: the switch, how the last test went, and the next one. */
function ProviderForm<Values extends { isActive: boolean }>({
  kind,
  provider,
  form,
  head,
  children,
}: ProviderFormProps<Values>) {
  return (
    <FormScreen form={form} head={head} stayOpen testID={`${kind}-settings`}>
      <Muted>{TEXTS[kind].about}</Muted>
      <Panel>
        {children}
        <Toggle
          label="Gönderim açık"
          value={form.values.isActive}
          onChange={(isActive) => form.setValues((values) => ({ ...values, isActive }))}
        />
      </Panel>
      <LastTest provider={provider} />
      {provider.configured && <TestPanel kind={kind} />}
    </FormScreen>
  );
}

type StoredSettingsProps = TabProps & { provider: Provider; values: Record<string, ReactNode> };

/** The settings for those who may not change them. */
const StoredSettings = ({ provider, values, head }: StoredSettingsProps) => (
  <Screen head={head}>
    <Panel>
      <KeyValues values={{ ...values, Gönderim: onOrOff(provider.isActive) }} />
    </Panel>
    <LastTest provider={provider} />
  </Screen>
);

function LastTest({ provider: { lastError, lastTestAt } }: { provider: Provider }) {
  if (lastError) return <Notice tone="error">{`Son deneme hatası: ${lastError}`}</Notice>;
  return lastTestAt && <Notice tone="success">{`Son deneme başarılı: ${dateTime(lastTestAt)}`}</Notice>;
}

function TestPanel({ kind }: { kind: 'mail' | 'sms' }) {
  const { recipient, sent } = TEXTS[kind];
  const { busy, run } = useAction();
  const [to, setTo] = useState('');
  // Also a refused test has changed what is known of the last one.
  const test = () => messageProviders.test(kind, { to }).finally(() => invalidateQueries(PROVIDER_KEYS));
  return (
    <Panel>
      <TextField
        label={recipient}
        keyboardType={kind === 'mail' ? 'email-address' : 'phone-pad'}
        autoCapitalize="none"
        maxLength={255}
        value={to}
        onChange={setTo}
      />
      <Button
        label="Deneme gönder"
        variant="secondary"
        disabled={to.trim() === ''}
        loading={busy !== null}
        onPress={() => run('test', test, { success: sent(to), fallback: 'Deneme başarısız.' })}
      />
    </Panel>
  );
}
