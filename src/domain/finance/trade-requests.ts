import {
  isoDateSchema,
  moneyAmountSchema,
  paginationQuerySchema,
  positiveQuantitySchema,
} from '../core/common';
import { id, schema } from '../core/common/schema';
import { cancelReason, nullableText, optionalText, requiredText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { exchangeRate, percentText, positiveMoney } from './field-rules';
import {
  paymentChannelSchema,
  TRADE_SIDES,
  tradeDocumentKindSchema,
  tradeDocumentStatusSchema,
  WITHHOLDING_RATES,
} from './trade-documents';
import { calcTradeLine } from './trade-totals';

const maxLines = 300;

export const tradeDocumentLineInputSchema = schema(() =>
  z
    .object({
      productId: id().optional(),
      productVariantId: id().optional(),
      description: z.string().trim().min(1, 'Satır açıklaması zorunludur.').max(500),
      quantity: positiveQuantitySchema,
      unitId: id().optional(),
      unitPrice: moneyAmountSchema,
      discountRate: percentText(3, 'İskonto 0 ile 100 arasında olmalıdır.').default('0'),
      discountAmount: moneyAmountSchema.default('0'),
      taxRate: percentText(3, 'KDV oranı 0 ile 100 arasında olmalıdır.').default('0'),
      /** The currency of the unit price where it isn't the document's. */
      priceCurrency: z
        .string()
        .trim()
        .regex(/^[A-Z]{3}$/, 'Geçerli bir para birimi giriniz.')
        .optional(),
      /** Turns the unit price into the document's currency. */
      priceRate: exchangeRate().optional(),
      lotCode: optionalText(80),
      serialNumbers: z.array(requiredText(100)).max(1000).optional(),
      /** The line that this one was converted from. */
      sourceLineId: id().optional(),
    })
    .refine((line) => !line.productId || line.unitId, {
      path: ['unitId'],
      error: 'Ürün satırında birim seçilmelidir.',
    })
    .refine((line) => !line.priceCurrency || line.priceRate, {
      path: ['priceRate'],
      error: 'Farklı para birimli fiyat için kur girilmelidir.',
    })
    // Not `>= 0`: amounts that are no numbers have been reported at their own fields.
    .refine((line) => !(calcTradeLine(line).net < 0), {
      path: ['discountAmount'],
      error: 'İskonto satır tutarını aşamaz.',
    }),
);
export type TradeDocumentLineInput = z.input<typeof tradeDocumentLineInputSchema>;

/** An update sends the whole document again, but for its kind, which never changes. */
export const updateTradeDocumentRequestSchema = schema(() =>
  z.object({
    currentAccountId: id(),
    warehouseId: id().nullish(),
    documentDate: isoDateSchema,
    dueDate: isoDateSchema.nullish(),
    /** The number that the other party gave the document. */
    externalNumber: nullableText(60),
    /** From the account's currency to the lira. */
    exchangeRate: exchangeRate().optional(),
    notes: nullableText(1000),
    withholdingRate: z.enum(WITHHOLDING_RATES).nullish(),
    salesRepId: id().nullish(),
    projectId: id().nullish(),
    lines: z.array(tradeDocumentLineInputSchema).min(1, 'En az bir satır girilmelidir.').max(maxLines),
  }),
);
export type UpdateTradeDocumentRequest = z.input<typeof updateTradeDocumentRequestSchema>;

export const createTradeDocumentRequestSchema = schema(() =>
  z.object({ ...updateTradeDocumentRequestSchema.shape, kind: tradeDocumentKindSchema }),
);
export type CreateTradeDocumentRequest = z.input<typeof createTradeDocumentRequestSchema>;

export const tradeDocumentListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    kind: tradeDocumentKindSchema.optional(),
    side: z.enum(TRADE_SIDES).optional(),
    status: tradeDocumentStatusSchema.optional(),
    currentAccountId: id().optional(),
    search: optionalText(100),
    dateFrom: isoDateSchema.optional(),
    dateTo: isoDateSchema.optional(),
  }),
);
export type TradeDocumentListQuery = z.input<typeof tradeDocumentListQuerySchema>;

export const changeTradeDocumentStatusRequestSchema = schema(() =>
  z.object({ status: tradeDocumentStatusSchema }),
);
export type ChangeTradeDocumentStatusRequest = z.input<typeof changeTradeDocumentStatusRequestSchema>;

/** Without `lines` the whole document is converted; otherwise what isn't listed stays open. */
export const convertTradeDocumentRequestSchema = schema(() =>
  z.object({
    targetKind: tradeDocumentKindSchema,
    lines: z
      .array(z.object({ sourceLineId: id(), quantity: positiveQuantitySchema }))
      .min(1, 'En az bir satır seçilmelidir.')
      .max(maxLines)
      .optional(),
  }),
);
export type ConvertTradeDocumentRequest = z.input<typeof convertTradeDocumentRequestSchema>;

export const invoiceFromDeliveriesRequestSchema = schema(() =>
  z.object({ deliveryIds: z.array(id()).min(1, 'En az bir irsaliye seçilmelidir.').max(50) }),
);
export type InvoiceFromDeliveriesRequest = z.input<typeof invoiceFromDeliveriesRequestSchema>;

/** Posting may come without a body. Payments are what is collected or paid on the spot. */
export const postTradeDocumentRequestSchema = schema(() =>
  z
    .object({
      payments: z
        .array(
          z.object({
            cashAccountId: id(),
            amount: positiveMoney(),
            channel: paymentChannelSchema.optional(),
          }),
        )
        .max(10)
        .optional(),
    })
    .default({}),
);
export type PostTradeDocumentRequest = NonNullable<z.input<typeof postTradeDocumentRequestSchema>>;

export const cancelTradeDocumentRequestSchema = schema(() => z.object({ reason: cancelReason() }));
export type CancelTradeDocumentRequest = z.input<typeof cancelTradeDocumentRequestSchema>;

/** An e-invoice that the company received, to be turned into a draft document. */
export const ublImportRequestSchema = schema(() =>
  z.object({
    xml: z.string().min(50, 'XML içeriği boş.').max(5_000_000, 'XML dosyası en fazla 5 MB olabilir.'),
    /** Whether to open a current account where none matches the invoice's party. */
    createAccount: z.boolean().default(true),
    warehouseId: id().nullish(),
  }),
);
export type UblImportRequest = z.input<typeof ublImportRequestSchema>;

export const purchaseSuggestionQuerySchema = schema(() => z.object({ warehouseId: id().optional() }));
export type PurchaseSuggestionQuery = z.input<typeof purchaseSuggestionQuerySchema>;

/** Turns chosen suggestions into purchase orders, one for each supplier. */
export const createSuggestedOrdersRequestSchema = schema(() =>
  z.object({
    warehouseId: id().nullish(),
    orders: z
      .array(
        z.object({
          supplierId: id(),
          lines: z
            .array(
              z.object({
                productId: id(),
                quantity: positiveQuantitySchema,
                unitPrice: moneyAmountSchema.optional(),
              }),
            )
            .min(1, 'En az bir ürün seçilmelidir.')
            .max(maxLines),
        }),
      )
      .min(1, 'En az bir tedarikçi seçilmelidir.')
      .max(50),
  }),
);
export type CreateSuggestedOrdersRequest = z.input<typeof createSuggestedOrdersRequestSchema>;
