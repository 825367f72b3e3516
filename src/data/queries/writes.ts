import { apiClient } from '../http/api-client';
import type { ApiClient, RequestOptions } from '../http/client';
import type { QueryFamily } from './families';

/** The writes over any client, declared as those of `createWrites`. */
export const writesOver =
  (client: Pick<ApiClient, 'post' | 'put' | 'patch' | 'delete'>) =>
  (...families: readonly QueryFamily[]) => {
    const changing = ({ changes = [], ...options }: RequestOptions = {}): RequestOptions => ({
      ...options,
      changes: [...families, ...changes],
    });
    return {
      post: <T>(path: string, body?: unknown, options?: RequestOptions) =>
        client.post<T>(path, body, changing(options)),
      put: <T>(path: string, body?: unknown, options?: RequestOptions) =>
        client.put<T>(path, body, changing(options)),
      patch: <T>(path: string, body?: unknown, options?: RequestOptions) =>
        client.patch<T>(path, body, changing(options)),
      remove: <T>(path: string, options?: RequestOptions) => client.delete<T>(path, changing(options)),
    };
  };

/** The calls for writes that change these families. One that changes more names the rest in its own `changes`. */
export const createWrites = writesOver(apiClient);
