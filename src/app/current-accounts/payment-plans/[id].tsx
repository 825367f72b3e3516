/*
 * Shows one payment plan with its totals and installments, and lets a permitted user take
 * payments, postpone an installment or cancel the plan. The route component reads the plan and
 * hands it to the detail component, which derives the current installments and the due amount from
 * it through a hook. One state value records which sheet is open and for which installment, and
 * the sheets at the end of the screen are drawn from it.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { Permission, usePermissions } from '@/data';
import {
  INSTALLMENT_STATUS_LABELS,
  openTable,
  PAYMENT_PLAN_DIRECTION_LABELS,
  PAYMENT_PLAN_STATUS_LABELS,
  type PaymentPlanDirection,
} from '@/domain';
import { InstallmentDateSheet } from '@/features/current-accounts/installment-date-sheet';
import { type PaymentPlan, paymentPlans } from '@/features/current-accounts/payment-plans-api';
import { PlanPaymentSheet } from '@/features/current-accounts/plan-payment-sheet';
import { type OpenInstallment, useOpenInstallments } from '@/features/current-accounts/use-open-installments';
import {
  type Actions,
  ConfirmAction,
  date,
  EnumBadge,
  Highlight,
  joinTexts,
  KeyValue,
  KeyValues,
  Muted,
  money,
  Panel,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
} from '@/ui';

/**
 * The fallback is a function because WORDS doesn't exist yet while its own table is being built;
 * reading WORDS.PAYABLE directly at this point would throw.
 */
const WORDS: Record<PaymentPlanDirection, { paid: string; payOne: string; pay: string }> = openTable(
  () => WORDS.PAYABLE,
  {
    RECEIVABLE: { paid: 'Tahsil edilen', payOne: 'Tahsil et', pay: 'Tahsilat al' },
    PAYABLE: { paid: 'Ödenen', payOne: 'Öde', pay: 'Ödeme yap' },
  },
);

/**
 * A payment without installmentId is for the plan as a whole and takes its amount from due. The
 * date sheet needs the id, since it isn't drawn without a matching installment.
 */
type OpenSheet = { sheet: 'payment' | 'date' | 'cancellation'; installmentId?: string };

export default function PaymentPlanScreen() {
  return <RecordRoute read={paymentPlans.get}>{(plan) => <PlanDetail plan={plan} />}</RecordRoute>;
}

/**
 * Mounted with a plan already read, so its hooks and texts can rely on one being there.
 */
function PlanDetail({ plan }: { plan: PaymentPlan }) {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { can } = usePermissions();
  const [open, setOpen] = useState<OpenSheet>();
  // Kept here rather than in the payment sheet, which unmounts on closing. The chosen cash account
  // is thus still set when the next installment is paid.
  const [cashAccountId, setCashAccountId] = useState('');
  // Guards each action on the screen: the user may transact cash, the plan is still active, and
  // its direction is one that WORDS knows. If any of these fails, the plan can only be read.
  const mayChange = can(Permission.CASH_TRANSACT) && plan.status === 'ACTIVE' && plan.direction in WORDS;
  const close = () => setOpen(undefined);
  // As it stands by now: a colleague may have collected some of it.
  const { installments, due, noteHeld } = useOpenInstallments(plan);
  // Looked up afresh on each render, so an open sheet gets the installment's current figures
  // instead of a copy from when it was pressed. Without an id nothing matches and the result is
  // undefined.
  const installment = installments.find(({ id }) => id === open?.installmentId);

  return (
    <RecordScreen
      title={plan.currentAccount.name}
      subtitle={plan.planNumber}
      badge={
        <EnumBadge
          value={plan.status}
          labels={PAYMENT_PLAN_STATUS_LABELS}
          tones={{ ACTIVE: 'info', COMPLETED: 'success' }}
        />
      }
      amount={money(plan.remainingAmount, plan.currency)}
      next={
        mayChange &&
        due && {
          label: WORDS[plan.direction].pay,
          // Offered only while something is due. No installment is named, so the sheet starts with
          // the open amount of due.
          onPress: () => setOpen({ sheet: 'payment' }),
        }
      }
      actions={[
        mayChange && {
          label: 'Planı iptal et',
          destructive: true,
          // The confirmation stays mounted and is switched by its visible flag, unlike the other
          // two sheets, which are mounted on opening. It asks for a reason of at least 3
          // characters, which is sent along with the cancellation.
          onPress: () => setOpen({ sheet: 'cancellation' }),
        },
      ]}
      testID="payment-plan"
    >
      <PlanTotals plan={plan} />
      <SectionTitle>Taksitler</SectionTitle>
      {installments.map((one) => (
        <InstallmentCard
          key={one.id}
          installment={one}
          currency={plan.currency}
          actions={
            mayChange && Number(one.remaining) > 0
              ? [
                  Number(one.open) > 0 && {
                    label: WORDS[plan.direction].payOne,
                    // Paying depends on the open amount, postponing on the remaining one. An
                    // installment with 100 remaining but 0 open can be postponed but not paid, and
                    // one with 0 remaining gets no actions at all.
                    onPress: () => setOpen({ sheet: 'payment', installmentId: one.id }),
                  },
                  { label: 'Ertele', onPress: () => setOpen({ sheet: 'date', installmentId: one.id }) },
                ]
              : []
          }
        />
      ))}
      {open?.sheet === 'payment' && (
        <PlanPaymentSheet
          planId={id}
          plan={plan}
          installmentId={installment?.id}
          amount={(installment ?? due)?.open ?? ''}
          cashAccountId={cashAccountId}
          onChooseCashAccount={setCashAccountId}
          onHeld={noteHeld}
          onClose={close}
        />
      )}
      {open?.sheet === 'date' && installment && (
        <InstallmentDateSheet planId={id} installment={installment} onClose={close} />
      )}
      <ConfirmAction
        visible={open?.sheet === 'cancellation'}
        title="Plan iptal edilsin mi?"
        description="Alınan ödemeler olduğu gibi kalır."
        confirmLabel="İptal et"
        destructive
        reasonLabel="İptal nedeni"
        reasonMinLength={3}
        action={(reason) => paymentPlans.cancel(id, reason)}
        success="Plan iptal edildi."
        fallback="İptal edilemedi."
        onClose={close}
      />
    </RecordScreen>
  );
}

/**
 * The label of the paid amount follows the direction: collected for a receivable plan, paid for a
 * payable one. The overdue line is left out unless its amount is above zero, so a plan on schedule
 * shows no "0 gecikmiş".
 */
function PlanTotals({ plan }: { plan: PaymentPlan }) {
  const { title, direction, currency } = plan;
  return (
    <Panel>
      <Muted>{joinTexts(title, PAYMENT_PLAN_DIRECTION_LABELS[direction])}</Muted>
      <KeyValues
        values={{
          'Plan toplamı': money(plan.totalAmount, currency),
          'Vade farkı': money(plan.interestAmount, currency),
          [WORDS[direction].paid]: money(plan.paidAmount, currency),
        }}
      />
      <KeyValue label="Kalan" value={money(plan.remainingAmount, currency)} emphasize />
      {Number(plan.overdueAmount) > 0 && (
        <Muted>
          <Highlight error>{`${money(plan.overdueAmount, currency)} gecikmiş`}</Highlight>
        </Muted>
      )}
    </Panel>
  );
}

type InstallmentCardProps = { installment: OpenInstallment; currency: string; actions: Actions };

/**
 * Lists the amounts, then any payment still waiting for approval, then each payment made. Reversed
 * payments stay in the list, struck through, so the history remains complete. Only the overdue
 * status colors the title.
 */
function InstallmentCard({ installment, currency, actions }: InstallmentCardProps) {
  const { sequence, dueDate, amount, paidAmount, remaining, status, awaitedPayment, payments } = installment;
  // Sequence 0 is the down payment and reads "Peşinat"; sequence 3 reads "3. taksit". The card
  // gets this plain name separately because its title is an element, not a string.
  const name = sequence === 0 ? 'Peşinat' : `${sequence}. taksit`;
  return (
    <RecordCard
      title={<Highlight error={status === 'OVERDUE'}>{joinTexts(name, date(dueDate))}</Highlight>}
      name={name}
      amount={money(amount, currency)}
      badge={
        <EnumBadge
          value={status}
          labels={INSTALLMENT_STATUS_LABELS}
          tones={{ PAID: 'success', OVERDUE: 'error' }}
        />
      }
      lines={[
        joinTexts(
          `Tutar ${money(amount, currency)}`,
          `ödenen ${money(paidAmount, currency)}`,
          `kalan ${money(remaining, currency)}`,
        ),
        Number(awaitedPayment) > 0 &&
          `${money(awaitedPayment, currency)} ödeme onay bekliyor; onaylanınca yapılır.`,
        ...payments.map((payment) => (
          <Muted key={payment.id}>
            <Highlight struck={payment.reversed}>
              {joinTexts(date(payment.date), payment.documentNumber, money(payment.amount, currency))}
            </Highlight>
          </Muted>
        )),
      ]}
      actions={actions}
    />
  );
}
