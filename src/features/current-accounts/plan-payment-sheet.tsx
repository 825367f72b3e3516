/*
 * Takes a payment on a plan, either collecting from a customer or paying a supplier. The cash
 * accounts are loaded and narrowed to those that fit the plan, the form joins the chosen one with
 * the amount and today's date, and the answer decides whether the payment was booked or is waiting
 * for an approval. The choice of account belongs to the parent, which passes it in and is told of
 * a change.
 */
import { ADD_CASH_ACCOUNTS, ShortTill } from '@/business/cash-account-field';
import { takeOrHold } from '@/business/hold';
import { finance, toOptions, useQuery } from '@/data';
import { type DecimalString, type PayPaymentPlanRequest, payPaymentPlanRequestSchema } from '@/domain';
import {
  AmountField,
  centsError,
  FormSheet,
  Muted,
  offered,
  PickerField,
  QueryView,
  useForm,
  useToday,
} from '@/ui';
import { type PaymentPlan, paymentPlans } from './payment-plans-api';

type PlanPaymentSheetProps = {
  planId: string;
  plan: PaymentPlan;
  /** The one that is paid first; without it the plan is paid as a whole. */
  installmentId?: string;
  /** What is due of it. */
  amount: DecimalString;
  /** The one chosen last, if any. */
  cashAccountId: string;
  /**
   * The sheet keeps no copy of the choice, so the parent has to store the id and pass it back as
   * cashAccountId. That is how it outlives the sheet.
   */
  onChooseCashAccount: (id: string) => void;
  /** Gets a payment that somebody has to approve first. */
  onHeld: (payment: PayPaymentPlanRequest) => void;
  onClose: () => void;
};

/** Collects an instalment of a plan, or pays one. */
export function PlanPaymentSheet({
  planId,
  plan,
  installmentId,
  amount,
  cashAccountId,
  onChooseCashAccount,
  onHeld,
  onClose,
}: PlanPaymentSheetProps) {
  const { direction, currency } = plan;
  const cash = useQuery(finance.cash.summary());
  const today = useToday();
  // Only active accounts in the plan's own currency can be chosen.
  const options = toOptions(
    cash.data?.accounts.filter((account) => account.isActive && account.currency === currency),
    ({ name }) => name,
  );
  // Falls back to the first account on offer when none was chosen or the chosen one isn't among
  // the options. It stays undefined while the accounts load or if none fits, and canSave is false
  // then.
  const paidFrom = offered(cashAccountId, options) || options?.[0]?.value;

  const form = useForm({
    initialValues: { amount },
    schema: payPaymentPlanRequestSchema,
    toRequest: ({ amount }) => ({
      cashAccountId: paidFrom ?? '',
      amount,
      transactionDate: today,
      installmentId,
    }),
    // A till holds no parts of a kuruş.
    validate: ({ amount }) => ({ amount: centsError(amount) }),
    // A held payment is also reported to the parent, with the request as it was sent, so that it
    // can be counted as awaited. The answer has to be returned because success reads it.
    async submit(request) {
      const answer = await takeOrHold(paymentPlans.pay(planId, request));
      if (answer.held) onHeld(request);
      return answer;
    },
    // For a held payment, held is itself the text to show.
    success: ({ held }) => held ?? 'Ödeme işlendi.',
    fallback: 'Kaydedilemedi.',
  });
  return (
    <FormSheet
      title={direction === 'RECEIVABLE' ? 'Tahsilat' : 'Ödeme'}
      form={form}
      canSave={paidFrom !== undefined && Number(form.values.amount) > 0}
      onClose={onClose}
    >
      <QueryView query={cash}>
        {() => (
          <PickerField
            label="Kasa / banka"
            options={options}
            empty={`${currency} hesabı yok. ${ADD_CASH_ACCOUNTS}`}
            value={paidFrom}
            onChange={onChooseCashAccount}
            error={form.errorOf('cashAccountId')}
          />
        )}
      </QueryView>
      <AmountField label="Tutar" currency={currency} {...form.field('amount')} />
      {direction === 'PAYABLE' && <ShortTill accountId={paidFrom} taken={form.values.amount} />}
      <Muted>Fazlası vadesi en yakın açık taksitlere dağıtılır.</Muted>
    </FormSheet>
  );
}
