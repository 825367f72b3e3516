/**
 * Exact arithmetic on decimal texts. A value is held as a whole number of hundred-millionths,
 * so eight decimals count and whatever follows them is cut off.
 */

const maxPlaces = 8;
const one = 10n ** BigInt(maxPlaces);
const hundredPercent = 100n * one;

const decimalForm = /^([+-]?)([0-9]+)(?:[.,]([0-9]+))?$/;

export class DecimalFormatError extends Error {
  constructor(text: string) {
    super(`Geçersiz sayı: ${text}`);
    this.name = 'DecimalFormatError';
  }
}

export const isDecimal = (text: string) => decimalForm.test(text.trim());

/** Turns 1.250,50 into 1.250.50: what people type is for the number fields to read, so screens aren't offered this. */
export const normalizeDecimalInput = (text: string) => text.replace(/\s/g, '').replace(',', '.');

export function toScaled(text: string): bigint {
  const match = decimalForm.exec(text.trim());
  if (!match) throw new DecimalFormatError(text);
  const [, sign, whole, fraction = ''] = match;
  const magnitude = BigInt(whole + fraction.padEnd(maxPlaces, '0').slice(0, maxPlaces));
  return sign === '-' ? -magnitude : magnitude;
}

/** Writes the value with exactly `places` decimals, halves rounded away from zero. */
export function fromScaled(scaled: bigint, places = 2): string {
  const magnitude = scaled < 0n ? -scaled : scaled;
  const step = 10n ** BigInt(maxPlaces - places);
  const rounded = (magnitude + step / 2n) / step;
  const digits = String(rounded).padStart(places + 1, '0');
  const whole = digits.slice(0, digits.length - places);
  const text = places > 0 ? `${whole}.${digits.slice(-places)}` : whole;
  return scaled < 0n && rounded > 0n ? `-${text}` : text;
}

export const addDecimal = (a: string, b: string, places = 2) => fromScaled(toScaled(a) + toScaled(b), places);

export const subtractDecimal = (a: string, b: string, places = 2) =>
  fromScaled(toScaled(a) - toScaled(b), places);

export function applyPercent(
  amount: string,
  percent: string,
  mode: 'increase' | 'decrease',
  places = 2,
): string {
  const change = toScaled(percent);
  const factor = hundredPercent + (mode === 'increase' ? change : -change);
  return fromScaled((toScaled(amount) * factor) / hundredPercent, places);
}

export function compareDecimal(a: string, b: string): -1 | 0 | 1 {
  const difference = toScaled(a) - toScaled(b);
  if (difference === 0n) return 0;
  return difference < 0n ? -1 : 1;
}
