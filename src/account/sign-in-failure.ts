import { ApiRequestError } from '@/data';

/**
 * Getting in fails in the service's own words, or in the one text of the form: a lost connection
 * has none of its own here.
 */
export function withServiceWordsAlone<Answer>(attempt: Promise<Answer>): Promise<Answer> {
  return attempt.catch((cause: unknown) => {
    throw cause instanceof ApiRequestError ? cause : new Error('Not signed in.', { cause });
  });
}
