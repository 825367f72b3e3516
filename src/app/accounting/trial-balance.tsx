/*
 * Shows the trial balance for a period: a notice telling whether debits and credits agree, a row
 * per account, and the totals at the foot. Period, depth and the zero-account switch are held on
 * the screen and feed one report query, so changing any of them asks for a new report. The rows
 * and the footer read the same answer, and both stay away when it has no rows; the header then
 * shows an empty state instead of the balance notice. Amounts stay text until a row needs to know
 * whether they are zero.
 */
import { useState } from 'react';
import { useQuery } from '@/data';
import {
  accountingApi,
  type TrialBalanceRow,
  type TrialBalanceTotals,
} from '@/features/accounting/accounting-api';
import { accountLabel } from '@/features/accounting/accounts';
import {
  EmptyState,
  GroupedList,
  KeyValue,
  money,
  Notice,
  Panel,
  PeriodChips,
  PickerField,
  pullToRefresh,
  QueryView,
  ReportRow,
  Toggle,
  usePeriod,
} from '@/ui';

/**
 * The values are text because the picker and the query share them unchanged. "0" does not mean no
 * depth: it asks for all the sub-accounts, while "1" stops at the main accounts.
 */
const LEVELS = [
  { value: '1', label: 'Ana hesaplar (kebir)' },
  { value: '2', label: '2. seviyeye kadar' },
  { value: '0', label: 'Tüm alt hesaplar' },
];

export default function TrialBalanceScreen() {
  const { range, chips } = usePeriod('this-year', 'whole');
  const [level, setLevel] = useState('1');
  const [includesZero, setIncludesZero] = useState(false);
  // A switched-off toggle is sent as undefined rather than false, so includeZero carries a value
  // just when it is true.
  const report = useQuery(
    accountingApi.trialBalance({ ...range, level, includeZero: includesZero || undefined }),
  );
  // Before the first answer, rows falls back to an empty list and totals stays undefined. That is
  // why the groups and the footer can be worked out on the first render without a loading check of
  // their own.
  const { rows = [], totals } = report.data ?? {};
  return (
    <GroupedList
      {...pullToRefresh(report)}
      header={
        <>
          <PeriodChips {...chips} />
          <PickerField label="Kırılım" options={LEVELS} value={level} onChange={setLevel} />
          <Toggle label="Hareketsiz hesapları da göster" value={includesZero} onChange={setIncludesZero} />
          <QueryView query={report}>
            {({ totals }) =>
              rows.length === 0 ? (
                <EmptyState title="Bu dönemde hareket yok" />
              ) : (
                <BalanceNotice {...totals} />
              )
            }
          </QueryView>
        </>
      }
      groups={
        rows.length > 0
          ? [{ key: 'accounts', rows: rows.map((row) => ({ ...row, id: row.ledgerAccountId })) }]
          : []
      }
      listFooter={totals && rows.length > 0 && <Totals {...totals} />}
      testID="trial-balance"
    >
      {(row) => <AccountRow {...row} />}
    </GroupedList>
  );
}

/** Compares the totals as they came: the service writes them all alike. */
const BalanceNotice = ({ debit, credit, balanceDebit, balanceCredit }: TrialBalanceTotals) =>
  debit === credit && balanceDebit === balanceCredit ? (
    <Notice tone="success">Mizan dengede: borç ve alacak toplamları eşit.</Notice>
  ) : (
    <Notice tone="error">Mizan dengede değil; fişleri kontrol edin.</Notice>
  );

/**
 * A zero side becomes a dash, so in a pair the side that holds money stands out: "150.00" and "0"
 * read as the formatted 150, a slash and a dash.
 */
const amount = (value: string) => (Number(value) === 0 ? '—' : money(value));

/** A debit and a credit with their label, unless there is neither. */
const pair = (label: string, debit: string, credit: string) =>
  Number(debit) === 0 && Number(credit) === 0
    ? []
    : [[label, `${amount(debit)} / ${amount(credit)}`] as const];

/**
 * One account's row, set in by its depth: level 1 gets indent 0 and bold type, level 3 gets indent
 * 2. The opening and period pairs are spread into the values, and since pair returns an empty
 * array when both sides are zero, such a pair leaves no gap behind.
 */
function AccountRow({ level, balanceDebit, balanceCredit, ...row }: TrialBalanceRow) {
  // The debit balance is looked at first, and the credit balance counts only when the debit is
  // zero. So "0" and "75.00" give 75 with the letter A for credit, "75.00" and "0" give it with B
  // for debit, and two zeros give a dash.
  const balance =
    Number(balanceDebit) !== 0
      ? `${money(balanceDebit)} B`
      : Number(balanceCredit) !== 0
        ? `${money(balanceCredit)} A`
        : '—';
  return (
    <ReportRow
      indent={level - 1}
      strong={level === 1}
      title={accountLabel(row)}
      amount={['Bakiye', balance]}
      values={[
        ...pair('Devreden B / A', row.openingDebit, row.openingCredit),
        ...pair('Dönem B / A', row.debit, row.credit),
      ]}
    />
  );
}

/**
 * Totals go through money directly, not through amount, so a zero total is passed on as a figure
 * where an account row would show a dash.
 */
const Totals = (totals: TrialBalanceTotals) => (
  <Panel>
    <KeyValue
      sum
      label="Devreden borç / alacak"
      value={`${money(totals.openingDebit)} / ${money(totals.openingCredit)}`}
    />
    <KeyValue
      sum
      label="Dönem borç / alacak"
      value={`${money(totals.debit)} / ${money(totals.credit)}`}
      emphasize
    />
    <KeyValue
      sum
      label="Bakiye borç / alacak"
      value={`${money(totals.balanceDebit)} / ${money(totals.balanceCredit)}`}
      emphasize
    />
  </Panel>
);
