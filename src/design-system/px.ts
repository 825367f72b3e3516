/** The number in a token: the first length in pixels, or the value itself when it has no unit. */
export function px(value: string | number): number {
  const length = /(-?[\d.]+)px/.exec(String(value))?.[1];
  return Number(length ?? value);
}
