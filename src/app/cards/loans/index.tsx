/*
 * Shows loans under a status filter, with summary tiles above the rows and a button for a new loan
 * below them. Two separate queries feed the screen: the list depends on the chosen status, while
 * the summary takes no filter, so its totals do not follow the chips. Both queries are handed to
 * pull-to-refresh together. The tiles wait for the summary's data without holding back the list.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { LOAN_REPAYMENT_LABELS, LOAN_STATUS_LABELS, type LoanStatus } from '@/domain';
import { type LoanListItem, type LoanSummary, loans } from '@/features/cards/assets-and-loans-api';
import { LOAN_STATUS_TONES } from '@/features/cards/loan-status';
import { useWayTo } from '@/shell/screens/can-open';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  Highlight,
  joinTexts,
  Muted,
  money,
  percent,
  pullToRefresh,
  QueryList,
  RecordCard,
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

export default function LoansScreen() {
  const wayTo = useWayTo();
  // Starts on active loans; null stands for no status filter.
  const [status, setStatus] = useState<LoanStatus | null>('ACTIVE');
  const summary = useQuery(loans.summary());
  // A null status becomes 'ALL' here, so the request names its filter in either case.
  const list = useQuery(loans.list(status ?? 'ALL'));
  // Used both as the test for showing the footer button and as its press handler, so no button
  // appears when wayTo yields nothing.
  const add = wayTo('/cards/loans/new');

  return (
    <QueryList
      query={list}
      empty={{
        title: 'Kredi yok',
        description: 'Yeni kredi ekleyin; ödeme planı otomatik oluşur.',
      }}
      {...pullToRefresh(list, summary)}
      header={
        <>
          {summary.data && <Totals summary={summary.data} />}
          <FilterChips
            label="Durum"
            labels={LOAN_STATUS_LABELS}
            value={status}
            onChange={setStatus}
            allLast
          />
        </>
      }
      footer={add && <Button label="Yeni kredi" onPress={add} />}
      testID="loans"
    >
      {(loan) => <LoanRow loan={loan} />}
    </QueryList>
  );
}

/**
 * The overdue tile is left out when overdueCount is 0, so an error-toned tile always means at
 * least one late instalment. The amounts share the summary's one currency.
 */
function Totals({ summary }: { summary: LoanSummary }) {
  const { currency, remainingPrincipal, dueThisMonth, overdueAmount, activeCount, overdueCount } = summary;
  return (
    <StatTiles>
      {overdueCount > 0 && (
        <StatTile
          label="Geciken taksit"
          value={money(overdueAmount, currency)}
          hint={`${overdueCount} taksit`}
          tone="error"
        />
      )}
      <StatTile
        label="Kalan anapara"
        value={money(remainingPrincipal, currency)}
        hint={`${activeCount} kredi`}
      />
      <StatTile label="Bu ay ödenecek" value={money(dueThisMonth, currency)} tone="warning" />
    </StatTiles>
  );
}

/**
 * A positive overdueCount takes the place of the status badge and also marks the next-payment line
 * as an error: with 2 late instalments the badge reads "2 gecikme". A loan without nextDueDate
 * passes a falsy third line instead of a payment text.
 */
function LoanRow({ loan }: { loan: LoanListItem }) {
  const router = useRouter();
  const { id, code, name, status, currency, principal, termMonths, nextDueDate, overdueCount } = loan;
  return (
    <RecordCard
      title={`${code} · ${name}`}
      name={name}
      amount={`Kalan ${money(loan.remainingPrincipal, currency)}`}
      badge={
        overdueCount > 0 ? (
          <StatusBadge label={`${overdueCount} gecikme`} tone="error" />
        ) : (
          <EnumBadge value={status} labels={LOAN_STATUS_LABELS} tones={LOAN_STATUS_TONES} />
        )
      }
      lines={[
        joinTexts(money(principal, currency), `${loan.paidCount}/${termMonths} taksit`),
        joinTexts(
          loan.bankName,
          LOAN_REPAYMENT_LABELS[loan.repayment],
          `${termMonths} ay`,
          percent(loan.annualRate),
        ),
        nextDueDate && (
          <Muted key="next">
            <Highlight error={overdueCount > 0}>
              {`Sıradaki ${date(nextDueDate)} · ${money(loan.nextAmount, currency)}`}
            </Highlight>
          </Muted>
        ),
      ]}
      onPress={() => router.push(`/cards/loans/${id}`)}
    />
  );
}
