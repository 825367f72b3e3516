import { useState } from 'react';
import { type PayPaymentPlanRequest, spreadPayments } from '@/domain';
import { addDecimal, subtractDecimal } from '@/lib';
import type { PaymentPlan } from './payment-plans-api';

/** The instalments of a plan with what can still be paid of each, beside payments that wait for an approval. */
export function useOpenInstallments(plan: PaymentPlan) {
  /** What was sent from here, for a service that doesn't tell what waits. */
  const [held, setHeld] = useState<Readonly<Record<string, string>>>({});
  const installments = plan.installments.map((one) => {
    const ownPayment = Number(one.remaining) > 0 ? held[one.id] : undefined;
    const awaitedPayment = one.awaitedPayment === undefined ? ownPayment : one.awaitedPayment;
    return { ...one, awaitedPayment, open: subtractDecimal(one.remaining, awaitedPayment ?? '0') };
  });
  const [due] = installments
    .filter(({ open }) => Number(open) > 0)
    .sort((a, b) => (a.dueDate < b.dueDate ? -1 : 1));
  const noteHeld = (payment: PayPaymentPlanRequest) => {
    const open = installments.map((one) => ({ ...one, remaining: one.open }));
    const parts = [...spreadPayments(open, [payment])].map(([id, amount]) => [
      id,
      addDecimal(held[id] ?? '0', String(amount)),
    ]);
    setHeld({ ...held, ...Object.fromEntries(parts) });
  };
  return { installments, due, noteHeld };
}

export type OpenInstallment = ReturnType<typeof useOpenInstallments>['installments'][number];
