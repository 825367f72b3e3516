/*
 * Supplies past events that give a company an approval rule for cash payments and three payment
 * requests: one rejected, one cancelled and one still waiting. The rule comes first, at 80 days
 * ago, and each wish then builds a payment and files a request for it. No money moves, since a
 * decision is written straight onto the request.
 */
import { type ApprovalStatus, createCashCounterpartyTransactionRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { now, withAuthor } from '../store';
import { paymentOperation, requestApproval } from './approvals';

type Wish = {
  daysAgo: number;
  by: keyof Staff;
  account: string;
  amount: string;
  decision?: { status: ApprovalStatus; note?: string };
};

const wishes: Wish[] = [
  {
    daysAgo: 64,
    by: 'accountant',
    account: 'Toros Orman Ürünleri',
    amount: '410000',
    decision: { status: 'REJECTED', note: 'Önce eksik gelen keresteler teslim edilsin.' },
  },
  {
    daysAgo: 21,
    by: 'owner',
    account: 'Konya Hızlı Nakliyat',
    amount: '265000',
    decision: { status: 'CANCELLED' },
  },
  { daysAgo: 1, by: 'accountant', account: 'Toros Orman Ürünleri', amount: '275500.50' },
];

/**
 * Each wish is above this limit. Its request is filed directly without consulting the rule, so the
 * approvers named there have to match these two.
 */
const limit: HistoryEvent = {
  daysAgo: 80,
  apply(records, { owner, manager }) {
    records.approvalRules.create({
      subject: 'CASH_PAYMENT',
      minAmount: 250_000,
      approverIds: [owner.id, manager.id],
      isActive: true,
    });
  },
};

export const approvalHistory: HistoryEvent[] = [
  limit,
  ...wishes.map(
    ({ daysAgo, by, account, amount, decision }): HistoryEvent => ({
      daysAgo,
      apply(records, staff) {
        const payee = findByName(records.currentAccounts, account);
        // Takes the first bank account in the payee's own currency, never a cash till.
        const till = records.cashAccounts
          .all()
          .find(({ kind, currency }) => kind === 'BANK' && currency === payee.currency);
        const payment = createCashCounterpartyTransactionRequestSchema.parse({
          type: 'PAYMENT',
          cashAccountId: till?.id,
          currentAccountId: payee.id,
          amount,
          transactionDate: turkishDay(now()),
        });
        const { owner, manager } = staff;
        // The request has to be created under whoever wished for it: createdBy later decides who
        // may cancel it and in whose list it appears.
        const { id } = withAuthor(staff[by].id, () =>
          requestApproval(records, paymentOperation(records, payment), [owner.id, manager.id]),
        );
        if (!decision) return;
        const { status, note: decisionNote } = decision;
        // Only a rejection has somebody who decided; a cancelled request is withdrawn without a
        // decision.
        const decidedBy = status === 'REJECTED' ? owner.id : undefined;
        records.approvalRequests.update(id, { status, decisionNote, decidedBy });
      },
    }),
  ),
];
