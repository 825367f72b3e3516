/*
 * Shows a budget report: totals on top, then a card per line, incomes before expenses.
 * `BudgetReport` adds up the lines of each kind itself, while the yearly totals come from the
 * budget. `LineCard` hands the amounts to date to `Variance`, which turns them into a coloured
 * percentage.
 */
import { budgetVariance, type DecimalString, type IncomeExpenseKind, MONTH_LABELS } from '@/domain';
import { sum } from '@/lib';
import {
  Badge,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Notice,
  Panel,
  percent,
  RecordCard,
  SectionTitle,
} from '@/ui';
import type { Budget, BudgetReportLine, BudgetReport as Report } from './budgets-api';

const SECTION_TITLES: Record<IncomeExpenseKind, string> = { INCOME: 'Gelirler', EXPENSE: 'Giderler' };

/**
 * The actual amount always comes first, as the labels promise.
 */
const amounts = (actual: DecimalString | number, planned: DecimalString | number) =>
  `${money(actual, 'TRY')} / ${money(planned, 'TRY')}`;

type BudgetReportProps = { budget: Budget; report: Report };

/** What came in and went out so far, beside what was planned. */
export function BudgetReport({ budget, report }: BudgetReportProps) {
  // A `throughMonth` of 3 picks the label at index 2. Both 0 and undefined mean that the year
  // hasn't begun, and must not reach that index.
  const { throughMonth, lines, otherCurrencyCount = 0 } = report;
  const ofKind = (kind: IncomeExpenseKind) => lines.filter((line) => line.kind === kind);
  // The amounts may arrive as decimal text, so they are made numbers before they are added.
  const total = (kind: IncomeExpenseKind, name: 'actualToDate' | 'budgetToDate') =>
    sum(ofKind(kind).map((line) => Number(line[name])));
  const [income, expense] = [total('INCOME', 'actualToDate'), total('EXPENSE', 'actualToDate')];
  return (
    <>
      <Panel>
        <Muted>{throughMonth ? `${MONTH_LABELS[throughMonth - 1]} sonuna kadar` : 'Henüz başlamadı'}</Muted>
        <KeyValues
          values={{
            'Gelir (gerçekleşen / bütçe)': amounts(income, total('INCOME', 'budgetToDate')),
            'Gider (gerçekleşen / bütçe)': amounts(expense, total('EXPENSE', 'budgetToDate')),
          }}
        />
        <KeyValue label="Net" value={money(income - expense, 'TRY')} emphasize />
        <KeyValue
          label="Yıllık bütçe (gelir / gider)"
          value={amounts(budget.totalIncome, budget.totalExpense)}
        />
      </Panel>
      {otherCurrencyCount > 0 && <Notice>{`${otherCurrencyCount} döviz hareketi toplama katılmadı.`}</Notice>}
      {(['INCOME', 'EXPENSE'] as const).map((kind) => [
        <SectionTitle key={kind}>{SECTION_TITLES[kind]}</SectionTitle>,
        ...ofKind(kind).map((line) => <LineCard key={line.key} line={line} />),
      ])}
    </>
  );
}

/**
 * Compares with the plan to date and not with that of the whole year, which would make each line
 * look far behind until December.
 */
function LineCard({ line }: { line: BudgetReportLine }) {
  const { kind, name, actualToDate, budgetToDate, budgetTotal } = line;
  return (
    <RecordCard
      title={name}
      badge={<Variance kind={kind} planned={Number(budgetToDate)} actual={Number(actualToDate)} />}
      lines={[
        <KeyValue key="so-far" label="Gerçekleşen / bütçe" value={amounts(actualToDate, budgetToDate)} />,
        <KeyValue key="year" label="Yıllık bütçe" value={money(budgetTotal, 'TRY')} />,
      ]}
    />
  );
}

type VarianceProps = { kind: IncomeExpenseKind; planned: number; actual: number };

/** By how much the actual amount is off the plan. Close to it, neither side is worth a colour. */
function Variance({ kind, planned, actual }: VarianceProps) {
  // Without a variance to show, the card has no badge.
  const variance = budgetVariance(planned, actual);
  if (variance === null) return null;
  // More than planned is good for an income and bad for an expense. Exactly on plan is favourable
  // for both.
  const isFavourable = kind === 'INCOME' ? variance >= 0 : variance <= 0;
  // The size is tested before the direction: an expense at +4.9 stays neutral, at +5 it turns to
  // 'error', and at -5 to 'success'.
  const tone = Math.abs(variance) < 5 ? 'neutral' : isFavourable ? 'success' : 'error';
  // The plus is added by hand, and zero gets no sign.
  return <Badge label={`${variance > 0 ? '+' : ''}${percent(variance)}`} tone={tone} />;
}
