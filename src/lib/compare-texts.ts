let collator: Intl.Collator | undefined;

/** Sorts texts in Turkish order, with one collator, as Android's engine takes long to make one. */
export function compareTexts(a: string, b: string): number {
  collator ??= new Intl.Collator('tr');
  return collator.compare(a, b);
}
