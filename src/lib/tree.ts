type Node = { id: string };
/** Gives the id of the record that another one lies below, if any. */
type ParentOf<Row> = (row: Row) => string | null | undefined;

/** The records that neither are this one nor lie below it, and so may be its parent. Without an id that is all. */
export function withoutBranch<Row extends Node>(
  id: string | undefined,
  rows: readonly Row[],
  parentOf: ParentOf<Row>,
): Row[] {
  const parents = new Map(rows.map((row) => [row.id, parentOf(row)]));
  const isInside = (row: Row) => {
    const seen = new Set<string>();
    // Guards against a circle, which only a broken list has.
    for (let at: string | null | undefined = row.id; at && !seen.has(at); at = parents.get(at)) {
      if (at === id) return true;
      seen.add(at);
    }
    return false;
  };
  return rows.filter((row) => !isInside(row));
}

/** The records as a tree is read: each after its parent, and how deep it lies. One whose parent is missing stands at the top. */
export function inTreeOrder<Row extends Node>(
  rows: readonly Row[],
  parentOf: ParentOf<Row>,
): { row: Row; depth: number }[] {
  const ids = new Set(rows.map(({ id }) => id));
  const children = new Map<string | null, Row[]>();
  for (const row of rows) {
    const parentId = parentOf(row);
    const place = parentId && ids.has(parentId) ? parentId : null;
    children.set(place, [...(children.get(place) ?? []), row]);
  }
  const below = (parentId: string | null, depth: number): { row: Row; depth: number }[] =>
    (children.get(parentId) ?? []).flatMap((row) => [{ row, depth }, ...below(row.id, depth + 1)]);
  return below(null, 0);
}
