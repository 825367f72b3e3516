/*
 * Defines the commission bases, the commission formula and the request schemas for sales
 * representatives. salesRepCommission works on a base the caller has already chosen: 2000 at 5
 * percent earns 100, and a base of 0 or less earns 0. The basis itself is only stored as a key,
 * which the label table words for the user.
 */
import { roundNudged } from '@/lib';
import { isoDateSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedNumber, schema } from '../core/common/schema';
import { clearableEmail, clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableId, clearableMoney } from './field-rules';

/**
 * The request schema, the type and the labels all derive from these keys, so a new basis needs a
 * label too.
 */
export const SALES_REP_COMMISSION_BASES = ['NET_SALES', 'GROSS_PROFIT', 'COLLECTIONS'] as const;
export type SalesRepCommissionBasis = (typeof SALES_REP_COMMISSION_BASES)[number];

export const SALES_REP_COMMISSION_BASIS_LABELS = labelled<SalesRepCommissionBasis>({
  NET_SALES: 'Net satış (iade düşülmüş, KDV hariç)',
  GROSS_PROFIT: 'Brüt kâr (satış − maliyet)',
  COLLECTIONS: 'Tahsilat',
});

/** What a representative earns on `base` at `rate` percent. A loss earns nothing. */
export const salesRepCommission = (base: number, rate: number) =>
  base > 0 ? roundNudged((base * rate) / 100) : 0;

/** Creates a sales representative and updates one alike. */
export const salesRepRequestSchema = schema(() =>
  z.object({
    code: cardCode(),
    name: z.string().trim().min(2, 'Ad en az 2 karakter olmalıdır.').max(150),
    userId: clearableId(),
    phone: clearableText(32),
    email: clearableEmail(),
    region: clearableText(120),
    commissionRate: coercedNumber()
      .min(0, 'Prim oranı negatif olamaz.')
      .max(100, 'Prim oranı en fazla 100 olabilir.')
      .default(0),
    commissionBasis: z.enum(SALES_REP_COMMISSION_BASES).default('NET_SALES'),
    monthlyTarget: clearableMoney(),
    isActive: z.boolean().default(true),
    notes: clearableText(1000),
  }),
);
/**
 * The type before parsing, so fields with a default, such as `commissionRate`, may be left out.
 */
export type SalesRepRequest = z.input<typeof salesRepRequestSchema>;

/**
 * Both ends of the period are required.
 */
export const salesRepPerformanceQuerySchema = schema(() =>
  z.object({ dateFrom: isoDateSchema, dateTo: isoDateSchema }),
);
export type SalesRepPerformanceQuery = z.input<typeof salesRepPerformanceQuerySchema>;
