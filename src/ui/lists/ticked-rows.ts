import { useState } from 'react';
import { toggled } from '../fields/multi-choice-field';

type TickedRowsOptions<Row> = {
  keyOf: (row: Row) => string;
  /** Whether a row is ticked before the user has touched it. */
  isTickedFirst?: (row: Row) => boolean;
  /** What the rows were asked for: with other filters the user starts anew. */
  filters?: string;
  /** How many rows the action takes at once. */
  limit?: number;
};

const NONE: readonly string[] = [];

/**
 * Which rows the user has ticked, for an action on all of them. What was ticked or unticked by hand
 * stays so while the rows are read again.
 */
export function useTickedRows<Row>(
  rows: readonly Row[] = [],
  { keyOf, isTickedFirst = never, filters = '', limit = Number.POSITIVE_INFINITY }: TickedRowsOptions<Row>,
) {
  const [state, setState] = useState({ filters, touched: NONE });
  if (state.filters !== filters) setState({ filters, touched: NONE });

  const first = rows.filter(isTickedFirst).slice(0, limit);
  const ticked = rows
    .filter((row) => first.includes(row) !== state.touched.includes(keyOf(row)))
    .slice(0, limit);
  return {
    /** In the order of the list; their number and sum stand on the action's button. */
    ticked,
    /** Binds the `RecordCard` of a row. One that can't be ticked goes without. */
    tick: (row: Row) => ({
      checked: ticked.includes(row),
      onPress: () => {
        if (ticked.length >= limit && !ticked.includes(row)) return;
        setState((last) => ({ ...last, touched: toggled(last.touched, keyOf(row)) }));
      },
    }),
    /** For when the action has succeeded. */
    startAnew: () => setState({ filters, touched: NONE }),
  };
}

const never = () => false;
