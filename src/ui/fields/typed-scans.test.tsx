/*
 * Plays timed key sequences into a field below a TypedScans provider and checks what is handed on
 * as a scan and what text stays. Each key carries the wait before it: enter moves the fake clock
 * by that wait, appends the text to what the field holds, and presses the end key last.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { SearchField } from './search-field';
import { TextField } from './text-field';
import { TypedScans } from './typed-scans';

// Date.now is faked too, and the pace of the keys is measured by it.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

type Key = { text: string; after: number };

/** Types each letter so long after the one before, and the first one after a pause. */
const typing =
  (msPerKey: number) =>
  (text: string, pause = msPerKey): Key[] =>
    [...text].map((letter, index) => ({ text: letter, after: index === 0 ? pause : msPerKey }));
const hand = typing(150);
const quickHand = typing(90);
const scanner = typing(10);
/**
 * Slower than the 30 ms of a fast key, yet below the 100 of a pause: 13 keys with the end key take
 * 1040 ms, under 13 × 100.
 */
const scannerOnBusyPhone = typing(80);
const atOnce = (text: string, after = 0): Key[] => [{ text, after }];

const scans: string[] = [];

function Host({ of: Field }: { of: typeof SearchField | typeof TextField }) {
  const [value, setValue] = useState('');
  return (
    <TypedScans value={(typed) => scans.push(typed)}>
      <Field label="Alan" value={value} onChange={setValue} />
    </TypedScans>
  );
}

function enter(field: typeof SearchField | typeof TextField, keys: Key[]) {
  // Emptied in place, as Host pushes to this same array.
  scans.length = 0;
  render(<Host of={field} />);
  const input = () => screen.getByLabelText('Alan');
  for (const { text, after } of keys) {
    act(() => jest.advanceTimersByTime(after));
    fireEvent.changeText(input(), input().props.value + text);
  }
  // The end key waits as long as the last key did, and that wait counts towards the pace of the
  // scan.
  act(() => jest.advanceTimersByTime(keys.at(-1)?.after ?? 0));
  fireEvent(input(), 'submitEditing');
  return { scans, left: input().props.value };
}

/**
 * Its check digit is right (34 + 3 × 13 = 73, so 7), without which no barcode would be found
 * behind a letter typed just before.
 */
const code = '8691425301807';

test.each([
  ['a scan', scanner(code), ''],
  ['a scan on a busy phone', scannerOnBusyPhone(code), ''],
  ['a scan right after a word', [...hand('men'), ...scanner(code, 150)], 'men'],
  ['a scan soon after a letter', [...hand('m'), ...scanner(code, 300)], 'm'],
  ['a scan soon after a word', [...quickHand('men'), ...scanner(code, 300)], 'men'],
  ['a scan soon after a suggested word', [...atOnce('menteşe'), ...scanner(code, 300)], 'menteşe'],
  ['a scan soon after a number', [...hand('12'), ...scanner(code, 300)], '12'],
  ['a scan that comes at once', [...hand('men'), ...atOnce(code, 300)], 'men'],
  ['a scan on a busy phone, after a word', [...hand('men'), ...scannerOnBusyPhone(code, 3000)], 'men'],
  ['a scan whose first key stalls the phone', [...scanner('8'), ...scanner('691425301807', 500)], ''],
  [
    'a scan that stalls the phone twice',
    [...scanner('8'), ...atOnce('6914', 150), ...atOnce('25301807', 150)],
    '',
  ],
  ['a scan within which the phone stalls', [...scanner('86914'), ...scanner('25301807', 700)], ''],
  ['the same on a busy phone', [...scannerOnBusyPhone('86914'), ...scannerOnBusyPhone('25301807', 700)], ''],
  ['a code typed by hand', hand(code), ''],
  ['a code typed with a look at the label', [...hand('86914'), ...hand('25301807', 700)], ''],
  ['a code typed quickly, with a long look', [...hand('86914'), ...quickHand('25301807', 2500)], ''],
])('a search hands on %s alone', (_, keys, left) => {
  // After the long look, 25301807 comes within 720 ms, under 8 × 100, but digits stand before it,
  // so the whole field is taken instead.
  expect(enter(SearchField, keys)).toEqual({ scans: [code], left });
});

// A 5 and the 8 that comes 150 ms later count as one typing, being under 200 ms apart, and the
// barcode is found behind the 5. After 300 ms the 8 starts anew.
test.each([
  ['a scan', scanner(code), [code], ''],
  ['a scan right after an amount', [...hand('12'), ...scanner(code, 150)], [code], '12'],
  ['a scan soon after a digit', [...hand('1'), ...scanner(code, 300)], [code], '1'],
  ['a scan right after a digit', [...hand('5'), ...scanner(code, 150)], [code], '5'],
  ['a scan whose first key stalls the phone', [...scanner('8'), ...scanner('691425301807', 150)], [code], ''],
  ['a scan within which the phone stalls', [...scanner('86914'), ...scanner('25301807', 500)], [code], ''],
  ['an amount typed by a practised hand', typing(60)('12.500,00'), [], '12.500,00'],
])('another field keeps what is typed: %s', (_, keys, scanned, left) => {
  expect(enter(TextField, keys)).toEqual({ scans: scanned, left });
});
