/*
 * Joins the voucher collection, its routes and the sample history of the furniture company into
 * one area of the production module.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type ProductionVoucher, productionVoucherRoutes } from './vouchers';
import { productionVoucherHistory } from './vouchers.seed';

class ProductionVoucherRecords {
  readonly productionVouchers = new Collection<ProductionVoucher>();
}

export const productionVouchers: Area<ProductionVoucherRecords> = {
  module: 'production',
  records: ProductionVoucherRecords,
  routes: productionVoucherRoutes,
  history: { furniture: productionVoucherHistory },
};
