/*
 * Lets the user count one stock count line by line, by scanning or on the cards, and ask for its
 * approval. A count session holds the lines and what is still unsaved; the parts of the screen
 * subscribe to it or call it, while the query only triggers its reads and reports loading and
 * errors. Lines held by the session are therefore shown even if the service can't be reached.
 * Scanning, save status and approval are offered only while the count is a draft.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState, useSyncExternalStore } from 'react';
import { UncountedNotice } from '@/business/uncounted-notice';
import { type QueryResult, useQuery } from '@/data';
import { ApprovalSheet } from '@/features/inventory/counts/approval-sheet';
import { CountLineCard } from '@/features/inventory/counts/count-line-card';
import type { CountList } from '@/features/inventory/counts/count-list';
import { CountScanner, MissedScans, RecentScans } from '@/features/inventory/counts/count-scanner';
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
/** Lines that can't be saved as they are, whose stock has moved since they were counted, or that came too late. */
const TO_CHECK = 'to-check';
/**
 * This longer set is used if stock has moved, if lines were left out, or if the filter is already
 * chosen. The last case keeps the chip visible when a refused approval has switched to it.
 */
const LABELS_WITH_CHECK = { ...FILTER_LABELS, [TO_CHECK]: 'Kontrol edilecek' };

export default function CountScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  // The initialiser runs on the first render only, so one session lasts as long as the screen is
  // mounted, and all hooks and children below share it.
  const [session] = useState(() => countSession(id));
  // The session's functions are passed on without their object, here and to the subscriptions, so
  // they must work without relying on "this".
  const query = useQuery({ key: `inv:counting:${id}`, staleMs: 0, fetch: session.read }, { fresh: true });
  // React compares snapshots by identity: getList has to return the same object until the lines
  // really change, or the screen would render without end.
  const list = useSyncExternalStore(session.subscribe, session.getList);
  // What lies on the phone can be counted before the service has answered.
  if (list) return <Count session={session} query={query} list={list} />;
  // Reached only while the session has no list. The body draws nothing, since the lines arrive
  // through the subscription above and not through the query's data.
  return (
    <QueryScreen query={query} ownScreen={false}>
      {() => null}
    </QueryScreen>
  );
}

/** The lines of a filter stay while the user counts them, until the filter is chosen again. */
type Shown = { filter: string | null; ids?: ReadonlySet<string> };

type CountProps = { session: CountSession; query: QueryResult<CountList>; list: CountList };

function Count({ session, query, list }: CountProps) {
  const hasConflict = useSyncExternalStore(session.subscribe, session.hasConflict);
  const hasMoved = useSyncExternalStore(session.subscribe, session.countMoved) > 0;
  const leftOut = useSyncExternalStore(session.subscribe, session.countLeftOut);
  const [{ filter, ids }, setShown] = useState<Shown>({ filter: null });
  const [approving, setApproving] = useState(false);
  const { run, busy } = useAction();

  const isOpen = list.status === 'DRAFT';
  // The filter fixes which lines are shown, not what they contain: ids come from the moment of
  // choosing, the lines from the current list. A line counted under "uncounted" stays in place
  // with its new figure instead of vanishing under the user's finger.
  const rows = ids ? list.lines.filter((line) => ids.has(line.id)) : list.lines;
  // Choosing a filter takes a new snapshot of the fitting ids. Clearing it drops the ids, and
  // undefined means all lines, unlike an empty set, which shows none.
  const choose = (chosen: Shown['filter']) => {
    const fitting =
      chosen === TO_CHECK
        ? session.linesToCheck()
        : list.lines.filter((line) => session.classOfLine(line) === chosen).map((line) => line.id);
    setShown({ filter: chosen, ids: chosen ? new Set(fitting) : undefined });
  };
  // Dismisses the conflict notice before reading again, so that a conflict found afterwards can
  // raise it anew.
  const reload = () => {
    session.dismissConflict();
    query.refresh();
  };
  // Reads, then checks, then opens the sheet; checking before the read would judge old figures.
  // The lines to mend are asked of the session after the read, because the list of this render may
  // be out of date by then. If there are any, the screen switches to the lines to check and says
  // how many stand in the way.
  const askToApprove = () =>
    run('ask', async () => {
      // The sheet tells the figures as colleagues have left them by now.
      await session.read();
      const { length } = session.linesToMend();
      if (length === 0) return setApproving(true);
      choose(TO_CHECK);
      showError(`${length} satır düzeltilmeden sayım onaylanamaz.`);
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
              <Button label="Sunucudan yenile" variant="secondary" onPress={reload} />
            </>
          )}
          {leftOut > 0 && (
            <UncountedNotice
              text={`Sayım onaylandığında bu telefondaki ${leftOut} satır gönderilmemişti; stoğa işlenmedi.`}
              onSeen={session.dropLeftOut}
            />
          )}
          <SpaceBetween end={<CountStatusBadge status={list.status} />}>
            <Strong>{list.countNumber}</Strong>
            <Muted>{joinTexts(date(list.startedAt), `${list.lines.length} satır`)}</Muted>
          </SpaceBetween>
          {isOpen && <ScanFeedbackFields />}
          <MissedScans session={session} />
          <RecentScans session={session} />
          <FilterChips
            label="Fark"
            labels={hasMoved || leftOut > 0 || filter === TO_CHECK ? LABELS_WITH_CHECK : FILTER_LABELS}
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
