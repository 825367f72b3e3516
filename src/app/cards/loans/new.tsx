/*
 * Collects the terms of a new loan and previews its payment plan while the user types. The raw
 * form values go two ways: to planOf for the preview, and through toRequest for the request that
 * loans.create receives. A null plan blocks saving, so the plan serves as a check as well as a
 * display. The chosen cash account sets the currency shown in the form and decides whether the
 * payout can be booked. After saving, the screen redirects to the new loan's page.
 */
import { useDeferredValue } from 'react';
import { useCardOptions } from '@/data';
import { addMonthsIso, LOAN_REPAYMENT_LABELS, type LoanRepayment, loanRequestSchema } from '@/domain';
import { loans } from '@/features/cards/assets-and-loans-api';
import { type LoanPlan, planOf } from '@/features/cards/loan-plan';
import { useNextCode } from '@/features/cards/use-next-code';
import {
  AmountField,
  CodeField,
  centsError,
  DateField,
  date,
  FieldRow,
  FormScreen,
  money,
  Panel,
  PickerField,
  percent,
  RateField,
  ReportRow,
  SectionTitle,
  StatTile,
  StatTiles,
  TextField,
  Toggle,
  useForm,
  useToday,
  WholeNumberField,
} from '@/ui';

/**
 * Static starting values; the code and the two dates are added in the component because they
 * depend on hooks. Amounts and rates are kept as text, so a field can be empty while it is edited,
 * whereas termMonths is a number.
 */
const newLoan = {
  name: 'İşletme kredisi',
  bankName: '',
  cashAccountId: '',
  principal: '',
  annualRate: '',
  bsmvRate: '5',
  kkdfRate: '0',
  fees: '0',
  termMonths: 12,
  repayment: 'EQUAL_INSTALLMENT' as LoanRepayment,
  disburse: true,
};

/**
 * Everything shown here derives from form.values, with no second copy of the terms in state. The
 * first due date starts one month after today; nothing here moves it when the start date is edited
 * later.
 */
export default function NewLoanScreen() {
  const nextCode = useNextCode(loans.nextCode());
  const { cashAccounts } = useCardOptions(['cashAccounts']);
  const today = useToday();
  const form = useForm({
    initialValues: {
      ...newLoan,
      code: nextCode,
      startDate: today,
      firstDueDate: addMonthsIso(today, 1),
    },
    choices: { cashAccountId: cashAccounts },
    schema: loanRequestSchema,
    // Turns blank fields into values the request can carry: an empty rate becomes 0 and empty fees
    // become '0'. The payout flag survives only with an account chosen, so disburse true with
    // cashAccountId '' is sent as false. The remaining fields pass through unchanged.
    toRequest: ({ annualRate, bsmvRate, kkdfRate, fees, disburse, ...loan }) => ({
      ...loan,
      annualRate: annualRate || 0,
      bsmvRate: bsmvRate || 0,
      kkdfRate: kkdfRate || 0,
      fees: fees || '0',
      disburse: disburse && loan.cashAccountId !== '',
    }),
    // Checks just the two money fields that the user types; the rates are not passed to
    // centsError.
    validate: ({ principal, fees }) => ({ principal: centsError(principal), fees: centsError(fees) }),
    submit: loans.create,
    // The amount and currency come from the saved loan, not from the form.
    success: ({ principal, currency }) => `Kredi kaydedildi · ${money(principal, currency)}`,
    fallback: 'Kredi kaydedilemedi.',
  });
  // The toggle shows disburse && cashAccountId !== '', the same rule as toRequest. The stored flag
  // is not changed by a missing account, so with its initial true the toggle looks off until an
  // account is picked and then turns on by itself.
  const { cashAccountId, disburse } = form.values;
  // Falls back to TRY while the accounts are not loaded or none is chosen, so the labels and the
  // plan always have a currency.
  const currency = cashAccounts?.find(({ value }) => value === cashAccountId)?.currency ?? 'TRY';
  // canSave reads this immediate plan, while the preview reads the deferred one below. Testing the
  // deferred plan instead could leave saving enabled for a moment after an edit had made the terms
  // unusable.
  const plan = planOf(form.values);
  // A plan of thirty years has 360 rows, which are not to hold up the next key.
  const shownPlan = useDeferredValue(plan);

  return (
    <FormScreen
      form={form}
      saveLabel="Krediyi kaydet"
      canSave={plan !== null}
      redirectTo={({ id }) => `/cards/loans/${id}`}
      testID="new-loan"
    >
      <CodeField label="Kod" required maxLength={30} {...form.field('code')} />
      <TextField label="Kredi adı" required maxLength={150} {...form.field('name')} />
      <TextField label="Banka" maxLength={120} {...form.field('bankName')} />
      <PickerField
        label="Kullanım / ödeme hesabı"
        placeholder="Seçilmedi"
        allowClear
        {...form.choice('cashAccountId')}
      />
      <AmountField label={`Kredi tutarı (${currency})`} required {...form.field('principal')} />
      <RateField label="Yıllık faiz (%)" required {...form.field('annualRate')} />
      <FieldRow>
        <RateField label="BSMV (%)" {...form.field('bsmvRate')} />
        <RateField label="KKDF (%)" {...form.field('kkdfRate')} />
      </FieldRow>
      <AmountField label="Masraflar" {...form.field('fees')} />
      <WholeNumberField label="Vade (ay)" required {...form.field('termMonths')} />
      <PickerField label="Ödeme tipi" labels={LOAN_REPAYMENT_LABELS} {...form.field('repayment')} />
      <FieldRow>
        <DateField label="Kullanım tarihi" required {...form.field('startDate')} />
        <DateField label="İlk taksit tarihi" required {...form.field('firstDueDate')} />
      </FieldRow>
      <Toggle
        label="Kredi tutarını hesaba giriş olarak işle"
        hint="Masraflar düşülerek seçilen banka hesabına"
        {...form.field('disburse')}
        value={disburse && cashAccountId !== ''}
      />
      {shownPlan && <Plan plan={shownPlan} currency={currency} />}
    </FormScreen>
  );
}

type PlanProps = { plan: LoanPlan; currency: string };

/**
 * The optional access on schedule[0] keeps an empty schedule from throwing. Rows are keyed by
 * sequence, so sequence must be unique within a plan. Interest and tax are added into one figure
 * after the principal, matching the "Faiz+vergi" total in the tile above.
 */
function Plan({ plan: { schedule, total, interest, annualCost }, currency }: PlanProps) {
  return (
    <>
      <StatTiles>
        <StatTile
          label="İlk taksit"
          value={money(schedule[0]?.total, currency)}
          hint={`Toplam ${money(total, currency)}`}
        />
        <StatTile
          label="Yıllık maliyet"
          value={percent(annualCost)}
          hint={`Faiz+vergi ${money(interest, currency)}`}
          tone="warning"
        />
      </StatTiles>
      <Panel>
        <SectionTitle>Ödeme planı</SectionTitle>
        {schedule.map((row) => (
          <ReportRow
            key={row.sequence}
            title={`${row.sequence}. ${date(row.dueDate)}`}
            amount={['Taksit', money(row.total, currency)]}
            values={[
              [
                'Anapara / faiz',
                `${money(row.principal, currency)} / ${money(row.interest + row.tax, currency)}`,
              ],
            ]}
          />
        ))}
      </Panel>
    </>
  );
}
