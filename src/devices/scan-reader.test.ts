/*
 * Feeds the reader the successive texts of a field and compares the scans that come out, end keys
 * included.
 */
import type { ScanTerminator } from '@/domain';
import { createScanReader } from './scan-reader';

/** What the field shows after each change; "" stands for a scan that ends by the submit key or a pause. */
const cases: [string, ScanTerminator, string[], string[]][] = [
  ['end keys that arrive as text', 'enter', ['869\r\n', '41\t2\n'], ['869\r\n', '41\t2\n']],
  ['a tab that ends a scan', 'tab', ['869\t'], ['869\t']],
  ['two codes in one change', 'enter', ['12\n34\n5', '56\n'], ['12\n', '34\n', '56\n']],
  ['the same code again', 'enter', ['1', '12', '', '1', '12', ''], ['12', '12']],
  ['a field emptied too late', 'enter', ['1', '12', '', '123', '1234', '345', ''], ['12', '345']],
  ['a code that starts like the last', 'enter', ['RAF-1', '', 'RAF-10', ''], ['RAF-1', 'RAF-10']],
];

test.each(cases)('%s', (_, terminator, texts, scans) => {
  const reader = createScanReader();
  // In the row of the late field, "12" is taken by the pause, "123" and "1234" still carry it in
  // front, and "345" no longer does, so the second scan is "345".
  expect(texts.flatMap((text) => (text ? reader.read(text, terminator) : reader.end()))).toEqual(scans);
});

test('a long code stays as quick to read as it is typed', () => {
  const reader = createScanReader();
  const code = '8'.repeat(5000);
  const start = performance.now();
  // Every read gets the whole text so far, about 12.5 million characters over the 5,000 reads.
  for (let length = 1; length <= code.length; length += 1) reader.read(code.slice(0, length), 'enter');
  expect(reader.read(`${code}\n`, 'enter')).toEqual([`${code}\n`]);
  expect(performance.now() - start).toBeLessThan(2000);
});
