import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import { AppError, type FieldError } from '@/domain';
import { Page } from './store';

const envelope = (body: object, status = 200) =>
  new Response(JSON.stringify(body), { status, headers: { 'Content-Type': 'application/json' } });

export function success(answer: unknown): Response {
  if (answer instanceof Page) return envelope({ success: true, data: answer.rows, meta: answer.meta });
  return envelope({ success: true, data: answer ?? null });
}

/** Whatever is no refusal is a fault of this service, and shows in its log. */
export function failure(error: unknown): Response {
  if (!(error instanceof AppError)) console.error(error);
  const { errorCode, message, httpStatus, fieldErrors } =
    error instanceof AppError ? error : new AppError('INTERNAL_ERROR', 'Sunucu hatası oluştu.', 500);
  const body = { success: false, message, errorCode, requestId: randomUUID(), fieldErrors };
  return envelope(body, httpStatus);
}

/** Refuses a request for its content: status 422, with the fields that are wrong where it is theirs. */
export const invalid = (message: string, fieldErrors?: FieldError[]) =>
  new AppError('VALIDATION_FAILED', message, 422, undefined, fieldErrors);

export const conflict = (message: string) => new AppError('CONFLICT', message, 409);

export const forbidden = () => new AppError('FORBIDDEN', 'Bu işlem için yetkiniz yok.', 403);

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** The contracts would read a number sent as null as 0 and book what nobody entered. */
function nullNumbers(sent: unknown, read: unknown, field = ''): FieldError[] {
  if (sent === null && typeof read === 'number') return [{ field, message: 'Bu alan zorunludur.' }];
  if (!isObject(sent) || !isObject(read)) return [];
  return Object.keys(sent).flatMap((key) =>
    nullNumbers(sent[key], read[key], field ? `${field}.${key}` : key),
  );
}

/** What was sent, as the contract reads it, or a refusal that names the fields. */
export function checked<T>(schema: z.ZodType<T>, sent: unknown): T {
  const result = schema.safeParse(sent);
  const errors = result.success
    ? nullNumbers(sent, result.data)
    : result.error.issues.map(({ path, message }) => ({ field: path.join('.'), message }));
  if (result.success && errors.length === 0) return result.data;
  throw invalid('Girilen bilgileri kontrol edin.', errors);
}

/** A query as the contract reads it, save that "false" is off: the contracts count every text as on. */
export function checkedQuery<T>(schema: z.ZodType<T>, sent: Record<string, string>): T {
  const read = checked(schema, sent);
  if (isObject(read)) {
    for (const [name, text] of Object.entries(sent)) {
      if (text === 'false' && read[name] === true) Object.assign(read, { [name]: false });
    }
  }
  return read;
}
