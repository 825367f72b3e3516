/*
 * Checks the requests around the customer portal, from both of its sides: creating and listing the
 * accesses, and what a customer sends to search products, order and pay. The customer's requests
 * name no current account, so the code that handles them has to know it from elsewhere.
 */
import { centAmount } from '../core/common/decimals';
import { coercedNumber, coercedWholeNumber, id, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/** Lets a customer see their account through a secret link, without signing in. */
export const createPortalAccessRequestSchema = schema(() =>
  z.object({
    currentAccountId: id(),
    label: optionalText(120),
    canOrder: z.boolean().default(true),
    canPay: z.boolean().default(true),
    /** Without it the link doesn't expire. */
    validDays: coercedWholeNumber().min(1).max(3650).optional(),
    sendEmailTo: z.string().trim().email('Geçerli bir e-posta girin.').optional(),
  }),
);
/**
 * Both permissions count as granted when they are left out. An access that is only for viewing has
 * to send `canOrder` and `canPay` as false.
 */
export type CreatePortalAccessRequest = z.input<typeof createPortalAccessRequestSchema>;

export const portalAccessListQuerySchema = schema(() => z.object({ currentAccountId: id().optional() }));
export type PortalAccessListQuery = z.input<typeof portalAccessListQuerySchema>;

// The requests below come from the customer.

export const portalProductQuerySchema = schema(() => z.object({ search: optionalText(100) }));
export type PortalProductQuery = z.input<typeof portalProductQuerySchema>;

/**
 * An order has 1 to 100 lines, and a product may stand in more than one of them. Lines carry no
 * price. A quantity has to be above zero.
 */
export const portalOrderRequestSchema = schema(() =>
  z.object({
    lines: z
      .array(
        z.object({
          productId: id(),
          quantity: coercedNumber().positive('Miktar sıfırdan büyük olmalı.').max(1_000_000),
        }),
      )
      .min(1, 'Sepete en az bir ürün ekleyin.')
      .max(100),
    note: optionalText(500),
  }),
);
export type PortalOrderRequest = z.input<typeof portalOrderRequestSchema>;

/**
 * Neither field is required and no check ties them together, so an empty request passes here.
 */
export const portalPayRequestSchema = schema(() =>
  z.object({
    /** The invoice that is paid. */
    tradeDocumentId: id().optional(),
    amount: centAmount().optional(),
  }),
);
export type PortalPayRequest = z.input<typeof portalPayRequestSchema>;
