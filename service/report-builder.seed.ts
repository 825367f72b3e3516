/*
 * Stores the ready-made templates whose keys are in kept as custom reports, shared with others and
 * belonging to the given owner; other templates are skipped.
 */
import { REPORT_TEMPLATES } from '@/domain';
import type { CompanyRecords } from './records';

/** The ready-made reports that somebody has kept. */
const kept = ['monthly-sales', 'top-products', 'expense-by-category', 'debtors'];

export function keepReports({ customReports }: CompanyRecords, ownerId: string) {
  for (const { key, label, spec, view } of REPORT_TEMPLATES) {
    if (!kept.includes(key)) continue;
    customReports.create({ name: label, isShared: true, spec, view: { type: view }, ownerId });
  }
}
