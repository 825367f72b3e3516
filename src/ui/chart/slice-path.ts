export const CENTRE = 100;
export const OUTER_RADIUS = 92;
export const INNER_RADIUS = 52;

/** The outlines of a pie's slices, or of a ring's: they follow one another clockwise from the top. */
export function slicePaths(shares: readonly number[], isRing: boolean): string[] {
  let begin = 0;
  return shares.map((share) => {
    const end = begin + share;
    const path = slicePath(begin, end, isRing);
    begin = end;
    return path;
  });
}

/** `begin` and `end` are parts of a whole turn. */
function slicePath(begin: number, end: number, isRing: boolean): string {
  const large = end - begin > 0.5 ? 1 : 0;
  const outerArc = `${point(begin, OUTER_RADIUS)} A${OUTER_RADIUS} ${OUTER_RADIUS} 0 ${large} 1 ${point(end, OUTER_RADIUS)}`;
  if (!isRing) return `M${CENTRE} ${CENTRE} L${outerArc} Z`;
  return `M${outerArc} L${point(end, INNER_RADIUS)} A${INNER_RADIUS} ${INNER_RADIUS} 0 ${large} 0 ${point(begin, INNER_RADIUS)} Z`;
}

function point(turn: number, radius: number): string {
  const angle = (turn - 0.25) * 2 * Math.PI;
  const round = (coordinate: number) => Math.round(coordinate * 100) / 100;
  return `${round(CENTRE + radius * Math.cos(angle))} ${round(CENTRE + radius * Math.sin(angle))}`;
}
