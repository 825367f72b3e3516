import { inflateRawSync } from 'node:zlib';
import { addDays, csvText, decodeText, toTypedNumber } from '@/lib';
import type { FileContent } from './company/files';
import { invalid } from './http';
import { dayZero, type Table } from './workbook';

/** The rows of a CSV or Excel file that hold anything, with their cells as texts. */
export function readSheet({ name, bytes }: FileContent): string[][] {
  return rowsOf(name, bytes).filter((row) => row.some((cell) => cell.trim() !== ''));
}

function rowsOf(name: string, bytes: Uint8Array): string[][] {
  if (/\.csv$/i.test(name)) return readCsv(decodeText(bytes));
  if (!/\.xlsx$/i.test(name)) throw invalid('Yalnızca CSV ve Excel (.xlsx) dosyaları okunur.');
  try {
    return readWorkbook(unzip(Buffer.from(bytes)));
  } catch {
    throw invalid('Excel dosyası okunamadı.');
  }
}

/** Files that spreadsheets are meant to leave alone hold a text as a formula: ="0123456789". */
const textOf = (cell: string) => /^="(.*)"$/s.exec(cell)?.[1]?.replaceAll('""', '"') ?? cell;

function readCsv(text: string): string[][] {
  const separator = text.split('\n', 1)[0]?.includes(';') ? ';' : ',';
  const cell = new RegExp(`(?:"((?:[^"]|"")*)"|([^${separator}\\r\\n]*))(${separator}|\\r?\\n|$)`, 'g');
  const rows: string[][] = [[]];
  for (const [, quoted, plain = '', end] of text.matchAll(cell)) {
    rows.at(-1)?.push(textOf(quoted?.replaceAll('""', '"') ?? plain));
    if (end !== separator) rows.push([]);
  }
  return rows;
}

/** A table as spreadsheets open it in Türkiye. */
export const writeCsv = (rows: Table) => new TextEncoder().encode(csvText(rows));

/** The files of a zip archive, such as an Excel file is, by their names. */
function unzip(zip: Buffer): Map<string, string> {
  const files = new Map<string, string>();
  const directoryEnd = zip.lastIndexOf('PK\x05\x06', undefined, 'latin1');
  let entry = zip.readUInt32LE(directoryEnd + 16);
  for (let left = zip.readUInt16LE(directoryEnd + 10); left > 0; left -= 1) {
    const isPacked = zip.readUInt16LE(entry + 10) !== 0;
    const size = zip.readUInt32LE(entry + 20);
    const nameEnd = entry + 46 + zip.readUInt16LE(entry + 28);
    const header = zip.readUInt32LE(entry + 42);
    const start = header + 30 + zip.readUInt16LE(header + 26) + zip.readUInt16LE(header + 28);
    const content = zip.subarray(start, start + size);
    files.set(
      zip.toString('utf8', entry + 46, nameEnd),
      (isPacked ? inflateRawSync(content) : content).toString(),
    );
    entry = nameEnd + zip.readUInt16LE(entry + 30) + zip.readUInt16LE(entry + 32);
  }
  return files;
}

const entities: Readonly<Record<string, string>> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' };

const textsIn = (xml: string) =>
  [...xml.matchAll(/<t[^>]*>([^<]*)<\/t>/g)]
    .map(([, text = '']) => text.replace(/&(\w+);/g, (written, name) => entities[name] ?? written))
    .join('');

/** From 0: A, B, ... Z, AA, AB. */
const columnOf = (letters: string) =>
  [...letters].reduce((column, letter) => column * 26 + letter.charCodeAt(0) - 64, 0) - 1;

/** Whether the cells of each style hold days. Some ways to write them are Excel's own, others stand in the file. */
function dayStyles(xml: string): boolean[] {
  const ownForms = new Map(
    [...xml.matchAll(/<numFmt numFmtId="(\d+)" formatCode="([^"]*)"/g)].map(([, id = '', form = '']) => [
      id,
      /[dy]/i.test(form.replace(/\[.*?\]|&quot;.*?&quot;/g, '')),
    ]),
  );
  const [, used = ''] = /<cellXfs[^>]*>(.*?)<\/cellXfs>/s.exec(xml) ?? [];
  return [...used.matchAll(/<xf\b([^>]*)/g)].map(([, attributes = '']) => {
    const [, id = ''] = /numFmtId="(\d+)"/.exec(attributes) ?? [];
    return ownForms.get(id) ?? ['14', '15', '16', '17', '22'].includes(id);
  });
}

/**
 * The first sheet. A cell names its column, and one with a text its place among the texts of all cells. Numbers
 * are given as people in Türkiye type them.
 */
function readWorkbook(files: Map<string, string>): string[][] {
  const texts = [...(files.get('xl/sharedStrings.xml') ?? '').matchAll(/<si>.*?<\/si>/gs)].map(([item]) =>
    textsIn(item),
  );
  const isDay = dayStyles(files.get('xl/styles.xml') ?? '');
  const sheet = files.get('xl/worksheets/sheet1.xml');
  if (!sheet) throw new Error('The file has no sheet.');

  const read = (attributes: string, content: string) => {
    const [, value] = /<v>(.*?)<\/v>/.exec(content) ?? [];
    if (value === undefined) return textsIn(content);
    const [, type = 'n'] = /\bt="(\w+)"/.exec(attributes) ?? [];
    if (type === 's') return texts[Number(value)] ?? '';
    if (type !== 'n') return value;
    const [, style = 0] = /\bs="(\d+)"/.exec(attributes) ?? [];
    if (isDay[Number(style)]) return addDays(dayZero, Math.floor(Number(value)));
    // Excel keeps 0.3 as 0.30000000000000004 and shows no more than fifteen digits.
    return toTypedNumber(Number(Number(value).toPrecision(15)));
  };
  const [, ...rows] = sheet.split('<row');
  return rows.map((row) => {
    const cells: string[] = [];
    for (const [, letters = '', attributes = '', content = ''] of row.matchAll(
      /<c r="([A-Z]+)\d+"([^>]*?)(?:\/>|>(.*?)<\/c>)/gs,
    )) {
      cells[columnOf(letters)] = read(attributes, content);
    }
    return Array.from(cells, (cell) => cell ?? '');
  });
}
