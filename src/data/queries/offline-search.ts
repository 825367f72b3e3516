import { turkishLowerCase } from '@/lib';
import { offlineCacheKey } from '../http/api-client';
import type { PagedResult } from '../http/client';
import { isUnreachableError } from '../http/errors';
import { noteServedFromCache, readPersistedAnswers } from '../offline/offline-cache';
import { type PagedQuery, pageOf, type Query } from './queries';

type Found = { id: string; code: string; name: string };

/**
 * The first matches of a search, for pickers. Without a connection they are those among all records
 * from `path` that the device holds, whichever list has shown them.
 */
export const firstMatches = <Item extends Found>(
  list: PagedQuery<PagedResult<Item>>,
  path: string,
  isFound: (item: Item) => boolean,
): Query<PagedResult<Item>> => ({
  ...pageOf(list),
  async fetch(options) {
    try {
      return await list.fetchPage(1, options);
    } catch (error) {
      if (!isUnreachableError(error) || options?.fresh) throw error;
      const answers = await readPersistedAnswers<PagedResult<Item>>(offlineCacheKey(path));
      // The newest answer counts for what stands in several.
      const seen = new Map(answers.flatMap(({ data }) => data.items.map((item) => [item.id, item])));
      const items = [...seen.values()].filter(isFound);
      const [oldest] = answers;
      if (!oldest || items.length === 0) throw error;
      noteServedFromCache(oldest.savedAt);
      options?.onStored?.(oldest.savedAt);
      return { items, meta: { page: 1, pageSize: items.length, total: items.length, totalPages: 1 } };
    }
  },
});

/** Whether a record's code or name holds the text, as the service searches them. */
export const isNamed = ({ code, name }: Found, search: string) =>
  turkishLowerCase(`${code} ${name}`).includes(turkishLowerCase(search));
