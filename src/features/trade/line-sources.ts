import { newLineKey } from '@/business/lines/lines';
import { type ProductPick, pickedQuantity } from '@/business/use-barcode-lookup';
import { apiPath, createQueries, type EffectivePrice } from '@/data';
import { type DecimalString, goodsName, type TradeSide } from '@/domain';
import { NOT_A_NUMBER } from '@/ui';
import { documentPrice } from './template-line';
import { emptyLine, type Price, type QuotedPrice, type TradeLineDraft, trimZeros } from './trade-lines';

/** What an account has bought or sold, as it was priced the last time. */
type RecentProduct = {
  productId: string;
  productVariantId?: string;
  unitId?: string;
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

export function lineFromRecent(recent: RecentProduct, accountId: string): TradeLineDraft {
  const price = { unitPrice: trimZeros(recent.lastPrice), priceCurrency: recent.currency };
  return {
    ...emptyLine,
    ...price,
    key: newLineKey(),
    productId: recent.productId,
    productVariantId: recent.productVariantId,
    unitId: recent.unitId,
    productCode: recent.code,
    description: recent.name,
    proposal: { ...price, accountId },
    discountRate: trimZeros(recent.lastDiscountRate),
    taxRate: trimZeros(recent.lastTaxRate),
  };
}

/** A line with one of the product, at the price on its card. */
export function lineFromProduct(pick: ProductPick, side: TradeSide, taxRate: DecimalString): TradeLineDraft {
  const { product, variantId, lotCode, serialNumber } = pick;
  const price = {
    unitPrice: trimZeros(side === 'SALES' ? product.defaultSalePrice : product.defaultPurchasePrice),
    priceCurrency: product.currency,
  };
  return {
    ...emptyLine,
    ...price,
    key: newLineKey(),
    productId: product.id,
    productVariantId: variantId,
    unitId: product.baseUnitId,
    productCode: product.code,
    description: goodsName(product, variantId),
    ...pickedQuantity(pick),
    productCurrency: product.currency,
    proposal: price,
    taxRate,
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

/** Whether the price is the one that the form has proposed. */
const isProposed = ({ proposal, unitPrice, priceCurrency }: TradeLineDraft) =>
  proposal?.unitPrice === unitPrice && proposal?.priceCurrency === priceCurrency;

/** Whether nobody has said yet that the price holds for the account: neither the service nor the user. */
export const isUnconfirmed = (line: TradeLineDraft, accountId = '') =>
  isProposed(line) && line.proposal?.accountId !== accountId;

/** The price in the currency of the document, at what its own is worth there. */
export function inDocumentCurrency(
  { unitPrice, priceRate }: QuotedPrice,
  currency: string,
  rate?: DecimalString,
): QuotedPrice {
  const worth = priceRate || rate;
  return {
    unitPrice: worth ? documentPrice({ unitPrice, priceRate: worth }) : NOT_A_NUMBER,
    priceCurrency: currency,
    priceRate: '',
  };
}

type PriceFor = { side: TradeSide; accountId?: string; priceLevel?: number };

/** The line with the price that applies to the account, unless the user has changed the price by then. */
export function withEffectivePrice(
  line: TradeLineDraft,
  { price, currency, levels = [] }: EffectivePrice,
  { side, accountId = '', priceLevel = 1 }: PriceFor,
): TradeLineDraft {
  const { productCurrency } = line;
  const isSale = side === 'SALES';
  const priceLevels = levels.map((level) => ({
    ...level,
    unitPrice: trimZeros(level.price),
    priceCurrency: productCurrency,
  }));
  const priced: TradeLineDraft = {
    ...line,
    priceLevels: isSale && productCurrency && levels.length > 1 ? priceLevels : undefined,
  };
  if (!isProposed(line)) return priced;
  const own = isSale && priceLevel > 1 ? priceLevels.find(({ level }) => level === priceLevel) : undefined;
  const { unitPrice, priceCurrency } = own ?? {
    unitPrice: trimZeros(price),
    priceCurrency: currency ?? productCurrency,
  };
  const applies = price ? { unitPrice, priceCurrency } : line;
  return {
    ...withPrice(priced, applies),
    proposal: { unitPrice: applies.unitPrice, priceCurrency: applies.priceCurrency, accountId },
  };
}
