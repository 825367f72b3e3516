/** A line of a form. Its key stays the same while lines are added, moved and removed around it. */
export type Keyed = { key: string };

/** Changes the lines as they are by then, so that an answer that arrives late leaves the others alone. */
export type UpdateLines<Line> = (change: (lines: readonly Line[]) => readonly Line[]) => void;

let keys = 0;
export const newLineKey = () => {
  keys += 1;
  return `l${keys}`;
};

export const addLine =
  <Line>(line: Line) =>
  (lines: readonly Line[]) => [...lines, line];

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
