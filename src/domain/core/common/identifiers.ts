import { sum } from '@/lib';

export const withoutSpaces = (text: string) => text.replace(/\s/g, '');

const digitsOf = (text: string) => Array.from(text, Number);

/** An 11-digit identity number whose two check digits hold. */
export function isValidTcKimlikNo(text: string): boolean {
  if (!/^[1-9][0-9]{10}$/.test(text)) return false;
  const digits = digitsOf(text);
  const odd = sum(digits.filter((_, index) => index < 9 && index % 2 === 0));
  const even = sum(digits.filter((_, index) => index < 8 && index % 2 === 1));
  const tenth = (((7 * odd - even) % 10) + 10) % 10;
  return digits[9] === tenth && digits[10] === sum(digits.slice(0, 10)) % 10;
}

/** A 10-digit tax number whose check digit holds. */
export function isValidVknNo(text: string): boolean {
  if (!/^[0-9]{10}$/.test(text)) return false;
  const digits = digitsOf(text);
  const terms = digits.slice(0, 9).map((digit, index) => {
    const power = 9 - index;
    const shifted = (digit + power) % 10;
    return shifted === 9 ? 9 : (shifted * 2 ** power) % 9;
  });
  return digits[9] === (10 - (sum(terms) % 10)) % 10;
}

export const isValidTckn = isValidTcKimlikNo;
export const isValidVkn = isValidVknNo;

/** A tax number or an identity number, told apart by length; spaces between the digits are fine. */
export function isValidTaxIdentifier(text: string): boolean {
  const compact = withoutSpaces(text);
  return compact.length === 11 ? isValidTcKimlikNo(compact) : isValidVknNo(compact);
}

/** What to tell somebody who is typing a tax identifier; null while there is nothing to say. */
export function taxIdentifierWarning(text: string): string | null {
  const compact = withoutSpaces(text);
  if (compact === '') return null;
  if (!/^[0-9]+$/.test(compact)) return 'Vergi no / T.C. kimlik no yalnız rakamlardan oluşur.';
  if (compact.length === 11) {
    return isValidTcKimlikNo(compact)
      ? null
      : 'T.C. kimlik numarası geçersiz görünüyor (kontrol haneleri tutmuyor).';
  }
  if (compact.length !== 10) return 'Vergi numarası 10, T.C. kimlik numarası 11 hanelidir.';
  return isValidVknNo(compact) ? null : 'Vergi numarası geçersiz görünüyor (kontrol hanesi tutmuyor).';
}

/** ISO 13616 check; only Turkish IBANs are also held to their length. */
export function isValidIban(text: string): boolean {
  const iban = withoutSpaces(text).toUpperCase();
  if (!/^[A-Z]{2}\d{2}[A-Z0-9]+$/.test(iban)) return false;
  if (iban.startsWith('TR') && iban.length !== 26) return false;
  const rearranged = iban.slice(4) + iban.slice(0, 4);
  const numeric = rearranged.replace(/[A-Z]/g, (letter) => String(letter.charCodeAt(0) - 55));
  return digitsOf(numeric).reduce((rest, digit) => (rest * 10 + digit) % 97, 0) === 1;
}

/** A Turkish number as "+90" and ten digits, or null. Mobile numbers may lack their leading 0. */
export function normalizeTrPhone(text: string): string | null {
  const digits = text.replace(/\D/g, '');
  if (/^0\d{10}$/.test(digits)) return `+9${digits}`;
  if (/^5\d{9}$/.test(digits)) return `+90${digits}`;
  if (/^90\d{10}$/.test(digits)) return `+${digits}`;
  return null;
}

export const isValidTrPhone = (text: string) => normalizeTrPhone(text) !== null;
