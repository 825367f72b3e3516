import type { FieldError } from '@/domain';
import { generalMessage, type z } from '@/domain/core/common/zod';
import { BAD_NUMBER, NOT_A_NUMBER } from '../fields/decimal-field';
import type { Edits } from './fit-texts';

/**
 * What a form says of a value that its contract refuses. An empty field needs no word about lengths or limits; for
 * a whole number it holds 0.
 */
export function messageFor(value: unknown, issue: z.core.$ZodIssue, edits?: Edits): string {
  const { code, message } = issue;
  if (value === NOT_A_NUMBER && code === 'invalid_type') return BAD_NUMBER;
  const isBlankText = typeof value === 'string' && value.trim() === '';
  const isBlank = isBlankText || value === null || value === 0;
  const namesLimit = code === 'too_small' && message.includes(`${issue.minimum}`);
  const saysNothing = code === 'invalid_format' && message === generalMessage({ ...issue, input: '' });
  if (isBlank && (namesLimit || saysNothing)) return 'Bu alan zorunludur.';
  const isUnreadable = code === 'invalid_format' || code === 'custom';
  return isBlankText && edits === 'changes' && isUnreadable ? 'Bu alan boşaltılamaz.' : message;
}

/**
 * Names an error by the `key` of the line it stands at, since a line's place changes: "lines.2.quantity"
 * becomes "lines.k7.quantity". A request that leaves out some lines keeps their keys.
 */
export function keyedError({ field, message }: FieldError, request: unknown, values: object): FieldError {
  const inRequest = keyedPath(field, request);
  return { field: inRequest === field ? keyedPath(field, values) : inRequest, message };
}

function keyedPath(path: string, values: unknown): string {
  let value = values;
  const steps = path.split('.').map((step) => {
    const isLine = Array.isArray(value);
    value = Object(value)[step];
    return isLine ? (Object(value).key ?? step) : step;
  });
  return steps.join('.');
}

/** The errors whose values are still what was refused. The same list, if that is all of them. */
export function standingErrors<Values extends object>(
  errors: readonly FieldError[],
  refused: Values,
  values: Values,
): readonly FieldError[] {
  const standing = errors.filter(({ field }) => textAt(refused, field) === textAt(values, field));
  return standing.length === errors.length ? errors : standing;
}

/** What stands at the path, or as far along it as the values go, as a text to compare. */
function textAt(values: object, path: string): string {
  let value: unknown = values;
  for (const step of path.split('.')) {
    const member = memberOf(value, step);
    if (member === undefined) break;
    value = member;
  }
  return JSON.stringify(value);
}

const memberOf = (value: unknown, step: string): unknown =>
  Array.isArray(value)
    ? value.find((line, index) => (line?.key ?? String(index)) === step)
    : Object(value)[step];
