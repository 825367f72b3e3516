import { useState } from 'react';
import { type CashAccount, finance, getOutbox, toOptions } from '@/data';
import { cashHandoverRequestSchema, roundMoney } from '@/domain';
import { sum } from '@/lib';
import { money, useForm } from '@/ui';
import { useEntryDay, useNewDay } from './use-entry-day';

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
  if (countedAmount !== '') {
    const total = roundMoney(Number(countedAmount));
    return Number.isFinite(total) ? total : undefined;
  }
  const pieces = Object.entries(counts).filter(([, count]) => count !== '');
  if (pieces.length === 0) return undefined;
  return sum(pieces.map(([value, count]) => Number(value) * Number(count))) / 100;
}

/** Why an account can't be counted yet: the service would take the money of waiting entries for a surplus. */
function waitingIn(accountId = ''): string | undefined {
  const { length } = getOutbox().filter(({ body }) => Object.values(Object(body)).includes(accountId));
  if (length === 0) return undefined;
  return `Bu kasanın ${length} kaydı henüz gönderilmedi. Önce Menü › Çevrimdışı ve Bekleyen İşlemler ekranından gönderin veya silin.`;
}

/** The form that counts a till and hands its money over. It opens with the account that `givenId` names. */
export function useCashCount(allAccounts: readonly CashAccount[], givenId?: string) {
  const accounts = allAccounts.filter(({ isActive }) => isActive);
  const tills = accounts.filter(({ kind }) => kind === 'CASH');
  const [chosenId, chooseAccount] = useState(givenId);
  const account = accounts.find(({ id }) => id === chosenId) ?? tills[0];
  const currency = account?.currency;
  /** The notes are those of lira: of any other money only the total is counted. */
  const hasNotes = (currency ?? 'TRY') === 'TRY';
  const read = (values: Values) => countedIn(hasNotes ? values : { ...values, counts: {} });
  const targets = accounts.filter((target) => target !== account && target.currency === currency);

  const { day, keepDay, renewDay } = useEntryDay();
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
        countedAmount: read({ ...values, counts })?.toFixed(2) ?? '',
        transferAmount:
          transferToAccountId && transferAmount ? roundMoney(Number(transferAmount)).toFixed(2) : undefined,
      };
    },
    validate: (values) => ({
      countedAmount: read(values) === undefined ? 'Geçerli bir tutar girin.' : waitingIn(account?.id),
    }),
    async submit(request, { transactionDate }) {
      const result = await finance.cash.handover(account?.id ?? '', request);
      keepDay(transactionDate);
      return result;
    },
    clearOnSave: true,
    success({ bookBalance, countedAmount, difference, balanceAfter }) {
      const counted = `Defter ${money(bookBalance, currency)}, sayılan ${money(countedAmount, currency)}`;
      const differing = Number(difference) === 0 ? '' : `, fark ${money(difference, currency)}`;
      return `Sayım kaydedildi. ${counted}${differing}. Kalan kasa bakiyesi ${money(balanceAfter, currency)}.`;
    },
    fallback: 'Kasa sayımı kaydedilemedi.',
  });

  const { counts, countedAmount, transferAmount, note } = form.values;
  const counted = read(form.values);
  const dirty = [...Object.values(counts), countedAmount, transferAmount, note.trim()].some(Boolean);
  useNewDay({ dirty }, renewDay);
  return {
    form: { ...form, dirty },
    tills: toOptions(tills, ({ name }) => name),
    account,
    chooseAccount,
    hasNotes,
    counted,
    // After a lost answer the balance may have been put right and handed over by now.
    difference:
      counted === undefined || form.locked ? undefined : roundMoney(counted - Number(account?.balance ?? 0)),
    /** Counting piece by piece takes the place of a total. */
    count: (value: number, text: string) =>
      form.setValues((last) => ({
        counts: { ...last.counts, [value]: text.replace(/\D/g, '') },
        countedAmount: '',
      })),
  };
}
