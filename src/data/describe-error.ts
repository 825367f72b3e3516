import { ApiRequestError, NetworkOfflineError } from './errors';

export const isOfflineError = (error: unknown) => error instanceof NetworkOfflineError;

/** The text that a screen shows for a failure: the service's own words where it has some. */
export function describeError(error: unknown, fallback: string): string {
  if (isOfflineError(error)) return 'İnternet bağlantısı yok. Bağlantı gelince yeniden deneyin.';
  return (error instanceof ApiRequestError && error.message) || fallback;
}
