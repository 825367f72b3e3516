/*
 * Describes production vouchers as the service returns them and offers the requests for listing,
 * reading, creating and cancelling them. Creating answers with an id only, so the full voucher has
 * to be read with get afterwards. Reads and writes are set up with key prefixes; the 'inv:' of the
 * writes also covers the 'inv:production:' of the reads.
 */
import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  CreateGeneralProductionRequest,
  CreateSheetProductionRequest,
  DecimalString,
  ProductionCostMethod,
  ProductionVoucherKind,
  ProductionVoucherListQuery,
  Undoing,
} from '@/domain';

export type ProductionVoucherSummary = {
  id: string;
  voucherNumber: string;
  documentDate: string;
  /** Names what was produced. */
  outputSummary: string;
  /**
   * Optional, since users who may not see costs don't get it.
   */
  totalCost?: DecimalString;
  /** In percent, for sheet vouchers only. */
  scrapRate?: number;
  status: 'POSTED' | 'CANCELLED';
};

export type ProductionVoucherLine = {
  id: string;
  /**
   * Tells apart what went in, what was made and what was left over; all three share one list of
   * lines.
   */
  role: 'INPUT' | 'OUTPUT' | 'SCRAP';
  product: { code: string; name: string; unitCode: string };
  quantity: DecimalString;
  /** The size of a part that was cut from sheet metal. */
  widthMm?: DecimalString;
  lengthMm?: DecimalString;
  unitCost?: DecimalString;
  totalCost?: DecimalString;
};

export type ProductionVoucher = {
  kind: ProductionVoucherKind;
  voucherNumber: string;
  status: 'POSTED' | 'CANCELLED';
  documentDate: string;
  sourceWarehouse: { id: string; name: string };
  targetWarehouse: { id: string; name: string };
  costMethod: ProductionCostMethod;
  /** Missing, like the other amounts, for users who may not see costs. */
  inputCost?: DecimalString;
  extraCost?: DecimalString;
  scrapValue?: DecimalString;
  totalCost?: DecimalString;
  cancelReason?: string;
  undoing?: Undoing;
  /**
   * Measures and weights are plain numbers here, unlike the decimal texts of the lines.
   */
  sheet?: {
    materialLabel: string;
    thicknessMm: number;
    widthMm: number;
    lengthMm: number;
    sheetCount: number;
    consumedKg: number;
    partsKg: number;
    scrapKg: number;
    scrapRate: number;
  };
  lines: ProductionVoucherLine[];
};

const { get, list } = createQueries('inv:production:');
/**
 * Names more than production, because a voucher also moves stock and affects the finance reports.
 */
const { post } = createWrites('inv:', 'finance:reports:');

export const productionVouchers = {
  list: (query: ListFilters<ProductionVoucherListQuery>) =>
    list<ProductionVoucherSummary>('production/vouchers', { query }),
  get: (id: string) => get<ProductionVoucher>(apiPath`production/vouchers/${id}`),
  general: (body: CreateGeneralProductionRequest) =>
    post<{ id: string }>('production/vouchers/general', body),
  sheet: (body: CreateSheetProductionRequest) => post<{ id: string }>('production/vouchers/sheet', body),
  // A cancelled voucher isn't removed: it keeps its place in the list, with the status CANCELLED.
  cancel: (id: string, reason: string) => post(apiPath`production/vouchers/${id}/cancel`, { reason }),
};
