import { useState } from 'react';

type TickedRowsOptions<Row> = {
  keyOf: (row: Row) => string;
  /** Whether a row is ticked as long as the user hasn't touched it. */
  isTickedFirst?: (row: Row) => boolean;
  /** What the rows were asked for: with other filters the user starts anew. */
  filters?: string;
  /** How many rows the action takes at once. */
  limit?: number;
};

/** What the user has ticked or unticked, by the rows' keys. */
type ByHand = Readonly<Record<string, boolean>>;
const NONE: ByHand = {};

/**
 * Which rows the user has ticked, for an action on all of them. What was ticked or unticked by hand
 * stays so while the rows are read again.
 */
export function useTickedRows<Row>(
  rows: readonly Row[] = [],
  { keyOf, isTickedFirst = never, filters = '', limit = Number.POSITIVE_INFINITY }: TickedRowsOptions<Row>,
) {
  const [state, setState] = useState({ filters, byHand: NONE });
  if (state.filters !== filters) setState({ filters, byHand: NONE });

  const first = new Set(rows.filter(isTickedFirst).slice(0, limit));
  const isTicked = (row: Row, byHand: ByHand) => byHand[keyOf(row)] ?? first.has(row);
  const ticked = rows.filter((row) => isTicked(row, state.byHand)).slice(0, limit);
  return {
    /** In the order of the list; their number and sum stand on the action's button. */
    ticked,
    /** Binds the `RecordCard` of a row. One that can't be ticked goes without. */
    tick: (row: Row) => ({
      checked: ticked.includes(row),
      onPress: () => {
        if (ticked.length >= limit && !ticked.includes(row)) return;
        const key = keyOf(row);
        setState(({ byHand, ...last }) => ({
          ...last,
          byHand: { ...byHand, [key]: !isTicked(row, byHand) },
        }));
      },
    }),
    /** For when the action has succeeded. */
    startAnew: () => setState({ filters, byHand: NONE }),
  };
}

const never = () => false;
