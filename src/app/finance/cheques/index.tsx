/*
 * Lists cheques and notes page by page for one direction at a time, with the totals of that
 * direction above. The summary is asked for once for both directions, so a change of tab only
 * picks its other half, while the list is queried with the new direction and status. A row leads
 * to the page of its cheque.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { dueStatus } from '@/business/payment-reminder';
import { usePaginatedQuery, useQuery } from '@/data';
import {
  CHEQUE_NOTE_DIRECTION_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  type ChequeNoteDirection,
  OPEN_CHEQUE_NOTE_STATUSES,
} from '@/domain';
import { ChequeBadge } from '@/features/cheques/cheque-badge';
import { type ChequeNote, type ChequeNoteSummary, cheques } from '@/features/cheques/cheques-api';
import {
  date,
  FilterChips,
  joinTexts,
  labelOptions,
  money,
  PagedList,
  RecordCard,
  ScrollTabs,
  SectionTitle,
  StatTile,
  StatTiles,
} from '@/ui';

/**
 * ScrollTabs knows its tabs by `key` where labelOptions gives `value`, so the field is renamed
 * here, once for the module.
 */
const TABS = labelOptions(CHEQUE_NOTE_DIRECTION_LABELS).map(({ value: key, label }) => ({ key, label }));

export default function ChequesScreen() {
  const router = useRouter();
  const [direction, setDirection] = useState<ChequeNoteDirection>('RECEIVED');
  // The chips use null for "no filter" while the request takes undefined, hence the `?? undefined`
  // where the list is queried. The screen starts with the open ones.
  const [status, setStatus] = useState<'OPEN' | null>('OPEN');
  const summary = useQuery(cheques.summary());
  const list = usePaginatedQuery(cheques.list({ direction, status: status ?? undefined }));
  // Replaces the list's own refresh, which is why it stands after the spread in `query`.
  // Refreshing the list alone could leave totals above it that no longer fit the rows.
  const refresh = () => {
    summary.refresh();
    list.refresh();
  };

  return (
    <PagedList
      query={{ ...list, refresh }}
      head={<ScrollTabs tabs={TABS} active={direction} onChange={setDirection} />}
      header={
        <>
          {(summary.data || !summary.error) && <Totals direction={direction} summary={summary.data} />}
          <FilterChips
            label="Durum"
            labels={{ OPEN: 'Açık olanlar' }}
            value={status}
            onChange={setStatus}
            allLast
          />
          <SectionTitle>{`${CHEQUE_NOTE_DIRECTION_LABELS[direction]} çek ve senetler`}</SectionTitle>
        </>
      }
      empty={{ title: 'Kayıt yok', description: 'Çek ve senet girişi web veya masaüstünden yapılır.' }}
      testID="cheques"
    >
      {(cheque) => <ChequeRow cheque={cheque} onPress={() => router.push(`/finance/cheques/${cheque.id}`)} />}
    </PagedList>
  );
}

type TotalsProps = { direction: ChequeNoteDirection; summary: ChequeNoteSummary | undefined };

/** Has its room before the figures have come. */
function Totals({ direction, summary }: TotalsProps) {
  const isReceived = direction === 'RECEIVED';
  // Undefined until the summary has come; the counts then show a dash. If the first load fails the
  // tiles are left out altogether, but an error that comes with older data keeps them. A count of
  // zero overdue is not coloured.
  const totals = isReceived ? summary?.received : summary?.issued;
  return (
    <StatTiles>
      <StatTile
        label={isReceived ? 'Portföyde' : 'Ödenecek'}
        value={money(totals?.openTotal)}
        hint={`${totals?.openCount ?? '—'} adet`}
      />
      <StatTile
        label="Vadesi geçmiş"
        value={money(totals?.overdueTotal)}
        hint={`${totals?.overdueCount ?? '—'} adet`}
        tone={totals?.overdueCount ? 'error' : undefined}
      />
    </StatTiles>
  );
}

function ChequeRow({ cheque, onPress }: { cheque: ChequeNote; onPress: () => void }) {
  const { kind, portfolioNumber, amount, currency, currentAccount, dueDate, daysToDue, status } = cheque;
  // Only an open cheque gets a remark on how its due date stands. dueStatus is handed the days
  // with the sign turned: 5 days left go in as -5, and 3 days late as 3.
  const isOpen = OPEN_CHEQUE_NOTE_STATUSES.includes(status);
  return (
    <RecordCard
      title={`${CHEQUE_NOTE_KIND_LABELS[kind]} ${portfolioNumber}`}
      amount={money(amount, currency)}
      badge={<ChequeBadge {...cheque} />}
      lines={[currentAccount.name, joinTexts(`vade ${date(dueDate)}`, isOpen && dueStatus(-daysToDue).label)]}
      onPress={onPress}
    />
  );
}
