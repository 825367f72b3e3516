/*
 * Creates the sample tax rates of a company and its sale price lists, with an item for each
 * product that qualifies. It finds customer groups by name and takes the products as they stand,
 * so both must be in the records before openPriceLists runs; a product added later gets no item.
 */
import {
  createPriceListRequestSchema,
  createTaxRateRequestSchema,
  upsertPriceListItemRequestSchema,
} from '@/domain';
import type { CompanyRecords } from './records';

/** A list of sale prices for a group of customers, each a share of the product's own price from a quantity on. */
type Opening = { name: string; group: string; minQuantity: string; percent: number };

/**
 * The default rate is the one salesTaxOf falls back on for products without a rate of their own,
 * so exactly one row carries the mark.
 */
const taxRates = [
  { code: 'KDV10', name: 'KDV %10', rate: 10, isDefault: true },
  { code: 'KDV20', name: 'KDV %20', rate: 20 },
  { code: 'KDV1', name: 'KDV %1', rate: 1 },
  { code: 'KDV0', name: 'KDV %0', rate: 0 },
];

export const furniturePriceLists: Opening[] = [
  { name: 'Bayi', group: 'Mobilya mağazaları', minQuantity: '1', percent: 85 },
  { name: 'Proje ve Otel', group: 'Oteller', minQuantity: '6', percent: 78 },
];

/** The lists hold whatever the company makes and stocks. */
export function openPriceLists(records: CompanyRecords, lists: Opening[]) {
  for (const rate of taxRates) records.taxRates.create(createTaxRateRequestSchema.parse(rate));
  for (const { name, group, minQuantity, percent } of lists) {
    const currentAccountGroupId = records.accountGroups.with('name', group)[0]?.id;
    const request = createPriceListRequestSchema.parse({ name, type: 'SALES', currentAccountGroupId });
    const priceListId = records.priceLists.create(request).id;
    for (const {
      id: productId,
      baseUnitId: unitId,
      type,
      currency,
      defaultSalePrice,
    } of records.products.all()) {
      // Services and other goods without stock, prices in another currency and products without a
      // sale price get no item, as there is nothing here to take a percentage of in lira.
      if (type !== 'STOCKED' || currency !== 'TRY' || !defaultSalePrice) continue;
      // A product at 1250 gets 1062.50 in a list of 85 percent and 975.00 in one of 78. The price
      // stays a string with two decimals.
      const price = ((Number(defaultSalePrice) * percent) / 100).toFixed(2);
      const item = upsertPriceListItemRequestSchema.parse({ productId, unitId, minQuantity, price });
      records.priceListItems.create({ ...item, priceListId });
    }
  }
}
