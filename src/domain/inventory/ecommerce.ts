/*
 * Describes the sales platforms, how each is connected, and the requests for channels,
 * integrations and orders. The platform list is the starting point: its union type keys the
 * labels, the badges and, for some platforms, the API credentials to ask for. An order belongs to
 * a channel and moves between statuses along `ECOMMERCE_ORDER_TRANSITIONS`. The schemas see only
 * the request, so whatever depends on a stored channel or order, such as its platform or current
 * status, can't be checked in them.
 */
import { isoDateSchema, moneyAmountSchema, paginationQuerySchema } from '../core/common';
import { positiveQuantityText } from '../core/common/decimals';
import { labelled, openTable } from '../core/common/open-table';
import { id, schema } from '../core/common/schema';
import { nullableText, optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';

/**
 * Feeds both the union type and the `platform` enum of the channel request, so a value removed
 * here is refused when a channel is saved.
 */
export const ECOMMERCE_PLATFORMS = [
  'TRENDYOL',
  'HEPSIBURADA',
  'N11',
  'AMAZON',
  'CICEKSEPETI',
  'PAZARAMA',
  'PTTAVM',
  'STOCKMOUNT',
  'SHOPIFY',
  'WOOCOMMERCE',
  'IKAS',
  'TICIMAX',
  'WEBSITE',
  'OTHER',
] as const;
export type EcommercePlatform = (typeof ECOMMERCE_PLATFORMS)[number];

export const ECOMMERCE_PLATFORM_LABELS = labelled<EcommercePlatform>({
  TRENDYOL: 'Trendyol',
  HEPSIBURADA: 'Hepsiburada',
  N11: 'n11',
  AMAZON: 'Amazon',
  CICEKSEPETI: 'Çiçeksepeti',
  PAZARAMA: 'Pazarama',
  PTTAVM: 'PttAVM',
  STOCKMOUNT: 'StockMount',
  SHOPIFY: 'Shopify',
  WOOCOMMERCE: 'WooCommerce',
  IKAS: 'ikas',
  TICIMAX: 'Ticimax',
  WEBSITE: 'Kendi web sitem',
  OTHER: 'Diğer',
});

export type EcommerceConnectionMode = 'API' | 'FILE' | 'WEB_SERVICE';

export const ECOMMERCE_CONNECTION_LABELS = labelled<EcommerceConnectionMode>({
  API: 'API bağlantısı',
  FILE: 'Sipariş dosyası',
  WEB_SERVICE: 'Web servis',
});

export type EcommercePlatformBrand = {
  /** The text of the platform's badge, in `fg` on `bg`. */
  mark: string;
  bg: string;
  fg: string;
  /**
   * Independent of `mode`: Trendyol and Amazon are both `MARKETPLACE`, yet one is connected by API
   * and the other by file.
   */
  group: 'MARKETPLACE' | 'B2B' | 'OTHER';
  /**
   * `API` is set for exactly the platforms that have an entry in `MARKETPLACE_API_SPECS`. The
   * types don't tie the two together, so change them as a pair.
   */
  mode: EcommerceConnectionMode;
};

/**
 * A full `Record`, so the compiler demands an entry for each platform and a lookup needs no
 * fallback.
 */
export const ECOMMERCE_PLATFORM_BRANDS: Record<EcommercePlatform, EcommercePlatformBrand> = {
  TRENDYOL: { mark: 'trendyol', bg: '#F27A1A', fg: '#FFFFFF', group: 'MARKETPLACE', mode: 'API' },
  HEPSIBURADA: { mark: 'hepsiburada', bg: '#FF6000', fg: '#FFFFFF', group: 'MARKETPLACE', mode: 'API' },
  N11: { mark: 'n11', bg: '#5B2D90', fg: '#FFFFFF', group: 'MARKETPLACE', mode: 'API' },
  AMAZON: { mark: 'amazon', bg: '#232F3E', fg: '#FF9900', group: 'MARKETPLACE', mode: 'FILE' },
  CICEKSEPETI: { mark: 'çiçeksepeti', bg: '#2E9B4A', fg: '#FFFFFF', group: 'MARKETPLACE', mode: 'API' },
  PAZARAMA: { mark: 'pazarama', bg: '#6C2BD9', fg: '#FFFFFF', group: 'MARKETPLACE', mode: 'API' },
  PTTAVM: { mark: 'PttAVM', bg: '#FFD100', fg: '#12306B', group: 'MARKETPLACE', mode: 'FILE' },
  STOCKMOUNT: { mark: 'StockMount', bg: '#1565C0', fg: '#FFFFFF', group: 'B2B', mode: 'API' },
  SHOPIFY: { mark: 'shopify', bg: '#5E8E3E', fg: '#FFFFFF', group: 'B2B', mode: 'WEB_SERVICE' },
  WOOCOMMERCE: { mark: 'WooCommerce', bg: '#7F54B3', fg: '#FFFFFF', group: 'B2B', mode: 'WEB_SERVICE' },
  IKAS: { mark: 'ikas', bg: '#111111', fg: '#FFFFFF', group: 'B2B', mode: 'WEB_SERVICE' },
  TICIMAX: { mark: 'ticimax', bg: '#0A66C2', fg: '#FFFFFF', group: 'B2B', mode: 'WEB_SERVICE' },
  WEBSITE: { mark: 'B2B / Web', bg: '#334155', fg: '#FFFFFF', group: 'B2B', mode: 'WEB_SERVICE' },
  OTHER: { mark: 'Diğer', bg: '#64748B', fg: '#FFFFFF', group: 'OTHER', mode: 'FILE' },
};

/**
 * Describes one value to ask for. The value itself travels in `credentials` of the integration
 * request, under `key`.
 */
export type MarketplaceCredentialField = {
  /**
   * Unique only within its platform. 'apiKey' occurs under Trendyol, Çiçeksepeti and StockMount,
   * and is secret only for Çiçeksepeti, so look up `secret` by platform and key together.
   */
  key: string;
  label: string;
  /** The service keeps the value to itself, and keeps the old one when a request leaves it out. */
  secret: boolean;
  /**
   * Absent means the value is required. It is set for `baseUrl` and StockMount's `storeId`, whose
   * hints say what an empty value leads to.
   */
  optional?: boolean;
  hint?: string;
};

/**
 * `MARKETPLACE_API_SPECS` is partial, so a lookup gives undefined for platforms connected by file
 * or web service, and callers must handle that.
 */
export type MarketplaceApiSpec = {
  /** Where sellers find these values in the marketplace's own panel. */
  where: string;
  /** Whether stock and channel prices can be sent to the marketplace. */
  pushStock: boolean;
  fields: readonly MarketplaceCredentialField[];
};

/**
 * One object shared by all the specs below, where it comes last in each field list. Changing it at
 * run time would change it for each of those platforms.
 */
const baseUrlField: MarketplaceCredentialField = {
  key: 'baseUrl',
  label: 'API adresi (isteğe bağlı)',
  secret: false,
  optional: true,
  hint: 'Pazaryeri adresini değiştirirse veya test ortamı kullanılacaksa doldurun; boşsa resmî adres kullanılır.',
};

/** The platforms that the service reaches through their API. */
export const MARKETPLACE_API_SPECS: Partial<Record<EcommercePlatform, MarketplaceApiSpec>> = {
  TRENDYOL: {
    where: 'Trendyol Satıcı Paneli › Hesap Bilgilerim › Entegrasyon Bilgileri',
    pushStock: true,
    fields: [
      { key: 'sellerId', label: 'Satıcı ID (Cari ID)', secret: false },
      { key: 'apiKey', label: 'API Key', secret: false },
      { key: 'apiSecret', label: 'API Secret', secret: true },
      baseUrlField,
    ],
  },
  HEPSIBURADA: {
    where: 'Hepsiburada Merchant Portal › Hesap Ayarları › Entegrasyon (servis anahtarı)',
    pushStock: true,
    fields: [
      { key: 'merchantId', label: 'Mağaza ID (Merchant ID)', secret: false },
      { key: 'username', label: 'API kullanıcı adı', secret: false },
      { key: 'secretKey', label: 'Servis anahtarı (Secret Key)', secret: true },
      baseUrlField,
    ],
  },
  N11: {
    where: 'n11 Mağazam › Hesabım › API Hesapları',
    pushStock: true,
    fields: [
      { key: 'appKey', label: 'App Key', secret: false },
      { key: 'appSecret', label: 'App Secret', secret: true },
      baseUrlField,
    ],
  },
  CICEKSEPETI: {
    where: 'Çiçeksepeti Satıcı Paneli › Hesap Ayarlarım › Entegrasyon',
    pushStock: true,
    fields: [{ key: 'apiKey', label: 'API Key', secret: true }, baseUrlField],
  },
  PAZARAMA: {
    where: 'Pazarama İş Ortağım › Hesap Bilgileri › API Bilgileri',
    pushStock: true,
    fields: [
      { key: 'clientId', label: 'API Key (Client ID)', secret: false },
      { key: 'clientSecret', label: 'Secret Key (Client Secret)', secret: true },
      baseUrlField,
    ],
  },
  STOCKMOUNT: {
    where: 'StockMount › Ayarlar › API Kullanıcısı',
    pushStock: false,
    fields: [
      { key: 'username', label: 'Kullanıcı adı', secret: false },
      { key: 'apiKey', label: 'API Key', secret: false },
      { key: 'apiPassword', label: 'API şifresi', secret: true },
      {
        key: 'storeId',
        label: 'Mağaza ID',
        secret: false,
        optional: true,
        hint: 'Boşsa tüm mağazaların siparişleri çekilir.',
      },
      baseUrlField,
    ],
  },
};

/**
 * An order can skip `PREPARING` and go from `NEW` straight to `SHIPPED`. Once shipped it can no
 * longer be cancelled, only delivered or returned. `CANCELLED` and `RETURNED` are final, and no
 * transition leads back to `NEW`.
 */
export const ECOMMERCE_ORDER_STATUSES = [
  'NEW',
  'PREPARING',
  'SHIPPED',
  'DELIVERED',
  'CANCELLED',
  'RETURNED',
] as const;
export type EcommerceOrderStatus = (typeof ECOMMERCE_ORDER_STATUSES)[number];

export const ECOMMERCE_ORDER_STATUS_LABELS = labelled<EcommerceOrderStatus>({
  NEW: 'Yeni',
  PREPARING: 'Hazırlanıyor',
  SHIPPED: 'Kargoda',
  DELIVERED: 'Teslim edildi',
  CANCELLED: 'İptal',
  RETURNED: 'İade',
});
/**
 * Accepts each known status. Whether a step is allowed depends on the order's current status, so
 * that has to be looked up in `ECOMMERCE_ORDER_TRANSITIONS`.
 */
export const ecommerceOrderStatusSchema = schema(() => z.enum(ECOMMERCE_ORDER_STATUSES));

/** Where an order may go from each status. */
export const ECOMMERCE_ORDER_TRANSITIONS = openTable<EcommerceOrderStatus, readonly EcommerceOrderStatus[]>(
  () => [],
  {
    NEW: ['PREPARING', 'SHIPPED', 'CANCELLED'],
    PREPARING: ['SHIPPED', 'CANCELLED'],
    SHIPPED: ['DELIVERED', 'RETURNED'],
    DELIVERED: ['RETURNED'],
    CANCELLED: [],
    RETURNED: [],
  },
);

/** Offered when a channel order is shipped; the name itself is stored with the order. */
export const CARGO_COMPANIES = [
  'Yurtiçi Kargo',
  'Aras Kargo',
  'MNG Kargo',
  'PTT Kargo',
  'Sürat Kargo',
  'Trendyol Express',
  'HepsiJet',
  'Kolay Gelsin',
  'UPS',
  'DHL',
] as const;

/** A percentage up to `max`. */
const rateText = (max: number) =>
  z
    .string()
    .trim()
    .regex(/^\d{1,3}(\.\d{1,2})?$/, 'Geçerli bir oran girin.')
    .refine((text) => Number(text) <= max, `Oran en fazla %${max} olabilir.`);

/**
 * Both rates are text and pass two tests: the form, then the limit. A commission of '99' passes,
 * '99.5' has a valid form but is over 99, and '1000' already fails on its form. Omitted rates
 * become '0'.
 */
export const upsertEcommerceChannelRequestSchema = schema(() =>
  z.object({
    name: z.string().trim().min(2, 'Kanal adı en az 2 karakter olmalıdır.').max(120),
    platform: z.enum(ECOMMERCE_PLATFORMS),
    commissionRate: rateText(99).default('0'),
    /** What the channel's prices are above the company's own, in percent. */
    priceMarkup: rateText(500).default('0'),
    /** The account that the channel's orders are invoiced to. */
    currentAccountId: id().nullish(),
    /** Ships the orders; without one the stock of all warehouses counts. */
    warehouseId: id().nullish(),
    isActive: z.boolean().default(true),
  }),
);
export type UpsertEcommerceChannelRequest = z.input<typeof upsertEcommerceChannelRequestSchema>;

/**
 * The request names no platform, so `credentials` takes any key of up to 80 characters, and
 * `pushStock` may be true even for StockMount, whose spec has it false. Matching either with
 * `MARKETPLACE_API_SPECS` needs the channel's platform.
 */
export const updateEcommerceIntegrationRequestSchema = schema(() =>
  z.object({
    enabled: z.boolean(),
    /** Fetches new orders every 15 minutes. */
    autoSync: z.boolean().default(false),
    /** Sends stock and channel prices with each synchronisation. */
    pushStock: z.boolean().default(false),
    /** By the keys of the platform's credential fields. A secret that is left out stays as it is. */
    credentials: z.record(z.string().max(80), z.string().trim().max(500).nullable()).default({}),
  }),
);
export type UpdateEcommerceIntegrationRequest = z.input<typeof updateEcommerceIntegrationRequestSchema>;

/**
 * An empty object is valid: `since` then stays undefined rather than getting a default date.
 */
export const syncEcommerceChannelRequestSchema = schema(() => z.object({ since: isoDateSchema.optional() }));
export type SyncEcommerceChannelRequest = z.input<typeof syncEcommerceChannelRequestSchema>;

/** An order list downloaded from a marketplace's seller panel. */
export const importEcommerceOrdersRequestSchema = schema(() =>
  z.object({
    channelId: id(),
    fileName: z.string().trim().min(1).max(200),
    contentBase64: z.string().min(1).max(7_000_000),
  }),
);
/**
 * The limit on `contentBase64` counts encoded characters. Four of them carry three bytes, so
 * 7,000,000 characters hold a file of at most 5,250,000 bytes.
 */
export type ImportEcommerceOrdersRequest = z.input<typeof importEcommerceOrdersRequestSchema>;

/**
 * `description` is required even when `productId` is set, so a line that matches no product can
 * still be recognised by its text.
 */
export const ecommerceOrderLineInputSchema = schema(() =>
  z.object({
    /** Null for a line that matches no product. */
    productId: id().nullish(),
    sku: nullableText(80),
    description: z.string().trim().min(1, 'Ürün adı zorunludur.').max(300),
    quantity: positiveQuantityText(3),
    unitPriceGross: moneyAmountSchema,
  }),
);

/**
 * Texts are trimmed before their length is checked, so an order number of blanks counts as empty
 * and fails. The request carries neither a status nor a total, and needs between 1 and 200 lines.
 */
export const createEcommerceOrderRequestSchema = schema(() =>
  z.object({
    channelId: id(),
    externalOrderNo: z.string().trim().min(1, 'Sipariş numarası zorunludur.').max(80),
    orderDate: isoDateSchema,
    customerName: z.string().trim().min(2, 'Müşteri adı zorunludur.').max(200),
    customerPhone: nullableText(32),
    shippingAddress: nullableText(1000),
    notes: nullableText(1000),
    lines: z.array(ecommerceOrderLineInputSchema).min(1, 'En az bir ürün satırı olmalıdır.').max(200),
  }),
);
export type CreateEcommerceOrderRequest = z.input<typeof createEcommerceOrderRequestSchema>;

/**
 * Only `SHIPPED` needs both cargo details. The test is for truthiness, so null, undefined and an
 * empty string all count as missing. The issue lands on `trackingNumber` even when just the
 * company is absent. With other statuses the two fields are accepted but not required.
 */
export const changeEcommerceOrderStatusRequestSchema = schema(() =>
  z
    .object({
      status: ecommerceOrderStatusSchema,
      cargoCompany: nullableText(80),
      trackingNumber: nullableText(80),
    })
    .refine((change) => change.status !== 'SHIPPED' || (change.cargoCompany && change.trackingNumber), {
      path: ['trackingNumber'],
      error: 'Kargoya verirken kargo firması ve takip numarası girilmelidir.',
    }),
);
export type ChangeEcommerceOrderStatusRequest = z.input<typeof changeEcommerceOrderStatusRequestSchema>;

/**
 * `OPEN` is a filter value, not an order status, so `ecommerceOrderStatusSchema` refuses it.
 * Spreading the status list keeps the filter in step when a status is added. Without `status` the
 * field stays undefined.
 */
export const ecommerceOrderListQuerySchema = schema(() =>
  z.object({
    ...paginationQuerySchema.shape,
    channelId: id().optional(),
    status: z.enum([...ECOMMERCE_ORDER_STATUSES, 'OPEN']).optional(),
    search: optionalText(100),
  }),
);
export type EcommerceOrderListQuery = z.input<typeof ecommerceOrderListQuerySchema>;

/**
 * Each bound is optional on its own, so an empty query or a lone `from` is valid.
 */
export const ecommerceReportQuerySchema = schema(() =>
  z.object({ from: isoDateSchema.optional(), to: isoDateSchema.optional() }),
);
export type EcommerceReportQuery = z.input<typeof ecommerceReportQuerySchema>;
