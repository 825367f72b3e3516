/*
 * Validates the requests that create, change and dispose of a fixed asset, and holds the Turkish
 * labels and category suggestions shown with them. The method and status lists feed both the union
 * types and the label tables. A request has its fields checked and its defaults filled in first;
 * the salvage value is then compared with the cost. That comparison converts both to numbers,
 * because as text "900" would sort above "1000". An omitted salvage value counts as 0, which
 * passes for a positive cost.
 */
import { isoDateSchema, moneyAmountSchema } from '../core/common';
import { labelled } from '../core/common/open-table';
import { coercedWholeNumber, schema } from '../core/common/schema';
import { clearableText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { cardCode, clearableDate, clearableId, positiveMoney } from './field-rules';

/**
 * The request schema builds its enum from this list, so a method added here is accepted in
 * requests at once.
 */
export const FIXED_ASSET_METHODS = ['STRAIGHT_LINE', 'DECLINING_BALANCE'] as const;
export type FixedAssetMethod = (typeof FIXED_ASSET_METHODS)[number];

export const FIXED_ASSET_METHOD_LABELS = labelled<FixedAssetMethod>({
  STRAIGHT_LINE: 'Normal (eşit tutarlı)',
  DECLINING_BALANCE: 'Azalan bakiyeler',
});

/**
 * The disposal schema below names its two statuses itself, so a status added here does not become
 * a way to dispose of an asset.
 */
export const FIXED_ASSET_STATUSES = ['ACTIVE', 'SOLD', 'SCRAPPED'] as const;
export type FixedAssetStatus = (typeof FIXED_ASSET_STATUSES)[number];

export const FIXED_ASSET_STATUS_LABELS = labelled<FixedAssetStatus>({
  ACTIVE: 'Kullanımda',
  SOLD: 'Satıldı',
  SCRAPPED: 'Hurdaya çıktı',
});

/** Suggested categories with their useful lives. */
export const FIXED_ASSET_CATEGORY_PRESETS: readonly { name: string; years: number }[] = [
  { name: 'Bilgisayar ve çevre birimleri', years: 4 },
  { name: 'Mobilya ve mefruşat', years: 5 },
  { name: 'Büro makineleri', years: 5 },
  { name: 'Binek otomobil', years: 5 },
  { name: 'Kamyon / kamyonet', years: 4 },
  { name: 'Makine ve teçhizat', years: 10 },
  { name: 'Telefon ve iletişim cihazları', years: 5 },
  { name: 'Klima ve ısıtma sistemleri', years: 5 },
  { name: 'Özel maliyetler (kira)', years: 5 },
  { name: 'Bina', years: 50 },
];

/** Creates a fixed asset and updates one alike. */
export const fixedAssetRequestSchema = schema(() =>
  z
    .object({
      code: cardCode(),
      name: z.string().trim().min(2, 'Demirbaş adı en az 2 karakter olmalıdır.').max(200),
      category: clearableText(80),
      brandModel: clearableText(150),
      serialNumber: clearableText(100),
      location: clearableText(150),
      branchId: clearableId(),
      departmentId: clearableId(),
      /** Who holds the asset. */
      employeeId: clearableId(),
      supplierAccountId: clearableId(),
      invoiceNumber: clearableText(40),
      acquisitionDate: isoDateSchema,
      /** Without VAT. */
      cost: positiveMoney('Maliyet sıfırdan büyük olmalıdır.'),
      salvageValue: moneyAmountSchema.default('0'),
      usefulLifeYears: coercedWholeNumber('Faydalı ömür tam yıl olmalıdır.')
        .min(1, 'Faydalı ömür en az 1 yıl olmalıdır.')
        .max(50, 'Faydalı ömür en fazla 50 yıl olabilir.'),
      method: z.enum(FIXED_ASSET_METHODS).default('STRAIGHT_LINE'),
      /** Depreciates the first year only from the month of acquisition. */
      prorateFirstYear: z.boolean().default(false),
      warrantyUntil: clearableDate(),
      notes: clearableText(1000),
    })
    .refine((asset) => Number(asset.salvageValue) < Number(asset.cost), {
      path: ['salvageValue'],
      error: 'Hurda değeri maliyetten küçük olmalıdır.',
    }),
);
/**
 * The type before parsing: fields with a default, such as the method, may be left out by the
 * caller, though the parsed result holds them.
 */
export type FixedAssetRequest = z.input<typeof fixedAssetRequestSchema>;

/**
 * ACTIVE is not accepted, so a disposal cannot put an asset back into use. The amount falls back
 * to 0 for a sale as well as for scrapping.
 */
export const disposeFixedAssetRequestSchema = schema(() =>
  z.object({
    status: z.enum(['SOLD', 'SCRAPPED']),
    disposalDate: isoDateSchema,
    disposalAmount: moneyAmountSchema.default('0'),
    disposalNote: clearableText(500),
  }),
);
export type DisposeFixedAssetRequest = z.input<typeof disposeFixedAssetRequestSchema>;
