import { apiPath } from '../http/api-path';
import type { createQueries } from '../queries/queries';
import type { createWrites } from '../queries/writes';

/** What the registers of numbered cards have in common. */
export const crudCalls = <Request, Card, Removal = unknown>(
  { get }: ReturnType<typeof createQueries>,
  { post, put, remove }: ReturnType<typeof createWrites>,
  path: string,
) => ({
  /** The next free code, which stays free until a card takes it. */
  nextCode: () => get<{ code: string }>(apiPath`${path}/next-code`, { staleMs: 0 }),
  create: (body: Request) => post<Card>(path, body),
  update: (id: string, body: Request) => put<Card>(apiPath`${path}/${id}`, body),
  remove: (id: string) => remove<Removal>(apiPath`${path}/${id}`),
});
