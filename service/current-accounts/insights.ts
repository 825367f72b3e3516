import { z } from 'zod';
import {
  CASH_TRANSACTION_TYPE_LABELS,
  CHEQUE_NOTE_KIND_LABELS,
  CHEQUE_NOTE_STATUS_LABELS,
  TRADE_DOCUMENT_KIND_META,
  TRADE_DOCUMENT_STATUS_LABELS,
} from '@/domain';
import { sum, turkishDay } from '@/lib';
import { get, type MemberContext, requireMember } from '../route';
import { now } from '../store';
import { totalsOf } from '../trade/documents';
import { openInvoices } from '../trade/open-invoices';
import { riskUsageOf } from './accounts';
import { balanceOf } from './ledger';
import { mayRead } from './notes-and-files';

/** The key figures of an account. Who may not see balances gets no amount. */
function insights({ records, param, can }: MemberContext) {
  const account = records.currentAccounts.get(param('id'));
  const { id, currency, riskLimit } = account;
  const mayView = can('currentAccount.viewBalance');
  const overdue = openInvoices(records, 'SALES', id).filter(({ daysOverdue }) => daysOverdue > 0);

  const documents = records.tradeDocuments.with('currentAccountId', id);
  const sales = documents.filter(({ kind, status }) => kind === 'SALES_INVOICE' && status === 'POSTED');
  const thisYear = turkishDay(now()).slice(0, 4);
  const salesOfYear = sales.filter(({ documentDate }) => documentDate.startsWith(thisYear));
  const lastSale = sales.at(-1);
  const lastPayment = records.cashTransactions
    .with('currentAccountId', id)
    .findLast(({ type }) => type === 'COLLECTION');

  const balance = balanceOf(records, id);
  const amount = (value: number) => (mayView ? value.toFixed(2) : null);
  return {
    balance: amount(balance),
    currency,
    overdueAmount: amount(sum(overdue.map(({ remaining }) => remaining))),
    overdueCount: overdue.length,
    maxOverdueDays: Math.max(0, ...overdue.map(({ daysOverdue }) => daysOverdue)),
    riskUsage: mayView ? riskUsageOf(account, balance) : null,
    riskLimit: mayView ? riskLimit : null,
    lastSale: mayView &&
      lastSale && {
        id: lastSale.id,
        amount: amount(totalsOf(lastSale).grandTotal),
        currency: lastSale.currency,
        date: lastSale.documentDate,
      },
    lastPayment: mayView &&
      lastPayment && { amount: lastPayment.amount, currency, date: lastPayment.transactionDate },
    yearSales: amount(sum(salesOfYear.map((sale) => totalsOf(sale).grandTotal))),
    openOrderCount: documents.filter(({ kind, status }) => kind === 'SALES_ORDER' && status === 'CONFIRMED')
      .length,
  };
}

/** Everything that has happened with an account. An area whose records belong here adds them. */
function timeline(context: MemberContext) {
  const { records, param, query } = context;
  const { limit } = query(z.object({ limit: z.coerce.number<string>().default(80) }));
  const { id, currency } = records.currentAccounts.get(param('id'));
  const events = [
    ...records.tradeDocuments.with('currentAccountId', id).map((document) => ({
      id: document.id,
      kind: 'DOCUMENT',
      title: `${TRADE_DOCUMENT_KIND_META[document.kind].label} ${document.documentNumber}`,
      amount: totalsOf(document).grandTotal.toFixed(2),
      currency: document.currency,
      detail: TRADE_DOCUMENT_STATUS_LABELS[document.status],
      at: document.createdAt,
      refId: document.id,
    })),
    ...records.cashTransactions.with('currentAccountId', id).map((transaction) => ({
      id: transaction.id,
      kind: 'CASH',
      title: CASH_TRANSACTION_TYPE_LABELS[transaction.type],
      amount: transaction.amount,
      currency,
      detail: transaction.description,
      at: transaction.createdAt,
    })),
    ...records.cheques.with('currentAccountId', id).map((cheque) => ({
      id: cheque.id,
      kind: 'CHEQUE',
      title: `${CHEQUE_NOTE_KIND_LABELS[cheque.kind]} ${cheque.serialNumber}`,
      amount: cheque.amount,
      currency,
      detail: CHEQUE_NOTE_STATUS_LABELS[cheque.status],
      at: cheque.createdAt,
    })),
    ...records.accountNotes
      .with('currentAccountId', id)
      .filter((note) => mayRead(note, context))
      .map((note) => ({ id: note.id, kind: 'NOTE', title: 'Not', detail: note.content, at: note.createdAt })),
    ...records.sentMessages.with('currentAccountId', id).map((message) => ({
      id: message.id,
      kind: 'MESSAGE',
      title: `Mesaj: ${message.recipient}`,
      detail: message.body,
      at: message.createdAt,
    })),
  ];
  return events.sort((a, b) => (a.at < b.at ? 1 : -1)).slice(0, limit);
}

export const insightRoutes = [
  get('current-account-tools/:id/insights', requireMember('currentAccount.view'), insights),
  get('current-account-tools/:id/timeline', requireMember('currentAccount.view'), timeline),
];
