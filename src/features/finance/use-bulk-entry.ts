import type { CurrentAccountRef } from '@/business/current-account-field';
import { addLine, bindLines, type Keyed, newLineKey } from '@/business/lines/lines';
import { type CashAccount, finance } from '@/data';
import { createCashCounterpartyBulkRequestSchema, type PaymentChannel, roundMoney } from '@/domain';
import { sum } from '@/lib';
import { BAD_DATE, isIsoDate, joinTexts, useForm } from '@/ui';
import { firstTill } from './cash-entry';
import { useEntryDay, useNewDay } from './use-entry-day';

type BulkRow = Keyed & {
  type: 'COLLECTION' | 'PAYMENT';
  currentAccountId: CurrentAccountRef | null;
  /** Empty for the usual account. */
  cashAccountId: string;
  /** Empty leaves it to the service. */
  channel: PaymentChannel | '';
  amount: string;
  description: string;
};

const blankRow: Omit<BulkRow, 'key'> = {
  type: 'COLLECTION',
  currentAccountId: null,
  cashAccountId: '',
  channel: '',
  amount: '',
  description: '',
};

const firstRows: readonly BulkRow[] = ['first', 'second'].map((key) => ({ ...blankRow, key }));

/** Whether the request leaves the row out, whatever else it holds. */
export const isBlankRow = ({ currentAccountId, amount }: BulkRow) =>
  !currentAccountId && (amount === '' || Number(amount) === 0);

/** Collects from many current accounts and pays many: all or none, but for payments that wait for an approval. */
export function useBulkEntry(allAccounts: readonly CashAccount[]) {
  const accounts = allAccounts.filter(({ isActive }) => isActive);
  const usual = firstTill(accounts);

  /** The till or bank account of a row, as long as it is one for the currency of the current account. */
  const accountOf = ({ cashAccountId, currentAccountId: counterparty }: BulkRow) =>
    accounts.find(
      ({ id, currency }) =>
        id === (cashAccountId || usual?.id) && (!counterparty || currency === counterparty.currency),
    );

  /** The first field that a row lacks. */
  const missingIn = (row: BulkRow) => {
    if (!row.currentAccountId) return 'currentAccountId';
    if (!accountOf(row)) return 'cashAccountId';
    return Number(row.amount) > 0 ? undefined : 'amount';
  };
  const errorsIn = (rows: readonly BulkRow[]) =>
    rows.flatMap((row, index) => {
      const missing = isBlankRow(row) ? undefined : missingIn(row);
      const message = `${index + 1}. satır eksik: cari, hesap ve tutar zorunludur.`;
      return missing ? [[`rows.${row.key}.${missing}`, message]] : [];
    });

  const { day, keepDay, renewDay } = useEntryDay();
  const initialValues = { transactionDate: day, rows: firstRows };
  const form = useForm({
    initialValues,
    schema: createCashCounterpartyBulkRequestSchema,
    toRequest: ({ transactionDate, rows }) => ({
      rows: rows
        .filter((row) => !isBlankRow(row))
        .map((row) => ({
          ...row,
          cashAccountId: accountOf(row)?.id ?? '',
          currentAccountId: row.currentAccountId?.id ?? '',
          amount: roundMoney(Number(row.amount)).toFixed(2),
          // One that can't be read is told at its own field, and not for each row.
          transactionDate: isIsoDate(transactionDate) ? transactionDate : day,
          channel: row.channel || undefined,
        })),
    }),
    validate: ({ transactionDate, rows }): Record<string, string | false> => ({
      transactionDate: !isIsoDate(transactionDate) && BAD_DATE,
      rows: rows.every(isBlankRow) && 'En az bir satır girin.',
      ...Object.fromEntries(errorsIn(rows)),
    }),
    async submit({ rows }, { transactionDate }) {
      const booked = await finance.cash.bulk(rows);
      keepDay(transactionDate);
      return booked;
    },
    success(result) {
      const rows = 'transactions' in result ? result.transactions : result;
      const numbers = rows.flatMap(({ documentNumber }) => documentNumber ?? []);
      const held = rows.length - numbers.length;
      return joinTexts(
        numbers.length > 0 && `${numbers.length} hareket kaydedildi: ${numbers.join(', ')}`,
        held > 0 && `${held} ödeme onaya gönderildi; onaylanınca yapılır.`,
      );
    },
    fallback: 'Kayıt yapılamadı.',
  });
  const { rows } = form.values;
  const lines = bindLines(form, 'rows');
  const dirty = rows.some(
    ({ currentAccountId, amount, description }) =>
      currentAccountId !== null || amount !== '' || description.trim() !== '',
  );
  useNewDay({ dirty }, renewDay);

  return {
    form: {
      ...form,
      dirty,
      async save() {
        const answer = await form.save();
        if (answer) lines.updateLines((latest) => withoutSaved(latest, rows));
        return answer;
      },
    },
    lines,
    addRow: (type: BulkRow['type']) =>
      lines.updateLines((latest) => {
        const cashAccountId = latest.at(-1)?.cashAccountId ?? '';
        return addLine({ ...blankRow, key: newLineKey(), type, cashAccountId })(latest);
      }),
    accountOf,
    /** What all rows together take out of an account. */
    takenOf: (account: CashAccount | undefined) =>
      sum(
        rows.flatMap((row) =>
          accountOf(row) === account ? (row.type === 'PAYMENT' ? 1 : -1) * Number(row.amount) : [],
        ),
      ),
    totals: totalsOf(rows, accountOf),
  };
}

/** Empty rows in place of those that were there when the save began; what has been entered meanwhile stays. */
function withoutSaved(rows: readonly BulkRow[], saved: readonly BulkRow[]): readonly BulkRow[] {
  const sent = saved.filter((row) => !isBlankRow(row)).map(({ key }) => key);
  const left = rows.filter((row) => !saved.includes(row) && !sent.includes(row.key));
  const missing = firstRows.slice(left.length);
  return [...left, ...missing.map((row) => ({ ...row, key: newLineKey() }))];
}

/** What comes in and goes out in each currency. */
function totalsOf(rows: readonly BulkRow[], accountOf: (row: BulkRow) => CashAccount | undefined) {
  const booked = rows.flatMap((row) => {
    const currency = accountOf(row)?.currency;
    return currency && Number(row.amount) > 0
      ? { currency, type: row.type, amount: roundMoney(Number(row.amount)) }
      : [];
  });
  return [...new Set(booked.map(({ currency }) => currency))].map((currency) => {
    const total = (type: BulkRow['type']) =>
      sum(booked.map((row) => (row.currency === currency && row.type === type ? row.amount : 0)));
    return { currency, collected: total('COLLECTION'), paid: total('PAYMENT') };
  });
}
