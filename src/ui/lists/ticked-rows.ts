import { useState } from 'react';
import { toggled } from '../fields/multi-choice-field';

type Row = { id: string };

/**
 * Which rows the user has ticked, for an action on all of them. Each answer starts anew, with those
 * ticked that `isTickedFirst` names.
 */
export function useTickedRows<Record extends Row>(
  rows: readonly Record[] | undefined,
  isTickedFirst: (row: Record) => boolean = () => false,
) {
  const first = () => rows?.filter(isTickedFirst).map(({ id }) => id) ?? [];
  const [state, setState] = useState(() => ({ rows, ids: first() }));
  if (state.rows !== rows) setState({ rows, ids: first() });

  return {
    /** In the order of the list; their sum stands beside the action. */
    ticked: rows?.filter(({ id }) => state.ids.includes(id)) ?? [],
    /** For the `RecordCard` of a row. */
    tick: ({ id }: Row) => ({
      checked: state.ids.includes(id),
      onPress: () => setState((last) => ({ ...last, ids: toggled(last.ids, id) })),
    }),
  };
}
