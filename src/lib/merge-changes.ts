import { changedFields, isSame } from './changed-fields';
import { isRecord } from './records';

type Merged<Fields> = {
  merged: Fields;
  /** The fields that both have changed in the same place: there `merged` holds one's own. */
  clashes: readonly string[];
};

/**
 * Brings one's own changes and somebody else's together, both made to `before`. Lists are merged line by line,
 * each known by its `key` or `id`, or by itself where it is a plain value.
 */
export function mergeChanges<Fields extends object>(
  before: Fields,
  mine: Fields,
  theirs: Fields,
): Merged<Fields> {
  const clashes: string[] = [];
  const taken = Object.entries(changedFields(before, theirs)).map(([name, theirValue]) => {
    const [valueBefore, myValue]: unknown[] = [before, mine].map((fields) => Reflect.get(fields, name));
    const { value, clash } =
      mergeLists(valueBefore, myValue, theirValue) ?? mergeValues(valueBefore, myValue, theirValue);
    if (clash) clashes.push(name);
    return [name, value];
  });
  return { merged: { ...mine, ...Object.fromEntries(taken) }, clashes };
}

type MergedValue = { value: unknown; clash: boolean };

function mergeValues(before: unknown, mine: unknown, theirs: unknown): MergedValue {
  if (isSame(before, mine)) return { value: theirs, clash: false };
  return { value: mine, clash: !isSame(before, theirs) && !isSame(mine, theirs) };
}

/** In a line that both have changed, one's own changes leave the rest as the other has it. */
function mergeLines(before: unknown, mine: unknown, theirs: unknown): MergedValue {
  const { value, clash } = mergeValues(before, mine, theirs);
  const isInBoth = clash && [before, mine, theirs].every(isRecord);
  return {
    value: isInBoth ? { ...Object(theirs), ...changedFields(Object(before), Object(mine)) } : value,
    clash,
  };
}

/** Nothing where these are no lists, or lists whose lines can't be told apart. */
function mergeLists(...lists: readonly [unknown, unknown, unknown]): MergedValue | undefined {
  const [before, mine, theirs] = lists.map(byKey);
  if (!before || !mine || !theirs) return undefined;
  const isMoved = !isSame(sharedKeys(before, mine), sharedKeys(mine, before));
  const keys = isMoved ? allKeys(mine, theirs) : allKeys(theirs, mine);
  const lines = keys.map((key) => mergeLines(before.get(key), mine.get(key), theirs.get(key)));
  return {
    value: lines.flatMap(({ value }) => (value === undefined ? [] : [value])),
    clash: lines.some(({ clash }) => clash),
  };
}

type Lines = ReadonlyMap<unknown, unknown>;

const keyOf = (line: unknown): unknown =>
  typeof line === 'object' ? (Object(line).key ?? Object(line).id) : line;

function byKey(list: unknown): Lines | undefined {
  if (!Array.isArray(list)) return undefined;
  const lines = new Map(list.map((line) => [keyOf(line), line]));
  return lines.size === list.length && !lines.has(undefined) ? lines : undefined;
}

const sharedKeys = (lines: Lines, others: Lines) => [...lines.keys()].filter((key) => others.has(key));

/** The keys in the order of the first lines. What only the others have stands behind the line that it follows there. */
function allKeys(first: Lines, others: Lines): unknown[] {
  const keys = [...first.keys()];
  let place = 0;
  for (const key of others.keys()) {
    if (!first.has(key)) keys.splice(place, 0, key);
    place = keys.indexOf(key) + 1;
  }
  return keys;
}
