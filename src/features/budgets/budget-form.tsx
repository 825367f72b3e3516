/*
 * Edits a budget by yearly totals, though it is stored by month. `lineValues` puts the months of
 * each line beside their total, the fields change just the total, and `toLines` turns both back
 * into months when the form is saved.
 */
import { entryOf } from '@/data';
import { budgetUpsertSchema } from '@/domain';
import { roundHalfUp, sum } from '@/lib';
import { AmountField, BAD_AMOUNT, FormScreen, NOT_A_NUMBER, SectionTitle, useEditForm } from '@/ui';
import { type Budget, type BudgetLineDefinition, budgets } from './budgets-api';
import { spreadTotal } from './spread-total';

/** A line as it is stored, and the total that its field shows. */
type LineValue = { months: number[]; total: string };
/**
 * The prefix keeps line keys apart from the other values: a line with the key 'name' becomes 'line
 * name'.
 */
type LineName = `line ${string}`;
type Values = { year: number; name: string; note: string | null } & Record<LineName, LineValue>;

type BudgetFormProps = { budget: Budget; lines: readonly BudgetLineDefinition[]; onClose: () => void };

/** Changes what a budget plans for the year, line by line. */
export function BudgetForm({ budget, lines, onClose }: BudgetFormProps) {
  const { id, year, name } = budget;
  const initialValues: Values = { year, name, note: null };
  const form = useEditForm({
    record: budget,
    query: entryOf(budgets.list(), id),
    initialValues,
    toValues: (record) => lineValues(record, lines),
    schema: budgetUpsertSchema,
    // What is left after the named values are the lines, which `toLines` relies on.
    toRequest: ({ year, name, note, ...values }) => ({ year, name, note, lines: toLines(values) }),
    validate: refuseUnreadable,
    submit: (request) => budgets.update(id, request),
    success: 'Bütçe kaydedildi.',
    fallback: 'Kaydedilemedi.',
  });
  return (
    <FormScreen form={form} onClose={onClose} cancelLabel="Vazgeç" testID="budget-form">
      <SectionTitle>{`${year} · ${name} — yıllık tutarlar`}</SectionTitle>
      {lines.map(({ key, kind, name }) => {
        // The months stay as stored while the total is typed, because the save compares the two.
        const { value, onChange, error } = form.field(nameOf(key));
        return (
          <AmountField
            key={key}
            label={`${kind === 'INCOME' ? 'Gelir' : 'Gider'} · ${name}`}
            value={value.total}
            onChange={(total) => onChange({ ...value, total })}
            error={error}
          />
        );
      })}
    </FormScreen>
  );
}

const nameOf = (key: string): LineName => `line ${key}`;
/**
 * The prefix is five characters long, so 'line rent' gives 'rent'.
 */
const keyOf = (name: string) => name.slice(nameOf('').length);

/**
 * Used both to fill a field and to tell whether it was changed. An untouched 1200 equals the sum
 * of its months, so they are kept, however uneven; 1300 is spread anew. An empty field counts as
 * 0.
 */
const totalOf = (months: readonly number[]) => roundHalfUp(sum(months));

/** Also those of lines that can no longer be planned: a save leaves them as they are. */
function lineValues(budget: Budget, lines: readonly BudgetLineDefinition[]): Record<LineName, LineValue> {
  const stored = new Map(budget.lines.map(({ key, months }) => [key, months.map(Number)]));
  const keys = new Set([...lines.map(({ key }) => key), ...stored.keys()]);
  return Object.fromEntries(
    [...keys].map((key) => {
      // A line without stored months starts from a total of 0, which shows as an empty field.
      const months = stored.get(key) ?? spreadTotal(0, []);
      return [nameOf(key), { months, total: String(totalOf(months) || '') }];
    }),
  );
}

/** Spreads the totals that the user has changed over their months. */
const toLines = (values: Record<string, LineValue>) =>
  Object.entries(values).map(([name, { months, total }]) => ({
    key: keyOf(name),
    months: Number(total) === totalOf(months) ? months : spreadTotal(Number(total) || 0, months),
  }));

/**
 * Goes through all values, also year, name and a null note. `Object` makes reading `total` from
 * these harmless, so just unreadable lines get an error.
 */
const refuseUnreadable = (values: Values) =>
  Object.fromEntries(
    Object.entries<unknown>(values)
      .filter(([, value]) => Object(value).total === NOT_A_NUMBER)
      .map(([name]) => [name, BAD_AMOUNT]),
  );
