import { csvText } from '@/lib';
import type { BaBsReport, BaBsRow } from './accounting-api';

const HEADER = ['Form', 'Cari kodu', 'Unvan', 'VKN/TCKN', 'Belge sayısı', 'Tutar (KDV hariç, TL)'];

const toRow = (form: string, { code, name, taxIdentifier, documentCount, amount }: BaBsRow) => [
  form,
  code,
  name,
  taxIdentifier ?? '',
  { number: String(documentCount) },
  { number: amount },
];

/** Both forms as one table that can be added up. */
export const toCsv = ({ ba, bs }: Pick<BaBsReport, 'ba' | 'bs'>) =>
  csvText([HEADER, ...ba.map((row) => toRow('Ba', row)), ...bs.map((row) => toRow('Bs', row))]);

export const baBsFileName = ({ year, month }: Pick<BaBsReport, 'year' | 'month'>) =>
  `ba-bs-${year}-${String(month).padStart(2, '0')}.csv`;
