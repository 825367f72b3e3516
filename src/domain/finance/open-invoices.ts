/*
 * Validates the query for the list of open invoices and labels its sides and aging buckets. The
 * side must be given, while the due filter falls back to "all" and the bucket may be left out.
 */
import { paginationQuerySchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { TRADE_SIDES, type TradeSide } from './trade-documents';

export const invoiceSideSchema = schema(() => z.enum(TRADE_SIDES));

export const INVOICE_SIDE_LABELS = labelled<TradeSide>({
  SALES: 'Alacaklar (satış)',
  PURCHASE: 'Borçlar (alış)',
});

/** "due7" is due within the next 7 days, "current" is not yet due. */
export const invoiceDueFilterSchema = schema(() => z.enum(['all', 'overdue', 'due7', 'current']));
export type InvoiceDueFilter = z.infer<typeof invoiceDueFilterSchema>;

/**
 * Stays private to the module; other code gets the type and the labels. The list query accepts
 * exactly these values.
 */
const invoiceAgingBuckets = ['current', 'd1_30', 'd31_60', 'd61_90', 'd90_plus'] as const;
export type InvoiceAgingBucket = (typeof invoiceAgingBuckets)[number];

/** By days past due. */
export const AGING_BUCKET_LABELS = labelled<InvoiceAgingBucket>({
  current: 'Vadesi gelmemiş',
  d1_30: '1–30 gün',
  d31_60: '31–60 gün',
  d61_90: '61–90 gün',
  d90_plus: '90+ gün',
});

/**
 * The due filter and the bucket are checked separately, so a request may carry both at once.
 */
export const openInvoiceListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    search: optionalText(100),
    side: invoiceSideSchema,
    due: invoiceDueFilterSchema.default('all'),
    bucket: z.enum(invoiceAgingBuckets).optional(),
    currentAccountId: id().optional(),
  }),
);
export type OpenInvoiceListQuery = z.input<typeof openInvoiceListQuerySchema>;
