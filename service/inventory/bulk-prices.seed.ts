/*
 * Two price updates of the past, run through the same applyRule and revertChange that the routes
 * use. Each rule goes through the request schema first, so the history can hold no rule that a
 * request could not send.
 */
import { bulkPriceRequestSchema } from '@/domain';
import { findByName, type HistoryEvent } from '../history';
import { withAuthor } from '../store';
import { applyRule, revertChange } from './bulk-prices';

/** The dealers' prices of fittings went up with the dollar; an offer for the dealers was taken back. */
export const changePrices: HistoryEvent[] = [
  {
    daysAgo: 210,
    apply(records, { manager }) {
      const categoryId = findByName(records.productCategories, 'Hırdavat').id;
      const rule = { filter: { categoryId }, field: 'SALE3', operation: 'PERCENT', value: 4.5 };
      withAuthor(manager.id, () => applyRule(records, bulkPriceRequestSchema.parse(rule)));
    },
  },
  {
    daysAgo: 64,
    apply(records) {
      const rule = {
        filter: { search: 'Masası' },
        field: 'SALE3',
        operation: 'FROM_FIELD',
        sourceField: 'SALE1',
        value: -15,
        rounding: 'TEN',
      };
      // Applied and undone within one event: the prices end where they began, but the record
      // stays, with revertedAt set.
      revertChange(records, applyRule(records, bulkPriceRequestSchema.parse(rule)));
    },
  },
];
