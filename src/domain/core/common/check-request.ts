import type { FieldError } from '../errors';
import { messages } from './fields';
import type { z } from './zod';

type CheckedRequest<Request> =
  { request: Request; fieldErrors?: undefined } | { request?: undefined; fieldErrors: FieldError[] };

/** A request as its contract reads it, or the fields for which the service would refuse it. */
export function checkRequest<Request>(
  schema: z.ZodType<Request>,
  sent: unknown,
  messageFor = (_value: unknown, { message }: z.core.$ZodIssue) => message,
): CheckedRequest<Request> {
  const result = schema.safeParse(sent);
  const fieldErrors = result.success
    ? missingNumbers(sent, result.data)
    : result.error.issues.map((issue) => ({
        field: issue.path.join('.'),
        message: messageFor(valueAt(sent, issue.path), issue),
      }));
  return result.success && fieldErrors.length === 0 ? { request: result.data } : { fieldErrors };
}

const valueAt = (sent: unknown, path: readonly PropertyKey[]) =>
  path.reduce<unknown>((value, key) => Object(value)[key], sent);

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const isMissing = (value: unknown) => value === null || (typeof value === 'string' && value.trim() === '');

/** The contracts would read a number that is null or blank as 0 and book what nobody entered. */
function missingNumbers(sent: unknown, read: unknown, field = ''): FieldError[] {
  if (typeof read === 'number' && isMissing(sent)) return [{ field, message: messages.required }];
  if (!isObject(sent) || !isObject(read)) return [];
  return Object.keys(sent).flatMap((key) =>
    missingNumbers(sent[key], read[key], field ? `${field}.${key}` : key),
  );
}
