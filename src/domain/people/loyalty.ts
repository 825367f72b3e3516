import { labelled } from '../core/common/open-table';
import { coercedNumber, coercedWholeNumber, schema } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

export const loyaltySettingsSchema = schema(() =>
  z.object({
    enabled: z.boolean(),
    /** Points for every 100 lira. */
    pointsPer100: coercedNumber().min(0).max(10_000),
    /** What a redeemed point is worth, in lira. */
    pointValue: coercedNumber().min(0).max(1000),
    minRedeemPoints: coercedWholeNumber().min(0).max(10_000_000),
  }),
);
export type LoyaltySettings = z.output<typeof loyaltySettingsSchema>;

export const DEFAULT_LOYALTY_SETTINGS: LoyaltySettings = {
  enabled: false,
  pointsPer100: 1,
  pointValue: 1,
  minRedeemPoints: 100,
};

/** REVERSE takes back what a returned or cancelled sale had earned. */
export const LOYALTY_TYPES = ['EARN', 'REVERSE', 'REDEEM', 'ADJUST'] as const;
export type LoyaltyType = (typeof LOYALTY_TYPES)[number];

export const LOYALTY_TYPE_LABELS = labelled<LoyaltyType>({
  EARN: 'Kazanım',
  REVERSE: 'İade/iptal',
  REDEEM: 'Kullanım',
  ADJUST: 'Düzeltme',
});

export const loyaltyRedeemRequestSchema = schema(() =>
  z.object({
    points: coercedWholeNumber().positive('Puan sıfırdan büyük olmalı.'),
    note: optionalText(300),
  }),
);
export type LoyaltyRedeemRequest = z.input<typeof loyaltyRedeemRequestSchema>;

/** Corrects a balance by hand, up or down. */
export const loyaltyAdjustRequestSchema = schema(() =>
  z.object({
    points: coercedWholeNumber().refine((points) => points !== 0, 'Puan sıfır olamaz.'),
    note: z.string().trim().min(2, 'Açıklama girin.').max(300),
  }),
);
export type LoyaltyAdjustRequest = z.input<typeof loyaltyAdjustRequestSchema>;

/** The whole points that an amount in lira earns. */
export function loyaltyPointsFor(amount: number, { pointsPer100 }: Pick<LoyaltySettings, 'pointsPer100'>) {
  // Floating point holds some whole numbers just below, and those must not lose a point.
  return Math.max(0, Math.floor((amount * pointsPer100) / 100 + 1e-9));
}
