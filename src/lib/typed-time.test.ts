/*
 * Checks that short forms are filled up to "HH:MM" and impossible times come back unchanged.
 */
import { readTypedTime } from './typed-time';

test.each([
  ['9:00', '09:00'],
  ['17.30', '17:30'],
  ['930', '09:30'],
  ['1730', '17:30'],
  ['9', '09:00'],
  ['', ''],
  ['25:00', '25:00'],
  ['9:75', '9:75'],
])('"%s" is read as "%s"', (typed, time) => {
  expect(readTypedTime(typed)).toBe(time);
});
