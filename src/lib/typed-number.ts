/** Each catches the digits before and after the decimal sign. */
const numberForms = [
  /^(\d*|\d{1,3}(?:\.\d{3})+),(\d*)$/, // 1234,5 and 1.234,50
  /^(\d{1,3}(?:\.\d{3}){2,})$/, // 1.234.567
  /^(\d*)\.?(\d*)$/, // 1234 and 12.5
];

const amountForms = [
  /^([1-9]\d{0,2}\.\d{3})$/, // 1.234
  /^(\d[\d.]*),(\d*)$/, // 1.2345,50, after a digit was put into 1.234,50
  ...numberForms,
];

type Options = {
  /** Whether the number may have a minus. */
  signed?: boolean;
  /** For money. */
  isAmount?: boolean;
};

/**
 * Reads a number as people type it; null when it is none. A comma is the decimal sign and points
 * group thousands. A point that stands alone is a decimal point, but for an amount like "1.250".
 */
export function readTypedNumber(
  typed: string,
  { signed = false, isAmount = false }: Options = {},
): string | null {
  const text = typed.replace(/\s/g, '');
  if (signed && text.startsWith('-')) {
    const magnitude = readTypedNumber(text.slice(1), { isAmount });
    return magnitude && `-${magnitude}`;
  }
  for (const form of isAmount ? amountForms : numberForms) {
    const [, whole = '', fraction = ''] = form.exec(text) ?? [];
    if (whole || fraction) return `${whole.replaceAll('.', '') || '0'}${fraction && `.${fraction}`}`;
  }
  return null;
}

/**
 * The two numbers that "1.250" may stand for, as people type them: "1250" and "1,250". Nothing where the point
 * can't group thousands.
 */
export function readingsOf(typed: string): readonly [string, string] | null {
  const text = typed.replace(/\s/g, '');
  if (!/^-?[1-9]\d{0,2}\.\d{3}$/.test(text)) return null;
  return [text.replace('.', ''), text.replace('.', ',')];
}

/** Turns a stored number into what its field shows: "1234.50" into "1234,5", or as an amount into "1.234,50". */
export function toTypedNumber(
  stored: string | number | null | undefined,
  { isAmount = false }: Pick<Options, 'isAmount'> = {},
): string {
  const text = String(stored ?? '');
  const [whole = '', fraction = ''] = text.split('.');
  const digits = fraction.replace(/0+$/, '');
  if (!isAmount || !whole) return digits ? `${whole},${digits}` : whole;
  return `${whole.replace(/\B(?=(\d{3})+$)/g, '.')},${digits.padEnd(2, '0')}`;
}
