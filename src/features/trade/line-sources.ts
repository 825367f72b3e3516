import { newLineKey } from '@/business/lines/lines';
import { isOtherUnit, type ProductPick } from '@/business/use-barcode-lookup';
import { apiPath, createQueries, type EffectivePrice, type TaxRate, taxRateOf } from '@/data';
import type { DecimalString, TradeSide } from '@/domain';
import { emptyLine, type Price, type TradeLineDraft, trimZeros } from './trade-lines';

/** What an account has bought or sold, as it was priced the last time. */
type RecentProduct = {
  productId: string;
  productVariantId?: string | null;
  unitId?: string | null;
  code: string;
  name: string;
  lastPrice: DecimalString;
  currency: string;
  lastDiscountRate: DecimalString;
  lastTaxRate: DecimalString;
  /** The number of documents. */
  times: number;
};

export const recentProducts = (accountId: string, side: TradeSide) =>
  createQueries('finance:trade:').get<RecentProduct[]>(
    apiPath`current-account-tools/${accountId}/recent-products`,
    {
      query: { side },
    },
  );

export const lineFromRecent = (recent: RecentProduct): TradeLineDraft => ({
  ...emptyLine,
  key: newLineKey(),
  productId: recent.productId,
  productVariantId: recent.productVariantId,
  unitId: recent.unitId,
  productCode: recent.code,
  description: recent.name,
  unitPrice: trimZeros(recent.lastPrice),
  priceCurrency: recent.currency,
  discountRate: trimZeros(recent.lastDiscountRate),
  taxRate: trimZeros(recent.lastTaxRate),
});

/** A line with one of the product, at the price on its card. */
export function lineFromProduct(
  pick: ProductPick,
  side: TradeSide,
  taxRates?: readonly TaxRate[],
): TradeLineDraft {
  const { product, variantId, lotCode, serialNumber } = pick;
  const isSale = side === 'SALES';
  const isBox = isOtherUnit(pick);
  const taxRate = taxRateOf(taxRates, isSale ? product.salesTaxRateId : product.purchaseTaxRateId);
  return {
    ...emptyLine,
    key: newLineKey(),
    productId: product.id,
    productVariantId: variantId,
    unitId: product.baseUnitId,
    productCode: product.code,
    description: product.name,
    isBox,
    quantity: isBox ? '' : '1',
    unitPrice: trimZeros(isSale ? product.defaultSalePrice : product.defaultPurchasePrice),
    priceCurrency: product.currency,
    taxRate: trimZeros(taxRate?.rate ?? emptyLine.taxRate),
    isLotTracked: product.isLotTracked,
    isSerialTracked: product.isSerialTracked,
    lotCode: lotCode ?? '',
    serials: serialNumber ?? '',
  };
}

/** A rate that was typed for another currency says nothing of this one. */
export const withPrice = (line: TradeLineDraft, { unitPrice, priceCurrency }: Price): TradeLineDraft => ({
  ...line,
  unitPrice,
  priceCurrency,
  priceRate: priceCurrency === line.priceCurrency ? line.priceRate : '',
});

/** The line with the price that applies to the account, unless the user has changed the price by then. */
export function withEffectivePrice(
  line: TradeLineDraft,
  picked: TradeLineDraft,
  { price, currency, levels }: EffectivePrice,
  side: TradeSide,
  priceLevel = 1,
): TradeLineDraft {
  const priceLevels = levels.map((level) => ({
    ...level,
    unitPrice: trimZeros(level.price),
    priceCurrency: picked.priceCurrency,
  }));
  const isSale = side === 'SALES';
  const own = isSale && priceLevel > 1 ? priceLevels.find(({ level }) => level === priceLevel) : undefined;
  const applies = own ?? { unitPrice: trimZeros(price), priceCurrency: currency ?? picked.priceCurrency };
  const isUntouched = line.unitPrice === picked.unitPrice;
  return {
    ...(price && isUntouched ? withPrice(line, applies) : line),
    priceLevels: isSale && levels.length > 1 ? priceLevels : undefined,
  };
}
