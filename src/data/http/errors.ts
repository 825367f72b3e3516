import type { FieldError } from '@/domain';

/** The service answered, and refused; or it did not answer in time (status 408). */
export class ApiRequestError extends Error {
  override readonly name = 'ApiRequestError';

  constructor(
    message: string,
    readonly statusCode: number,
    readonly errorCode: string,
    readonly requestId?: string,
    readonly fieldErrors?: readonly FieldError[],
  ) {
    super(message);
  }
}

/** A file did not get through. */
export class UploadError extends Error {
  override readonly name = 'UploadError';

  constructor(
    message: string,
    /** The HTTP status; 0 when no answer came. */
    readonly status: number,
  ) {
    super(message);
  }
}

/** Nothing was sent, because the device has no connection. */
export class NetworkOfflineError extends Error {
  override readonly name = 'NetworkOfflineError';

  constructor() {
    super('İnternet bağlantısı yok.');
  }
}

/** The request left and no answer came back: no route, a refused or a lost connection. */
export class TransportError extends Error {
  override readonly name = 'TransportError';
}

/** Whether the failure means that the service can't be reached, rather than that it refused. */
export const isUnreachableError = (error: unknown): boolean =>
  error instanceof NetworkOfflineError ||
  error instanceof TransportError ||
  (error instanceof ApiRequestError && error.statusCode === 408);

/** Whether the service broke down over the request, which it may have carried out all the same. */
export const isServerError = (error: unknown): boolean =>
  error instanceof ApiRequestError && error.statusCode >= 500;

/** A time-out, a conflict, a lapsed session or a crowded service. */
const passingStatuses: ReadonlySet<number> = new Set([401, 408, 409, 429]);

/** Whether the same request may go through later, so that what it carries must be kept. */
export const isRetryable = (error: unknown): boolean =>
  isUnreachableError(error) ||
  isServerError(error) ||
  (error instanceof ApiRequestError && passingStatuses.has(error.statusCode));
