/** For tests alone: finds what a write of the app has changed at the service while the app still shows it as it was. */
import { apiClient, requestName } from './http/api-client';
import type { RequestOptions } from './http/client';
import type { createQueries } from './queries/queries';
import { isWithin, onQueriesInvalidated, onQueryCacheCleared } from './queries/query-cache';

type Send = (request: Request) => Promise<Response>;
type Received = { request: Request; text: string };
/**
 * What a screen may show, and how many writes had been made when it was asked for. Some is asked for each time that
 * a screen opens, so that it may grow old.
 */
type Answer = { url: string; writesBefore: number; mayGrowOld: boolean; received?: Received };

const answers = new Map<string, Answer>();
const received = new Map<string, Received>();
const writes: string[] = [];
let service: Send | undefined;

onQueriesInvalidated((prefixes) => {
  for (const key of answers.keys()) if (isWithin(key, prefixes)) answers.delete(key);
});
onQueryCacheCleared(() => answers.clear());

/** Notes what the service answers, to ask for it again later. */
export function watchService(send: Send): Send {
  service = send;
  received.clear();
  writes.length = 0;
  return async (request) => {
    const again = request.clone();
    const response = await send(request);
    if (request.method === 'GET' && response.ok)
      received.set(request.url, { request: again, text: await response.clone().text() });
    return response;
  };
}

/** Declares a family's reads as the app does, and follows their answers. */
export const watchReads =
  (declare: typeof createQueries): typeof createQueries =>
  (family, client = apiClient) => {
    const follow = (mayGrowOld: boolean) =>
      declare(family, {
        async get<T>(path: string, options: RequestOptions = {}) {
          const url = apiClient.buildUrl(path, options.query);
          const answer: Answer = { url, writesBefore: writes.length, mayGrowOld };
          answers.set(family + requestName(path, options.query), answer);
          const data = await client.get<T>(path, options);
          answer.received = received.get(url);
          return data;
        },
      });
    const reads = follow(false);
    const always = follow(true);
    return {
      ...reads,
      get: (path, options) => (options?.staleMs === 0 ? always : reads).get(path, options),
    };
  };

/** A write that a test makes itself stands for a colleague's, of which the app hears nothing. */
function isByColleague(): boolean {
  const calls = new Error().stack?.split('\n').slice(1) ?? [];
  const caller = calls.find(
    (call) => call.includes('.test.') || !/node_modules|src\/data|-api\.ts/.test(call),
  );
  return caller?.includes('.test.') ?? false;
}

function watchWrites(method: 'post' | 'put' | 'patch' | 'delete'): void {
  const send: (path: string, ...rest: (RequestOptions | undefined)[]) => Promise<unknown> =
    apiClient[method].bind(apiClient);
  Object.assign(apiClient, {
    [method](path: string, ...rest: (RequestOptions | undefined)[]) {
      const byColleague = isByColleague();
      const place = method === 'delete' ? 0 : 1;
      if (byColleague) rest[place] = { ...rest[place], changes: undefined, about: null };
      const sent = send(path, ...rest);
      const end = () => (byColleague ? answers.clear() : writes.push(`${method} ${path}`));
      sent.then(end, end);
      return sent;
    },
  });
}
for (const method of ['post', 'put', 'patch', 'delete'] as const) watchWrites(method);

/** Takes down what the app shows, and answers how it shows that again as if nothing had been written. */
export function keepShown(): () => void {
  const kept = [...answers];
  return () => {
    answers.clear();
    for (const [key, answer] of kept) answers.set(key, { ...answer, writesBefore: writes.length });
  };
}

/** Without signed addresses and times of day, which differ from answer to answer. */
const lastingText = (text: string) => text.replace(/(?<=")(https?:|\d{4}-\d\d-\d\dT)[^"]*/g, '');

/**
 * Asks again for what has been on the screen since before a write, and names what the write has changed. What may grow
 * old counts only within the area whose screen has made the write, such as "tasks".
 */
export async function findOutdated(area?: string): Promise<string[]> {
  const outdated: string[] = [];
  for (const [key, { url, writesBefore, mayGrowOld, received: before }] of answers) {
    if (mayGrowOld && !url.startsWith(apiClient.buildUrl(area ?? '-'))) continue;
    const since = writes.slice(writesBefore);
    // What a user may do is the test's own to change.
    if (!service || !before || since.length === 0 || key.startsWith('session:')) continue;
    const now = await service(before.request.clone());
    if (now.ok && lastingText(await now.text()) !== lastingText(before.text))
      outdated.push(`${key} after ${since.join(', ')}`);
  }
  return outdated;
}
