/** The 13th digit of an EAN-13 number, from its first 12. */
export function ean13CheckDigit(digits: string): number {
  const sum = Array.from(digits.slice(0, 12), Number).reduce(
    (total, digit, index) => total + digit * (index % 2 === 0 ? 1 : 3),
    0,
  );
  return (10 - (sum % 10)) % 10;
}

/** An EAN-13 number for use inside the company: those that begin with 2 belong to no maker. */
export function internalEan13(number: number): string {
  const serial = Math.abs(Math.trunc(number)) % 1e11;
  const digits = `2${String(serial).padStart(11, '0')}`;
  return `${digits}${ean13CheckDigit(digits)}`;
}
