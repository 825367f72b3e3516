/*
 * Lists current accounts with their opening, debit, credit and closing figures for a period,
 * sorted by closing balance from high to low. Period, balance filter and search text are local
 * state that goes into one paged query, and the tiles in the header read their totals from the
 * same answer. A card leads to the account's statement and takes the period along in the link, so
 * both screens show the same dates.
 */
import { useState } from 'react';
import { usePaginatedQuery } from '@/data';
import { type AccountSummaryRow, accountSummaries } from '@/features/current-accounts/summaries-api';
import { useWayTo } from '@/shell/screens/can-open';
import {
  balanceText,
  type DateRange,
  date,
  FilterChips,
  FoldedFields,
  Highlight,
  joinTexts,
  Muted,
  money,
  PagedList,
  PeriodFields,
  RecordCard,
  StatTile,
  StatTiles,
  usePeriod,
} from '@/ui';

/**
 * The keys are sent to the service as they stand. There is no key for all accounts: that choice is
 * null in the state and becomes 'ALL' in the query.
 */
const BALANCE_FILTERS = {
  OPEN: 'Bakiyesi olanlar',
  DEBTOR: 'Borçlular',
  CREDITOR: 'Alacaklılar',
  MOVED: 'Hareketi olanlar',
};

export default function AccountSummaryScreen() {
  const wayTo = useWayTo();
  const thisYear = usePeriod('this-year').range;
  const [chosen, setPeriod] = useState<DateRange>();
  // Without a pick of the user the period is the current year.
  const period = chosen ?? thisYear;
  const [search, setSearch] = useState('');
  const [balance, setBalance] = useState<keyof typeof BALANCE_FILTERS | null>('OPEN');

  // An empty search becomes undefined, so it doesn't count as a text to look for. `as const` keeps
  // the sort values as literals instead of plain strings.
  const query = {
    ...period,
    balance: balance ?? 'ALL',
    search: search || undefined,
    sortBy: 'closing',
    sortDir: 'desc',
    pageSize: 30,
  } as const;
  const summary = usePaginatedQuery(accountSummaries.list(query));
  // The totals come with a page and are not summed from the rows loaded so far, which are at most
  // 30 a page. Before the first page arrives they are undefined, hence the optional chaining in
  // the tiles.
  const totals = summary.lastPage?.totals;

  return (
    <PagedList
      query={summary}
      search={{ label: 'Ara', placeholder: 'Ad, kod veya VKN', value: search, onSearch: setSearch }}
      header={
        <>
          <FoldedFields title="Dönem" holds={`${date(period.dateFrom)} – ${date(period.dateTo)}`}>
            <PeriodFields value={period} onChange={setPeriod} />
          </FoldedFields>
          <FilterChips
            label="Bakiye"
            labels={BALANCE_FILTERS}
            value={balance}
            onChange={setBalance}
            allLast
          />
          <StatTiles>
            <StatTile label="Alacağımız" value={money(totals?.debtorTotal, totals?.currency)} />
            <StatTile
              label="Borcumuz"
              value={money(totals?.creditorTotal, totals?.currency)}
              tone="warning"
            />
          </StatTiles>
        </>
      }
      empty={{ title: 'Kayıt yok' }}
      testID="account-summary"
    >
      {(row) => (
        <SummaryCard
          row={row}
          onPress={wayTo(
            `/current-accounts/summary/${row.id}?dateFrom=${period.dateFrom}&dateTo=${period.dateTo}`,
          )}
        />
      )}
    </PagedList>
  );
}

/**
 * The overdue line appears only above zero, and Number() makes that hold for amounts given as
 * text, since "0.00" by itself would be truthy. onPress may be missing when wayTo gives no
 * handler.
 */
function SummaryCard({ row, onPress }: { row: AccountSummaryRow; onPress?: () => void }) {
  const { name, code, groupName, currency, opening, debit, credit, closing, overdue } = row;
  return (
    <RecordCard
      title={name}
      amount={balanceText(closing, currency)}
      lines={[
        joinTexts(code, groupName),
        joinTexts(
          `Devir ${balanceText(opening, currency)}`,
          `borç ${money(debit, currency)}`,
          `alacak ${money(credit, currency)}`,
        ),
        Number(overdue) > 0 && (
          <Muted key="overdue">
            <Highlight error>{`Vadesi geçen ${money(overdue, currency)}`}</Highlight>
          </Muted>
        ),
      ]}
      onPress={onPress}
    />
  );
}
