import { ApiRequestError, isOutcomeUnknown, NetworkOfflineError, UploadError } from './errors';

export const isOfflineError = (error: unknown) => error instanceof NetworkOfflineError;

/** Whether the user lacks the right, so that asking again is of no use. */
export const isRefusedAccess = (error: unknown) =>
  error instanceof ApiRequestError && error.statusCode === 403;

/** The text that a screen shows for a failure: the service's own words where it has some. */
export function describeError(error: unknown, fallback: string): string {
  if (isOfflineError(error)) return 'İnternet bağlantısı yok. Bağlantı gelince yeniden deneyin.';
  if (isOutcomeUnknown(error))
    return 'Yanıt alınamadı; işlem yapılmış olabilir. Kontrol edin, yapılmadıysa yeniden deneyin.';
  const tells = error instanceof ApiRequestError || error instanceof UploadError;
  return (tells && error.message) || fallback;
}
