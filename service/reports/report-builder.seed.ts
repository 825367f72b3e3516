/*
 * Seeds the shared custom reports by copying the chosen templates into the owner's name, in the
 * order in which REPORT_TEMPLATES lists them.
 */
import { REPORT_TEMPLATES } from '@/domain';
import type { HistoryEvent } from '../history';

/** The ready-made reports that somebody has kept. */
const kept = ['monthly-sales', 'top-products', 'expense-by-category', 'debtors'];

export const keepReports: HistoryEvent = {
  daysAgo: 45,
  apply({ customReports }, { owner }) {
    for (const { key, label, spec, view } of REPORT_TEMPLATES) {
      if (!kept.includes(key)) continue;
      customReports.create({ name: label, isShared: true, spec, view: { type: view }, ownerId: owner.id });
    }
  },
};
