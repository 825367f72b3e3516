/*
 * Answers a workbook of the posted journal lines of a period, for members who may view accounting.
 * Each line is first turned into a record of cells by field, and the chosen format then decides
 * which of those fields appear, in what order and under which headers.
 */
import { LEDGER_EXPORT_COLUMNS, type LedgerExportField, ledgerExportQuerySchema } from '@/domain';
import type { Cell } from '@/lib';
import { FileAnswer } from '../http';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';
import { excelFile, writeWorkbook } from '../workbook';
import { accountByCode } from './accounts';
import { lira, type PostedLine, postedLines } from './balances';

/**
 * The return type asks for a cell for each export field, so a new field doesn't compile until it
 * is filled here. The line number is the position in the entry plus 1, found by identity: the
 * posted line must be the very object that the entry holds.
 */
const cellsOf = (
  records: CompanyRecords,
  { entry, line, debit, credit }: PostedLine,
): Record<LedgerExportField, Cell> => ({
  entryNumber: entry.entryNumber,
  entryDate: entry.entryDate,
  entryDescription: entry.description,
  lineNo: { number: String(entry.lines.indexOf(line) + 1) },
  lineDescription: line.description || entry.description,
  documentNumber: line.documentNumber ?? '',
  accountCode: line.accountCode,
  accountName: accountByCode(records, line.accountCode).name,
  debit: { number: lira(debit) },
  credit: { number: lira(credit) },
});

/** The posted lines of a period in the columns that another accounting package reads. */
function exportJournal({ records, query }: MemberContext) {
  const { format, dateFrom, dateTo } = query(ledgerExportQuerySchema);
  const { columns } = LEDGER_EXPORT_COLUMNS[format];
  const rows = postedLines(records.journalEntries)
    .filter(({ entry }) => entry.entryDate >= dateFrom && entry.entryDate <= dateTo)
    .map((posted) => cellsOf(records, posted));
  // Headers and cells run over the same columns, which keeps them aligned. Without rows the header
  // row remains.
  const table = [
    columns.map(({ header }) => header),
    ...rows.map((cells) => columns.map(({ field }) => cells[field])),
  ];
  return new FileAnswer(excelFile('yevmiye.xlsx', writeWorkbook(table)));
}

export const journalExportRoutes = [
  get('accounting/export/journal', requireMember('accounting.view'), exportJournal),
];
