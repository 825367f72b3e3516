import { ErrorCode, type FieldError } from '@/domain';

/** The service answered, and refused; or it did not answer in time (status 408). */
export class ApiRequestError extends Error {
  override readonly name = 'ApiRequestError';
  /** Set on the failure of a write that the service may have carried out all the same. */
  mayBeDone = false;
  /** Set beside it where the same write, sent again with changes, would be done a second time. */
  mayDouble = false;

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
  /** Set on the failure of a write that the service may have carried out all the same. */
  mayBeDone = false;
  /** Set beside it where the same write, sent again with changes, would be done a second time. */
  mayDouble = false;
}

/** Whether the failure means that the service can't be reached, rather than that it refused. */
export const isUnreachableError = (error: unknown): boolean =>
  error instanceof NetworkOfflineError ||
  error instanceof TransportError ||
  (error instanceof ApiRequestError && error.statusCode === 408);

/**
 * Whether the service broke down over the request, or something else answered in its place, such
 * as the sign-in page of a hotel's network.
 */
export const isServerError = (error: unknown): boolean =>
  error instanceof ApiRequestError &&
  (error.statusCode >= 500 || (error.statusCode < 300 && error.errorCode === 'UNKNOWN_ERROR'));

/** A time-out, a conflict, a lapsed session or a crowded service. */
const passingStatuses: ReadonlySet<number> = new Set([401, 408, 409, 429]);

/** Conflicts that no later attempt resolves. */
const finalConflicts: ReadonlySet<string> = new Set(['ALREADY_EXISTS', 'CHANGED_MEANWHILE']);

/** Whether the same request may go through later, so that what it carries must be kept. */
export const isRetryable = (error: unknown): boolean =>
  isUnreachableError(error) ||
  isServerError(error) ||
  (error instanceof ApiRequestError &&
    passingStatuses.has(error.statusCode) &&
    !finalConflicts.has(error.errorCode));

/** Whether the write doesn't fit what the service has by now. */
export const isConflict = (error: unknown): boolean =>
  error instanceof ApiRequestError && error.statusCode === 409;

/** Whether what was asked for is gone, or never was. */
export const isMissing = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.statusCode === 404;

/** Whether nothing was sent, as the record is no longer what the user saw. */
export const isChangedMeanwhile = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.errorCode === 'CHANGED_MEANWHILE';

/** Whether the service has said no for good. After any other failure the same write may still be done. */
export const isRefusal = (error: unknown): boolean => error instanceof ApiRequestError && !isRetryable(error);

/** Whether the service has passed the write on to somebody who has to approve it: sent again, it may be done twice. */
export const isHeldForApproval = (error: unknown): error is ApiRequestError =>
  error instanceof ApiRequestError && error.errorCode === ErrorCode.APPROVAL_REQUIRED;

const isCallFailure = (error: unknown): error is ApiRequestError | TransportError =>
  error instanceof ApiRequestError || error instanceof TransportError;

/** Whether a write has failed without anybody knowing if the service has carried it out. */
export const isOutcomeUnknown = (error: unknown): boolean => isCallFailure(error) && error.mayBeDone;

/** Whether the write may only be sent again as it was: changed, it could be done beside the first one. */
export const mayDouble = (error: unknown): boolean => isCallFailure(error) && error.mayDouble;
