import { crc32 } from 'node:zlib';
import { type Cell, daysBetween, isCalendarDay } from '@/lib';
import type { FileContent } from './company/files';

const schemas = 'http://schemas.openxmlformats.org';
const types = 'application/vnd.openxmlformats-officedocument.spreadsheetml';

/** The elements of a list, each with its number from 1. */
const elements = (items: readonly string[], write: (item: string, number: number) => string) =>
  items.map((item, index) => write(item, index + 1)).join('');

/** The files that one file needs, each with its kind. */
const relations = (targets: Readonly<Record<string, string>>) =>
  `<Relationships xmlns="${schemas}/package/2006/relationships">${elements(
    Object.keys(targets),
    (target, number) =>
      `<Relationship Id="rId${number}" Type="${schemas}/officeDocument/2006/relationships/${targets[target]}" Target="${target}"/>`,
  )}</Relationships>`;

/** The second style is that of days, as the reader's country writes them. */
const styles = `<styleSheet xmlns="${schemas}/spreadsheetml/2006/main"><fonts><font/></fonts><fills><fill/></fills><borders><border/></borders><cellStyleXfs><xf/></cellStyleXfs><cellXfs><xf/><xf numFmtId="14" applyNumberFormat="1"/></cellXfs></styleSheet>`;

/** What an Excel file needs beside its sheets, which lie in files of their own. */
const frame = (names: readonly string[], files: readonly string[]) => ({
  '[Content_Types].xml': `<Types xmlns="${schemas}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${types}.sheet.main+xml"/><Override PartName="/xl/styles.xml" ContentType="${types}.styles+xml"/>${elements(
    files,
    (file) => `<Override PartName="/xl/${file}" ContentType="${types}.worksheet+xml"/>`,
  )}</Types>`,
  '_rels/.rels': relations({ 'xl/workbook.xml': 'officeDocument' }),
  'xl/_rels/workbook.xml.rels': relations({
    ...Object.fromEntries(files.map((file) => [file, 'worksheet'])),
    'styles.xml': 'styles',
  }),
  'xl/styles.xml': styles,
  'xl/workbook.xml': `<workbook xmlns="${schemas}/spreadsheetml/2006/main" xmlns:r="${schemas}/officeDocument/2006/relationships"><sheets>${elements(
    names,
    (name, number) => `<sheet name="${name}" sheetId="${number}" r:id="rId${number}"/>`,
  )}</sheets></workbook>`,
});

const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** From 0: A, B, ... Z, AA, AB. */
const lettersOf = (column: number): string =>
  (column < 26 ? '' : lettersOf(Math.floor(column / 26) - 1)) + String.fromCharCode(65 + (column % 26));

/** A sheet's rows, the headings first. */
export type Table = readonly (readonly Cell[])[];

/** Excel counts days from here. */
export const dayZero = '1899-12-30';

/** The attributes and the content of a cell. */
function written(cell: Cell): string {
  if (typeof cell !== 'string') return cell.number ? `><v>${cell.number}</v>` : '>';
  return isCalendarDay(cell)
    ? ` s="1"><v>${daysBetween(dayZero, cell)}</v>`
    : ` t="inlineStr"><is><t>${escaped(cell)}</t></is>`;
}

function writeSheet(rows: Table): string {
  const lines = rows.map((row, index) => {
    const cells = row.map((cell, column) => `<c r="${lettersOf(column)}${index + 1}"${written(cell)}</c>`);
    return `<row r="${index + 1}">${cells.join('')}</row>`;
  });
  return `<worksheet xmlns="${schemas}/spreadsheetml/2006/main"><sheetData>${lines.join('')}</sheetData></worksheet>`;
}

/** The smallest Excel file that holds the tables, each in a sheet of its name. */
export function writeSheets(tables: Readonly<Record<string, Table>>): Uint8Array<ArrayBuffer> {
  const files = Object.keys(tables).map((_, index) => `worksheets/sheet${index + 1}.xml`);
  const sheets = Object.values(tables).map((rows, index) => [`xl/${files[index]}`, writeSheet(rows)]);
  return zip({ ...frame(Object.keys(tables), files), ...Object.fromEntries(sheets) });
}

export const writeWorkbook = (rows: Table) => writeSheets({ Sayfa1: rows });

export const excelFile = (name: string, bytes: Uint8Array<ArrayBuffer>): FileContent => ({
  name,
  mimeType: `${types}.sheet`,
  bytes,
});

const utf8Names = 0x0800;

/** A zip archive of these texts by their names, not packed. */
function zip(files: Readonly<Record<string, string>>): Uint8Array<ArrayBuffer> {
  const contents: Buffer[] = [];
  const directory: Buffer[] = [];
  let position = 0;
  for (const [name, text] of Object.entries(files)) {
    const [nameBytes, bytes] = [Buffer.from(name), Buffer.from(text)];
    const about = Buffer.alloc(26);
    about.writeUInt16LE(20, 0);
    about.writeUInt16LE(utf8Names, 2);
    // The first day that a zip archive knows.
    about.writeUInt16LE(0x21, 8);
    about.writeUInt32LE(crc32(bytes), 10);
    about.writeUInt32LE(bytes.length, 14);
    about.writeUInt32LE(bytes.length, 18);
    about.writeUInt16LE(nameBytes.length, 22);
    const place = Buffer.alloc(14);
    place.writeUInt32LE(position, 10);
    const file = Buffer.concat([Buffer.from('PK\x03\x04'), about, nameBytes, bytes]);
    contents.push(file);
    directory.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), about, place, nameBytes);
    position += file.length;
  }
  const end = Buffer.alloc(18);
  end.writeUInt16LE(contents.length, 4);
  end.writeUInt16LE(contents.length, 6);
  end.writeUInt32LE(Buffer.concat(directory).length, 8);
  end.writeUInt32LE(position, 12);
  return new Uint8Array(Buffer.concat([...contents, ...directory, Buffer.from('PK\x05\x06'), end]));
}
