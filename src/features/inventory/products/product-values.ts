import type { ProductRecord } from '@/data';
import type { DecimalString, ProductType } from '@/domain';

/** What the form of a product card holds. */
export type ProductValues = {
  name: string;
  code: string;
  type: ProductType;
  shortDescription: string;
  description: string;
  categoryId: string;
  brandId: string;
  tagIds: string[];
  baseUnitId: string;
  purchaseTaxRateId: string;
  salesTaxRateId: string;
  currency: string;
  defaultSalePrice: DecimalString;
  salePrice2: DecimalString;
  salePrice3: DecimalString;
  defaultPurchasePrice: DecimalString;
  allowNegativeStock: keyof typeof NEGATIVE_STOCK;
  minStock: DecimalString;
  maxStock: DecimalString;
  reorderLevel: DecimalString;
  isSerialTracked: boolean;
  isLotTracked: boolean;
  trackExpiry: boolean;
  hasVariants: boolean;
  primaryBarcode: string;
  weightKg: DecimalString;
  volumeM3: DecimalString;
  widthCm: DecimalString;
  heightCm: DecimalString;
  depthCm: DecimalString;
  countryOfOrigin: string;
  manufacturerCode: string;
};

/** With null the product follows its warehouse, or the company. */
const NEGATIVE_STOCK = { inherit: null, allow: true, deny: false } as const;

/** Of a product that isn't kept in stock: it has no limits to send, be they those that the card had. */
const WITHOUT_STOCK = {
  allowNegativeStock: null,
  minStock: undefined,
  maxStock: undefined,
  reorderLevel: undefined,
  isSerialTracked: false,
  isLotTracked: false,
  trackExpiry: false,
} as const;

export const newProduct: ProductValues = {
  allowNegativeStock: 'inherit',
  minStock: '',
  maxStock: '',
  reorderLevel: '',
  isSerialTracked: false,
  isLotTracked: false,
  trackExpiry: false,
  name: '',
  code: '',
  type: 'STOCKED',
  shortDescription: '',
  description: '',
  categoryId: '',
  brandId: '',
  tagIds: [],
  baseUnitId: '',
  purchaseTaxRateId: '',
  salesTaxRateId: '',
  currency: 'TRY',
  defaultSalePrice: '',
  salePrice2: '',
  salePrice3: '',
  defaultPurchasePrice: '',
  hasVariants: false,
  primaryBarcode: '',
  weightKg: '',
  volumeM3: '',
  widthCm: '',
  heightCm: '',
  depthCm: '',
  countryOfOrigin: '',
  manufacturerCode: '',
};

/** Only lots expire. */
export const withLots = (isLotTracked: boolean): Partial<ProductValues> =>
  isLotTracked ? { isLotTracked } : { isLotTracked, trackExpiry: false };
export const withExpiry = (trackExpiry: boolean): Partial<ProductValues> =>
  trackExpiry ? { trackExpiry, isLotTracked: true } : { trackExpiry };

const PRICES = ['defaultSalePrice', 'salePrice2', 'salePrice3', 'defaultPurchasePrice'] as const;

/** Another currency than that of a stored card. Its prices go, to be entered anew, and come back with their own. */
export function withCurrency(
  currency: string,
  values: ProductValues,
  stored?: ProductRecord,
): Partial<ProductValues> {
  if (!stored || currency.length < 3) return { currency };
  const isOwn = currency.toUpperCase() === stored.currency;
  const prices = PRICES.flatMap((name) => {
    const own = stored[name] ?? '';
    return values[name] === (isOwn ? '' : own) ? [[name, isOwn ? own : '']] : [];
  });
  return { currency, ...Object.fromEntries(prices) };
}

/** What a stored card calls or writes otherwise. Its barcodes are kept with its variants. */
export const toProductValues = ({ tags, allowNegativeStock }: ProductRecord) =>
  ({
    tagIds: tags.map(({ id }) => id),
    allowNegativeStock: allowNegativeStock ? 'allow' : allowNegativeStock === false ? 'deny' : 'inherit',
    primaryBarcode: '',
  }) as const;

export const toProductRequest = ({
  allowNegativeStock,
  currency,
  countryOfOrigin,
  ...values
}: ProductValues) => ({
  ...values,
  allowNegativeStock: NEGATIVE_STOCK[allowNegativeStock],
  // The form keeps what it hides, for whoever has touched another type by mistake.
  ...(values.type !== 'STOCKED' && WITHOUT_STOCK),
  currency: currency.trim().toUpperCase() || 'TRY',
  countryOfOrigin: countryOfOrigin.toUpperCase(),
});

/** An emptied text clears what is stored, as null does with the further sale prices. */
export const toChangedProduct = (values: ProductValues) => ({
  ...toProductRequest(values),
  salePrice2: values.salePrice2 || null,
  salePrice3: values.salePrice3 || null,
});

export const checkTracking = ({ type, trackExpiry, isLotTracked }: ProductValues) =>
  type === 'STOCKED' &&
  trackExpiry &&
  !isLotTracked &&
  'Son kullanma tarihi takibi için lot takibi açık olmalıdır.';
