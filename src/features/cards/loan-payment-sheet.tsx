/*
 * Pays one instalment of a loan or closes the loan early, depending on whether an instalment is
 * given. Both ways share the form, and the choice shows in the labels, the amount due and the call
 * that is made. The total on display is worked out here and isn't part of the request.
 */
import { ShortTill } from '@/business/cash-account-field';
import { useCardOptions } from '@/data';
import { closeLoanEarlyRequestSchema, roundMoney } from '@/domain';
import {
  AmountField,
  centsError,
  DateField,
  FormSheet,
  KeyValue,
  money,
  PickerField,
  useForm,
  useToday,
} from '@/ui';
import { type LoanDetail, type LoanInstallment, loans } from './assets-and-loans-api';

type LoanPaymentSheetProps = {
  loan: LoanDetail;
  /** The instalment that is paid; without one the loan is closed early. */
  instalment?: LoanInstallment;
  onClose: () => void;
};

export function LoanPaymentSheet({ loan, instalment, onClose }: LoanPaymentSheetProps) {
  // Only accounts in the loan's currency are offered. The list is undefined until the accounts are
  // there.
  const accounts = useCardOptions(['cashAccounts']).cashAccounts?.filter(
    ({ currency }) => currency === (loan.currency ?? 'TRY'),
  );
  // Prefers the loan's own account, else the first that fits. Without any the id stays empty and
  // saving is blocked.
  const usual = accounts?.find(({ value }) => value === loan.cashAccountId) ?? accounts?.[0];
  // One schema serves both ways; the instalment's id is added at submit. An empty penalty is sent
  // as '0'.
  const form = useForm({
    initialValues: { cashAccountId: usual?.value ?? '', paymentDate: useToday(), penalty: '' },
    choices: { cashAccountId: accounts },
    schema: closeLoanEarlyRequestSchema,
    toRequest: ({ penalty, ...payment }) => ({ ...payment, penalty: penalty || '0' }),
    validate: ({ penalty }) => ({ penalty: centsError(penalty) }),
    submit: (payment) =>
      instalment
        ? loans.pay(loan.id, { ...payment, installmentId: instalment.id })
        : loans.closeEarly(loan.id, payment),
    success: instalment ? 'Taksit ödendi.' : 'Kredi erken kapatıldı.',
    fallback: 'Ödeme kaydedilemedi.',
  });
  // An instalment may be paid in part: 1000 with 400 paid leaves 600. An early close starts from
  // the remaining principal.
  const due = instalment
    ? roundMoney(Number(instalment.total) - Number(instalment.paidAmount))
    : Number(loan.remainingPrincipal ?? 0);
  // An empty penalty adds 0; an unreadable one gives NaN, shown as a dash.
  const total = roundMoney(due + Number(form.values.penalty));

  return (
    <FormSheet
      title={instalment ? 'Taksit ödemesi' : 'Erken kapama'}
      form={form}
      onClose={onClose}
      saveLabel="Ödemeyi kaydet"
      canSave={form.values.cashAccountId !== ''}
    >
      <KeyValue label={instalment ? 'Taksit' : 'Kalan anapara'} value={money(due, loan.currency)} emphasize />
      <PickerField label="Ödeme hesabı" required {...form.choice('cashAccountId')} />
      <DateField label="Ödeme tarihi" required {...form.field('paymentDate')} />
      <AmountField
        label={instalment ? 'Gecikme bedeli' : 'Erken kapama komisyonu'}
        placeholder="0"
        {...form.field('penalty')}
      />
      <KeyValue
        label="Ödenecek toplam"
        value={Number.isNaN(total) ? '—' : money(total, loan.currency)}
        emphasize
      />
      <ShortTill accountId={form.values.cashAccountId} taken={total} />
    </FormSheet>
  );
}
