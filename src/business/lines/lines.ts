import type { FieldError } from '@/domain';
import { addDecimal, hash, isDecimal } from '@/lib';

/** A line of a form. Its key stays the same while lines are added, moved and removed around it. */
export type Keyed = { key: string };

/** Changes the lines as they are by then, so that an answer that arrives late leaves the others alone. */
export type UpdateLines<Line> = (change: (lines: readonly Line[]) => readonly Line[]) => void;

/** A line that comes back after the app was ended must not meet a new one under its key. */
const start = Date.now().toString(36);
let keys = 0;
export const newLineKey = () => {
  keys += 1;
  return `${start}-${keys}`;
};

/**
 * Gives the lines of a stored record keys by what they are about, as the service names them anew with each save:
 * so a colleague's changes and one's own come together line by line.
 */
export function storedLines<Line extends object>(
  lines: readonly Line[],
  subjectOf: (line: Line) => string,
): (Line & Keyed)[] {
  const counts = new Map<string, number>();
  return lines.map((line) => {
    const subject = hash(subjectOf(line));
    const count = (counts.get(subject) ?? 0) + 1;
    counts.set(subject, count);
    return { ...line, key: `${subject}-${count}` };
  });
}

export const addLine =
  <Line>(line: Line) =>
  (lines: readonly Line[]) => [...lines, line];

/** Adds one of what was picked: to the first line that has the same already, or as a line of its own. */
export const addOne =
  <Line extends Keyed & { quantity: string }>(picked: Line, isSame: (line: Line) => boolean) =>
  (lines: readonly Line[]): readonly Line[] => {
    const same = lines.find(isSame);
    if (!same) return [...lines, picked];
    const quantity = isDecimal(same.quantity) ? addDecimal(same.quantity, '1', 3) : '1';
    return lines.map((line) => (line === same ? { ...line, quantity } : line));
  };

/** Changes the line with this key, if it is still there. */
export const changeLine =
  <Line extends Keyed>(key: string, changesOf: (line: Line) => Partial<Line>) =>
  (lines: readonly Line[]) =>
    lines.map((line) => (line.key === key ? { ...line, ...changesOf(line) } : line));

export const removeLine =
  (key: string) =>
  <Line extends Keyed>(lines: readonly Line[]) =>
    lines.filter((line) => line.key !== key);

/** Moves a line by so many places; it stops at the ends. */
export const moveLine =
  (key: string, by: number) =>
  <Line extends Keyed>(lines: readonly Line[]) => {
    const from = lines.findIndex((line) => line.key === key);
    const [line] = lines.slice(from);
    const others = removeLine(key)(lines);
    const to = Math.max(0, from + by);
    return line && from >= 0 ? [...others.slice(0, to), line, ...others.slice(to)] : lines;
  };

/** Puts a line right below another one. */
export const insertBelow =
  <Line extends Keyed>(key: string, added: Line) =>
  (lines: readonly Line[]) =>
    lines.flatMap((line) => (line.key === key ? [line, added] : [line]));

type LinesForm<Name extends string, Line> = {
  values: { readonly [Each in Name]: readonly Line[] };
  setValues: (
    change: (values: { readonly [Each in Name]: readonly Line[] }) => { [Each in Name]?: readonly Line[] },
  ) => void;
  fieldErrors: readonly FieldError[];
};

/** What a `LineList` needs of its form. */
export type BoundLines<Line> = {
  /** The name of the lines in the request. */
  name: string;
  lines: readonly Line[];
  updateLines: UpdateLines<Line>;
  /** The form's, which knows lines by their keys; those of the lines stand at their fields. */
  fieldErrors: readonly FieldError[];
};

/** Binds a `LineList` to the lines that a form holds under this name; `updateLines` is for the buttons that add some. */
export function bindLines<Name extends string, Line extends Keyed>(
  form: LinesForm<Name, Line>,
  name: Name,
): BoundLines<Line> {
  const updateLines: UpdateLines<Line> = (change) =>
    form.setValues((values) => {
      const changed: { [Each in Name]?: readonly Line[] } = {};
      changed[name] = change(values[name]);
      return changed;
    });
  return { name, lines: form.values[name], updateLines, fieldErrors: form.fieldErrors };
}

/** What is wrong with a field of some lines, for the form's `validate`. */
export const lineErrors = <Line>(
  lines: readonly Line[],
  field: keyof Line & string,
  check: (line: Line) => string | false,
): Record<string, string | false> =>
  Object.fromEntries(lines.map((line, index) => [`lines.${index}.${field}`, check(line)]));

/** What one field holds of a line's serial numbers, with commas between them or as a scanner types them, each on its own line. */
export const serialNumbersIn = (text: string) =>
  text
    .split(/[,\n]/)
    .map((serial) => serial.trim())
    .filter(Boolean);
