/*
 * Draws each series as an SVG path through its points, with an optional pale area down to zero and
 * dots on top. Later series lie over earlier ones.
 */
import { Circle, G, Path } from 'react-native-svg';
import { theme } from '../constants';
import type { PlotProps } from './cartesian-scale';
import { valueAt } from './drawing';

/** With more points than this, dots would hide the line. */
const MAX_DOTS = 40;

export function Lines({
  data: { labels, series },
  scale,
  colorOf,
  isFilled,
}: PlotProps & { isFilled: boolean }) {
  // The area closes at the height of zero, not at the bottom edge, so negative values fill upwards
  // to it.
  const baseline = round(scale.y(0));
  return series.map((one, place) => {
    const color = colorOf(place);
    const points = labels.map((label, index) => ({
      label,
      x: round(scale.x(index)),
      y: round(scale.y(valueAt(one, index))),
    }));
    // Lacks its first command, so that both paths can use it: points 10 50 and 20 30 over a
    // baseline of 90 give M10 90 L10 50 L20 30 L20 90 Z for the area.
    const line = points.map(({ x, y }) => `${x} ${y}`).join(' L');
    return (
      <G key={one.key}>
        {isFilled && (
          <Path
            d={`M${points[0]?.x} ${baseline} L${line} L${points.at(-1)?.x} ${baseline} Z`}
            fill={color}
            fillOpacity={0.18}
          />
        )}
        <Path
          d={`M${line}`}
          fill="none"
          stroke={color}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeWidth={2}
        />
        {points.length <= MAX_DOTS &&
          points.map(({ label, x, y }) => (
            <Circle key={label} cx={x} cy={y} fill={theme.surface} r={3} stroke={color} strokeWidth={2} />
          ))}
      </G>
    );
  });
}

const round = (coordinate: number) => Math.round(coordinate * 10) / 10;
