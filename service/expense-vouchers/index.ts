/*
 * Joins the collection of expense vouchers with their routes and example history as one area of
 * the sales module.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type ExpenseVoucher, voucherRoutes } from './vouchers';
import { voucherHistory } from './vouchers.seed';

class VoucherRecords {
  readonly expenseVouchers = new Collection<ExpenseVoucher>();
}

export const expenseVouchers: Area<VoucherRecords> = {
  module: 'sales',
  records: VoucherRecords,
  routes: voucherRoutes,
  history: { furniture: voucherHistory },
};
