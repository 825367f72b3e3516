/** For tests alone: finds all that the app asks the service for. */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { ApiRequestError, apiClient, type PagedQuery, type PagedResult, type Query } from '@/data';
import * as contracts from '@/domain/core/common/check-request';
import { isRecord } from '@/lib';

type Read = Query<unknown> | PagedQuery<PagedResult<unknown>>;
type Run = (...given: unknown[]) => unknown;
/** The path has a blank in the place of each id that the call is given. */
export type Call = { path: string; method: string; run: Run; isRead: boolean };

const isFunction = (value: unknown): value is Run => typeof value === 'function';

const source = join(__dirname, '../..');

/** What stands for the things that a call is given, until there are any. Ids may be anything, so a path must escape them. */
export const blanks = ['?0', '?1', '?2', '?3'];
export const inPath = encodeURIComponent;
export const isBlank = (value: unknown) => blanks.some((blank) => blank === value);

export const isRead = (value: unknown): value is Read =>
  isRecord(value) && typeof value.key === 'string' && ('fetch' in value || 'fetchPage' in value);

export const fetchRead = (read: Read) => ('fetch' in read ? read.fetch() : read.fetchPage(1));

/** The functions of all API objects, each once: one object may be part of another. */
function findFunctions(): Set<Run> {
  const found = new Set<Run>();
  const add = (value: unknown, name: string) => {
    if (isRecord(value)) for (const [member, part] of Object.entries(value)) add(part, member);
    // Hooks, and what makes such objects, ask for nothing.
    else if (isFunction(value) && !/^use[A-Z]|Calls$|Api$/.test(name)) found.add(value);
  };
  for (const file of readdirSync(source, { recursive: true, encoding: 'utf8' }))
    if (/(-api|data\/api\/[^.]*)\.ts$/.test(file)) add({ ...require(join(source, file)) }, '');
  return found;
}

/** A record of which every other member is an empty list. */
const anyRecord = (id: string) => new Proxy({ id }, { get: (_, member) => (member === 'id' ? id : []) });

/** Learns what each function asks for from a client that refuses every write. */
export async function findCalls(): Promise<Call[]> {
  let asked: unknown[] = [];
  const spies = (['get', 'getBinary', 'post', 'put', 'patch', 'delete'] as const).map((method) =>
    jest.spyOn(apiClient, method).mockImplementation(async (...request: unknown[]) => {
      // Some read first what they change.
      if (method !== 'get' || asked.length === 0) asked = [method, ...request];
      if (method === 'get') return blanks.map(anyRecord);
      throw new ApiRequestError('', 422, 'VALIDATION_FAILED');
    }),
  );
  // Blanks are no requests that a contract would take.
  const check = jest.spyOn(contracts, 'checkRequest').mockImplementation((_, sent) => ({ request: sent }));
  async function callOf(run: Run): Promise<Call | undefined> {
    asked = [];
    let result: unknown;
    try {
      result = run(...blanks);
      await (isRead(result) ? fetchRead(result) : result);
    } catch {
      // What it has asked for is all that counts.
    }
    const [method, path, , options] = asked;
    const isPreview = Object(options).readOnly === true && !isRead(result);
    if (typeof path !== 'string' || isPreview) return undefined;
    return { path, method: `${method}`.toUpperCase(), run, isRead: isRead(result) };
  }
  const calls: Call[] = [];
  for (const run of findFunctions()) {
    const call = await callOf(run);
    if (!call) continue;
    calls.push(call);
    // Some make a new record where they are given no id.
    const id = blanks.findLast((blank) => call.path.endsWith(inPath(blank)));
    const making =
      id && (await callOf((...given) => run(...given.map((one, i) => (blanks[i] === id ? undefined : one)))));
    if (making && making.method === 'POST' && !making.path.includes('undefined')) calls.push(making);
  }
  check.mockRestore();
  for (const spy of spies) spy.mockRestore();
  return calls;
}
