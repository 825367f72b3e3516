/*
 * Form for a new payment plan that shows the resulting installments while the user types. The
 * values keep amounts as entered text; one function turns them into a schedule, used both for the
 * preview on each render and for the request on saving. The rows on screen and the installments
 * sent are therefore computed in the same way. An account id in the route can prefill the account
 * and the direction.
 */
import { useLocalSearchParams } from 'expo-router';
import { CurrentAccountField, type CurrentAccountRef } from '@/business/current-account-field';
import { useQuery } from '@/data';
import {
  buildInstallmentSchedule,
  createPaymentPlanRequestSchema,
  PAYMENT_PLAN_DIRECTION_LABELS,
  PAYMENT_PLAN_FREQUENCY_LABELS,
  type PaymentPlanDirection,
} from '@/domain';
import { accounts } from '@/features/current-accounts/accounts-api';
import { paymentPlans } from '@/features/current-accounts/payment-plans-api';
import { noonOf, turkishLowerCase } from '@/lib';
import {
  AmountField,
  centsError,
  DateField,
  date,
  FormScreen,
  KeyValue,
  Muted,
  money,
  Panel,
  PickerField,
  RateField,
  SectionTitle,
  TextField,
  todayIso,
  useForm,
  useToday,
  WholeNumberField,
  withinLimits,
} from '@/ui';

const DIRECTION_LABELS: Record<PaymentPlanDirection, string> = {
  RECEIVABLE: 'Tahsilat planı (müşteri)',
  PAYABLE: 'Ödeme planı (tedarikçi)',
};

/**
 * Takes CUSTOM out of the picker, and through keyof out of the form's values as well, so a plan
 * made here has one of the regular frequencies.
 */
const { CUSTOM: _, ...FREQUENCY_LABELS } = PAYMENT_PLAN_FREQUENCY_LABELS;

/**
 * Shared by the input field and the schedule, so both work with the same bounds of 1 and 120.
 */
const COUNT_LIMITS = { minValue: 1, maxValue: 120 };

/**
 * Amounts and the rate stay text, because a half-typed or empty entry has no proper number. They
 * are converted only when the schedule is calculated.
 */
type Values = {
  direction: PaymentPlanDirection;
  account: CurrentAccountRef | null;
  title: string;
  principalAmount: string;
  downPayment: string;
  count: number;
  frequency: keyof typeof FREQUENCY_LABELS;
  firstDueDate: string;
  interestRate: string;
};

export default function NewPaymentPlanScreen() {
  const { accountId = '' } = useLocalSearchParams<{ accountId?: string }>();
  // Without an account in the route there is nothing to read, and the query is null.
  const params = useQuery(accountId ? accounts.get(accountId) : null);
  const today = useToday();
  // Until the account has been read, or when there is none, the plan starts as RECEIVABLE with no
  // account chosen. A supplier makes it PAYABLE; any other account type leaves it RECEIVABLE.
  const initialValues: Values = {
    direction: params.data?.type === 'SUPPLIER' ? 'PAYABLE' : 'RECEIVABLE',
    account: params.data ?? null,
    title: '',
    principalAmount: '',
    downPayment: '',
    count: 6,
    frequency: 'MONTHLY',
    firstDueDate: oneMonthAfter(today),
    interestRate: '0',
  };
  const form = useForm({
    initialValues,
    schema: createPaymentPlanRequestSchema,
    // Passes today along because the request dates the down payment with it, and the form's values
    // hold no such date.
    toRequest: (values) => toRequest(values, today),
    validate: ({ principalAmount, downPayment }) => ({
      principalAmount: centsError(principalAmount),
      downPayment: centsError(downPayment),
    }),
    submit: paymentPlans.create,
    success: 'Ödeme planı kaydedildi.',
    fallback: 'Plan kaydedilemedi.',
  });
  // The down payment error on the field compares these two directly: 1000 down on a total of 1000
  // is refused, while an empty or zero down payment isn't compared at all. Otherwise the field
  // shows the form's own error.
  const { account, principalAmount, downPayment } = form.values;
  const currency = account?.currency ?? 'TRY';
  // Recalculated on each render, so it always belongs to the values on screen. Saving is possible
  // only with an account, a financed amount above zero and at least one installment.
  const { financed, interest, total, installments } = scheduleOf(form.values);
  // The schedule yields numbers, whereas money is given text with two decimals, as in the request:
  // 83.5 becomes "83.50".
  const amount = (value: number) => money(value.toFixed(2), currency);

  return (
    <FormScreen
      form={form}
      redirectTo={({ id }) => `/current-accounts/payment-plans/${id}`}
      saveLabel="Planı oluştur"
      canSave={account !== null && financed > 0 && installments.length > 0}
      testID="plan-form"
    >
      <PickerField label="Plan türü" labels={DIRECTION_LABELS} {...form.field('direction')} />
      <CurrentAccountField label="Cari" {...form.field('account')} />
      <TextField label="Plan adı" maxLength={150} {...form.field('title')} />
      <AmountField label={`Toplam tutar (${currency})`} required {...form.field('principalAmount')} />
      <AmountField
        label="Peşinat"
        {...form.field('downPayment')}
        error={
          Number(downPayment) > 0 && Number(downPayment) >= Number(principalAmount)
            ? 'Peşinat toplam tutardan az olmalıdır.'
            : form.errorOf('downPayment')
        }
      />
      <WholeNumberField label="Taksit sayısı" limits={COUNT_LIMITS} {...form.field('count')} />
      <PickerField label="Sıklık" labels={FREQUENCY_LABELS} {...form.field('frequency')} />
      <DateField label="İlk taksit vadesi" {...form.field('firstDueDate')} />
      <RateField label="Aylık vade farkı (%)" {...form.field('interestRate')} />
      <Panel>
        <KeyValue label="Vade farkı" value={amount(interest)} />
        <KeyValue label="Plan toplamı" value={amount(total)} emphasize />
      </Panel>
      <SectionTitle>Taksitler</SectionTitle>
      {installments.length > 0 && (
        <Panel>
          {installments.map((installment, index) => (
            <Muted key={installment.dueDate}>
              {`${index + 1}. ${date(installment.dueDate)} — ${amount(installment.amount)}`}
            </Muted>
          ))}
        </Panel>
      )}
    </FormScreen>
  );
}

/** A day that the next month lacks carries over into the one after. */
function oneMonthAfter(today: string): string {
  const day = noonOf(today);
  // From 15 January this gives 15 February. From 31 January it gives 3 March, or 2 March in a leap
  // year, as February has no 31st. December rolls over into January of the next year.
  day.setMonth(day.getMonth() + 1);
  return todayIso(day);
}

/** What is no number yet counts as 0 here; the contract stops it from being saved. */
const numberIn = (text: string) => Number(text) || 0;

/**
 * Accepts values in any state of typing, since it runs on every render: an empty amount or rate
 * counts as 0, and the count is passed through its limits first. The remaining values, such as
 * frequency and first due date, go on unchanged.
 */
const scheduleOf = ({ principalAmount, downPayment, count, interestRate, ...rest }: Values) =>
  buildInstallmentSchedule({
    ...rest,
    principal: numberIn(principalAmount),
    downPayment: numberIn(downPayment),
    count: withinLimits(count, COUNT_LIMITS),
    monthlyRate: numberIn(interestRate),
  });

/**
 * Relies on an account being chosen, which the save button requires; the default title is made
 * from its name and the direction's label in lower case. A title of blanks counts as none. Empty
 * down payment and rate are sent as "0", and installment amounts as text with two decimals, so 250
 * goes out as "250.00".
 */
function toRequest(values: Values, today: string) {
  const { direction, account, title, principalAmount, downPayment, interestRate, frequency } = values;
  return {
    currentAccountId: account?.id ?? '',
    direction,
    title: title.trim() || `${account?.name} ${turkishLowerCase(PAYMENT_PLAN_DIRECTION_LABELS[direction])}`,
    principalAmount,
    downPayment: downPayment || '0',
    downPaymentDate: today,
    interestRate: interestRate || '0',
    frequency,
    installments: scheduleOf(values).installments.map(({ dueDate, amount }) => ({
      dueDate,
      amount: amount.toFixed(2),
    })),
  };
}
