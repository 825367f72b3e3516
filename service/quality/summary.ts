/*
 * Reports the share of rejected goods by supplier and by product for a period. Decided inspections
 * are picked by the day of their decision, grouped by a key and reduced to one rate for each
 * group.
 */
import { z } from 'zod';
import { isoDateSchema } from '@/domain';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { groupedBy } from '../grouped-by';
import { get, type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';
import type { Inspection } from './inspections';

const periodSchema = z.object({ dateFrom: isoDateSchema, dateTo: isoDateSchema });

/** How much was rejected of what came from each supplier, and of each product. */
function qualitySummary({ records, query }: MemberContext) {
  const { dateFrom, dateTo } = query(periodSchema);
  // Both ends of the period are included. The day is the Turkish one, so a decision at 22:30 UTC
  // counts for the next day.
  const decided = records.qualityInspections.all().filter(({ decision }) => {
    const day = decision && turkishDay(new Date(decision.inspectedAt));
    return day && day >= dateFrom && day <= dateTo;
  });
  const ratesBy = (
    inspections: readonly Stored<Inspection>[],
    keyOf: (inspection: Stored<Inspection>) => string,
    nameOf: (key: string) => string,
  ) =>
    groupedBy(inspections, keyOf).map(([key, group]) => {
      // The rate is weighted by quantity: 4.5 rejected of 30 and 0 of 25 give 450 / 55 = 8.18,
      // where averaging 15 and 0 would give 7.5.
      const inspected = sum(group.map(({ quantity }) => Number(quantity)));
      const rejected = sum(group.map(({ decision }) => Number(decision?.rejectedQuantity)));
      return {
        key,
        name: nameOf(key),
        inspections: group.length,
        rejectRate: roundHalfUp((100 * rejected) / inspected, 2),
      };
    });
  // Made goods and inspections by hand have no supplier, so they count by product only.
  return {
    bySupplier: ratesBy(
      decided.filter(({ source }) => source?.supplierId),
      ({ source }) => source?.supplierId ?? '',
      (id) => records.currentAccounts.get(id).name,
    ),
    byProduct: ratesBy(
      decided,
      ({ productId }) => productId,
      (id) => records.products.get(id).name,
    ),
  };
}

export const summaryRoutes = [get('quality/summary', requireMember('quality.view'), qualitySummary)];
