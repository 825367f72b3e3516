/*
 * Records the balance an account is asked to confirm for a period and lets a draft be cancelled.
 * The figures come from the account's statement and are stored with the record, so later
 * transactions do not change them.
 */
import {
  createReconciliationRequestSchema,
  type DecimalString,
  paginationQuerySchema,
  type ReconciliationStatus,
} from '@/domain';
import { isCalendarDay } from '@/lib';
import { conflict, invalid } from '../http';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import { notFound } from '../store';
import { type AccountRecord, accountOf, isOfAccount } from './account-records';
import { statementOf } from './statement';

/** The balance that an account is asked to confirm, as it was when it was asked. */
export type Reconciliation = AccountRecord & {
  periodStart: string;
  periodEnd: string;
  note?: string;
  status: ReconciliationStatus;
  totalDebit: DecimalString;
  totalCredit: DecimalString;
  statementBalance: DecimalString;
};

/**
 * Works out the figures itself; the request gives only the period and what goes with it. Reversed
 * transactions are included, since the statement leaves them in unless told otherwise.
 */
function draft(context: MemberContext): Reconciliation {
  const { currentAccountId } = accountOf(context);
  const request = context.body(createReconciliationRequestSchema);
  const { periodStart: dateFrom, periodEnd: dateTo } = request;
  // Both must be real days. Comparing them as text gives their order, and a period of a single day
  // is allowed.
  if (!isCalendarDay(dateFrom) || !isCalendarDay(dateTo) || dateFrom > dateTo) {
    throw invalid('Dönemin başlangıç ve bitiş tarihlerini kontrol edin.');
  }
  const { totals, closing } = statementOf(context.records, currentAccountId, { dateFrom, dateTo }).period;
  return {
    ...request,
    currentAccountId,
    status: 'DRAFT',
    totalDebit: totals.debit,
    totalCredit: totals.credit,
    statementBalance: closing,
  };
}

const path = 'current-accounts/:accountId/reconciliations';

export const reconciliationRoutes = [
  ...resource(path, {
    collection: ({ reconciliations }) => reconciliations,
    view: (term) => term,
    can: { read: 'currentAccount.reconciliationView', write: 'currentAccount.reconciliationManage' },
    query: paginationQuerySchema,
    paged: false,
    where: isOfAccount,
    create: draft,
  }),
  post(`${path}/:id/cancel`, requireMember('currentAccount.reconciliationManage'), (context) => {
    const { reconciliations } = context.records;
    const { id, status, ...reconciliation } = reconciliations.get(context.param('id'));
    // The record is found by its own id alone, so the account in the path has to be compared here.
    // Otherwise it could be cancelled under another account's path.
    if (!isOfAccount(reconciliation, context)) throw notFound();
    // This also refuses a second cancellation.
    if (status !== 'DRAFT') throw conflict('Yalnızca taslak mutabakat iptal edilebilir.');
    return reconciliations.update(id, { status: 'CANCELLED' });
  }),
];
