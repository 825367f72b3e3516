/*
 * Shows the writes that wait on the device for a connection and lets the user send or delete them,
 * one by one or, for sending, together. The list comes from the outbox, grouped by company;
 * sending reports back a result that is summed up in the header. Having the screen in front also
 * marks refused writes as seen. The footer tells how much stored data can be opened offline.
 */
import { useEffect, useState } from 'react';
import {
  type FlushResult,
  flushOutbox,
  isUnseenRefusal,
  markRefusalsSeen,
  OFFLINE_CACHE_MAX_AGE_MS,
  type OutboxOperation,
  offlineCacheStats,
  removeOutboxOperation,
  retryOutboxOperation,
  subscribeOutbox,
  useConnectivity,
  useIsScreenFocused,
  useOtherCompany,
  useWholeOutbox,
} from '@/data';
import { Text } from '@/design-system';
import {
  type Actions,
  Button,
  EmptyState,
  EnumBadge,
  GroupedList,
  kitStyles,
  Muted,
  Notice,
  Panel,
  RecordCard,
  SectionTitle,
  shortDateTime,
  theme,
  useAction,
} from '@/ui';

export default function OfflineScreen() {
  const { online } = useConnectivity();
  const waiting = useWholeOutbox();
  const { busy, run } = useAction();
  const inFront = useIsScreenFocused();
  const [result, setResult] = useState<FlushResult>();

  // Clears the last summary first, so an old outcome does not stand there while new writes are on
  // their way. `control` names the pressed button, 'all' or the id of a write, and `busy` is
  // compared with it to show progress on that button.
  const send = async (control: string, flush: () => Promise<FlushResult>) => {
    setResult(undefined);
    setResult(await run(control, flush, { pending: 'Bekleyen işlemler gönderiliyor' }));
  };
  // Takes the summary away as well, since its counts would no longer fit the list.
  const remove = (id: string) => {
    setResult(undefined);
    removeOutboxOperation(id);
  };

  // True only while the screen is in front, so a refusal that arrives behind another screen stays
  // unseen. Once none is unseen this falls back to false, and a later refusal makes the effect run
  // again.
  const tellsNews = inFront && waiting.some(isUnseenRefusal);
  useEffect(() => {
    if (tellsNews) markRefusalsSeen();
  }, [tellsNews]);

  // Changes only the button's wording; the press includes refused writes in either case.
  const hasRefused = waiting.some(({ status }) => status === 'failed');
  return (
    <GroupedList
      cards
      header={
        <>
          {online ? (
            <Notice>İnternet bağlantınız var. Bekleyen işlemler kendiliğinden gönderilir.</Notice>
          ) : (
            <Notice tone="warning">
              Çevrimdışısınız. Daha önce açtığınız ekranlar kayıtlı haliyle görünür; tahsilat, ödeme,
              gelir-gider, yeni cari, masraf ve saha ziyareti kayıtlarınız burada bekler ve bağlantı gelince
              gönderilir.
            </Notice>
          )}
          {result && <Notice tone={result.remaining > 0 ? 'warning' : 'success'}>{summaryOf(result)}</Notice>}

          <SectionTitle>{`Bekleyen işlemler (${waiting.length})`}</SectionTitle>
          {waiting.length === 0 ? (
            <EmptyState
              title="Bekleyen işlem yok"
              description="Çevrimdışıyken yaptığınız kayıtlar burada görünür."
            />
          ) : (
            <Button
              label={hasRefused ? 'Hepsini yeniden gönder' : 'Şimdi gönder'}
              disabled={!online}
              loading={busy === 'all'}
              onPress={() => send('all', () => flushOutbox({ includeFailed: true }))}
              testID="outbox-flush"
            />
          )}
        </>
      }
      groups={useCompanyGroups(waiting)}
      listFooter={
        <>
          <SectionTitle>Cihazda saklanan veri</SectionTitle>
          <StoredAnswers />
        </>
      }
      testID="offline-screen"
    >
      {(operation) => {
        const { id, status } = operation;
        // A write on its way can be neither retried nor deleted. Deleting needs no connection, so
        // being offline locks only the retry.
        const isSending = status === 'sending';
        return (
          <WaitingWrite
            operation={operation}
            actions={[
              {
                label: 'Tekrar dene',
                disabled: !online || isSending,
                busy: busy === id,
                onPress: () => send(id, () => retryOutboxOperation(id)),
              },
              {
                label: 'Sil',
                destructive: true,
                disabled: isSending,
                onPress: () => remove(id),
                testID: `outbox-delete-${id}`,
              },
            ]}
          />
        );
      }}
    </GroupedList>
  );
}

/** The writes by their companies. */
function useCompanyGroups(writes: readonly OutboxOperation[]) {
  // A Set keeps the order of first appearance, so writes of companies A, B, A give group A with
  // two rows and then B with one. Rows keep the order of the outbox.
  const otherCompany = useOtherCompany();
  return [...new Set(writes.map(({ companyId }) => companyId))].map((companyId) => ({
    key: companyId,
    title: otherCompany(companyId),
    rows: writes.filter((write) => write.companyId === companyId),
  }));
}

/**
 * `remaining` includes the failed writes, so those still waiting are the difference. With 3 sent,
 * 1 failed and 3 remaining, the text names 3 sent, 1 failed and 2 waiting. Counts of zero are left
 * out, except for the sent ones.
 */
function summaryOf({ sent, failed, remaining }: FlushResult): string {
  const unsent = remaining - failed;
  const parts = [`${sent} işlem gönderildi`];
  if (failed > 0) parts.push(`${failed} işlem hata verdi`);
  if (unsent > 0) parts.push(`${unsent} işlem bağlantı bekliyor`);
  return `${parts.join(', ')}.`;
}

/**
 * The limit in whole days for the text below: 604_800_000 ms would read as 7.
 */
const CACHE_DAYS = Math.round(OFFLINE_CACHE_MAX_AGE_MS / 86_400_000);

type OfflineCacheStats = Awaited<ReturnType<typeof offlineCacheStats>>;

/**
 * Labels and tones are keyed by the same states of a write; a new state needs an entry in both.
 */
const STATUS_LABELS = { pending: 'Bekliyor', sending: 'Gönderiliyor', failed: 'Hata' };
const STATUS_TONES = { pending: 'warning', sending: 'info', failed: 'error' } as const;

/**
 * Draws one write. Its error is shown whenever there is one, but in the error colour only while
 * the state is 'failed'.
 */
function WaitingWrite({ operation, actions }: { operation: OutboxOperation; actions: Actions }) {
  const { id, label, status, createdAt, attempts, error } = operation;
  // Empty before the first attempt, so a fresh write shows just its time.
  const tries = attempts > 0 ? ` · ${attempts} deneme` : '';
  return (
    <RecordCard
      title={label}
      badge={<EnumBadge value={status} labels={STATUS_LABELS} tones={STATUS_TONES} />}
      lines={[
        `Kaydedildi: ${shortDateTime(createdAt)}${tries}`,
        error && (
          <Text key="error" style={[kitStyles.body, status === 'failed' && { color: theme.errorStrong }]}>
            {error}
          </Text>
        ),
      ]}
      actions={actions}
      testID={`outbox-${id}`}
    />
  );
}

/** Tells how much of the app opens without a connection. */
function StoredAnswers() {
  // Until the first reading arrives, the zero shows the text for an empty store.
  const [{ entries, newest }, setStats] = useState<OfflineCacheStats>({ entries: 0, newest: null });

  useEffect(() => {
    // Read once on mounting and again whenever the outbox reports a change. What `subscribeOutbox`
    // returns is handed to React as the cleanup, which ends the subscription with the component.
    const read = () => void offlineCacheStats().then(setStats);
    read();
    return subscribeOutbox(read);
  }, []);

  return (
    <Panel>
      <Muted>
        {entries === 0
          ? 'Henüz kayıtlı veri yok. İnternet varken açtığınız ekranlar cihaza kaydedilir; sahaya çıkmadan önce cari ve ürün listelerini bir kez açmanız yeterli.'
          : `${entries} ekran/liste kayıtlı · son güncelleme ${newest ? shortDateTime(newest) : '—'}. Açtığınız her ekran internet varken cihaza kaydedilir ve ${CACHE_DAYS} gün çevrimdışı açılabilir. Çıkış yapınca silinir.`}
      </Muted>
    </Panel>
  );
}
