import type { CurrentAccountRef } from '@/business/current-account-field';
import { useOpenAmount } from '@/business/settlement';
import {
  type CashAccount,
  type FileAsset,
  finance,
  Permission,
  refreshQuery,
  toOptions,
  usePermissions,
  useQuery,
  useWorkPrefs,
} from '@/data';
import { taxFromGross } from '@/domain';
import { subtractDecimal } from '@/lib';
import { BAD_DATE, isIsoDate, joinTexts, money, offered, useForm, useToday } from '@/ui';
import {
  bookableAmount,
  CASH_ENTRIES,
  CASH_ENTRY_LABELS,
  type CashEntryKind,
  type CashEntryRequest,
  firstTill,
  sendCashEntry,
} from './cash-entry';
import { useCostOptions } from './use-cost-options';

/** What other screens open a new entry with. */
export type CashEntryRouteParams = {
  type?: string;
  cashAccountId?: string;
  currentAccountId?: string;
  currentAccountName?: string;
  amount?: string;
  /** The document that the entry settles. */
  tradeDocumentId?: string;
  documentNumber?: string;
  projectId?: string;
};

/** The VAT that can be in an amount, in per cent. */
export const TAX_LABELS = {
  '0': 'KDV yok',
  '1': '%1 (tutarın içinde)',
  '10': '%10 (tutarın içinde)',
  '20': '%20 (tutarın içinde)',
} as const;

type Values = {
  cashAccountId: string;
  toCashAccountId: string;
  currentAccountId: CurrentAccountRef | null;
  amount: string;
  transactionDate: string;
  description: string;
  categoryId: string;
  projectId: string;
  departmentId: string;
  taxRate: keyof typeof TAX_LABELS;
  receipt: FileAsset | null;
};

/** What the user would miss. All else is chosen again with a tap. */
const worthKeeping = ({ amount, description, currentAccountId, categoryId, receipt }: Values) =>
  JSON.stringify([amount, description, currentAccountId?.id, categoryId, receipt?.id]);

const optionsOf = (accounts: readonly CashAccount[] | undefined) => toOptions(accounts, ({ name }) => name);

/** The form of a new entry. Another kind keeps the values, and sends those that it shows. */
export function useCashEntry(kind: CashEntryKind, given: CashEntryRouteParams) {
  const { documentNumber, tradeDocumentId } = given;
  const { counterpartyLabel, schema } = CASH_ENTRIES[kind];
  const accountField = accountFieldOf(kind);
  const isCost = kind === 'INCOME' || kind === 'EXPENSE';
  const { defaults } = useWorkPrefs();
  const summary = useQuery(finance.cash.summary());
  const accounts = summary.data?.accounts.filter(({ isActive }) => isActive);
  const costOptions = useCostOptions(kind, given.projectId);
  const settled = useQuery(tradeDocumentId ? finance.trade.detail(tradeDocumentId) : null).data;
  const open = useOpenAmount(settled);
  const awaited = settled?.awaitedPayment;

  const initialValues: Values = {
    cashAccountId: given.cashAccountId ?? defaults.cashAccountId ?? '',
    toCashAccountId: '',
    currentAccountId: useGivenAccount(given),
    // A colleague may have settled some of it since it was offered.
    amount: (open && !(Number(open) >= Number(given.amount)) ? open : given.amount) ?? '',
    transactionDate: useToday(),
    description: documentNumber ? `${documentNumber} faturası` : '',
    categoryId: '',
    projectId: given.projectId ?? '',
    departmentId: '',
    taxRate: '20',
    receipt: null,
  };

  /** What the values come to with the accounts that there are. */
  const read = ({ toCashAccountId, taxRate, ...values }: Values) => {
    const usual = firstTill(accounts, counterpartyLabel && values.currentAccountId?.currency);
    const cashAccountId = offered(values.cashAccountId || (usual?.id ?? ''), optionsOf(accounts));
    const account = accounts?.find(({ id }) => id === cashAccountId);
    const targets = accounts?.filter(
      ({ id, currency }) => id !== cashAccountId && (!account || currency === account.currency),
    );
    const amount = bookableAmount(values.amount);
    return {
      cashAccountId,
      toCashAccountId: offered(toCashAccountId, optionsOf(targets)),
      targets,
      currency: account?.currency,
      amount,
      taxAmount: isCost ? taxFromGross(Number(amount), Number(taxRate)) : 0,
    };
  };

  const toRequest = (values: Values): CashEntryRequest => {
    const { cashAccountId, toCashAccountId, taxAmount, ...entry } = read(values);
    const { transactionDate, description } = values;
    const shared = { amount: entry.amount ?? '', transactionDate, description };
    switch (kind) {
      case 'TRANSFER':
        return { ...shared, fromCashAccountId: cashAccountId, toCashAccountId };
      case 'COLLECTION':
      case 'PAYMENT':
        return {
          ...shared,
          type: kind,
          cashAccountId,
          currentAccountId: values.currentAccountId?.id ?? '',
          tradeDocumentId,
        };
      default:
        return {
          ...shared,
          type: kind,
          cashAccountId,
          taxAmount: taxAmount > 0 ? taxAmount.toFixed(2) : undefined,
          attachmentFileId: values.receipt?.id,
          categoryId: values.categoryId,
          projectId: values.projectId,
          departmentId: values.departmentId,
        };
    }
  };

  const counterpartyError = (counterparty: CurrentAccountRef | null) => {
    if (!counterpartyLabel) return false;
    if (!counterparty) return 'Cari seçin.';
    const owner = tradeDocumentId && given.currentAccountId;
    return (
      Boolean(owner) && counterparty.id !== owner && `${documentNumber ?? 'Fatura'} bu cariye ait değil.`
    );
  };

  const validate = (values: Values) => {
    const { currentAccountId: counterparty, transactionDate } = values;
    const { cashAccountId, toCashAccountId, currency, amount } = read(values);
    const isForeign =
      counterpartyLabel && currency && counterparty?.currency && counterparty.currency !== currency;
    return {
      [accountField]: !cashAccountId
        ? 'Hesap seçin.'
        : isForeign && `Cari ${counterparty.currency} cinsinden; ${counterparty.currency} hesabı seçin.`,
      amount: !amount && 'Geçerli bir tutar girin.',
      currentAccountId: counterpartyError(counterparty),
      toCashAccountId: kind === 'TRANSFER' && !toCashAccountId && 'Giriş hesabını seçin.',
      transactionDate: !isIsoDate(transactionDate) && BAD_DATE,
    };
  };

  const form = useForm({
    initialValues,
    choices: {
      categoryId: costOptions.categories,
      projectId: costOptions.projects,
      departmentId: costOptions.departments,
    },
    schema,
    toRequest,
    validate,
    submit: async (body, values) => {
      const { amount, currency } = read(values);
      const counterparty = counterpartyLabel && values.currentAccountId?.name;
      const label = joinTexts(CASH_ENTRY_LABELS[kind], counterparty, money(amount, currency));
      const sent = await sendCashEntry(kind, { label, body, about: tradeDocumentId });
      // Its page offers to collect what is open.
      if (tradeDocumentId && !sent.queued) await refreshQuery(finance.trade.detail(tradeDocumentId));
      return sent;
    },
    canWait: true,
    success({ queued, held }, values) {
      const { amount, currency } = read(values);
      // What waits on the device has a banner of its own.
      return queued
        ? undefined
        : (held ?? `${CASH_ENTRY_LABELS[kind]} kaydedildi · ${money(amount, currency)}`);
    },
    fallback: 'Kayıt yapılamadı.',
  });
  const dirty = form.dirty && worthKeeping(form.values) !== worthKeeping(initialValues);
  const entry = read(form.values);
  const openText = joinTexts(
    open && money(open, settled?.currency),
    Number(awaited) > 0 && `onay bekleyen ödeme ${money(awaited, settled?.currency)}`,
  );
  const surplus = counterpartyLabel && open ? Number(subtractDecimal(entry.amount ?? '0', open)) : 0;
  return {
    form: { ...form, dirty },
    costOptions,
    /** What is open of the document that the entry settles, beside what is to be paid for it already. */
    open: openText,
    /** Who rounds up pays more than is open: the rest stays on the account. */
    question: surplus > 0 && {
      title: 'Fazlası cari hesaba yazılsın mı?',
      description: `Faturanın kalanı ${openText}. Fazla olan ${money(surplus, settled?.currency)} cari hesaba yazılır.`,
    },
    ...entry,
  };
}

/** The name under which the request of a kind holds the till or bank account. */
export const accountFieldOf = (kind: CashEntryKind) =>
  kind === 'TRANSFER' ? 'fromCashAccountId' : 'cashAccountId';

/** The current account that the form was opened for; its currency shows once it has been read. */
function useGivenAccount({ currentAccountId: id, currentAccountName }: CashEntryRouteParams) {
  const { can } = usePermissions();
  const { data } = useQuery(id ? finance.account(id) : null, {
    enabled: can(Permission.CURRENT_ACCOUNT_VIEW),
  });
  if (!id) return null;
  return { id, name: currentAccountName ?? data?.name ?? 'Seçili cari', currency: data?.currency ?? '' };
}
