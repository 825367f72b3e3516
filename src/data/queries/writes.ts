import { apiClient } from '../http/api-client';
import type { RequestOptions } from '../http/client';
import type { QueryFamily } from './families';

/** The calls for writes that change these families. One that changes more names the rest in its own `changes`. */
export function createWrites(...families: readonly QueryFamily[]) {
  const changing = ({ changes = [], ...options }: RequestOptions = {}): RequestOptions => ({
    ...options,
    changes: [...families, ...changes],
  });
  return {
    post: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      apiClient.post<T>(path, body, changing(options)),
    put: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      apiClient.put<T>(path, body, changing(options)),
    patch: <T>(path: string, body?: unknown, options?: RequestOptions) =>
      apiClient.patch<T>(path, body, changing(options)),
    remove: <T>(path: string, options?: RequestOptions) => apiClient.delete<T>(path, changing(options)),
  };
}
