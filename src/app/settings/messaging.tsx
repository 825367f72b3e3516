/*
 * Manages the accounts through which the company exchanges messages, one channel per tab. A single
 * query loads the accounts of all channels; the tabs need them all for their ticks, and the body
 * filters them down to the chosen channel. Connecting, editing and removing are states of the
 * screen, which hands the matching actions down to the cards. Refreshing belongs to the list, and
 * sharing the webhook details to the card, so both stay available to users who may not change
 * settings.
 */
import { useState } from 'react';
import { Permission, usePermissions, useQuery } from '@/data';
import { View } from '@/design-system';
import { shareText } from '@/devices/share';
import { MESSAGING_PROVIDER_INFO, MESSAGING_PROVIDERS, type MessagingProvider } from '@/domain';
import { ConnectSheet } from '@/features/integrations/connect-sheet';
import { type MessagingAccount, messagingAccounts } from '@/features/integrations/integrations-api';
import {
  type Actions,
  Button,
  ConfirmAction,
  dateTime,
  Muted,
  Notice,
  pullToRefresh,
  QueryView,
  RecordCard,
  Screen,
  ScrollTabs,
  SectionTitle,
  SelectableText,
  StatusBadge,
  showError,
  useAction,
} from '@/ui';

const isConnected = ({ status }: MessagingAccount) => status === 'CONNECTED';

/** The channels, of which those through which messages come are ticked. */
const tabsOf = (accounts: readonly MessagingAccount[]) =>
  MESSAGING_PROVIDERS.map((key) => {
    const { label } = MESSAGING_PROVIDER_INFO[key];
    // One connected account is enough for the tick: a channel with one CONNECTED and one ERROR
    // account still gets it, a channel with just the latter does not.
    const connected = accounts.some((account) => account.provider === key && isConnected(account));
    return { key, label: connected ? `${label} ✓` : label };
  });

export default function MessagingChannelsScreen() {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  const [provider, setProvider] = useState<MessagingProvider>('WHATSAPP');
  // Three states in one value: undefined means the sheet is closed, a null account means a new
  // connection, and an account means editing it. The wrapping object is what keeps "closed" and
  // "new" apart.
  const [editing, setEditing] = useState<{ account: MessagingAccount | null }>();
  // Keeps the whole account, since the confirmation needs its name for the text and its id for the
  // removal.
  const [removing, setRemoving] = useState<MessagingAccount>();
  const query = useQuery(messagingAccounts.list());
  const { label, description } = MESSAGING_PROVIDER_INFO[provider];

  return (
    <Screen
      {...pullToRefresh(query)}
      head={<ScrollTabs tabs={tabsOf(query.data ?? [])} active={provider} onChange={setProvider} />}
      footer={mayChange && <Button label={`${label} bağla`} onPress={() => setEditing({ account: null })} />}
      testID="messaging-channels"
    >
      <Muted>{description}</Muted>
      <QueryView query={query}>
        {(all) => (
          <Accounts
            label={label}
            accounts={all.filter((account) => account.provider === provider)}
            actionsOf={(account) => [
              mayChange && { label: 'Düzenle', onPress: () => setEditing({ account }) },
              mayChange && {
                label: 'Bağlantıyı kaldır',
                destructive: true,
                // This merely opens the confirmation; the connection is removed once the user
                // agrees there.
                onPress: () => setRemoving(account),
              },
            ]}
          />
        )}
      </QueryView>
      {editing && <ConnectSheet provider={provider} {...editing} onClose={() => setEditing(undefined)} />}
      {removing && (
        <ConfirmAction
          visible
          title="Bağlantı kaldırılsın mı?"
          description={`${removing.name} hesabından mesaj alınmaz ve gönderilmez. Geçmiş mesajlar saklanır.`}
          confirmLabel="Kaldır"
          destructive
          action={() => messagingAccounts.remove(removing.id)}
          fallback="Bağlantı kaldırılamadı."
          onClose={() => setRemoving(undefined)}
        />
      )}
    </Screen>
  );
}

type AccountsProps = {
  /** The name of the channel. */
  label: string;
  /**
   * Already narrowed to the channel by the caller, so the counts and the refresh below concern
   * that channel alone.
   */
  accounts: readonly MessagingAccount[];
  /**
   * Entries may be false for a user without the permission, so callers can write conditions
   * inline.
   */
  actionsOf: (account: MessagingAccount) => Actions;
};

/** The accounts of one channel. */
function Accounts({ label, accounts, actionsOf }: AccountsProps) {
  const { busy, run } = useAction();
  // Decides between the two notices. With three accounts of which two are connected, the notice
  // speaks of 2 while the heading below counts 3.
  const connected = accounts.filter(isConnected).length;
  const refreshAll = async () => {
    // Runs one after another, whatever the status of the account. A rejected refresh ends the
    // loop, so the accounts after it are not tried, and the failure reaches the action that shows
    // the fallback text.
    for (const { id } of accounts) await messagingAccounts.refresh(id);
  };
  const refresh = () => run('refresh', refreshAll, { fallback: 'Bağlantı yenilenemedi.' });
  return (
    <>
      {connected > 0 ? (
        <Notice tone="success">{`${connected} hesap mesaj alıp gönderebilir.`}</Notice>
      ) : (
        <Notice tone="warning">{`Henüz bağlı ${label} hesabı yok.`}</Notice>
      )}
      {accounts.length > 0 && (
        <Button
          label="Bağlantıyı senkronla / yenile"
          variant="secondary"
          loading={busy !== null}
          onPress={refresh}
        />
      )}
      <Muted>
        Erişim anahtarı ve uygulama gizli anahtarı şifreli saklanır, ekranda gösterilmez. Gelen mesajlar Meta
        webhook imzasıyla doğrulanır.
      </Muted>
      <SectionTitle>{`Bağlı hesaplar (${accounts.length})`}</SectionTitle>
      {accounts.map((account) => (
        <AccountCard key={account.id} account={account} actions={actionsOf(account)} />
      ))}
    </>
  );
}

/**
 * Statuses other than CONNECTED and ERROR all read as waiting, so a status added later would also
 * land there until it gets a line here.
 */
function AccountBadge({ status }: MessagingAccount) {
  if (status === 'CONNECTED') return <StatusBadge label="Bağlı" tone="success" />;
  if (status === 'ERROR') return <StatusBadge label="Hata" tone="error" />;
  return <StatusBadge label="Bekliyor" tone="neutral" />;
}

/** Where the company's app at the channel asks for the address, and which messages it has to pass on. */
const consoleSteps = (provider: MessagingProvider) =>
  provider === 'WHATSAPP'
    ? { section: 'WhatsApp › Configuration', fields: 'messages' }
    : { section: 'Webhooks', fields: 'messages, messaging_postbacks' };

type AccountCardProps = { account: MessagingAccount; actions: Actions };

function AccountCard({ account, actions }: AccountCardProps) {
  const { provider, name, displayHandle, externalId, lastCheckedAt, lastError } = account;
  // The keys double as visible labels, both on the card and in the shared text, so renaming one
  // changes both places.
  const webhook = { 'Callback URL': account.webhookUrl, 'Verify token': account.webhookVerifyToken };
  // The section and field names differ by channel and go into the instruction at the foot of the
  // card.
  const { section, fields } = consoleSteps(provider);
  // Sends the same pairs that the card displays, one "label: value" per line, so they can be
  // pasted into the channel's console from another device.
  const share = () =>
    shareText(
      Object.entries(webhook)
        .map(([label, value]) => `${label}: ${value}`)
        .join('\n'),
    ).catch(() => showError('Bilgiler paylaşılamadı.'));
  // The share action stands first, ahead of what the screen passes in. The handle is preferred in
  // the line, with the external id in its place when the handle is null or undefined.
  return (
    <RecordCard
      title={name}
      badge={<AccountBadge {...account} />}
      lines={[`${displayHandle ?? externalId} · son kontrol ${dateTime(lastCheckedAt)}`]}
      actions={[{ label: 'Webhook bilgilerini paylaş', onPress: share }, ...actions]}
    >
      {lastError && <Notice tone="error">{lastError}</Notice>}
      {!account.hasAppSecret && (
        <Notice tone="warning">
          Uygulama gizli anahtarı (App Secret) girilmedi; gelen mesajlar alınamaz.
        </Notice>
      )}
      {Object.entries(webhook).map(([label, value]) => (
        <View key={label}>
          <Muted>{label}</Muted>
          <SelectableText small>{value}</SelectableText>
        </View>
      ))}
      <Muted>
        {`Meta for Developers › Uygulamanız › ${section} bölümüne girin ve “${fields}” alanına abone olun.`}
      </Muted>
    </RecordCard>
  );
}
