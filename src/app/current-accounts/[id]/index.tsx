/*
 * Shows one current account as a card with its balance, status, actions and sections. Opening it
 * also records the account among the user's recent ones. The statement and reconciliation sections
 * depend on permissions. Sending a statement runs through two pieces of local state: an action
 * opens the sheet, and the sheet hands back the text of the success notice.
 */
import { useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { Permission, usePermissions, useQuery, useWorkPrefs } from '@/data';
import { View } from '@/design-system';
import { CURRENT_ACCOUNT_STATUS_LABELS } from '@/domain';
import { STATUS_TONES } from '@/features/current-accounts/account-row';
import { accounts, type CurrentAccount } from '@/features/current-accounts/accounts-api';
import { AddressesSection } from '@/features/current-accounts/addresses-section';
import { ContactsSection } from '@/features/current-accounts/contacts-section';
import { CustomFieldsSection } from '@/features/current-accounts/custom-fields-section';
import { FilesSection } from '@/features/current-accounts/files-section';
import { InsightsStrip } from '@/features/current-accounts/insights-strip';
import { NotesSection } from '@/features/current-accounts/notes-section';
import { OverviewSection } from '@/features/current-accounts/overview-section';
import { ReconciliationSection } from '@/features/current-accounts/reconciliation-section';
import { SendStatementSheet } from '@/features/current-accounts/send-statement-sheet';
import { StatementSection } from '@/features/current-accounts/statement-section';
import { TimelineList } from '@/features/current-accounts/timeline-list';
import { useAccountActions } from '@/features/current-accounts/use-account-actions';
import { EnumBadge, kitStyles, money, Notice, RecordRoute, RecordScreen, StatusBadge } from '@/ui';

/**
 * The result of the insights query is ignored here; it is asked for only to start loading early.
 * Calling it inside the card would delay it until the account had arrived.
 */
export default function CurrentAccountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  // The card shows them: asked for beside the account, they are there as soon as it is.
  useQuery(accounts.insights(id));
  return (
    <RecordRoute read={accounts.get} errorTitle="Yüklenemedi">
      {(account) => <AccountCard account={account} />}
    </RecordRoute>
  );
}

/** Puts the account at the head of those that the user has opened. */
function useRecentAccount(id: string) {
  const { loaded, recordRecent } = useWorkPrefs();
  // The effect event lets the effect call the latest recordRecent without depending on it. As a
  // dependency, a function that is new on each render would record the account again and again.
  const record = useEffectEvent(recordRecent);
  // Nothing is recorded until the preferences have loaded. If the card opens first, the effect
  // runs again when loaded turns true and records the account then; a different id records again
  // as well.
  useEffect(() => {
    if (loaded) record(id);
  }, [id, loaded]);
}

/**
 * Renders for a loaded account, so its parts can use the id and currency without waiting.
 */
function AccountCard({ account }: { account: CurrentAccount }) {
  const { id, code, name, status, riskStatus, balance, currency } = account;
  useRecentAccount(id);
  const { can } = usePermissions();
  // The sheet is mounted only while this is true, so closing it discards whatever state it holds.
  const [sending, setSending] = useState(false);
  // Holds the text of the notice and is undefined until a statement has been sent. It is kept
  // apart from the sheet so that the notice outlasts it.
  const [sent, setSent] = useState<string>();
  // The account's actions are defined in the hook, but the sheet belongs to this card, so the
  // callback is how an action opens it. The hook sets collect apart from the others, and the card
  // offers it as the next step.
  const { collect, actions } = useAccountActions(account, () => setSending(true));
  // Most sections need just the id and the currency, so they share these props; a few take the
  // whole account or the id alone.
  const section = { accountId: id, currency };
  // The keys of the sections are the titles the user reads. A section that the user may not see
  // has the value false instead of an element.
  return (
    <RecordScreen
      refreshAlso="finance:accounts:"
      title={name}
      subtitle={code}
      badge={
        <View style={kitStyles.row}>
          {riskStatus === 'RISKY' && <StatusBadge label="Riskli" tone="error" />}
          <EnumBadge value={status} labels={CURRENT_ACCOUNT_STATUS_LABELS} tones={STATUS_TONES} />
        </View>
      }
      amount={balance && money(balance, currency)}
      next={collect}
      actions={actions}
      sections={{
        'Genel Bakış': <OverviewSection account={account} />,
        'Zaman Tüneli': <TimelineList accountId={id} />,
        'Cari Hareketler': can(Permission.CURRENT_ACCOUNT_VIEW_STATEMENT) && (
          <StatementSection {...section} />
        ),
        'İletişim Kişileri': <ContactsSection {...section} />,
        Adresler: <AddressesSection {...section} />,
        Notlar: <NotesSection {...section} />,
        Dosyalar: <FilesSection {...section} />,
        'Özel Alanlar': <CustomFieldsSection account={account} />,
        Mutabakat: can(Permission.CURRENT_ACCOUNT_RECONCILIATION_VIEW) && (
          <ReconciliationSection {...section} />
        ),
      }}
    >
      {sent && <Notice tone="success">{sent}</Notice>}
      <InsightsStrip accountId={id} />
      {sending && <SendStatementSheet account={account} onClose={() => setSending(false)} onSent={setSent} />}
    </RecordScreen>
  );
}
