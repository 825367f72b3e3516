import { serialNumbersIn } from '@/business/lines/lines';
import { USUAL_TAX_RATE } from '@/business/product-tax';
import type { PriceLevelPrice, TradeDocument, TradeDocumentLine } from '@/data';
import type { DecimalString, TradeDocumentLineInput } from '@/domain';
import { roundHalfUp } from '@/lib';
import { joinTexts, money, NOT_A_NUMBER, percent } from '@/ui';
import { documentPrice } from './template-line';
import type { LineTemplate } from './templates-api';

export type Price = {
  unitPrice: DecimalString;
  /** Without one the price is in the document's currency. */
  priceCurrency?: string | null;
};

export type QuotedPrice = Price & {
  /** What the user says that the price's currency is worth in the document's. */
  priceRate: DecimalString;
};

/** A line as the form holds it. */
export type TradeLineDraft = QuotedPrice & {
  key: string;
  /** Absent, like the other members of the product, on a free line. */
  productId?: string | null;
  productVariantId?: string | null;
  unitId?: string | null;
  productCode?: string | null;
  description: string;
  quantity: DecimalString;
  /** What its field says where the barcode of a box was scanned. */
  quantityHint?: string;
  discountRate: DecimalString;
  taxRate: DecimalString;
  isLotTracked: boolean;
  isSerialTracked: boolean;
  lotCode: string;
  /** Separated by commas or line breaks. */
  serials: string;
  /** That of the product's card. */
  productCurrency?: string;
  /** What the form has put in the price field, and the account for which the service has confirmed it. */
  proposal?: Price & { accountId?: string };
  /** Offered beside the price. */
  priceLevels?: readonly (Price & Pick<PriceLevelPrice, 'level' | 'label'>)[];
  // No field shows these two: a draft that is edited keeps its own.
  discountAmount?: DecimalString;
  sourceLineId?: string | null;
};

export const emptyLine: Omit<TradeLineDraft, 'key'> = {
  description: '',
  quantity: '1',
  unitPrice: '0',
  priceRate: '',
  discountRate: '0',
  taxRate: USUAL_TAX_RATE,
  isLotTracked: false,
  isSerialTracked: false,
  lotCode: '',
  serials: '',
};

/** A number without the zeros at its end; nothing is 0. */
export const trimZeros = (number: DecimalString | null | undefined) => String(Number(number ?? 0));

/** A line of a template or of another document, priced in the currency of that, without lots or serials. */
export const lineFromTemplate = (
  key: string,
  line: LineTemplate['lines'][number] & { priceRate?: DecimalString | null },
  priceCurrency: string | undefined,
): TradeLineDraft => ({
  ...emptyLine,
  key,
  productId: line.productId,
  productVariantId: line.productVariantId,
  unitId: line.unitId,
  productCode: line.productCode,
  description: line.description,
  quantity: trimZeros(line.quantity),
  unitPrice: trimZeros(documentPrice(line)),
  priceCurrency,
  discountRate: trimZeros(line.discountRate),
  taxRate: trimZeros(line.taxRate ?? emptyLine.taxRate),
});

/** A line of the draft that is edited. Its price in lira goes on following the document's rate if it did. */
export const lineFromDocument = (
  line: TradeDocumentLine,
  { currency, exchangeRate }: Pick<TradeDocument, 'currency' | 'exchangeRate'>,
): TradeLineDraft => ({
  ...lineFromTemplate(line.id, line, line.priceCurrency ?? currency),
  unitPrice: trimZeros(line.unitPrice),
  priceRate: trimZeros(line.priceRate) === liraRate(exchangeRate) ? '' : (line.priceRate ?? ''),
  isLotTracked: Boolean(line.lotCode),
  isSerialTracked: Boolean(line.serialNumbers?.length),
  lotCode: line.lotCode ?? '',
  serials: line.serialNumbers?.join(', ') ?? '',
  discountAmount: Number(line.discountAmount) > 0 ? line.discountAmount : undefined,
  sourceLineId: line.sourceLineId,
});

/** What one lira is worth in the document's currency. */
const liraRate = (exchangeRate: DecimalString | null | undefined) =>
  Number(exchangeRate) > 0 ? String(roundHalfUp(1 / Number(exchangeRate), 6)) : undefined;

/** What one unit of a currency is worth in the document's. */
export type PriceRates = Readonly<Record<string, DecimalString | undefined>>;

/** The rates that the form knows already: the lira's follows from the document's, others from the first line that has one. */
export function knownRates(lines: readonly TradeLineDraft[], exchangeRate: DecimalString): PriceRates {
  const rates: Record<string, DecimalString | undefined> = { TRY: liraRate(exchangeRate) };
  for (const { priceCurrency, priceRate } of lines) {
    if (priceCurrency && Number(priceRate) > 0) rates[priceCurrency] ??= priceRate;
  }
  return rates;
}

type Discounts = Pick<TradeDocumentLine, 'discountRate' | 'discountAmount'>;

/** What is taken off a line, as a share and as an amount in the document's currency. */
export const discountText = ({ discountRate, discountAmount }: Discounts, currency: string) =>
  joinTexts(
    Number(discountRate) > 0 && `${percent(discountRate)} isk.`,
    Number(discountAmount) > 0 && `${money(discountAmount, currency)} isk.`,
  );

/** The line as the service takes it. A price in another currency without a rate stops the save. */
export function toLineRequest(
  line: TradeLineDraft,
  currency: string,
  rates: PriceRates,
): TradeDocumentLineInput {
  const { productId, priceCurrency } = line;
  const isForeign = priceCurrency && priceCurrency !== currency;
  const serialNumbers = line.isSerialTracked ? serialNumbersIn(line.serials) : [];
  return {
    productId: productId ?? undefined,
    unitId: (productId && line.unitId) || undefined,
    productVariantId: line.productVariantId ?? undefined,
    description: line.description,
    quantity: line.quantity,
    unitPrice: line.unitPrice || '0',
    discountRate: line.discountRate || '0',
    discountAmount: line.discountAmount || undefined,
    taxRate: line.taxRate,
    ...(isForeign && {
      priceCurrency,
      priceRate: line.priceRate || rates[priceCurrency] || NOT_A_NUMBER,
    }),
    sourceLineId: line.sourceLineId ?? undefined,
    lotCode: (line.isLotTracked && line.lotCode.trim()) || undefined,
    serialNumbers: serialNumbers.length > 0 ? serialNumbers : undefined,
  };
}
