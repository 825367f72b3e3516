/*
 * Runs single texts through `csvText` as tables of one cell and compares the whole output, so the
 * leading byte order mark counts too.
 */
import { csvText } from './csv';

test.each([
  ['Ahşap "Usta" Ltd.', '"Ahşap ""Usta"" Ltd."'],
  ['0123456789', '"=""0123456789"""'],
  ['12E4', '"=""12E4"""'],
  ['1-2', '"=""1-2"""'],
  ['+90 532 000 00 01', '"=""+90 532 000 00 01"""'],
  ['=HYPERLINK("x")', '"=""=HYPERLINK(""""x"""")"""'],
  ['2026-03-05', '"2026-03-05"'],
  ['10A', '"10A"'],
  ['', '""'],
])('the text %s stays one in a spreadsheet', (text, cell) => {
  expect(csvText([[text]])).toBe(`\uFEFF${cell}`);
});
