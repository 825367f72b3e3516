import { csvText, quotedCsvText, withoutFormula } from '@/lib';
import type { BaBsReport, BaBsRow } from './accounting-api';

const HEADER = ['Form', 'Cari kodu', 'Unvan', 'VKN/TCKN', 'Belge sayısı', 'Tutar (KDV hariç, TL)'];

const toRow = (form: string, { code, name, taxIdentifier, documentCount, amount }: BaBsRow) => [
  form,
  code,
  withoutFormula(name),
  taxIdentifier ?? '',
  String(documentCount),
  amount,
];

/** Both forms as one table. Accounting programs read it, too, and take each cell as it is. */
export const toCsv = ({ ba, bs }: Pick<BaBsReport, 'ba' | 'bs'>) =>
  csvText(
    [HEADER, ...ba.map((row) => toRow('Ba', row)), ...bs.map((row) => toRow('Bs', row))],
    quotedCsvText,
  );

export const baBsFileName = ({ year, month }: Pick<BaBsReport, 'year' | 'month'>) =>
  `ba-bs-${year}-${String(month).padStart(2, '0')}.csv`;
