import { offlineCacheKey } from '../http/api-client';
import { writePersisted } from '../offline/offline-cache';
import { hasStoredSession } from '../session/auth';
import { currentSession } from '../session/session';
import { onQueryCacheCleared } from './query-cache';

/**
 * A read that may begin while the session is still being restored, so that the first page needn't
 * wait for one answer after the other. The first `read` after `begin` takes the answer.
 */
export function createPrefetch<T>(path: string, ask: () => Promise<T>) {
  let early: { session: number; answer: Promise<T | null> } | undefined;

  // Another company's answers are wanted from now on.
  onQueryCacheCleared(() => {
    early = undefined;
  });

  return {
    start(): void {
      const answer = hasStoredSession().then((stored) => (stored ? ask() : null));
      early = { session: currentSession(), answer: answer.catch(() => null) };
    },
    async read(): Promise<T> {
      const begun = early;
      early = undefined;
      const answer = begun?.session === currentSession() ? await begun.answer : null;
      if (answer === null) return ask();
      // It was asked for before anybody knew whose copy for reading offline this would be.
      writePersisted(offlineCacheKey(path), answer);
      return answer;
    },
  };
}
