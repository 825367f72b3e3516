/*
 * Checks barcodes at three depths: the Code 128 symbol values, the modules drawn from them and the
 * finished SVG, with the refusals last. Both symbologies share the step from modules to SVG, and
 * barcodeSvg takes EAN-13 only where the check digit fits.
 */
import { barcodeSvg, code128Modules, code128Values, ean13Modules, isValidEan13 } from './barcodes';

// For 12345 the check symbol comes from 105 + 12×1 + 34×2 + 100×3 + 21×4 = 569, and 569 mod 103
// leaves 54.
test.each([
  ['12345', [105, 12, 34, 100, 21, 54, 106]],
  ['1234', [105, 12, 34, 82, 106]],
  ['123', [104, 17, 18, 19, 8, 106]],
  ['ABC-1', [104, 33, 34, 35, 13, 17, 35, 106]],
  ['8690000000013', [105, 86, 90, 0, 0, 0, 1, 100, 19, 96, 106]],
  ['Ağ-1', code128Values('A?-1')],
  ['😀', code128Values('?')],
])('the Code 128 symbols of %s', (text, values) => {
  expect(code128Values(text)).toEqual(values);
});

const drawn = (modules: boolean[]) => modules.map((dark) => (dark ? '1' : '0')).join('');

test('modules of both symbologies, quiet zones included', () => {
  expect(drawn(code128Modules('A'))).toBe(
    ['0000000000', '11010010000', '10100011000', '10001011000', '1100011101011', '0000000000'].join(''),
  );
  // The leading 5 has no bars; it sets the parity LGGLLG, by which 9, 2 and 3 are drawn in L code
  // and 0, 1 and 4 in G code.
  expect(drawn(ean13Modules('5901234123457'))).toBe(
    [
      '000000000',
      '101',
      '0001011' + '0100111' + '0110011' + '0010011' + '0111101' + '0011101',
      '01010',
      '1100110' + '1101100' + '1000010' + '1011100' + '1001110' + '1000100',
      '101',
      '000000000',
    ].join(''),
  );
});

test('an image has a rectangle for each bar', () => {
  const svg = barcodeSvg('8690000000012', '#112233');
  expect(svg).toContain('viewBox="0 0 113 10" preserveAspectRatio="none" fill="#112233"');
  expect(svg).toContain(
    '<rect x="9" y="0" width="1" height="10"/><rect x="11" y="0" width="1" height="10"/>',
  );
  // Two bars for each of 12 digits and three guards make 30.
  expect(svg.match(/<rect /g)).toHaveLength(30);
  expect(barcodeSvg('8690000000013')).toContain('viewBox="0 0 143 10"');
  expect(barcodeSvg('"<')).toContain('aria-label="Barkod &quot;&lt;"');
});

test('what is no barcode is refused', () => {
  expect(isValidEan13('')).toBe(false);
  expect(() => barcodeSvg('')).toThrow('Barkod boş olamaz.');
  expect(() => ean13Modules('8690000000013')).toThrow('Geçersiz EAN-13.');
});
