import { useState } from 'react';
import { type CashAccount, finance, toOptions } from '@/data';
import { cashHandoverRequestSchema, roundMoney } from '@/domain';
import { sum } from '@/lib';
import { money, todayIso, useForm } from '@/ui';
import { CHANGED_BY_CASH } from './cash-entry';

/** The notes and coins, in kuruş, by the names of their fields. */
export const DENOMINATIONS = [20_000, 10_000, 5_000, 2_000, 1_000, 500, 100, 50, 25, 10, 5].map((value) => ({
  value,
  label: value < 100 ? `${value} kr adet` : `${value / 100} ₺ adet`,
}));

type Values = {
  transactionDate: string;
  /** How many there are of each, by its value. */
  counts: Readonly<Record<number, string>>;
  /** The total, for those who don't count piece by piece. */
  countedAmount: string;
  transferToAccountId: string;
  transferAmount: string;
  note: string;
};

/** What has been counted, in whole kuruş until it is all added up; undefined as long as there is nothing to read. */
function countedIn({ countedAmount, counts }: Values): number | undefined {
  if (countedAmount !== '') return Number.isFinite(Number(countedAmount)) ? Number(countedAmount) : undefined;
  const pieces = Object.entries(counts).filter(([, count]) => count !== '');
  if (pieces.length === 0) return undefined;
  return sum(pieces.map(([value, count]) => Number(value) * Number(count))) / 100;
}

/** The form that counts a till and hands its money over. It opens with the account that `givenId` names. */
export function useCashCount(allAccounts: readonly CashAccount[], givenId?: string) {
  const accounts = allAccounts.filter(({ isActive }) => isActive);
  const tills = accounts.filter(({ kind }) => kind === 'CASH');
  const [chosenId, chooseAccount] = useState(givenId);
  const account = accounts.find(({ id }) => id === chosenId) ?? tills[0];
  const currency = account?.currency;
  const targets = accounts.filter((target) => target !== account && target.currency === currency);

  // The next till is counted on the same day, as a rule.
  const [day, setDay] = useState(todayIso());
  const initialValues: Values = {
    transactionDate: day,
    counts: {},
    countedAmount: '',
    transferToAccountId: '',
    transferAmount: '',
    note: '',
  };
  const form = useForm({
    initialValues,
    choices: {
      transferToAccountId: toOptions(
        targets,
        ({ name, kind }) => `${name} (${kind === 'CASH' ? 'kasa' : 'banka'})`,
      ),
    },
    schema: cashHandoverRequestSchema,
    toRequest: ({ counts, ...values }) => {
      const { transferToAccountId, transferAmount } = values;
      return {
        ...values,
        countedAmount: countedIn({ ...values, counts })?.toFixed(2) ?? '',
        transferAmount: transferToAccountId && transferAmount ? Number(transferAmount).toFixed(2) : undefined,
      };
    },
    validate: (values) => ({
      countedAmount: countedIn(values) === undefined && 'Geçerli bir tutar girin.',
    }),
    async submit(request, { transactionDate }) {
      const result = await finance.cash.handover(account?.id ?? '', request);
      setDay(transactionDate);
      return result;
    },
    bookOnce: true,
    clearOnSave: true,
    invalidate: CHANGED_BY_CASH,
    success({ bookBalance, countedAmount, difference, balanceAfter }) {
      const counted = `Defter ${money(bookBalance, currency)}, sayılan ${money(countedAmount, currency)}`;
      const differing = Number(difference) === 0 ? '' : `, fark ${money(difference, currency)}`;
      return `Sayım kaydedildi. ${counted}${differing}. Kalan kasa bakiyesi ${money(balanceAfter, currency)}.`;
    },
    fallback: 'Kasa sayımı kaydedilemedi.',
  });

  const { counts, countedAmount, transferAmount, note } = form.values;
  const counted = countedIn(form.values);
  return {
    form: {
      ...form,
      dirty:
        Object.values(counts).some(Boolean) || [countedAmount, transferAmount, note.trim()].some(Boolean),
    },
    tills: toOptions(tills, ({ name }) => name),
    account,
    chooseAccount,
    counted,
    difference: counted === undefined ? undefined : roundMoney(counted - Number(account?.balance ?? 0)),
    /** Counting piece by piece takes the place of a total. */
    count: (value: number, text: string) =>
      form.setValues((last) => ({
        counts: { ...last.counts, [value]: text.replace(/\D/g, '') },
        countedAmount: '',
      })),
  };
}
