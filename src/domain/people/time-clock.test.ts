/*
 * Checks the reading of a clock-in code from scanned text, and distances on the globe.
 */
import { distanceMeters, timeClockCodeFromUrl } from './time-clock';

// A code of 40 characters in an address is cut to 32, since the pattern there is not anchored at
// its end; bare text must match as a whole.
test.each([
  ['https://ornek.test/mesai?k=AB12CD34', 'AB12CD34'],
  ['https://ornek.test/mesai?dil=tr&k=AB12CD34&x=1', 'AB12CD34'],
  [`https://ornek.test/?k=${'a'.repeat(40)}`, 'a'.repeat(32)],
  ['https://ornek.test/?k=AB12C', null],
  ['https://ornek.test/?K=AB12CD34', null],
  [' AB12CD ', 'AB12CD'],
  ['AB12C', null],
  ['AB12-CD34', null],
])('the code in "%s" is %s', (text, code) => {
  expect(timeClockCodeFromUrl(text)).toBe(code);
});

// One degree of latitude is 6,371,000 × π / 180, about 111,195 metres.
test.each([
  [[41, 29], [41, 29], 0],
  [[41, 29], [42, 29], 111_195],
  [[41, 29], [41.0009, 29], 100],
  [[0, 0], [0, 180], 20_015_087],
  // Opposite ends of the earth, where the formula leaves its range by a rounding error.
  [[-1.2007973960825495, 0], [1.2007973960825495, 180], 20_015_087],
] as const)('from %j to %j', ([lat, lng], [toLat, toLng], metres) => {
  expect(distanceMeters({ lat, lng }, { lat: toLat, lng: toLng })).toBe(metres);
});
