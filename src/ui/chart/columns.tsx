/*
 * Draws a chart's values as upright rectangles, with the series either beside one another or
 * stacked at each label. Both forms take positions from the scale and turn two heights into a
 * rectangle through between.
 */
import { Rect } from 'react-native-svg';
import { type PlotProps, stackPieces } from './cartesian-scale';
import { valueAt } from './drawing';

/** The series' columns side by side at each label. */
export function Columns({ data: { labels, series }, scale, colorOf }: PlotProps) {
  // The group fills 72% of a slot unless a limit applies: a slot of 100 with three series gives 24
  // each, starting 36 left of the centre.
  const width = Math.max(3, Math.min(28, (scale.slot * 0.72) / series.length));
  return labels.flatMap((label, index) => {
    const left = scale.x(index) - (width * series.length) / 2;
    return series.map((one, place) => (
      <Rect
        key={`${label} ${one.key}`}
        fill={colorOf(place)}
        rx={2}
        width={Math.max(1, width - 1)}
        x={left + place * width}
        {...between(scale.y(0), scale.y(valueAt(one, index)))}
      />
    ));
  });
}

export function StackedColumns({ data, scale, colorOf }: PlotProps) {
  const width = Math.max(4, Math.min(40, scale.slot * 0.6));
  return data.labels.flatMap((label, index) =>
    stackPieces(data, index).map(({ from, to }, place) => (
      <Rect
        key={`${label} ${data.series[place]?.key}`}
        fill={colorOf(place)}
        width={width}
        x={scale.x(index) - width / 2}
        {...between(scale.y(from), scale.y(to))}
      />
    )),
  );
}

/**
 * SVG's y grows downwards and a rectangle can't have a negative height, so values above and below
 * zero both start at the smaller y.
 */
const between = (a: number, b: number) => ({ y: Math.min(a, b), height: Math.abs(a - b) });
