import type { DecimalString } from '../core/common';

/** What the calculation needs of a line. Texts that are no plain decimals make the amounts NaN. */
export type TradeLineInput = {
  quantity: DecimalString | number;
  unitPrice: DecimalString;
  /** Turns the unit price into the document currency. */
  priceRate?: DecimalString | null;
  /** Percent of the gross. */
  discountRate?: DecimalString | null;
  /** In document currency, on top of the percentage. */
  discountAmount?: DecimalString | null;
  taxRate?: DecimalString | null;
};

export type TradeLineAmounts = {
  gross: number;
  discount: number;
  net: number;
  tax: number;
  total: number;
};

export type TradeTotals = {
  subtotal: number;
  discountTotal: number;
  taxTotal: number;
  /** The share of the VAT that the buyer withholds. */
  withholdingTotal: number;
  /** The amount payable. */
  grandTotal: number;
  /** One row for each VAT rate, the lowest first. */
  taxBreakdown: { rate: number; base: number; tax: number }[];
};

/**
 * Rounds to cents with halves going away from zero. The tiny addition lifts products such as
 * 1.005 × 100, which a double stores just below the half.
 */
export function roundMoney(x: number): number {
  const rounded = Math.round(Math.abs(x) * 100 + 1e-9) / 100;
  // 0 - 0 is 0, where -0 would be shown with its sign.
  return x < 0 ? 0 - rounded : rounded;
}

/** The fraction that a rate such as "5/10" stands for; 0 where there is none. */
export function withholdingFraction(rate: string | null | undefined): number {
  const [numerator, denominator] = (rate ?? '').split('/').map(Number);
  return numerator && denominator ? numerator / denominator : 0;
}

export function calcTradeLine(line: TradeLineInput): TradeLineAmounts {
  const price = Number(line.unitPrice) * (line.priceRate ? Number(line.priceRate) : 1);
  const gross = roundMoney(Number(line.quantity) * price);
  const discount = roundMoney(
    (gross * Number(line.discountRate ?? 0)) / 100 + Number(line.discountAmount ?? 0),
  );
  const net = roundMoney(gross - discount);
  const tax = roundMoney((net * Number(line.taxRate ?? 0)) / 100);
  return { gross, discount, net, tax, total: roundMoney(net + tax) };
}

export function calcTradeTotals(
  lines: readonly TradeLineInput[],
  withholdingRate?: string | null,
): TradeTotals {
  const sums = { gross: 0, discount: 0, tax: 0 };
  const byRate = new Map<number, { base: number; tax: number }>();
  for (const line of lines) {
    const { gross, discount, net, tax } = calcTradeLine(line);
    sums.gross += gross;
    sums.discount += discount;
    sums.tax += tax;

    const rate = Number(line.taxRate ?? 0);
    const row = byRate.get(rate) ?? { base: 0, tax: 0 };
    byRate.set(rate, { base: row.base + net, tax: row.tax + tax });
  }

  const subtotal = roundMoney(sums.gross);
  const discountTotal = roundMoney(sums.discount);
  const taxTotal = roundMoney(sums.tax);
  const withholdingTotal = roundMoney(taxTotal * withholdingFraction(withholdingRate));
  return {
    subtotal,
    discountTotal,
    taxTotal,
    withholdingTotal,
    grandTotal: roundMoney(subtotal - discountTotal + taxTotal - withholdingTotal),
    taxBreakdown: Array.from(byRate, ([rate, { base, tax }]) => ({
      rate,
      base: roundMoney(base),
      tax: roundMoney(tax),
    })).sort((a, b) => a.rate - b.rate),
  };
}
