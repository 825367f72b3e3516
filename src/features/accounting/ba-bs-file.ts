import type { BaBsReport, BaBsRow } from './accounting-api';

const HEADER = ['Form', 'Cari kodu', 'Unvan', 'VKN/TCKN', 'Belge sayısı', 'Tutar (KDV hariç, TL)'];

/** A spreadsheet would run a text that begins like a formula. */
const plainText = (text: string) => (/^[=+\-@]/.test(text) ? `'${text}` : text);

const cellsOf = (form: string, { code, name, taxIdentifier, documentCount, amount }: BaBsRow) => [
  form,
  plainText(code),
  plainText(name),
  plainText(taxIdentifier ?? ''),
  String(documentCount),
  amount,
];

const toLine = (cells: readonly string[]) => cells.map((cell) => `"${cell.replaceAll('"', '""')}"`).join(';');

/** Both forms as one table that spreadsheets read. */
export function toCsv({ ba, bs }: Pick<BaBsReport, 'ba' | 'bs'>): string {
  const lines = [HEADER, ...ba.map((row) => cellsOf('Ba', row)), ...bs.map((row) => cellsOf('Bs', row))];
  return `\uFEFF${lines.map(toLine).join('\n')}`;
}

export const baBsFileName = ({ year, month }: Pick<BaBsReport, 'year' | 'month'>) =>
  `ba-bs-${year}-${String(month).padStart(2, '0')}.csv`;
