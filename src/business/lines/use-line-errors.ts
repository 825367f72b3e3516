import { useState } from 'react';
import type { FieldError } from '@/domain';
import type { Keyed } from './lines';

export type LineErrorsOptions<Line> = {
  /** The name of the lines in the request, with which the paths of their errors begin. */
  name: string;
  lines: readonly Line[];
  /** The form's. */
  fieldErrors: readonly FieldError[];
  isBlank: (line: Line) => boolean;
};

/** What was refused in a line, and the line as it was then. */
type Refused<Line> = { line: Line; errors: readonly FieldError[] };

/**
 * The errors of each line by its key. The service names lines by their places among those that were
 * sent; here an error stays with its line wherever that moves, until the user changes what was wrong.
 */
export function useLineErrors<Line extends Keyed>({
  name,
  lines,
  fieldErrors,
  isBlank,
}: LineErrorsOptions<Line>) {
  const find = () => {
    const sent = lines.filter((line) => !isBlank(line));
    const refused = new Map<string, Refused<Line>>();
    for (const { field, message } of fieldErrors) {
      const [list, place, ...path] = field.split('.');
      const line = list === name && path.length > 0 ? sent[Number(place)] : undefined;
      if (!line) continue;
      const { errors = [] } = refused.get(line.key) ?? {};
      refused.set(line.key, { line, errors: [...errors, { field: path.join('.'), message }] });
    }
    return { fieldErrors, refused };
  };
  const [state, setState] = useState(find);
  const isNew = state.fieldErrors !== fieldErrors;
  const current = isNew ? find() : state;
  if (isNew) setState(current);

  return {
    /** Whether the form has just been refused. */
    isNew,
    errorsOf: (line: Line): readonly FieldError[] => {
      const refused = current.refused.get(line.key);
      return refused?.errors.filter(({ field }) => isUnchanged(field, refused.line, line)) ?? [];
    },
  };
}

/** Whether the member that an error is about is as it was; of one that the line doesn't have, the whole line. */
function isUnchanged(path: string, before: object, after: object): boolean {
  const [name = ''] = path.split('.');
  return name in before ? Reflect.get(before, name) === Reflect.get(after, name) : before === after;
}
