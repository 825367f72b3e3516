/** Rounds to `decimals` places with halves going up towards positive infinity: -2.5 becomes -2. */
export function roundHalfUp(value: number, decimals = 2): number {
  const scale = 10 ** decimals;
  // Adding 0 turns -0, which would show as "-0", into 0.
  return Math.round(value * scale) / scale + 0;
}

/**
 * The same, nudged by the smallest step first, so that amounts such as 1.005 round up.
 * The two differ in the last cent: vouchers, schedules and commissions need this one.
 */
export function roundNudged(value: number, decimals = 2): number {
  return roundHalfUp(value + Number.EPSILON, decimals);
}
