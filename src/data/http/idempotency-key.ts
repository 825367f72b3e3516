const randomDigits = () =>
  Math.floor(Math.random() * 2 ** 32)
    .toString(16)
    .padStart(8, '0');

/** What the service takes at most. */
const maxLength = 100;

/**
 * Names one write, so that repeating it after a lost answer doesn't book it twice. The key is
 * no secret; it only has to differ from every other.
 */
export function createIdempotencyKey(prefix: string): string {
  const random = Array.from({ length: 4 }, randomDigits).join('');
  return `${prefix}-${Date.now().toString(36)}-${random}`.slice(0, maxLength);
}
