import { inventory, type ProductRecord, taxRateOf, useTaxRates } from '@/data';
import type { DecimalString, TradeSide } from '@/domain';

/** What most goods are traded with, where the company names no usual rate. */
export const USUAL_TAX_RATE = '20';

/** Gives the VAT, in percent, that a product is sold or bought with. */
export function useProductTax() {
  const { data } = useTaxRates();
  return async (product: ProductRecord, side: TradeSide): Promise<DecimalString> => {
    const taxRates =
      data ??
      (await inventory.taxRates
        .list()
        .fetch()
        .catch(() => undefined));
    const own = taxRateOf(taxRates, side === 'SALES' ? product.salesTaxRateId : product.purchaseTaxRateId);
    return String(Number(own?.rate ?? USUAL_TAX_RATE));
  };
}
