/*
 * Exercises the HTTP client against a simulated service that records requests and fails them on
 * demand. The signed-in tests line up faults with service.fail, call the shared apiClient, then
 * judge both what the caller gets and which requests went out. Faults must be lined up before the
 * call that is to meet them. Time is simulated, so a call that waits for a retry or a time-out
 * settles only once the clock is moved.
 */
import { endSession, onSessionExpired, secureTokens } from '../session/session';
import { runTimers, startService, startSignedIn, useFakeTime } from '../testing';
import { apiClient } from './api-client';
import { ApiClient, type PagedResult, publicCall, type RequestOptions } from './client';
import { type ApiRequestError, isOutcomeUnknown, mayDouble, TransportError } from './errors';

beforeEach(useFakeTime);

type Service = ReturnType<typeof startService>;
const sent = ({ requests }: Service, path: string) =>
  requests.filter((request) => request.path.startsWith(path));

test.each([
  ['done', undefined, 1],
  ['refused, as a colleague may have been first', 422, 1],
  ['without an answer, as it may have been done', 'drop', 1],
  ['never sent, for want of a connection', 'offline', 0],
] as const)('a write that is %s drops what it changes', async (_, outcome, times) => {
  const service = startService();
  if (outcome && outcome !== 'offline') service.fail({ outcome, on: /forgot/ });
  const onChanged = jest.fn();
  const client = new ApiClient({
    baseUrl: apiClient.buildUrl(''),
    getAccessToken: async () => null,
    refreshTokens: async () => 'rejected',
    // A missing connection is noticed in begin, before request enters the try whose finally
    // reports the changes, so onChanged stays silent.
    isOnline: async () => outcome !== 'offline',
    onChanged,
  });
  await client
    .post('auth/forgot-password', { email: 'sahip@ornek.test' }, { ...publicCall, changes: ['tasks:'] })
    .catch(() => {});
  expect(onChanged).toHaveBeenCalledTimes(times);
});

describe('an access token that is no longer good', () => {
  const readFivePages = () =>
    Promise.all([1, 2, 3, 4, 5].map((page) => apiClient.get('current-accounts', { query: { page } })));

  // Refused by the service, the five reads meet a 401, share one renewal and go out again: 5 + 5 =
  // 10. With 40 of 60 seconds gone, the renewal comes before they are sent, so 5 suffice.
  test.each([
    ['because the service refuses it', (service: Service) => service.expireAccessTokens(), 10],
    ['by its own date', () => jest.setSystemTime(Date.now() + 40_000), 5],
  ])('%s is renewed once for all', async (_, expire, reads) => {
    const { service } = await startSignedIn({ accessTokenSeconds: 60 });
    expire(service);
    await readFivePages();
    expect(sent(service, 'auth/refresh')).toHaveLength(1);
    expect(sent(service, 'current-accounts')).toHaveLength(reads);
  });

  // The case above renews with 20 seconds left of 60. A token issued with only 20 must count as
  // usable, or each call would renew it again.
  test('is used all the same when it came like that, as the device’s clock may be ahead', async () => {
    const { service } = await startSignedIn({ accessTokenSeconds: 20 });
    await readFivePages();
    expect(sent(service, 'auth/refresh')).toHaveLength(0);
  });

  // Only a refused renewal ends the session and hands the caller the 401. The other outcomes
  // become a TransportError and must leave the refresh token in place, or a short outage would
  // sign the user out.
  test.each([
    [401, 'ends the session', { statusCode: 401 }],
    [503, 'is an outage', { name: 'TransportError' }],
    [429, 'is an outage', { name: 'TransportError' }],
    ['drop', 'is an outage', { name: 'TransportError' }],
    ['hang', 'is an outage', { name: 'TransportError' }],
  ] as const)('with a renewal that meets %s %s', async (outcome, end, failure) => {
    const { service } = await startSignedIn();
    const expired = jest.fn();
    const stop = onSessionExpired(expired);
    service.expireAccessTokens();
    service.fail({ outcome, on: /refresh/ });
    await expect(runTimers(apiClient.get('users/me'))).rejects.toMatchObject(failure);
    stop();
    const over = end === 'ends the session';
    expect(expired).toHaveBeenCalledTimes(over ? 1 : 0);
    expect((await secureTokens.getRefreshToken()) === null).toBe(over);
  });

  test('by its own date ends the session too, once the service refuses to renew it', async () => {
    const { service } = await startSignedIn({ accessTokenSeconds: 60 });
    jest.setSystemTime(Date.now() + 61_000);
    service.fail({ outcome: 401, on: /refresh/ });
    await expect(apiClient.get('users/me')).rejects.toMatchObject({ statusCode: 401 });
    expect(await secureTokens.getRefreshToken()).toBeNull();
  });
});

describe('a request that fails', () => {
  // Two retries follow the first attempt, hence 3. The signed-in POST may be repeated only because
  // runKeyed gives it an Idempotency-Key, which a public one lacks unless `keyed` is set.
  test.each<[string, number, 'post' | 'patch', RequestOptions]>([
    ['a POST is repeated under its key', 3, 'post', {}],
    ['a PATCH is repeated', 3, 'patch', {}],
    ['a public POST is not, as the service can’t tell it again', 1, 'post', { skipAuth: true }],
  ])('%s', async (_, times, method, options) => {
    const { service } = await startSignedIn();
    service.fail({ outcome: 503, times: 9, on: /notes/ });
    await expect(runTimers(apiClient[method]('notes', {}, options))).rejects.toMatchObject({
      statusCode: 503,
    });
    expect(sent(service, 'notes')).toHaveLength(times);
  });

  test('has deleted its record all the same when a further attempt finds none', async () => {
    const { service } = await startSignedIn();
    const remove = () => runTimers(apiClient.delete('notes/1'));
    service.fail({ outcome: 503, on: /^DELETE/ });
    // The first 404 answers the retry after the 503 and counts as success, because that lost
    // attempt may have deleted the record. The second answers a new deletion with nothing lost
    // before it, so it stays an error.
    service.fail({ outcome: 404, times: 2, on: /^DELETE/ });
    await expect(remove()).resolves.toBeUndefined();
    await expect(remove()).rejects.toMatchObject({ statusCode: 404 });
    // The user may be the one who tries again.
    service.fail({ outcome: 'drop-response', on: /^DELETE/ });
    await expect(remove()).rejects.toMatchObject({ mayBeDone: true });
    await expect(remove()).resolves.toBeUndefined();
  });

  test('is given up after three time-outs, and at once when the connection is lost', async () => {
    const { service } = await startSignedIn();
    const start = Date.now();
    service.fail({ outcome: 'drop', on: /users/ });
    await expect(apiClient.get('users/me')).rejects.toThrow(TransportError);
    service.fail({ outcome: 'hang', times: 9, on: /users/ });
    await expect(runTimers(apiClient.get('users/me'))).rejects.toMatchObject({ errorCode: 'TIMEOUT' });
    // The dropped read costs no time and one request. The hanging one takes three attempts of
    // 15,000 ms with pauses of 300 and 600 ms: 45,900 ms, and 1 + 3 = 4 requests.
    expect(Date.now() - start).toBe(45_900);
    expect(sent(service, 'users')).toHaveLength(4);
  });

  test('goes on for the company that it began in', async () => {
    const { service, companies, selectCompany } = await startSignedIn();
    service.fail({ outcome: 503, on: /^PATCH/ });
    const change = apiClient.patch('notes', {});
    // The patch isn't awaited, so the company changes while it is under way. Its tenant was fixed
    // in begin; read anew for the retry, it would send the change to the other company.
    await selectCompany(1);
    await runTimers(change.catch(() => {}));
    const changes = service.requests.filter(({ method }) => method === 'PATCH');
    expect(changes.map(({ headers }) => headers['x-company-id'])).toEqual(
      Array(2).fill(companies[0]?.companyId),
    );
  });

  test('ends with its session', async () => {
    const { service } = await startSignedIn();
    service.fail({ outcome: 'hang', on: /notes/ });
    const change = apiClient.patch('notes', {});
    // Lets the request leave before the requests are counted, well within its 15 seconds. After
    // the time-out a PATCH would be repeated, but the session number has changed by then and
    // attempts gives up.
    await jest.advanceTimersByTimeAsync(1000);
    const before = service.requests.length;
    await endSession();
    await expect(runTimers(change)).rejects.toMatchObject({ errorCode: 'TIMEOUT' });
    expect(service.requests).toHaveLength(before);
  });

  test('stops waiting for a body that has stalled', async () => {
    startService();
    // The headers come at once, but the stream neither yields data nor closes. So the limit for
    // bodies applies, 60 seconds in each of three attempts, plus pauses of 300 and 600 ms.
    global.fetch = async () => new Response(new ReadableStream());
    const start = Date.now();
    const read = apiClient.get('public-config', { skipAuth: true });
    await expect(runTimers(read)).rejects.toMatchObject({ errorCode: 'TIMEOUT' });
    expect(Date.now() - start).toBe(3 * 60_000 + 900);
  });
});

describe('the same write, sent again', () => {
  const group = { name: 'Toptancılar', code: 'TOPTAN' };
  const keys = ({ requests }: Service) => requests.flatMap(({ headers }) => headers['idempotency-key'] ?? []);

  // The flag says whether the second press reuses the key. A 429 tells nothing about the timed-out
  // attempt before it, so the write stays open. Three 503s use up every attempt; fewer would end
  // in success. A 422 or a success settles the write, and the next press gets a new key.
  test.each<[string, Parameters<Service['fail']>[0][], boolean]>([
    ['a lost answer', [{ outcome: 'drop-response' }], true],
    ['a lost answer and a crowded service', [{ outcome: 'hang' }, { outcome: 429 }], true],
    ['a failure of the service', [{ outcome: 503, times: 3 }], true],
    ['a refusal', [{ outcome: 422 }], false],
    ['a success', [], false],
  ])('is the same one after %s', async (_, faults, isSame) => {
    const { service } = await startSignedIn();
    for (const fault of faults) service.fail({ ...fault, on: /^POST/ });
    const send = () => runTimers(apiClient.post('current-account-groups', group).catch((error) => error));
    const first = await send();
    expect([isOutcomeUnknown(first), mayDouble(first)]).toEqual([isSame, isSame]);
    await send();
    const [key, ...others] = keys(service);
    expect(key).toMatch(/^mob-/);
    expect(others.at(-1) === key).toBe(isSame);
  });

  test('would be done once, even with changes, unless it is a POST that makes something', async () => {
    const { service } = await startSignedIn();
    service.fail({ outcome: 'drop-response', on: /groups/, times: 99 });
    const writes = [
      apiClient.post('current-account-groups', group, { idempotent: true }),
      apiClient.patch('current-account-groups/1', group),
      apiClient.put('current-account-groups/1', group),
      apiClient.delete('current-account-groups/1'),
    ];
    const failures = await runTimers(
      Promise.all(writes.map((write) => write.catch((error: unknown) => error))),
    );
    expect(failures.map(isOutcomeUnknown)).toEqual([true, true, true, true]);
    // Only a POST without `idempotent` is marked mayDouble in run; for these four, the unknown
    // outcome alone is reported.
    expect(failures.map(mayDouble)).toEqual([false, false, false, false]);
  });

  test('is booked once, whatever befalls it until it has got through', async () => {
    const { service } = await startSignedIn();
    const faults = ['drop', 'drop-response', 'hang', 429, 503] as const;
    const names: string[] = [];
    for (const first of faults) {
      for (const second of faults) {
        const name = `Kayıt ${first} ${second}`;
        names.push(name);
        for (const outcome of [first, second]) service.fail({ outcome, on: /^POST/ });
        // Each failure presses again until one gets through. After 'drop-response' the record
        // already exists, so only the reused key keeps the next request from adding another. The 5
        // × 5 pairs of faults must leave 25 names, each once.
        const send = (): Promise<unknown> => apiClient.post('current-accounts', { name }).catch(send);
        await runTimers(send());
      }
    }
    const query = { search: 'Kayıt', pageSize: 100 };
    const { items } = await apiClient.get<PagedResult<{ name: string }>>('current-accounts', { query });
    expect(items.map(({ name }) => name).sort()).toEqual(names.sort());
  });

  test('is one while it is under way, so that no answer can be lost alone', async () => {
    const { service } = await startSignedIn();
    service.fail({ outcome: 'drop-response', on: /^POST/ });
    const send = () => apiClient.post('current-accounts', { name: 'Yeni' }).catch((error) => error);
    // One lost answer fails both callers, because the second press joins the run of the first.
    // Sent separately, the second would have been answered.
    const [first, second] = await Promise.all([send(), send()]);
    expect([first, second].map(isOutcomeUnknown)).toEqual([true, true]);
    await send();
    expect(new Set(keys(service)).size).toBe(1);
  });

  test('is another one with another body, in another company or after a while', async () => {
    const { service, selectCompany } = await startSignedIn();
    service.fail({ outcome: 'drop-response', times: 9, on: /^POST/ });
    const send = (body: object, options?: RequestOptions) =>
      apiClient.post('current-account-groups', body, options).catch(() => {});
    await send(group);
    await send({ ...group, name: 'Perakendeciler' });
    await selectCompany(1);
    await send(group);
    await selectCompany(0);
    jest.setSystemTime(Date.now() + 601_000);
    await send(group);
    expect(new Set(keys(service)).size).toBe(4);

    const at = (time: string) =>
      send({ ...group, time }, { identity: group, keyField: { name: 'idempotencyKey' } });
    // The bodies differ by their time, but `identity` equals the body of the last send above, in
    // the same company. Both presses therefore fall under that write's open key, and the count
    // stays at 4.
    await at('09:00');
    await at('09:01');
    expect(new Set(keys(service)).size).toBe(4);
  });
});

// Null members of objects vanish, while null items of arrays stay, so that the others keep their
// positions. Absent data comes out as null, and `success: false` is a failure even under status
// 200.
test.each([
  [204, undefined, undefined],
  [200, { success: true, data: [1] }, [1]],
  [200, { data: [1], meta: { total: 1, totalPages: 1 } }, { items: [1], meta: { total: 1, totalPages: 1 } }],
  [
    200,
    { data: { note: null, lines: [{ code: null, rates: [null, 1] }] } },
    { lines: [{ rates: [null, 1] }] },
  ],
  [200, { success: true }, null],
  [200, undefined, ['Sunucunun yanıtı okunamadı.']],
  [200, { success: false, message: 'Olmaz.' }, ['Olmaz.', 200, 'UNKNOWN_ERROR']],
  [404, { message: 'Yok.', errorCode: 'NOT_FOUND' }, ['Yok.', 404, 'NOT_FOUND']],
])('an answer %i with %j', async (status, body, result) => {
  startService();
  global.fetch = async () => new Response(body && JSON.stringify(body), { status });
  const read = apiClient
    .get('things', { skipAuth: true })
    .catch(({ message, statusCode, errorCode }: ApiRequestError) => [message, statusCode, errorCode]);
  expect(await read).toEqual(result);
});

test('a path leads nowhere but below the service’s address', () => {
  const query = { page: 2, search: '', status: null, tags: ['A', 'B'], branchId: undefined };
  // Without its leading slash the path resolves below the base instead of from the host's root.
  // Only undefined members are left out; null is written as text.
  expect(apiClient.buildUrl('/products', query)).toBe(
    'https://api.kelvora.example/api/v1/products?page=2&search=&status=null&tags=A%2CB',
  );
  // URL parsing reads "%2e%2e" as two dots, and an absolute address replaces the base altogether.
  // buildUrl therefore compares the resolved address, not the path as written.
  for (const path of ['../admin', 'https://elsewhere.example/', '%2e%2e/admin'])
    expect(() => apiClient.buildUrl(path)).toThrow();
});
