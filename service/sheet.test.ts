/*
 * Checks that tables are read from CSV and Excel files as rows of texts, and that what the service
 * writes in either form comes back unchanged apart from the way numbers are typed.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { readSheet, writeCsv } from './sheet';
import { writeWorkbook } from './workbook';

/**
 * The type stays empty because the reader goes by the ending of the name.
 */
const file = (name: string, bytes: Uint8Array) => ({ name, mimeType: '', bytes: new Uint8Array(bytes) });
const csv = (text: string) => file('cariler.csv', new TextEncoder().encode(text));

// A semicolon in the first line decides the separator, so the comma in the address needs no quotes
// there. The row with only a semicolon holds nothing and is dropped.
test.each([
  ['commas', 'Ad,Adres\r\nIşık,"Sanayi Sokak 5, Kat 2"\r\n'],
  ['semicolons', '\uFEFFAd;Adres\nIşık;Sanayi Sokak 5, Kat 2\n;\n'],
])('a table with %s is read', (_, text) => {
  expect(readSheet(csv(text))).toEqual([
    ['Ad', 'Adres'],
    ['Işık', 'Sanayi Sokak 5, Kat 2'],
  ]);
});

test.each([
  ['cariler.csv', writeCsv],
  ['cariler.xlsx', writeWorkbook],
])('what is written to %s is read again as it was', (name, write) => {
  const texts = ['Beyaz "Ev"; <Mobilya> & Tekstil', 'iki\nsatır', '0123456789', '=1+"1"', '2026-03-05'];
  const bytes = write([
    ['Ad', 'Not'],
    [...texts, { number: '1250.5' }, { number: '4.925' }],
  ]);
  expect(readSheet(file(name, bytes))).toEqual([
    ['Ad', 'Not'],
    [...texts, '1250,5', '4,925'],
  ]);
});

test('an Excel file gives the same texts as its cells show', () => {
  expect(readSheet(file('cariler.xlsx', readFileSync(join(__dirname, 'sheet.xlsx'))))).toEqual([
    ['Firma', 'Vergi No', 'Borç'],
    ['Kuzey & Güney Yapı', '', '1250,5'],
    ['Işık Tekstil', '1234567890'],
  ]);
});

// The first fails by its name, the second because forty zero bytes list no files and so no sheet.
test.each(['cariler.pdf', 'cariler.xlsx'])('%s without a table is refused', (name) => {
  expect(() => readSheet(file(name, new Uint8Array(40)))).toThrow();
});
