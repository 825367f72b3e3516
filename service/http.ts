import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import { AppError, type FieldError } from '@/domain';
import { checkRequest } from '@/domain/core/common/check-request';
import type { FileContent } from './company/files';
import { Page } from './store';

/** An answer as it goes out: what the app knows as missing may be null. */
export type Sent<Answer> = Answer extends object
  ? { [Name in keyof Answer]: Sent<Answer[Name]> | (undefined extends Answer[Name] ? null : never) }
  : Answer;

const envelope = (body: object, status = 200, leftOut: readonly string[] = []) => {
  const kept = (name: string, value: unknown) => (leftOut.includes(name) ? undefined : value);
  const text = JSON.stringify(body, leftOut.length > 0 ? kept : undefined);
  return new Response(text, { status, headers: { 'Content-Type': 'application/json' } });
};

/** What a route returns to answer with a file's own bytes. */
export class FileAnswer {
  constructor(readonly file: FileContent) {}
}

const fileResponse = ({ name, mimeType, bytes }: FileContent) =>
  new Response(bytes, {
    headers: {
      'Content-Type': mimeType,
      'Content-Disposition': `inline; filename*=UTF-8''${encodeURIComponent(name)}`,
    },
  });

/** The members that are left out may stand anywhere in the answer. */
export function success(answer: unknown, leftOut?: readonly string[]): Response {
  if (answer instanceof FileAnswer) return fileResponse(answer.file);
  if (answer instanceof Page)
    return envelope({ success: true, data: answer.rows, meta: answer.meta }, 200, leftOut);
  return envelope({ success: true, data: answer ?? null }, 200, leftOut);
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

/** The same for what a single field holds. */
export const invalidField = (field: string, message: string) => invalid(message, [{ field, message }]);

export const conflict = (message: string) => new AppError('CONFLICT', message, 409);

/** Refuses an operation that waits for an approval, and keeps the request for it, which the refusal alone would undo. */
export class HeldForApproval extends AppError {
  constructor(readonly keepRequest: () => void) {
    super('APPROVAL_REQUIRED', 'Bu işlem onay gerektiriyor. Talebiniz onaylayıcılara iletildi.', 400);
  }
}

export const forbidden = () => new AppError('FORBIDDEN', 'Bu işlem için yetkiniz yok.', 403);

/** What was sent, as the contract reads it, or a refusal that names the fields. */
export function checked<T>(schema: z.ZodType<T>, sent: unknown): T {
  const { request, fieldErrors } = checkRequest(schema, sent);
  if (fieldErrors) throw invalid('Girilen bilgileri kontrol edin.', fieldErrors);
  return request;
}
