/*
 * Defines the vocabulary of campaigns with its Turkish labels, and the schemas that check requests
 * to save, list and evaluate them. Each `as const` list yields both a union type and the values
 * that `z.enum` accepts. Saving is checked in two stages: the object schema looks at each field
 * alone and fills in defaults, then `superRefine` compares fields with one another. The request
 * types use `z.input`, so callers may omit what a default fills.
 */
import { isoDateSchema, moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { decimalText, quantityText } from '../core/common/decimals';
import { labelled } from '../core/common/open-table';
import { id, schema, wholeNumber } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

export const CAMPAIGN_TYPES = [
  'PERCENT_DISCOUNT',
  'AMOUNT_DISCOUNT',
  'FIXED_PRICE',
  'BUY_X_GET_Y',
  'CART_PERCENT',
  'CART_AMOUNT',
] as const;
export type CampaignType = (typeof CAMPAIGN_TYPES)[number];

export const CAMPAIGN_TYPE_LABELS = labelled<CampaignType>({
  PERCENT_DISCOUNT: 'Ürüne % indirim',
  AMOUNT_DISCOUNT: 'Ürüne tutar indirimi',
  FIXED_PRICE: 'Kampanya fiyatı',
  BUY_X_GET_Y: 'X al Y öde',
  CART_PERCENT: 'Sepete % indirim',
  CART_AMOUNT: 'Sepete tutar indirimi',
});

/** These discount the cart as a whole; the other types discount single lines. */
export const CART_CAMPAIGN_TYPES: readonly CampaignType[] = ['CART_PERCENT', 'CART_AMOUNT'];

export const CAMPAIGN_CHANNELS = ['RETAIL', 'SALES', 'ECOMMERCE'] as const;
export type CampaignChannel = (typeof CAMPAIGN_CHANNELS)[number];

export const CAMPAIGN_CHANNEL_LABELS = labelled<CampaignChannel>({
  RETAIL: 'Kasa (perakende)',
  SALES: 'Satış belgeleri',
  ECOMMERCE: 'E-ticaret',
});

export const CAMPAIGN_SCOPES = ['ALL', 'PRODUCTS', 'CATEGORIES', 'BRANDS'] as const;
export type CampaignScope = (typeof CAMPAIGN_SCOPES)[number];

export const CAMPAIGN_SCOPE_LABELS = labelled<CampaignScope>({
  ALL: 'Tüm ürünler',
  PRODUCTS: 'Seçili ürünler',
  CATEGORIES: 'Seçili kategoriler',
  BRANDS: 'Seçili markalar',
});

/** By ISO weekday: Monday is 1. */
export const WEEKDAY_LABELS: Record<number, string> = {
  1: 'Pzt',
  2: 'Sal',
  3: 'Çar',
  4: 'Per',
  5: 'Cum',
  6: 'Cmt',
  7: 'Paz',
};

export type CampaignState = 'RUNNING' | 'SCHEDULED' | 'ENDED' | 'PASSIVE' | 'EXHAUSTED';

export const CAMPAIGN_STATE_LABELS = labelled<CampaignState>({
  RUNNING: 'Yürürlükte',
  SCHEDULED: 'Planlandı',
  ENDED: 'Sona erdi',
  PASSIVE: 'Pasif',
  EXHAUSTED: 'Kullanım limiti doldu',
});

/**
 * Hours run from 00 to 23 and need two digits: '09:00' passes, '9:00' and '24:00' don't. An empty
 * string fails too, so an unset time must be left out.
 */
const timeOfDay = () =>
  z
    .string()
    .trim()
    .regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'Saat SS:DD biçiminde olmalıdır.');

/**
 * A missing list becomes an empty one, so the scope checks can read `length` directly. Repeated
 * ids count towards `max`.
 */
const idList = (max: number) => z.array(id()).max(max).default([]);

/** Creates a campaign, or replaces one as a whole. Empty lists mean "no limit". */
export const upsertCampaignRequestSchema = schema(() =>
  z
    .object({
      code: z
        .string()
        .trim()
        .max(30)
        .regex(/^[A-Za-z0-9_-]*$/, 'Kod yalnızca harf, rakam, - ve _ içerebilir.')
        .optional(),
      name: z.string().trim().min(2, 'Kampanya adı en az 2 karakter olmalıdır.').max(150),
      description: optionalText(1000),
      type: z.enum(CAMPAIGN_TYPES),
      value: moneyAmountSchema.default('0'),
      buyQuantity: quantityText(3).optional(),
      payQuantity: quantityText(3).optional(),
      minQuantity: quantityText(3).optional(),
      minAmount: moneyAmountSchema.optional(),
      maxDiscount: moneyAmountSchema.optional(),
      startsAt: isoDateSchema,
      endsAt: isoDateSchema.optional(),
      daysOfWeek: z.array(wholeNumber().min(1).max(7)).max(7).default([]),
      startTime: timeOfDay().optional(),
      endTime: timeOfDay().optional(),
      channels: z.array(z.enum(CAMPAIGN_CHANNELS)).default([]),
      scope: z.enum(CAMPAIGN_SCOPES).default('ALL'),
      productIds: idList(500),
      categoryIds: idList(200),
      brandIds: idList(200),
      customerGroupIds: idList(100),
      priority: wholeNumber().min(0).max(1000).default(0),
      stackable: z.boolean().default(false),
      usageLimit: wholeNumber().min(1).nullish(),
      isActive: z.boolean().default(true),
    })
    .superRefine((campaign, context) => {
      // Adds an issue and carries on, so one parse can report several faults. `holds` is the rule
      // that must be true, not the fault.
      const check = (holds: boolean, field: keyof typeof campaign, message: string) => {
        if (!holds) context.addIssue({ code: 'custom', path: [field], message });
      };
      const { type, scope, startsAt, endsAt, startTime, endTime } = campaign;
      // The amount arrives as text. An omitted one is already '0' here through its default, so it
      // fails for percentages and amounts.
      const value = Number(campaign.value);

      // `FIXED_PRICE` has no branch, so a campaign price of 0 is valid. For `BUY_X_GET_Y` the two
      // quantities are checked here, not `value`.
      if (type === 'PERCENT_DISCOUNT' || type === 'CART_PERCENT') {
        check(value > 0 && value <= 100, 'value', 'İndirim oranı 0 ile 100 arasında olmalıdır.');
      } else if (type === 'AMOUNT_DISCOUNT' || type === 'CART_AMOUNT') {
        check(value > 0, 'value', 'Tutar sıfırdan büyük olmalıdır.');
      } else if (type === 'BUY_X_GET_Y') {
        // A missing quantity counts as 0 and fails as too small.
        const buy = Number(campaign.buyQuantity ?? 0);
        const pay = Number(campaign.payQuantity ?? 0);
        check(
          Number.isInteger(buy) && buy >= 2,
          'buyQuantity',
          '"Al" adedi en az 2 olan tam sayı olmalıdır.',
        );
        // `pay` must stay below `buy`, or no item would be free: 3 and 2 pass, 2 and 2 don't. With
        // both missing, 0 and 0 break both rules and give two issues.
        check(
          Number.isInteger(pay) && pay >= 1 && pay < buy,
          'payQuantity',
          '"Öde" adedi 1 ile "Al" adedi arasında bir tam sayı olmalıdır.',
        );
      }
      // ISO dates sort as text in date order, so an end of '2026-05-31' is less than a start of
      // '2026-06-01' and is reported. Equal dates pass: a campaign may last a single day.
      check(endsAt === undefined || endsAt >= startsAt, 'endsAt', 'Bitiş tarihi başlangıçtan önce olamaz.');
      // Both times or neither. The issue goes to `endTime` whichever one is absent.
      check(
        (startTime === undefined) === (endTime === undefined),
        'endTime',
        'Saat aralığı için başlangıç ve bitiş saatini birlikte girin.',
      );
      // An empty list otherwise means "no limit", which would contradict a scope of selected
      // products. The next two checks do the same for categories and brands.
      check(scope !== 'PRODUCTS' || campaign.productIds.length > 0, 'productIds', 'En az bir ürün seçin.');
      check(
        scope !== 'CATEGORIES' || campaign.categoryIds.length > 0,
        'categoryIds',
        'En az bir kategori seçin.',
      );
      check(scope !== 'BRANDS' || campaign.brandIds.length > 0, 'brandIds', 'En az bir marka seçin.');
    }),
);
export type UpsertCampaignRequest = z.input<typeof upsertCampaignRequestSchema>;

/**
 * `ALL` is a filter value and the default, not a `CampaignState`. A missing `type` stays
 * undefined.
 */
export const campaignListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    state: z.enum(['ALL', 'RUNNING', 'SCHEDULED', 'ENDED', 'PASSIVE']).default('ALL'),
    type: z.enum(CAMPAIGN_TYPES).optional(),
  }),
);
export type CampaignListQuery = z.input<typeof campaignListQuerySchema>;

/** Asks what the running campaigns take off a cart. */
export const evaluateCampaignsRequestSchema = schema(() =>
  z.object({
    channel: z.enum(CAMPAIGN_CHANNELS),
    currentAccountId: id().nullish(),
    lines: z
      .array(
        z.object({
          key: z.string().max(64),
          productId: id(),
          quantity: decimalText(6),
          unitPriceGross: moneyAmountSchema,
          excluded: z.boolean().optional(),
        }),
      )
      .max(300),
  }),
);
export type EvaluateCampaignsRequest = z.input<typeof evaluateCampaignsRequestSchema>;
