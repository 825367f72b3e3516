/*
 * Opens the price lists and tax rates of a furniture company as history events. Each list is
 * computed from the sale prices on the product cards, so the products must be there first; the tax
 * rates are dated three days before the lists.
 */
import {
  type CreatePriceListRequest,
  createPriceListRequestSchema,
  upsertPriceListItemRequestSchema,
} from '@/domain';
import { companyAge, exchangeRates, type HistoryEvent } from '../history';
import { openUsualTaxRates } from './usual-tax-rates';

/** A list whose prices are each a share of the product's own, from a quantity on. */
type Opening = Partial<CreatePriceListRequest> & {
  name: string;
  /** The customers that it is for. */
  group?: string;
  minQuantity: string;
  /**
   * Percent of the card's sale price that is kept, not taken off: 85 turns 1000 into 850.
   */
  percent: number;
};

const priceLists: Opening[] = [
  { name: 'Bayi', group: 'Mobilya mağazaları', minQuantity: '1', percent: 85 },
  { name: 'Proje ve Otel', group: 'Oteller', minQuantity: '6', percent: 78 },
  {
    name: 'Avrupa ihracat fiyatları (Hannover Fuarı 2025)',
    currency: 'EUR',
    isActive: false,
    minQuantity: '10',
    percent: 90,
  },
  { name: 'Çerçeve sözleşme alışları', type: 'PURCHASE', isActive: false, minQuantity: '1', percent: 52 },
];

/** The lists hold whatever the company makes and stocks. */
export const openPriceLists: HistoryEvent = {
  daysAgo: companyAge + 2,
  apply(records) {
    records.priceLevelNames = ['Perakende', 'Toptan', 'Bayi'];
    for (const { group, minQuantity, percent, ...opening } of priceLists) {
      // A group that is not found by its name leaves this undefined, and the list then holds for
      // every account.
      const currentAccountGroupId = group && records.accountGroups.with('name', group)[0]?.id;
      // The opening is spread last, so its own type, such as PURCHASE, wins over SALES.
      const request = createPriceListRequestSchema.parse({
        type: 'SALES',
        currentAccountGroupId,
        ...opening,
      });
      const priceListId = records.priceLists.create(request).id;
      const rate = Number(exchangeRates[request.currency] ?? 1);
      for (const {
        id: productId,
        baseUnitId: unitId,
        type,
        currency,
        defaultSalePrice,
      } of records.products.all()) {
        // Only prices in TRY can be divided by the rate below.
        if (type !== 'STOCKED' || currency !== 'TRY' || !defaultSalePrice) continue;
        // At a rate of 50, a card price of 1000 and 90 percent give 900 / 50 = 18.00. A currency
        // without a rate counts as 1.
        const price = ((Number(defaultSalePrice) * percent) / 100 / rate).toFixed(2);
        const item = upsertPriceListItemRequestSchema.parse({ productId, unitId, minQuantity, price });
        records.priceListItems.create({ ...item, priceListId });
      }
    }
  },
};

export const openTaxRates: HistoryEvent = {
  daysAgo: companyAge + 5,
  // Furniture has the lower rate.
  apply: (records) => openUsualTaxRates(records, 10),
};
