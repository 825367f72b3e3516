import { createTaxRateRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';

/** Gives a company the VAT rates of the country, one of which holds where a product names none. */
export function openUsualTaxRates({ taxRates }: CompanyRecords, usual: number): void {
  for (const rate of [usual, ...[20, 10, 1, 0].filter((other) => other !== usual)]) {
    const request = { code: `KDV${rate}`, name: `KDV %${rate}`, rate, isDefault: rate === usual };
    taxRates.create(createTaxRateRequestSchema.parse(request));
  }
}
