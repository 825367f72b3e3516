/*
 * Checks the input for payment links: creating one, listing them by status or account, and taking
 * the payer's details before checkout. The status tuple feeds the status type, the label table's
 * keys and the list filter, so a status is added or renamed there. The request types describe the
 * input before parsing, so a caller may leave out a field that has a default.
 */
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { positiveMoney } from './field-rules';

/** A link takes the currency of its account, which must be one of these. */
export const PAYMENT_LINK_CURRENCIES = ['TRY', 'USD', 'EUR'] as const;

export const PAYMENT_LINK_STATUSES = ['PENDING', 'PAID', 'CANCELLED', 'EXPIRED'] as const;
export type PaymentLinkStatus = (typeof PAYMENT_LINK_STATUSES)[number];

export const PAYMENT_LINK_STATUS_LABELS = labelled<PaymentLinkStatus>({
  PENDING: 'Ödeme bekleniyor',
  PAID: 'Ödendi',
  CANCELLED: 'İptal edildi',
  EXPIRED: 'Süresi doldu',
});

/**
 * `{ currentAccountId, amount: '1' }` is enough for a link: `validDays` becomes 7. A number of
 * days outside 1 to 90 is refused, not clamped.
 */
export const createPaymentLinkRequestSchema = schema(() =>
  z.object({
    currentAccountId: id('Cari hesap seçin.'),
    /** The invoice that the payment is for. */
    tradeDocumentId: id().nullish(),
    amount: positiveMoney(),
    /** Shown to the payer. */
    description: optionalText(500),
    validDays: wholeNumber().min(1).max(90).default(7),
  }),
);
export type CreatePaymentLinkRequest = z.input<typeof createPaymentLinkRequestSchema>;

export const paymentLinkListQuerySchema = schema(() =>
  z.object({
    status: z.enum(PAYMENT_LINK_STATUSES).optional(),
    currentAccountId: id().optional(),
  }),
);
export type PaymentLinkListQuery = z.input<typeof paymentLinkListQuerySchema>;

/** What a payer fills in before the gateway's page opens. */
export const startPaymentCheckoutRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(3, 'Ad soyad girin.').max(120),
    email: z.string().trim().email('Geçerli bir e-posta girin.').max(150),
    phone: z
      .string()
      .overwrite((text) => text.replace(/[^\d+]/g, ''))
      .min(10, 'Geçerli bir telefon girin.')
      .max(16),
  }),
);
/**
 * The phone may still hold spaces and brackets here. Parsing drops them before it checks the
 * length, so "(0532) 123-45-67" counts as 11 characters.
 */
export type StartPaymentCheckoutRequest = z.input<typeof startPaymentCheckoutRequestSchema>;
