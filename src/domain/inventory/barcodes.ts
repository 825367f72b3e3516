import { ean13CheckDigit } from './internal-barcodes';

/**
 * Barcodes as images. A symbol is worked out as a text of modules, the narrowest bars and
 * spaces: "1" is dark, "0" is light, and the quiet zones at both ends belong to it.
 */

/** Bar and space widths of each Code 128 symbol, in turn, beginning with a bar. */
const code128Widths = `
  212222 222122 222221 121223 121322 131222 122213 122312 132212 221213 221312 231212
  112232 122132 122231 113222 123122 123221 223211 221132 221231 213212 223112 312131
  311222 321122 321221 312212 322112 322211 212123 212321 232121 111323 131123 131321
  112313 132113 132311 211313 231113 231311 112133 112331 132131 113123 113321 133121
  313121 211331 231131 213113 213311 213131 311123 311321 331121 312113 312311 332111
  314111 221411 431111 111224 111422 121124 121421 141122 141221 112214 112412 122114
  122411 142112 142211 241211 221114 413111 241112 134111 111242 121142 121241 114212
  124112 124211 411212 421112 421211 212141 214121 412121 111143 111341 131141 114113
  114311 411113 411311 113141 114131 311141 411131 211412 211214 211232 2331112
`
  .trim()
  .split(/\s+/);

const switchToB = 100;
const startB = 104;
const startC = 105;
const stop = 106;

const valuesInB = (text: string) => Array.from(text, (character) => character.charCodeAt(0) - 32);

/** Digits two by two in set C; an odd last one takes a switch to set B. */
function valuesInC(digits: string): number[] {
  const pairs = (digits.match(/\d\d/g) ?? []).map(Number);
  return digits.length % 2 === 0 ? pairs : [...pairs, switchToB, ...valuesInB(digits.slice(-1))];
}

/** The Code 128 symbols of a text. What the symbology lacks becomes "?". */
export function code128Values(text: string): number[] {
  const printable = Array.from(text, (character) => (/^[ -~]$/.test(character) ? character : '?')).join('');
  if (printable === '') throw new Error('Barkod boş olamaz.');

  const values = /^\d{4,}$/.test(printable)
    ? [startC, ...valuesInC(printable)]
    : [startB, ...valuesInB(printable)];
  const weighted = values.reduce((sum, value, index) => sum + value * Math.max(index, 1), 0);
  return [...values, weighted % 103, stop];
}

function code128Symbol(text: string): string {
  const bars = code128Values(text).flatMap((value) =>
    Array.from(code128Widths[value] ?? '', (width, index) =>
      (index % 2 === 0 ? '1' : '0').repeat(Number(width)),
    ),
  );
  const quiet = '0'.repeat(10);
  return quiet + bars.join('') + quiet;
}

const leftCodes = [
  '0001101',
  '0011001',
  '0010011',
  '0111101',
  '0100011',
  '0110001',
  '0101111',
  '0111011',
  '0110111',
  '0001011',
];

/** The first digit of an EAN-13 has no bars: it shows in which of the next six are in G code. */
const parities = [
  'LLLLLL',
  'LLGLGG',
  'LLGGLG',
  'LLGGGL',
  'LGLLGG',
  'LGGLLG',
  'LGGGLL',
  'LGLGLG',
  'LGLGGL',
  'LGGLGL',
];

const leftCode = (digit: string) => leftCodes[Number(digit)] ?? '';
const rightCode = (digit: string) => leftCode(digit).replace(/./g, (module) => (module === '0' ? '1' : '0'));
const gCode = (digit: string) => Array.from(rightCode(digit)).reverse().join('');

export const isValidEan13 = (text: string) =>
  /^\d{13}$/.test(text) && ean13CheckDigit(text) === Number(text.slice(-1));

function ean13Symbol(text: string): string {
  if (!isValidEan13(text)) throw new Error('Geçersiz EAN-13.');
  const parity = parities[Number(text.charAt(0))] ?? '';
  const left = Array.from(text.slice(1, 7), (digit, index) =>
    parity.charAt(index) === 'G' ? gCode(digit) : leftCode(digit),
  );
  const right = Array.from(text.slice(7), rightCode);
  const quiet = '0'.repeat(9);
  return [quiet, '101', ...left, '01010', ...right, '101', quiet].join('');
}

const modulesOf = (symbol: string) => Array.from(symbol, (module) => module === '1');

/** One truth value for each module, true where it is dark. */
export const code128Modules = (text: string) => modulesOf(code128Symbol(text));

export const ean13Modules = (text: string) => modulesOf(ean13Symbol(text));

const htmlEntities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

export const escapeHtml = (text: string) =>
  text.replace(/[&<>"']/g, (character) => htmlEntities[character] ?? '');

/** Draws a valid EAN-13 as such and any other text in Code 128. The image fills the box that holds it. */
export function barcodeSvg(text: string, color = '#000000'): string {
  const symbol = isValidEan13(text) ? ean13Symbol(text) : code128Symbol(text);
  const bars = Array.from(
    symbol.matchAll(/1+/g),
    ({ 0: bar, index }) => `<rect x="${index}" y="0" width="${bar.length}" height="10"/>`,
  );
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${symbol.length} 10" preserveAspectRatio="none"` +
    ` fill="${escapeHtml(color)}" shape-rendering="crispEdges" role="img"` +
    ` aria-label="Barkod ${escapeHtml(text)}">${bars.join('')}</svg>`
  );
}
