/** The codes with which the service names what went wrong. */
export const ErrorCode = {
  VALIDATION_FAILED: 'VALIDATION_FAILED',
  UNAUTHORIZED: 'UNAUTHORIZED',
  INVALID_CREDENTIALS: 'INVALID_CREDENTIALS',
  ACCOUNT_LOCKED: 'ACCOUNT_LOCKED',
  EMAIL_NOT_VERIFIED: 'EMAIL_NOT_VERIFIED',
  TOKEN_EXPIRED: 'TOKEN_EXPIRED',
  TOKEN_INVALID: 'TOKEN_INVALID',
  FORBIDDEN: 'FORBIDDEN',
  TENANT_CONTEXT_REQUIRED: 'TENANT_CONTEXT_REQUIRED',
  TENANT_MISMATCH: 'TENANT_MISMATCH',
  NOT_FOUND: 'NOT_FOUND',
  CONFLICT: 'CONFLICT',
  ALREADY_EXISTS: 'ALREADY_EXISTS',
  FISCAL_PERIOD_CLOSED: 'FISCAL_PERIOD_CLOSED',
  RATE_LIMITED: 'RATE_LIMITED',
  PAYLOAD_TOO_LARGE: 'PAYLOAD_TOO_LARGE',
  INTERNAL_ERROR: 'INTERNAL_ERROR',
  SERVICE_UNAVAILABLE: 'SERVICE_UNAVAILABLE',
  APPROVAL_REQUIRED: 'APPROVAL_REQUIRED',
} as const;
/**
 * Shares its name with the constant, so one import serves both as the table of codes and as the
 * union of their values.
 */
export type ErrorCode = (typeof ErrorCode)[keyof typeof ErrorCode];

export type FieldError = { field: string; message: string };

export class AppError extends Error {
  /**
   * Set as a text of its own, so it stays the same when a bundler shortens class names.
   */
  override readonly name = 'AppError';

  /**
   * The status does not follow from the code: an error built with `NOT_FOUND` and no third
   * argument carries 400, so pass the status along whenever it differs.
   */
  constructor(
    readonly errorCode: ErrorCode,
    message: string,
    readonly httpStatus = 400,
    readonly developerMessage?: string,
    readonly fieldErrors?: readonly FieldError[],
  ) {
    super(message);
  }
}
