/*
 * Shows income and expense for a period: totals on top, then the single entries page by page. Two
 * queries share the period, but the kind filter narrows the entries alone, so the totals stay
 * those of the whole period. Pulling the list refreshes both queries. The buttons for a new entry
 * lead to the cash form with the kind already in the address.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import {
  finance,
  type IncomeExpenseEntry,
  type IncomeExpenseSummary,
  Permission,
  usePaginatedQuery,
  usePermissions,
  useQuery,
} from '@/data';
import type { IncomeExpenseKind } from '@/domain';
import {
  Button,
  ButtonRow,
  date,
  FilterChips,
  joinTexts,
  KeyValue,
  money,
  Notice,
  PagedList,
  Panel,
  PeriodChips,
  QueryView,
  RecordCard,
  SectionTitle,
  SignedAmount,
  SpaceBetween,
  StatTile,
  StatTiles,
  StatusBadge,
  usePeriod,
} from '@/ui';

const KIND_LABELS = { INCOME: 'Gelirler', EXPENSE: 'Giderler' };

export default function IncomeExpenseScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  const { range, chips } = usePeriod();
  // Null stands for no filter, as the chips understand it; it is turned into undefined for the
  // query below.
  const [kind, setKind] = useState<IncomeExpenseKind | null>(null);
  const summary = useQuery(finance.incomeExpense.summary(range));
  const entries = usePaginatedQuery(finance.incomeExpense.transactions(range, kind ?? undefined));

  // Replaces the refresh of the paged query when it is spread into the list; without it a pull
  // would renew the entries and leave old totals above them.
  const refresh = () => {
    summary.refresh();
    entries.refresh();
  };
  const add = (type: IncomeExpenseKind) => router.push(`/finance/cash/new?type=${type}`);
  return (
    <PagedList
      query={{ ...entries, refresh }}
      header={
        <>
          <PeriodChips {...chips} />
          <QueryView query={summary}>{(sums) => <PeriodSummary summary={sums} />}</QueryView>
          <FilterChips label="Tür" labels={KIND_LABELS} value={kind} onChange={setKind} />
          <SectionTitle>Kayıtlar</SectionTitle>
        </>
      }
      empty={{ title: 'Kayıt yok', description: 'Bu dönemde gelir veya gider kaydı yok.' }}
      footer={
        can(Permission.CASH_TRANSACT) && (
          <ButtonRow>
            <Button label="Gelir ekle" variant="secondary" onPress={() => add('INCOME')} />
            <Button label="Gider ekle" onPress={() => add('EXPENSE')} />
          </ButtonRow>
        )
      }
      testID="income-expense"
    >
      {(entry) => <EntryCard entry={entry} />}
    </PagedList>
  );
}

/**
 * Caps the expense categories shown in the summary; further ones are left out without a remark.
 */
const MOST_CATEGORIES = 5;

function PeriodSummary({ summary }: { summary: IncomeExpenseSummary }) {
  // A missing count of entries in other currencies is taken as 0, which hides the notice. Those
  // entries are not part of the sums, all of which are written in the one currency of the summary.
  const { currency, income, expense, net, expenseTax, byCategory, otherCurrencyCount = 0 } = summary;
  // Filtered before it is cut, since income categories among the first five would otherwise take
  // places from expenses. Of seven expense categories the first five remain, in the order they
  // arrived in; nothing is sorted here, so the heading relies on that order.
  const expenses = byCategory.filter(({ kind }) => kind === 'EXPENSE').slice(0, MOST_CATEGORIES);
  return (
    <>
      <StatTiles>
        <StatTile label="Gelir" value={money(income, currency)} />
        <StatTile label="Gider" value={money(expense, currency)} />
      </StatTiles>
      <StatTiles>
        <StatTile
          label="Net"
          value={money(net, currency)}
          hint={`Gider KDV'si ${money(expenseTax, currency)}`}
          tone={Number(net) < 0 ? 'error' : undefined}
        />
      </StatTiles>
      {otherCurrencyCount > 0 && <Notice>{`${otherCurrencyCount} döviz hareketi toplama katılmadı.`}</Notice>}
      {expenses.length > 0 && (
        <Panel>
          <SectionTitle>En büyük gider kalemleri</SectionTitle>
          {expenses.map(({ categoryId, name, count, total }) => (
            <KeyValue key={categoryId ?? name} label={`${name} · ${count}`} value={money(total, currency)} />
          ))}
        </Panel>
      )}
    </>
  );
}

function EntryCard({ entry }: { entry: IncomeExpenseEntry }) {
  const { kind, description, transactionDate, category, cashAccount, attachment } = entry;
  const { amount, currency, taxAmount, isReversed } = entry;
  // An entry without a category says so in words instead of leaving a gap in the line.
  const origin = joinTexts(date(transactionDate), category?.name ?? 'Kategorisiz', cashAccount.name);
  // False when the tax is zero or missing, as undefined becomes NaN and fails the comparison. The
  // first line of the card then holds the origin alone instead of sharing its width with the tax.
  const tax = Number(taxAmount) > 0 && `KDV ${money(taxAmount, currency)}`;
  return (
    <RecordCard
      title={description}
      amount={
        <SignedAmount direction={kind === 'INCOME' ? 'IN' : 'OUT'} amount={amount} currency={currency} />
      }
      badge={isReversed && <StatusBadge label="Ters kayıt" />}
      lines={[
        tax ? (
          <SpaceBetween key="origin" end={tax}>
            {origin}
          </SpaceBetween>
        ) : (
          origin
        ),
        attachment && `📎 ${attachment.originalName}`,
      ]}
    />
  );
}
