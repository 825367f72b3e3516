/*
 * Shows the form that connects a messaging account or changes an existing one, depending on
 * whether `account` is null. Texts and hints follow the provider, while the fields are the same
 * for every channel. The stored secrets never reach the form: it only knows whether they exist,
 * and an empty field on saving leaves them as they are. A save can succeed although the channel
 * refused the account, which `tellRefusal` reports afterwards.
 */
import { entryOf } from '@/data';
import {
  connectMessagingAccountRequestSchema,
  MESSAGING_PROVIDER_INFO,
  type MessagingProvider,
} from '@/domain';
import { FormSheet, Muted, SecretField, showError, TextField, useEditForm } from '@/ui';
import { type MessagingAccount, messagingAccounts } from './integrations-api';

type ConnectSheetProps = {
  provider: MessagingProvider;
  /** Null for a new one. */
  account: MessagingAccount | null;
  onClose: () => void;
};

/** What differs at WhatsApp from the company's pages. */
const channelTexts = (provider: MessagingProvider) =>
  provider === 'WHATSAPP'
    ? { example: 'Satış hattı', permission: 'whatsapp_business_messaging' }
    : { example: 'Mağaza sayfası', permission: 'pages_messaging' };

/**
 * Takes the place of the secret's own name in the label once one is stored.
 */
const CHANGE = 'değiştirmek için girin';

/** Connects an account of a messaging channel, or changes it. The service tries it at once. */
export function ConnectSheet({ provider, account, onClose }: ConnectSheetProps) {
  const { label, externalIdLabel, externalIdHint } = MESSAGING_PROVIDER_INFO[provider];
  const { example, permission } = channelTexts(provider);
  // Blank both for a new account and for an existing one, whose record has only the flags
  // `hasAccessToken` and `hasAppSecret`.
  const secrets = { accessToken: '', appSecret: '' };
  const form = useEditForm({
    record: account,
    query: account && entryOf(messagingAccounts.list(), account.id),
    initialValues: { name: '', externalId: '', ...secrets },
    toValues: () => secrets,
    // The provider comes from the props, as the form has no field for it.
    toRequest: (values) => ({ provider, ...values }),
    schema: connectMessagingAccountRequestSchema,
    create: messagingAccounts.connect,
    update: (request, { id }) => messagingAccounts.update(id, request),
    fallback: 'Hesap bağlanamadı.',
  });
  // An account with the status ERROR is saved all the same, so this runs after the save and not as
  // its failure. Any other status, or no account in the answer, says nothing.
  const tellRefusal = (saved: MessagingAccount | null) => {
    if (saved?.status !== 'ERROR') return;
    showError(`Hesap kaydedildi ancak doğrulanamadı: ${saved.lastError ?? 'bilinmeyen hata'}`);
  };
  return (
    <FormSheet
      title={form.record ? `${label} hesabını düzenle` : `${label} bağla`}
      form={form}
      saveLabel={account ? 'Kaydet ve doğrula' : 'Bağla ve doğrula'}
      onClose={onClose}
      onSaved={tellRefusal}
    >
      <Muted>
        {`Bilgiler Meta for Developers’taki uygulamanızdan alınır. Kalıcı erişim için Business Manager’da “sistem kullanıcısı” anahtarı oluşturun (${permission} izni).`}
      </Muted>
      <TextField
        label="Hesap adı"
        required
        maxLength={150}
        placeholder={`ör. ${example}`}
        {...form.field('name')}
      />
      <TextField
        label={externalIdLabel}
        required
        keyboardType="number-pad"
        hint={externalIdHint}
        {...form.field('externalId')}
      />
      <SecretField
        label={`Erişim anahtarı (${account?.hasAccessToken ? CHANGE : 'Access token'})`}
        required
        stored={account?.hasAccessToken}
        {...form.field('accessToken')}
      />
      <SecretField
        label={`Uygulama gizli anahtarı (${account?.hasAppSecret ? CHANGE : 'App Secret'})`}
        stored={account?.hasAppSecret}
        {...form.field('appSecret')}
      />
    </FormSheet>
  );
}
