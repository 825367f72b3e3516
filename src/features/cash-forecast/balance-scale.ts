export const HEIGHT = 200;
export const PLOT = { top: 14, bottom: 178, left: 52, rightMargin: 8 };

/** Where balances stand in a drawing of this width. The scale always holds zero, and some air above. */
export function balanceScale(balances: readonly number[], width: number) {
  const highest = Math.max(0, ...balances);
  const lowest = Math.min(0, ...balances);
  const span = highest - lowest || 1;
  const air = 0.08 * span;
  const top = highest + air;
  const bottom = lowest < 0 ? lowest - air : 0;
  const plotWidth = Math.max(1, width - PLOT.left - PLOT.rightMargin);
  const steps = balances.length - 1;

  return {
    x: (index: number) => PLOT.left + (plotWidth * index) / steps,
    y: (balance: number) => PLOT.top + ((top - balance) / (top - bottom)) * (PLOT.bottom - PLOT.top),
    /** The day under a finger; beside the plot it is the first or the last. */
    indexAt: (x: number) => Math.min(Math.max(Math.round(((x - PLOT.left) / plotWidth) * steps), 0), steps),
    /** Those that would stand on each other are left out. */
    ticks: [top, 0, bottom].filter((value, index, all) =>
      all.slice(0, index).every((earlier) => Math.abs(earlier - value) > 0.05 * span),
    ),
  };
}
