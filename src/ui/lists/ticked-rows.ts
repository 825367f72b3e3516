import { useState } from 'react';
import { toggled } from '../fields/multi-choice-field';

type TickedRowsOptions<Row> = {
  keyOf: (row: Row) => string;
  /** Whether a row is ticked before the user has touched it. */
  isTickedFirst?: (row: Row) => boolean;
};

/** Which rows the user has ticked, for an action on all of them. Each answer starts anew. */
export function useTickedRows<Row>(
  rows: readonly Row[] | undefined,
  { keyOf, isTickedFirst }: TickedRowsOptions<Row>,
) {
  const first = () => (isTickedFirst && rows ? rows.filter(isTickedFirst).map(keyOf) : []);
  const [state, setState] = useState(() => ({ rows, keys: first() }));
  if (state.rows !== rows) setState({ rows, keys: first() });

  return {
    /** In the order of the list; their number and sum stand on the action's button. */
    ticked: rows?.filter((row) => state.keys.includes(keyOf(row))) ?? [],
    /** Binds the `RecordCard` of a row. One that can't be ticked goes without. */
    tick: (row: Row) => ({
      checked: state.keys.includes(keyOf(row)),
      onPress: () => setState((last) => ({ ...last, keys: toggled(last.keys, keyOf(row)) })),
    }),
  };
}
