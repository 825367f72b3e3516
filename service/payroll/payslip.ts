/*
 * Lays out one payroll line as a PDF of text rows, from the earnings through the withholdings to
 * the amount paid out.
 */
import { textPdf } from '../pdf';
import type { PayrollLine } from './runs';

/** What an employee gets to read of a month's pay. */
export function payslip(company: string, period: string, line: PayrollLine): Uint8Array<ArrayBuffer> {
  const row = (label: string, amount: number) => `${label.padEnd(34)}${amount.toFixed(2).padStart(14)}`;
  // Withholdings are negated to show as minus amounts. The bonus has no field of its own in the
  // line, so it is what remains of the gross after basic pay and overtime.
  return textPdf([
    company,
    `ÜCRET PUSULASI ${period}`,
    '',
    `${line.employeeName} · ${line.paidDays} gün`,
    '',
    row('Çalışma ücreti', line.baseEarning),
    row('Fazla mesai', line.overtimeAmount),
    row('Prim ve ikramiye', line.gross - line.baseEarning - line.overtimeAmount),
    row('Brüt kazanç', line.gross),
    row('SGK işçi payı', -line.sgkEmployee),
    row('İşsizlik işçi payı', -line.unemploymentEmployee),
    row('Gelir vergisi', -line.incomeTax),
    row('Damga vergisi', -line.stampTax),
    row('Net ücret', line.net),
    row('Avans ve kesintiler', line.payable - line.net),
    row('Ödenecek', line.payable),
  ]);
}
