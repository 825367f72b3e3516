/*
 * Keeps the plans by which a company asks a customer for money again and again through payment
 * links. A run loads the plan, makes a link under the plan's id, tries the chosen channel and
 * answers with a sentence for the user. The view finds the links again by that id, so the numbers
 * of runs and payments are counted afresh and not stored on the plan.
 */
import type { z } from 'zod';
import {
  paginationQuerySchema,
  type SubscriptionSendChannel,
  upsertPaymentSubscriptionRequestSchema,
} from '@/domain';
import { conflict } from '../http';
import { senderFault } from '../messages/integrations';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { post, requireMember } from '../route';
import type { Stored } from '../store';
import { makeLink, statusOf } from './payment-links';

/**
 * A plan that has never been sent has no lastError; after a send that worked it is null.
 */
export type PaymentSubscription = z.output<typeof upsertPaymentSubscriptionRequestSchema> & {
  /** Why the last link didn't reach the customer. */
  lastError?: string | null;
};

/**
 * The by field names the property of the current account that holds the address. NONE has no entry
 * here, so runPlan must return for it before it looks a channel up.
 */
const channels: Record<Exclude<SubscriptionSendChannel, 'NONE'>, { name: string; by: 'phone' | 'email' }> = {
  SMS: { name: 'SMS', by: 'phone' },
  WHATSAPP: { name: 'WhatsApp', by: 'phone' },
  EMAIL: { name: 'E-posta', by: 'email' },
};

/** Makes the link of a period and sends it the way that the plan says. */
export function runPlan(records: CompanyRecords, plan: Stored<PaymentSubscription>) {
  const { id, isActive, currentAccountId, amount, name: description, linkValidDays, sendVia } = plan;
  // This comes before makeLink, so that a stopped plan leaves no link behind.
  if (!isActive) throw conflict('Durdurulan plan çalıştırılamaz.');
  makeLink(records, { currentAccountId, amount, description, validDays: linkValidDays }, id);
  if (sendVia === 'NONE') return { delivery: 'Müşteriye gönderilmedi; linki siz paylaşabilirsiniz.' };

  const { name, by } = channels[sendVia];
  const address = records.currentAccounts.get(currentAccountId)[by];
  // Null means no fault. A missing phone or e-mail address is reported before the sender is looked
  // at, and WhatsApp doesn't ask senderFault at all.
  const lastError = address
    ? sendVia === 'WHATSAPP'
      ? null
      : senderFault(records, sendVia)
    : `Carinin ${by === 'phone' ? 'telefonu' : 'e-postası'} yok; gönderilemedi.`;
  // Written after a good send too, so that null replaces the error of an earlier run.
  records.paymentSubscriptions.update(id, { lastError });
  const target = by === 'phone' ? 'numarasına' : 'adresine';
  return { delivery: lastError ?? `${name} ile ${address} ${target} gönderildi.` };
}

function planView(plan: Stored<PaymentSubscription>, { records }: { records: CompanyRecords }) {
  const { id, name, currency } = records.currentAccounts.get(plan.currentAccountId);
  const statuses = records.paymentLinks.with('subscriptionId', plan.id).map(statusOf);
  // Undefined for a plan without links, which turns lastLink into null.
  const lastStatus = statuses.at(-1);
  return {
    ...plan,
    currentAccount: { id, name },
    currency,
    runCount: statuses.length,
    paidCount: statuses.filter((status) => status === 'PAID').length,
    lastLink: lastStatus ? { status: lastStatus } : null,
  };
}

export const paymentSubscriptionRoutes = [
  ...resource('payment-subscriptions', {
    collection: ({ paymentSubscriptions }) => paymentSubscriptions,
    view: planView,
    can: { read: 'cash.view', write: 'cash.transact' },
    query: paginationQuerySchema,
    paged: false,
    create: upsertPaymentSubscriptionRequestSchema,
    update: upsertPaymentSubscriptionRequestSchema,
    updateMethod: 'PUT',
    deletable: () => true,
  }),
  post('payment-subscriptions/:id/run', requireMember('cash.transact'), ({ records, param }) =>
    runPlan(records, records.paymentSubscriptions.get(param('id'))),
  ),
];
