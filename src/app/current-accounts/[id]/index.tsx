import { useLocalSearchParams, useRouter } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { ACCOUNT_KEYS, useQuery, useWorkPrefs } from '@/data';
import { View } from '@/design-system';
import { STATUS_TONES } from '@/features/current-accounts/account-row';
import { accounts, type CurrentAccount } from '@/features/current-accounts/accounts-api';
import { AddressesSection } from '@/features/current-accounts/addresses-section';
import { ContactsSection } from '@/features/current-accounts/contacts-section';
import { CustomFieldsSection } from '@/features/current-accounts/custom-fields-section';
import { FilesSection } from '@/features/current-accounts/files-section';
import { InsightsStrip } from '@/features/current-accounts/insights-strip';
import { NotesSection } from '@/features/current-accounts/notes-section';
import { OverviewSection } from '@/features/current-accounts/overview-section';
import { QuickActionsRow } from '@/features/current-accounts/quick-actions-row';
import { ReconciliationSection } from '@/features/current-accounts/reconciliation-section';
import { SendStatementSheet } from '@/features/current-accounts/send-statement-sheet';
import { StatementSection } from '@/features/current-accounts/statement-section';
import { TimelineList } from '@/features/current-accounts/timeline-list';
import { useCanOpen } from '@/shell/screens/can-open';
import {
  Button,
  kit,
  money,
  Notice,
  Panel,
  QueryScreen,
  SectionTabs,
  SectionTitle,
  StatusBadge,
  Strong,
} from '@/ui';

const TABS = [
  { key: 'overview', label: 'Genel Bakış' },
  { key: 'timeline', label: 'Zaman Tüneli' },
  { key: 'statement', label: 'Cari Hareketler' },
  { key: 'contacts', label: 'İletişim Kişileri' },
  { key: 'addresses', label: 'Adresler' },
  { key: 'notes', label: 'Notlar' },
  { key: 'files', label: 'Dosyalar' },
  { key: 'customFields', label: 'Özel Alanlar' },
  { key: 'reconciliation', label: 'Mutabakat' },
] as const;

type Tab = (typeof TABS)[number]['key'];

export default function CurrentAccountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(accounts.get(id));
  const [tab, setTab] = useState<Tab>('overview');
  const [sending, setSending] = useState(false);
  const [sent, setSent] = useState<string>();
  useRecentAccount(query.data?.id);

  return (
    <QueryScreen query={query} refreshAlso={ACCOUNT_KEYS} errorTitle="Yüklenemedi">
      {(account) => (
        <SectionTabs
          tabs={TABS}
          active={tab}
          onChange={setTab}
          head={
            <>
              <Head {...account} />
              <QuickActionsRow account={account} onStatement={() => setSending(true)} />
              {sent && <Notice tone="success">{sent}</Notice>}
              <InsightsStrip accountId={id} />
              {sending && (
                <SendStatementSheet account={account} onClose={() => setSending(false)} onSent={setSent} />
              )}
              <Links accountId={id} />
            </>
          }
        >
          {tab === 'overview' && <OverviewSection account={account} />}
          {tab === 'timeline' && <TimelineList accountId={id} />}
          {tab === 'statement' && <StatementSection accountId={id} currency={account.currency} />}
          {tab === 'contacts' && <ContactsSection accountId={id} />}
          {tab === 'addresses' && <AddressesSection accountId={id} />}
          {tab === 'notes' && <NotesSection accountId={id} />}
          {tab === 'files' && <FilesSection accountId={id} />}
          {tab === 'customFields' && <CustomFieldsSection account={account} />}
          {tab === 'reconciliation' && <ReconciliationSection accountId={id} currency={account.currency} />}
        </SectionTabs>
      )}
    </QueryScreen>
  );
}

/** Puts the account at the head of those that the user has opened. */
function useRecentAccount(id: string | undefined) {
  const { loaded, recordRecent } = useWorkPrefs();
  const record = useEffectEvent(recordRecent);
  useEffect(() => {
    if (id && loaded) record(id);
  }, [id, loaded]);
}

function Head({ code, name, status, riskStatus, balance, currency }: CurrentAccount) {
  return (
    <Panel>
      <View style={kit.row}>
        <Strong>{code}</Strong>
        <StatusBadge label={status} tone={STATUS_TONES[status]} />
        {riskStatus === 'RISKY' && <StatusBadge label="Riskli" tone="error" />}
      </View>
      <SectionTitle>{name}</SectionTitle>
      {balance && <Strong>{money(balance, currency)}</Strong>}
    </Panel>
  );
}

function Links({ accountId }: { accountId: string }) {
  const router = useRouter();
  const canOpen = useCanOpen();
  return (
    <View style={kit.wrapRow}>
      {canOpen(`/current-accounts/${accountId}/edit`) && (
        <Button label="Düzenle" onPress={() => router.push(`/current-accounts/${accountId}/edit`)} />
      )}
      <Button
        label="Müşteri portalı bağlantısı"
        variant="secondary"
        onPress={() => router.push(`/current-accounts/${accountId}/portal`)}
      />
      <Button
        label="Sadakat puanı"
        variant="secondary"
        onPress={() => router.push(`/current-accounts/${accountId}/loyalty`)}
      />
    </View>
  );
}
