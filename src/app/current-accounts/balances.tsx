/*
 * Reports the balances of current accounts, filtered and grouped as the user chooses, with totals
 * for each currency. The screen holds the filters as they are typed and derives the query from
 * them, so a change of filter leads to a new report. Rows, group totals and overall totals are
 * drawn with the same report row, and the first two also share the code that formats their
 * figures.
 */
import { useState } from 'react';
import { type AccountBalanceRow, finance, useQuery } from '@/data';
import { CURRENT_ACCOUNT_TYPE_LABELS, labelled } from '@/domain';
import { useWayTo } from '@/shell/screens/can-open';
import {
  CodeField,
  DateField,
  date,
  FieldRow,
  FilterPicker,
  FoldedFields,
  GroupedList,
  isIsoDate,
  joinTexts,
  Muted,
  money,
  Panel,
  PickerField,
  pullToRefresh,
  QueryView,
  ReportRow,
  reportBalance,
  Toggle,
} from '@/ui';

/**
 * The keys are the values sent as groupBy, and the labels are only for display.
 */
const GROUPING_LABELS = {
  NONE: 'Yok',
  SALES_REP: 'Satış temsilcisi',
  GROUP: 'Cari grubu',
  TYPE: 'Kart tipi',
};

/**
 * Replaces the label for accounts that are both customer and supplier, and leaves the other types
 * as they are.
 */
const TYPE_LABELS = labelled({ ...CURRENT_ACCOUNT_TYPE_LABELS, BOTH: 'Müşteri + tedarikçi' });
/**
 * OTHER is taken out so that the filter doesn't offer it. Rows are labelled from the full set, so
 * an account of that type still has its label.
 */
const { OTHER: _, ...CARD_TYPE_LABELS } = TYPE_LABELS;

const DIRECTION_LABELS = {
  DEBIT: 'Borçlu cariler (alacağımız)',
  CREDIT: 'Alacaklı cariler (borcumuz)',
};

/**
 * Null, or an empty string for the typed fields, means not chosen. The currency and the date hold
 * the raw text, which may be incomplete, so they must pass through toQuery before they are used in
 * a request.
 */
type Filters = {
  groupBy: keyof typeof GROUPING_LABELS;
  type: keyof typeof CARD_TYPE_LABELS | null;
  direction: keyof typeof DIRECTION_LABELS | null;
  currency: string;
  asOf: string;
  nonZero: boolean;
};

/**
 * The starting filters restrict one thing only: accounts with a zero balance are hidden.
 */
const ALL: Filters = { groupBy: 'NONE', type: null, direction: null, currency: '', asOf: '', nonZero: true };

/** Leaves out what isn't chosen, and what is typed only in part. */
const toQuery = ({ groupBy, type, direction, currency, asOf, nonZero }: Filters) => ({
  groupBy,
  type: type ?? undefined,
  direction: direction ?? undefined,
  currency: currency.length === 3 ? currency : undefined,
  asOf: isIsoDate(asOf) ? asOf : undefined,
  nonZero,
});

export default function CurrentAccountBalancesScreen() {
  // Gives each row its press handler. AccountRow accepts undefined for it, so a row can also be
  // shown without leading anywhere.
  const wayTo = useWayTo();
  const [filters, setFilters] = useState(ALL);
  // While "US" is being typed the query still carries no currency; with "USD" it does. The report
  // therefore isn't narrowed by half a code or half a date.
  const query = toQuery(filters);
  const report = useQuery(finance.operations.balances(query));
  // Falls back to no groups while there is no data. The message about finding nothing sits inside
  // the query view, so this fallback alone doesn't bring it up.
  const groups = report.data?.groups ?? [];

  // The filters stand outside the query view, so they stay in reach while a report is loading or
  // has failed. Without grouping the title is left out, as there is nothing to tell groups apart
  // by. Totals come as one row per currency, because amounts in different currencies can't be
  // added up.
  return (
    <GroupedList
      {...pullToRefresh(report)}
      header={
        <>
          <BalanceFilters filters={filters} onChange={setFilters} />
          <QueryView query={report}>
            {({ totals }) => (
              <>
                {totals.length > 0 && (
                  <Panel>
                    {totals.map(({ currency, receivable, payable, balance }) => (
                      <ReportRow
                        key={currency}
                        strong
                        title={`Net (${currency})`}
                        amount={reportBalance(balance, currency)}
                        values={[
                          [`Alacaklarımız (${currency})`, money(receivable, currency)],
                          [`Borçlarımız (${currency})`, money(payable, currency)],
                        ]}
                      />
                    ))}
                  </Panel>
                )}
                {groups.length === 0 && <Muted>Kritere uyan cari yok.</Muted>}
              </>
            )}
          </QueryView>
        </>
      }
      groups={groups.map(({ key, label, rows, totals }) => ({
        key,
        title: query.groupBy === 'NONE' ? undefined : label,
        rows,
        footer: totals.map((total) => (
          <ReportRow
            key={total.currency}
            strong
            title={`Toplam (${total.currency})`}
            {...balanceFigures(total)}
          />
        )),
      }))}
      testID="current-account-balances"
    >
      {(row) => <AccountRow row={row} onPress={wayTo(`/current-accounts/${row.id}`)} />}
    </GroupedList>
  );
}

type BalanceFiltersProps = { filters: Filters; onChange: (filters: Filters) => void };

/**
 * Keeps no state of its own: it shows the filters it is given and reports each change to the
 * screen.
 */
function BalanceFilters({ filters, onChange }: BalanceFiltersProps) {
  // Each field reports only what it changed, and the rest is carried over. Choosing { type: null
  // }, for instance, clears the type and keeps the grouping, the currency and the others.
  const change = (changed: Partial<Filters>) => onChange({ ...filters, ...changed });
  const { groupBy, type, direction, currency, asOf, nonZero } = filters;
  // The folded panel sums up the active filters in one line. The date appears there only once it
  // is complete, whereas the currency appears as typed. Codes are put into upper case on entry, so
  // "usd" is held as "USD".
  return (
    <FoldedFields
      title="Filtreler"
      holds={joinTexts(
        groupBy !== 'NONE' && GROUPING_LABELS[groupBy],
        type && CARD_TYPE_LABELS[type],
        direction && DIRECTION_LABELS[direction],
        currency,
        isIsoDate(asOf) && date(asOf),
        nonZero && 'Bakiyesi sıfır olanlar gizli',
      )}
    >
      <FieldRow>
        <PickerField
          label="Gruplama"
          labels={GROUPING_LABELS}
          value={filters.groupBy}
          onChange={(groupBy) => change({ groupBy })}
        />
        <FilterPicker
          label="Kart tipi"
          labels={CARD_TYPE_LABELS}
          value={filters.type}
          onChange={(type) => change({ type })}
        />
      </FieldRow>
      <FilterPicker
        label="Bakiye yönü"
        labels={DIRECTION_LABELS}
        value={filters.direction}
        onChange={(direction) => change({ direction })}
      />
      <FieldRow>
        <CodeField
          label="Para birimi"
          placeholder="Tümü (ör. USD)"
          maxLength={3}
          value={filters.currency}
          onChange={(typed) => change({ currency: typed.toUpperCase() })}
        />
        <DateField
          label="Tarih itibarıyla"
          hint="Boşsa güncel bakiye"
          value={filters.asOf}
          onChange={(asOf) => change({ asOf })}
        />
      </FieldRow>
      <Toggle
        label="Bakiyesi sıfır olanları gizle"
        value={filters.nonZero}
        onChange={(nonZero) => change({ nonZero })}
      />
    </FoldedFields>
  );
}

/**
 * An account over its risk limit is marked twice, by the tone of the row and by words in the
 * subtitle, so the warning doesn't rest on colour alone.
 */
function AccountRow({ row, onPress }: { row: AccountBalanceRow; onPress?: () => void }) {
  const { code, name, type, salesRepName, overRisk, riskLimit, currency } = row;
  const { amount, values } = balanceFigures(row);
  // The risk limit gets a line of its own only when there is one; a limit that is null or the
  // number 0 adds none. The line goes into a new array, so the shared figures are not modified.
  return (
    <ReportRow
      title={`${code} ${name}`}
      subtitle={joinTexts(TYPE_LABELS[type], salesRepName, overRisk && 'Risk limiti aşıldı')}
      tone={overRisk ? 'error' : undefined}
      amount={amount}
      values={riskLimit ? [...values, ['Risk limiti', money(riskLimit, currency)]] : values}
      onPress={onPress}
    />
  );
}

/**
 * Just the four fields that a row and a total have in common, so balanceFigures serves both.
 */
type Balance = Pick<AccountBalanceRow, 'debit' | 'credit' | 'balance' | 'currency'>;

/**
 * The balance is shown as received and not worked out from debit and credit. The const assertions
 * keep each label and value a fixed pair, where plain arrays would widen to lists of any length.
 * The components above may use this constant although it is defined below them, because they call
 * it only when they render, after the module has loaded.
 */
const balanceFigures = ({ debit, credit, balance, currency }: Balance) => ({
  amount: ['Bakiye', reportBalance(balance, currency)] as const,
  values: [['Borç / Alacak', `${money(debit, currency)} / ${money(credit, currency)}`]] as const,
});
