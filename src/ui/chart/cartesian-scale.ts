import type { ChartData } from '@/domain';
import { type DrawingProps, valueAt } from './drawing';

export type CartesianView = 'bar' | 'stacked' | 'line' | 'area';

export const HEIGHT = 220;
const PLOT_HEIGHT = 164;
const PLOT_BOTTOM = 176;
/** Where the labels below the plot stand. */
export const LABEL_BASELINE = PLOT_BOTTOM + 14;

export const PLOT_LEFT = 46;
export const PLOT_RIGHT_MARGIN = 8;
const MARGINS = PLOT_LEFT + PLOT_RIGHT_MARGIN;

/** The width that a written label takes. */
const LABEL_WIDTH = 54;

/** How close together the labels may stand so that all are in sight, in parts of the room that they want. */
const CLOSEST = 0.8;

export type CartesianScale = {
  /** Of the whole drawing, margins included. */
  width: number;
  /** The width that belongs to one label. */
  slot: number;
  /** Every how many labels one is written. */
  labelStep: number;
  /** The values that get a line across the plot. */
  ticks: number[];
  /** The middle of a label's slot. */
  x: (index: number) => number;
  y: (value: number) => number;
};

/** What columns and lines are drawn from. */
export type PlotProps = Pick<DrawingProps, 'data' | 'colorOf'> & { scale: CartesianScale };

/** Fits a chart into the given width, or makes it wider where its labels would get too little of it. */
export function cartesianScale(view: CartesianView, data: ChartData, available: number): CartesianScale {
  const count = data.labels.length;
  const wanted = MARGINS + count * minSlot(view, data.series.length);
  // Twelve months on a phone move together, or the last one would be cut off.
  const width = wanted * CLOSEST > available ? wanted : available;
  const plotWidth = width - MARGINS;
  const slot = plotWidth / count;

  const reached = view === 'stacked' ? stackEnds(data) : data.series.flatMap(({ values }) => values);
  const top = Math.max(0, ...reached);
  const bottom = Math.min(0, ...reached);
  const span = top - bottom || 1;

  return {
    width,
    slot,
    labelStep: labelStep(count, plotWidth),
    ticks: top === bottom ? [0] : [top, (top + bottom) / 2, bottom],
    x: (index) => PLOT_LEFT + slot * (index + 0.5),
    y: (value) => PLOT_BOTTOM - ((value - bottom) / span) * PLOT_HEIGHT,
  };
}

export const labelStep = (count: number, plotWidth: number) =>
  Math.ceil(count / Math.max(1, Math.floor(plotWidth / LABEL_WIDTH)));

function minSlot(view: CartesianView, seriesCount: number): number {
  if (view === 'line' || view === 'area') return 18;
  return 14 + 10 * (view === 'stacked' ? 1 : seriesCount);
}

type StackPiece = { from: number; to: number };

/** One label's values on top of each other: positive ones grow up from zero, negative ones down. */
export function stackPieces({ series }: ChartData, index: number): StackPiece[] {
  let up = 0;
  let down = 0;
  return series.map((one) => {
    const value = valueAt(one, index);
    const from = value < 0 ? down : up;
    const to = from + value;
    if (value < 0) down = to;
    else up = to;
    return { from, to };
  });
}

const stackEnds = (data: ChartData) =>
  data.labels.flatMap((_, index) => stackPieces(data, index).map(({ to }) => to));
