import type { CashAccount, CashTransaction, IncomeExpenseSummary } from '@/data/api/finance/cash';
import type { TradeDocument } from '@/data/api/finance/trade';
import type { StockMovementRecord, StockTransferRecord } from '@/data/api/inventory/stock';
import type { LowStockRow, StockValueRow } from '@/data/api/inventory/stock-reports';
import type { BudgetReport } from '@/features/budgets/budgets-api';
import type { AccountTransaction } from '@/features/current-accounts/ledger-api';
import type { PaymentPlanInstallment } from '@/features/current-accounts/payment-plans-api';
import type { EcommerceOrder } from '@/features/ecommerce/ecommerce-api';
import type { ExpenseVoucher } from '@/features/expense-vouchers/expense-vouchers-api';
import type { LeaveRow } from '@/features/hr/leaves-api';
import type { PayrollRun } from '@/features/hr/payroll-api';
import type { EmployeeTransaction } from '@/features/personnel/personnel-api';
import type { BomLine, ProductionOrder } from '@/features/production/production-api';
import type { ProductionVoucher } from '@/features/production/vouchers/vouchers-api';
import type { RetailSale } from '@/features/retail/retail-api';
import type { ServiceTicket } from '@/features/service/service-api';
import type { TradeFileSummary } from '@/features/trade-files/trade-files-api';

type Optional<T> = { [Name in keyof T]-?: object extends Pick<T, Name> ? Name : never }[keyof T];

/** A screen has to do without them, so their type has to say that they may be missing. */
const of = <T>(...members: (Optional<T> & string)[]): readonly string[] => members;

/**
 * What the app wishes for and only this stand-in answers so far, by the beginning of the path. Whatever a screen
 * newly reads or calls beyond the service's contract is entered here; `createService({ wishes: false })` shows the
 * screen without it.
 *
 * One wish can't be left out: that the service honours `Idempotency-Key` with every POST, and not only with those that
 * have waited on the device. Nothing else keeps a write single whose answer was lost.
 */
export const wishedMembers: Readonly<Record<string, readonly string[]>> = {
  budgets: of<BudgetReport>('otherCurrencyCount'),
  'cash-accounts': of<CashAccount & CashTransaction>('lacksOpening', 'belongsTo', 'undoing'),
  'current-account-payment-plans': of<PaymentPlanInstallment>('awaitedPayment'),
  'current-accounts': of<AccountTransaction>('belongsTo'),
  'ecommerce/orders': of<EcommerceOrder>('undoing'),
  'expense-vouchers': of<ExpenseVoucher>('undoing'),
  'hr/leaves': of<LeaveRow>('remainingDays'),
  'income-expense/summary': of<IncomeExpenseSummary>('otherCurrencyCount'),
  'inventory/low-stock': of<LowStockRow>('quantityOnOrder', 'unitCode'),
  'inventory/stock-value': of<StockValueRow>('unitCode'),
  'payroll/runs': of<PayrollRun>('withoutSalary'),
  'personnel/employees': of<EmployeeTransaction>('isSettled'),
  'production/boms': of<BomLine>('note'),
  'production/orders': of<ProductionOrder>('undoing'),
  'production/vouchers': of<ProductionVoucher>('undoing'),
  'retail/sales': of<RetailSale>('undoing'),
  'service/tickets': of<ServiceTicket>('partsAreOpen', 'partsRefusal', 'undoing'),
  'stock-movements': of<StockMovementRecord>('belongsTo', 'undoing'),
  'stock-transfers': of<StockTransferRecord>('undoing'),
  'trade-documents': of<TradeDocument>(
    'addedGoods',
    'awaitedPayment',
    'awaitsApproval',
    'belongsTo',
    'projectId',
    'refundAccountId',
    'salesRepId',
    'undoing',
  ),
  'trade-files': of<TradeFileSummary>('documentIds', 'isCosted'),
};

export const wishedCalls: readonly string[] = [
  'POST cash-accounts/:id/opening',
  'DELETE service/tickets/:id/parts/:partId',
  'DELETE trade-files/:id/apply',
];

export const wishedMembersOf = (path: string) =>
  Object.entries(wishedMembers).flatMap(([start, members]) => (path.startsWith(start) ? members : []));
