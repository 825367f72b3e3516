/*
 * Puts into words how a payment stands to its due date, as a message to the customer and as a
 * short label with a tone. Both go by a signed count of days that the caller passes in; the due
 * date itself is only printed and never compared with today.
 */
import type { DecimalString } from '@/domain';
import { formatDate, formatMoney } from '@/ui';

type PaymentReminder = {
  accountName: string;
  documentNumber: string;
  remaining: DecimalString | number;
  currency: string;
  dueDate: string;
  /** 0 on the due date and negative before it. */
  daysOverdue: number;
  companyName?: string;
};

export function paymentReminderText(reminder: PaymentReminder): string {
  const { accountName, remaining, currency, companyName } = reminder;
  const lines = [
    `Merhaba ${accountName},`,
    dueLine(reminder),
    `Kalan tutar: ${formatMoney(remaining, currency)}.`,
    'Ödemeyi yaptıysanız bu mesajı dikkate almayınız. Bilginize sunar, iyi çalışmalar dileriz.',
  ];
  // Without a company name, or with an empty one, the message ends at the closing sentence and has
  // no blank last line.
  if (companyName) lines.push(companyName);
  return lines.join('\n');
}

function dueLine({ documentNumber, dueDate, daysOverdue }: PaymentReminder): string {
  const due = formatDate(dueDate);
  if (daysOverdue > 0)
    return `${due} vadeli ${documentNumber} numaralı faturanın ödemesi ${daysOverdue} gündür gecikmiş görünüyor.`;
  if (daysOverdue === 0) return `${documentNumber} numaralı faturanın vadesi bugün (${due}).`;
  return `${documentNumber} numaralı faturanın vadesi ${due}.`;
}

export type DueStatus = { label: string; tone: 'error' | 'warning' | 'neutral' };

/** How an invoice or cheque stands to its due date. */
export function dueStatus(daysOverdue: number): DueStatus {
  if (daysOverdue > 0) return { label: `${daysOverdue} gün gecikti`, tone: 'error' };
  if (daysOverdue === 0) return { label: 'Bugün vadeli', tone: 'warning' };
  // The count is negative here, so it is negated for the label: -7 gives '7 gün kaldı' and still
  // warns, while -8 is neutral.
  return { label: `${-daysOverdue} gün kaldı`, tone: daysOverdue >= -7 ? 'warning' : 'neutral' };
}
