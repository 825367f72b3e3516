import { isCalendarDay } from './calendar';

/** A cell of a table: a text, where days are written like 2026-03-05, or a number as the service gives it. */
export type Cell = string | { readonly number: string };

/** What a spreadsheet takes for a formula, a number or a day: "0123456789" would lose its zero, "1-2" be 1 February. */
const misread = /^(?:[=+\-@]|\d[\d\s.,:/%e+-]*$)/i;

/** For readers who want every text in quotes. */
export const quotedCsvText = (text: string) => `"${text.replaceAll('"', '""')}"`;

/** A formula that says no more than the text is the way in which spreadsheets leave it alone. */
const spreadsheetText = (text: string) =>
  quotedCsvText(misread.test(text) && !isCalendarDay(text) ? `=${quotedCsvText(text)}` : text);

/** For readers who take each text as it stands. */
export const plainCsvText = (text: string) => (/[";\n]/.test(text) ? quotedCsvText(text) : text);

/** Excel would run a name that begins like a formula. */
export const withoutFormula = (name: string) => name.replace(/^[=@]/, "'$&");

/** The table as a file that spreadsheets with Turkish settings open with numbers as numbers, and texts as texts. */
export function csvText(rows: readonly (readonly Cell[])[], writeText = spreadsheetText): string {
  const write = (cell: Cell) => (typeof cell === 'string' ? writeText(cell) : cell.number.replace('.', ','));
  return `\uFEFF${rows.map((row) => row.map(write).join(';')).join('\n')}`;
}
