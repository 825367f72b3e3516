import { writePersisted } from '../offline/offline-cache';
import { hasStoredSession } from '../session/auth';
import { currentSession } from '../session/session';
import type { FetchOptions, ServiceQuery } from './queries';
import { onQueryCacheCleared } from './query-cache';

/**
 * A read that may start while the session is still being restored, so that the first page needn't
 * wait for one answer after the other. The first `fetch` after `start` takes the answer.
 */
export function createPrefetch<T>(query: ServiceQuery<T>) {
  let early: { session: number; answer: Promise<T | null> } | undefined;

  // Another company's answers are wanted from now on.
  onQueryCacheCleared(() => {
    early = undefined;
  });

  return {
    ...query,
    start(): void {
      const answer = hasStoredSession().then((stored) => (stored ? query.fetch() : null));
      early = { session: currentSession(), answer: answer.catch(() => null) };
    },
    async fetch(options?: FetchOptions): Promise<T> {
      const begun = early;
      early = undefined;
      const answer = begun?.session === currentSession() ? await begun.answer : null;
      if (answer === null) return query.fetch(options);
      // It was asked for before anybody knew whose copy for reading offline this would be.
      if (query.offlineKey) writePersisted(query.offlineKey, answer);
      return answer;
    },
  };
}
