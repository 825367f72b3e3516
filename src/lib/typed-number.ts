/** Each catches the digits before and after the decimal sign. */
const forms = [
  /^(\d*|\d{1,3}(?:\.\d{3})+),(\d*)$/, // 1234,5 and 1.234,50
  /^(\d{1,3}(?:\.\d{3}){2,})$/, // 1.234.567
  /^(\d*)\.?(\d*)$/, // 1234 and 12.5
];

type Options = {
  /** Whether the number may have a minus. */
  signed?: boolean;
};

/**
 * Reads an amount or quantity as people type it; null when it is no number. A comma is the
 * decimal sign and points group thousands, but a point that stands alone is a decimal point.
 */
export function readTypedNumber(typed: string, { signed = false }: Options = {}): string | null {
  const text = typed.replace(/\s/g, '');
  if (signed && text.startsWith('-')) {
    const magnitude = readTypedNumber(text.slice(1));
    return magnitude && `-${magnitude}`;
  }
  for (const form of forms) {
    const [, whole = '', fraction = ''] = form.exec(text) ?? [];
    if (whole || fraction) return `${whole.replaceAll('.', '') || '0'}${fraction && `.${fraction}`}`;
  }
  return null;
}

/** Turns a stored number into what its field shows: "1234.50" into "1234,5". */
export function toTypedNumber(stored: string | number | null | undefined): string {
  const text = String(stored ?? '');
  return text.includes('.') ? text.replace(/\.?0+$/, '').replace('.', ',') : text;
}
