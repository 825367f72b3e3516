/** Hides all but the last two characters of an identifier. */
export function maskTaxIdentifier(value: string | null | undefined): string | null {
  if (!value) return null;
  if (value.length <= 2) return '*'.repeat(value.length);
  return '*'.repeat(value.length - 2) + value.slice(-2);
}

/** A copy of `record` in which the named fields that hold a value read "[REDACTED]". */
export function redactFields<T extends Record<string, unknown>>(record: T, fields: readonly string[]) {
  const copy: Record<string, unknown> = { ...record };
  for (const field of fields) {
    if (Object.hasOwn(copy, field) && copy[field] !== null && copy[field] !== undefined)
      copy[field] = '[REDACTED]';
  }
  return copy;
}
