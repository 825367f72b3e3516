import { apiClient } from '../../http/api-client';
import { apiPath } from '../../http/api-path';
import type { createQueries } from '../../queries/queries';

/** What the registers of numbered cards have in common. */
export const crudCalls = <Request, Card, Removal = unknown>(
  { get }: ReturnType<typeof createQueries>,
  path: string,
) => ({
  /** The next free code, which stays free until a card takes it. */
  nextCode: () => get<{ code: string }>(apiPath`${path}/next-code`, { staleMs: 0 }),
  create: (body: Request) => apiClient.post<Card>(path, body),
  update: (id: string, body: Request) => apiClient.put<Card>(apiPath`${path}/${id}`, body),
  remove: (id: string) => apiClient.delete<Removal>(apiPath`${path}/${id}`),
});
