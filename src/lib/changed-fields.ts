/** The fields of `after` whose value is another one than in `before`. */
export function changedFields<Fields extends object>(before: Fields, after: Fields): Partial<Fields> {
  const changed: Partial<Fields> = {};
  for (const name in after) if (!isSame(before[name], after[name])) changed[name] = after[name];
  return changed;
}

/** Whether the two differ in any field, also in one that only `before` has, such as a note that was emptied. */
export function hasChanges<Fields extends object>(before: Fields, after: Fields): boolean {
  for (const name in { ...before, ...after }) if (!isSame(before[name], after[name])) return true;
  return false;
}

/** Looks only into those entries of a list that are no longer the same object: a form compares at each keystroke. */
export function isSame(before: unknown, after: unknown): boolean {
  if (before === after) return true;
  if (Array.isArray(before) && Array.isArray(after))
    return before.length === after.length && before.every((entry, index) => isSame(entry, after[index]));
  return JSON.stringify(before) === JSON.stringify(after);
}
