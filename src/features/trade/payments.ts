import { type CashAccount, toOptions } from '@/data';
import { type DecimalString, PAYMENT_CHANNEL_LABELS } from '@/domain';
import { sum } from '@/lib';
import { money, NOT_A_NUMBER, offered } from '@/ui';

const { CASH, CREDIT_CARD, TRANSFER, EFT } = PAYMENT_CHANNEL_LABELS;
export const CHANNEL_LABELS = { CASH, CREDIT_CARD, TRANSFER, EFT };

/** What is collected or paid while a document is posted, through one till or bank account. */
export type PaymentRow = {
  key: string;
  /** Empty for none. */
  cashAccountId: string;
  amount: DecimalString;
  channel: keyof typeof CHANNEL_LABELS;
};

/** A smaller difference comes from rounding. */
const TOLERANCE = 0.005;

export const accountOptions = (accounts: readonly CashAccount[]) =>
  toOptions(accounts, ({ name, kind }) => `${name} (${kind === 'CASH' ? 'kasa' : 'banka'})`);

const isPaid = ({ amount }: PaymentRow) => Number(amount) > 0;

/** What the rows leave open of the total; below 0 they exceed it. */
export const openAmount = (total: DecimalString, rows: readonly PaymentRow[]) =>
  Number(total) - sum(rows.filter(isPaid).map(({ amount }) => Number(amount)));

/** What the rows take out of an account. */
export const takenFrom = (accountId: string, rows: readonly PaymentRow[]) =>
  sum(rows.map((row) => (row.cashAccountId === accountId && isPaid(row) ? Number(row.amount) : 0)));

export function openAmountText(open: number, currency: string): string {
  if (open > TOLERANCE) return `Açık kalacak: ${money(open.toFixed(2), currency)}`;
  if (open < -TOLERANCE) return `Fazla: ${money((-open).toFixed(2), currency)}`;
  return 'Tamamı ödeniyor';
}

/** The rows as the service takes them; those with an amount of 0 count for nothing. Errors find them by their keys. */
export const toPayments = (rows: readonly PaymentRow[]) =>
  rows.filter(isPaid).map(({ key, cashAccountId, amount, channel }) => ({
    key,
    cashAccountId,
    amount: Number(amount).toFixed(2),
    channel,
  }));

/** What stops the posting, by the name of the field. */
export function paymentErrors(
  total: DecimalString,
  rows: readonly PaymentRow[],
  accounts: readonly CashAccount[],
): Record<string, string> {
  const errors: Record<string, string> = {};
  for (const [index, row] of rows.entries()) {
    const { amount, cashAccountId } = row;
    if (!amount || amount === NOT_A_NUMBER) errors[`payments.${index}.amount`] = 'Geçerli bir tutar girin.';
    if (isPaid(row) && !offered(cashAccountId, accountOptions(accounts)))
      errors[`payments.${index}.cashAccountId`] = 'Her ödeme satırında hesap seçin.';
  }
  if (Object.keys(errors).length > 0) return errors;
  if (!rows.some(isPaid)) return { payments: 'En az bir ödeme satırı girin veya kapalı faturayı kapatın.' };
  if (openAmount(total, rows) < -TOLERANCE) return { payments: 'Ödemeler toplamı belge tutarını aşıyor.' };
  return {};
}
