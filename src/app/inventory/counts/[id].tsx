import { useLocalSearchParams } from 'expo-router';
import { useState, useSyncExternalStore } from 'react';
import { type QueryResult, useQuery } from '@/data';
import { ApprovalSheet } from '@/features/inventory/counts/approval-sheet';
import { CountLineCard } from '@/features/inventory/counts/count-line-card';
import type { CountList } from '@/features/inventory/counts/count-list';
import { CountScanner, RecentScans } from '@/features/inventory/counts/count-scanner';
import { type CountSession, countSession } from '@/features/inventory/counts/count-session';
import { CountStatusBadge } from '@/features/inventory/counts/count-status';
import { LeaveGuard, SaveStatus } from '@/features/inventory/counts/save-status';
import { ScanFeedbackFields } from '@/features/inventory/counts/scan-feedback-fields';
import {
  Button,
  ButtonRow,
  date,
  EmptyState,
  FilterChips,
  GroupedList,
  joinTexts,
  Muted,
  NOTHING_FOUND,
  Notice,
  pullToRefresh,
  QueryScreen,
  RefreshError,
  SpaceBetween,
  Strong,
  showError,
  useAction,
} from '@/ui';

const FILTER_LABELS: Record<string, string> = {
  surplus: 'Fazla',
  deficit: 'Eksik',
  equal: 'Eşit',
  uncounted: 'Sayılmamış',
};
/** Shown once they keep the count from being approved. */
const TO_MEND = 'to-mend';

export default function CountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const [session] = useState(() => countSession(id));
  const query = useQuery({ key: `inv:counts:${id}`, staleMs: 0, fetch: session.read }, { fresh: true });
  return (
    <QueryScreen query={query} errorTitle="Sayım bulunamadı." ownScreen={false}>
      {(list) => <Count session={session} query={query} list={list} />}
    </QueryScreen>
  );
}

/** The lines of a filter stay while the user counts them, until the filter is chosen again. */
type Shown = { filter: string | null; ids?: ReadonlySet<string> };

type CountProps = { session: CountSession; query: QueryResult<CountList>; list: CountList };

function Count({ session, query, list: firstList }: CountProps) {
  const list = useSyncExternalStore(session.subscribe, session.getList) ?? firstList;
  const hasConflict = useSyncExternalStore(session.subscribe, session.hasConflict);
  const [{ filter, ids }, setShown] = useState<Shown>({ filter: null });
  const [approving, setApproving] = useState(false);
  const { run, busy } = useAction();

  const isOpen = list.status === 'DRAFT';
  const rows = ids ? list.lines.filter((line) => ids.has(line.id)) : list.lines;
  const choose = (chosen: Shown['filter']) => {
    const fitting = list.lines.filter((line) => session.classOfLine(line) === chosen);
    setShown({ filter: chosen, ids: chosen ? new Set(fitting.map(({ id }) => id)) : undefined });
  };
  const askToApprove = () =>
    run('ask', async () => {
      // The sheet tells the figures as colleagues have left them by now.
      await session.read();
      const toMend = session.linesToMend();
      if (toMend.length === 0) return setApproving(true);
      setShown({ filter: TO_MEND, ids: new Set(toMend) });
      showError(`${toMend.length} satır düzeltilmeden sayım onaylanamaz.`);
    });

  return (
    <GroupedList
      {...pullToRefresh(query)}
      cards
      header={
        <>
          {query.error && <RefreshError message={query.error} onRetry={query.refresh} />}
          {hasConflict && (
            <>
              <Notice tone="warning">Stok veya sayım değişti. Yazdıklarınız silinmedi.</Notice>
              <Button label="Sunucudan yenile" variant="secondary" onPress={query.refresh} />
            </>
          )}
          <SpaceBetween end={<CountStatusBadge status={list.status} />}>
            <Strong>{list.countNumber}</Strong>
            <Muted>{joinTexts(date(list.startedAt), `${list.lines.length} satır`)}</Muted>
          </SpaceBetween>
          {isOpen && <ScanFeedbackFields />}
          <RecentScans session={session} />
          <FilterChips
            label="Fark"
            labels={filter === TO_MEND ? { ...FILTER_LABELS, [TO_MEND]: 'Düzeltilecek' } : FILTER_LABELS}
            value={filter}
            onChange={choose}
          />
          {rows.length === 0 && <EmptyState {...NOTHING_FOUND} />}
        </>
      }
      groups={[{ key: 'lines', rows }]}
      footer={
        isOpen && (
          <>
            <SaveStatus session={session} />
            <ButtonRow>
              <CountScanner session={session} />
              <Button label="Onayla" variant="secondary" loading={busy === 'ask'} onPress={askToApprove} />
            </ButtonRow>
            <LeaveGuard session={session} />
            {approving && <ApprovalSheet session={session} list={list} onClose={() => setApproving(false)} />}
          </>
        )
      }
      testID="count"
    >
      {(line) => <CountLineCard session={session} line={line} />}
    </GroupedList>
  );
}
