import { inflateRawSync } from 'node:zlib';
import { decodeText } from '@/lib';
import type { FileContent } from './company/files';
import { invalid } from './http';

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

function readCsv(text: string): string[][] {
  const separator = text.split('\n', 1)[0]?.includes(';') ? ';' : ',';
  const cell = new RegExp(`(?:"((?:[^"]|"")*)"|([^${separator}\\r\\n]*))(${separator}|\\r?\\n|$)`, 'g');
  const rows: string[][] = [[]];
  for (const [, quoted, plain = '', end] of text.matchAll(cell)) {
    rows.at(-1)?.push(quoted?.replaceAll('""', '"') ?? plain);
    if (end !== separator) rows.push([]);
  }
  return rows;
}

/** A table as Excel opens it in Türkiye. */
export const writeCsv = (rows: readonly (readonly string[])[]) =>
  new TextEncoder().encode(
    `\uFEFF${rows.map((row) => row.map((cell) => `"${cell.replaceAll('"', '""')}"`).join(';')).join('\r\n')}`,
  );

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

/** The first sheet. A cell names its column, and one with a text its place among the texts of all cells. */
function readWorkbook(files: Map<string, string>): string[][] {
  const texts = [...(files.get('xl/sharedStrings.xml') ?? '').matchAll(/<si>.*?<\/si>/gs)].map(([item]) =>
    textsIn(item),
  );
  const sheet = files.get('xl/worksheets/sheet1.xml');
  if (!sheet) throw new Error('The file has no sheet.');
  const [, ...rows] = sheet.split('<row');
  return rows.map((row) => {
    const cells: string[] = [];
    for (const [, letters = '', attributes = '', content = ''] of row.matchAll(
      /<c r="([A-Z]+)\d+"([^>]*?)(?:\/>|>(.*?)<\/c>)/gs,
    )) {
      const value = /<v>(.*?)<\/v>/.exec(content)?.[1] ?? '';
      cells[columnOf(letters)] = attributes.includes('t="s"')
        ? (texts[Number(value)] ?? '')
        : value || textsIn(content);
    }
    return Array.from(cells, (cell) => cell ?? '');
  });
}
