/** Keeps what `make` gives for each set of arguments, such as a formatter, which Android's engine takes long to make. */
export function memoize<Arguments extends readonly (string | number)[], Result>(
  make: (...given: Arguments) => Result,
) {
  const made = new Map<string, Result>();
  return (...given: Arguments): Result => {
    const key = given.join(' ');
    const result = made.get(key) ?? make(...given);
    made.set(key, result);
    return result;
  };
}
