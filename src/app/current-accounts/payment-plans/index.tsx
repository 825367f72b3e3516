/*
 * Lists payment plans under two tiles that total what is to be collected and what is to be paid.
 * The status filter drives only the list query; the totals come from a query of their own and
 * don't change with it. Pressing a row opens the plan, and the button for a new plan appears only
 * for users who may transact cash.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Permission, usePaginatedQuery, usePermissions, useQuery } from '@/data';
import { PAYMENT_PLAN_DIRECTION_LABELS, PAYMENT_PLAN_STATUS_LABELS } from '@/domain';
import {
  type PaymentPlanListItem,
  type PaymentPlanSummary,
  paymentPlans,
} from '@/features/current-accounts/payment-plans-api';
import {
  Button,
  date,
  EnumBadge,
  FilterChips,
  Highlight,
  joinTexts,
  Muted,
  money,
  PagedList,
  RecordCard,
  StatTile,
  StatTiles,
  StatusBadge,
} from '@/ui';

/**
 * The keys are sent to the list query as its status, so they must be values it accepts; the texts
 * are just the chip labels.
 */
const STATUS_FILTERS = {
  ACTIVE: 'Devam eden',
  OVERDUE: 'Geciken',
  COMPLETED: 'Tamamlanan',
  CANCELLED: 'İptal',
};

/**
 * Has no tone for OVERDUE: a row with late installments shows a count badge in place of its
 * status. The const assertion keeps the tones as literal types instead of widening them to string.
 */
const STATUS_TONES = { ACTIVE: 'info', COMPLETED: 'success', CANCELLED: 'info' } as const;

export default function PaymentPlansScreen() {
  const router = useRouter();
  const { can } = usePermissions();
  // Starts with the running plans. Null stands for all plans and is turned into undefined for the
  // query, which then carries no status.
  const [status, setStatus] = useState<keyof typeof STATUS_FILTERS | null>('ACTIVE');
  const summary = useQuery(paymentPlans.summary());
  const plans = usePaginatedQuery(paymentPlans.list({ status: status ?? undefined, pageSize: 100 }));
  // Refreshes both queries, because the totals would otherwise stay old next to a fresh list. In
  // the props below it comes after the spread of plans, so that it replaces the list's own
  // refresh.
  const refresh = () => {
    plans.refresh();
    summary.refresh();
  };

  return (
    <PagedList
      query={{ ...plans, refresh }}
      header={
        <>
          <Totals {...summary.data} />
          <FilterChips label="Durum" labels={STATUS_FILTERS} value={status} onChange={setStatus} allLast />
        </>
      }
      empty={{ title: 'Plan yok' }}
      footer={
        can(Permission.CASH_TRANSACT) && (
          <Button label="Yeni plan" onPress={() => router.push('/current-accounts/payment-plans/new')} />
        )
      }
      testID="payment-plans"
    >
      {(plan) => (
        <PlanRow plan={plan} onPress={() => router.push(`/current-accounts/payment-plans/${plan.id}`)} />
      )}
    </PagedList>
  );
}

/** Has its room before the figures have come. */
function Totals({ currency, receivable, payable }: Partial<PaymentPlanSummary>) {
  // Before the figures have come, total is undefined and Number gives NaN, which is not above
  // zero, so no tile turns red early. "0.00" is not late either, while "12.50" is.
  const isLate = (total?: PaymentPlanSummary['payable']) => Number(total?.overdue) > 0;
  return (
    <StatTiles>
      <StatTile
        label="Tahsil edilecek"
        value={money(receivable?.remaining, currency)}
        hint={`Geciken ${money(receivable?.overdue, currency)}`}
        tone={isLate(receivable) ? 'error' : undefined}
      />
      <StatTile
        label="Ödenecek"
        value={money(payable?.remaining, currency)}
        hint={`Geciken ${money(payable?.overdue, currency)}`}
        tone={isLate(payable) ? 'error' : 'warning'}
      />
    </StatTiles>
  );
}

type PlanRowProps = { plan: PaymentPlanListItem; onPress: () => void };

/**
 * Late installments take precedence over the status: with an overdueCount of 2 the badge reads "2
 * gecikme" even if the plan is active, and the line with the next due date is highlighted too.
 * That line is left out when the plan has no next due date.
 */
function PlanRow({ plan, onPress }: PlanRowProps) {
  const { planNumber, currentAccount, title, direction, status, currency, overdueCount } = plan;
  // Binds the plan's currency, so that every amount in the row is formatted with the same one.
  const amount = (value: PaymentPlanListItem['nextDueAmount']) => money(value, currency);
  return (
    <RecordCard
      title={joinTexts(planNumber, currentAccount.name)}
      amount={amount(plan.remainingAmount)}
      badge={
        overdueCount > 0 ? (
          <StatusBadge label={`${overdueCount} gecikme`} tone="error" />
        ) : (
          <EnumBadge value={status} labels={PAYMENT_PLAN_STATUS_LABELS} tones={STATUS_TONES} />
        )
      }
      lines={[
        joinTexts(title, PAYMENT_PLAN_DIRECTION_LABELS[direction]),
        joinTexts(
          `Kalan ${amount(plan.remainingAmount)} / ${amount(plan.totalAmount)}`,
          `${plan.paidInstallmentCount}/${plan.installmentCount} taksit`,
        ),
        plan.nextDueDate && (
          <Muted key="next">
            <Highlight error={overdueCount > 0}>
              {joinTexts(`Sıradaki ${date(plan.nextDueDate)}`, amount(plan.nextDueAmount))}
            </Highlight>
          </Muted>
        ),
      ]}
      onPress={onPress}
    />
  );
}
