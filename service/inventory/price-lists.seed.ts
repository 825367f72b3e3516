import {
  createPriceListRequestSchema,
  createTaxRateRequestSchema,
  upsertPriceListItemRequestSchema,
} from '@/domain';
import { companyAge, type HistoryEvent } from '../history';

/** A list of sale prices for a group of customers, each a share of the product's own price from a quantity on. */
type Opening = { name: string; group: string; minQuantity: string; percent: number };

const usualTaxRates = [
  { code: 'KDV10', name: 'KDV %10', rate: 10, isDefault: true },
  { code: 'KDV20', name: 'KDV %20', rate: 20 },
  { code: 'KDV1', name: 'KDV %1', rate: 1 },
  { code: 'KDV0', name: 'KDV %0', rate: 0 },
];

const priceLists: Opening[] = [
  { name: 'Bayi', group: 'Mobilya mağazaları', minQuantity: '1', percent: 85 },
  { name: 'Proje ve Otel', group: 'Oteller', minQuantity: '6', percent: 78 },
];

/** The lists hold whatever the company makes and stocks. */
export const openPriceLists: HistoryEvent = {
  daysAgo: companyAge + 2,
  apply(records) {
    records.priceLevelNames = ['Perakende', 'Toptan', 'Bayi'];
    for (const { name, group, minQuantity, percent } of priceLists) {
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
        if (type !== 'STOCKED' || currency !== 'TRY' || !defaultSalePrice) continue;
        const price = ((Number(defaultSalePrice) * percent) / 100).toFixed(2);
        const item = upsertPriceListItemRequestSchema.parse({ productId, unitId, minQuantity, price });
        records.priceListItems.create({ ...item, priceListId });
      }
    }
  },
};

export const openTaxRates: HistoryEvent = {
  daysAgo: companyAge + 5,
  apply({ taxRates }) {
    for (const rate of usualTaxRates) taxRates.create(createTaxRateRequestSchema.parse(rate));
  },
};
