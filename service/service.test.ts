/*
 * Tests the service from outside, through requests, as the app uses it: signing in, access to a
 * company, lists, writes that are repeated, files and faults. Each test creates its own service,
 * so records, sessions and faults of one never reach another, and a fault is switched on only
 * after the requests that prepare the test.
 */
import { randomUUID } from 'node:crypto';
import { createService, type Service } from './service';
import { bearer, call, type Envelope, enter, password, type Tokens } from './testing';

/**
 * The balance is a text, so tests turn it into a number before they compare or sort.
 */
type Account = { id: string; name: string; code: string; balance: string; version: number };

describe('signing in', () => {
  it('refuses a wrong password and a wrong second factor', async () => {
    const service = createService();
    const wrong = { email: 'sahip@ornek.test', password: 'kelvora' };
    expect(await call(service, 'POST', 'auth/login', { body: wrong })).toMatchObject({
      status: 401,
      errorCode: 'INVALID_CREDENTIALS',
    });

    const body = { email: 'guvenli@ornek.test', password };
    const { data } = await call<{ challengeToken: string; tokens?: Tokens }>(service, 'POST', 'auth/login', {
      body,
    });
    // For a user with a second factor the password alone earns a challenge, not tokens.
    expect(data.tokens).toBeUndefined();
    const answer = (code: string) =>
      call<{ tokens: Tokens }>(service, 'POST', 'auth/login/2fa', {
        body: { challengeToken: data.challengeToken, code },
      });
    // A wrong code does not use up the challenge: the next line succeeds with the same challenge
    // token.
    expect((await answer('000000')).status).toBe(401);
    const headers = bearer((await answer('246810')).data.tokens);
    expect(await call(service, 'GET', 'users/me', { headers })).toMatchObject({
      data: { email: body.email },
    });
  });

  it('renews expired tokens, for another minute also by the last refresh token, until the user signs out', async () => {
    const service = createService();
    const body = { email: 'sahip@ornek.test', password };
    const { data } = await call<{ tokens: Tokens }>(service, 'POST', 'auth/login', { body });
    const me = (tokens: Tokens) => call(service, 'GET', 'users/me', { headers: bearer(tokens) });
    const renew = ({ refreshToken }: Tokens) =>
      call<Tokens>(service, 'POST', 'auth/refresh', { body: { refreshToken } });

    // Ends the access tokens only; the refresh token must still work two lines further down.
    service.expireAccessTokens();
    expect((await me(data.tokens)).status).toBe(401);
    const renewed = await renew(data.tokens);
    expect((await me(renewed.data)).status).toBe(200);
    // Uses the replaced refresh token once more, as a client does that lost the first answer or
    // renewed twice at once. It gets the same successor, not a further one, so both callers end up
    // with tokens that work.
    const again = await renew(data.tokens);
    expect(again.data.refreshToken).toBe(renewed.data.refreshToken);
    expect((await me(again.data)).status).toBe(200);
    // Sets the clock 61 seconds ahead, one second past the minute of grace. It then stands still
    // until it is restored, which has to happen before the rest of the test.
    const time = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
    expect((await renew(data.tokens)).status).toBe(401);
    time.mockRestore();

    // Signing out ends the session itself, so the access token and the refresh token are both
    // refused afterwards.
    await call(service, 'POST', 'auth/logout', { headers: bearer(renewed.data), body: {} });
    expect((await me(renewed.data)).status).toBe(401);
    expect((await renew(renewed.data)).status).toBe(401);

    // With a lifetime of zero the token has run out by its first use. The error code tells the app
    // that it should renew rather than ask for the password.
    const shortLived = createService({ accessTokenSeconds: 0 });
    const { data: late } = await call<{ tokens: Tokens }>(shortLived, 'POST', 'auth/login', { body });
    const headers = bearer(late.tokens);
    expect(await call(shortLived, 'GET', 'users/me', { headers })).toMatchObject({
      status: 401,
      errorCode: 'TOKEN_EXPIRED',
    });
  });
});

it('lets in only members of the company who hold the right', async () => {
  const service = createService();
  const owner = await enter(service);
  // The same owner, but in the other company, where the storekeeper is no member.
  const elsewhere = await enter(service, 'sahip@ornek.test', 1);
  const storekeeper = await enter(service, 'depo@ornek.test');
  const { 'x-company-id': _, ...undecided } = owner;

  // In order: a member with the right; no company chosen; no token; an unknown token; a member
  // without the right; a member of another company only; and a company that does not belong to the
  // organization named. The token is checked before the company, so the empty headers give 401 and
  // not 400.
  const cases = [
    [200, owner],
    [400, undecided],
    [401, {}],
    [401, { ...owner, Authorization: 'Bearer a.b.c' }],
    [403, storekeeper],
    [403, { ...storekeeper, 'x-company-id': elsewhere['x-company-id'] }],
    [403, { ...owner, 'x-organization-id': randomUUID() }],
  ] as const;
  for (const [status, headers] of cases) {
    expect((await call(service, 'GET', 'current-accounts', { headers })).status).toBe(status);
  }
  expect(await call(service, 'GET', 'nothing-here', { headers: owner })).toMatchObject({
    status: 404,
    success: false,
  });
});

describe('records', () => {
  const list = (service: Service, headers: Record<string, string>, query: string) =>
    call<Account[]>(service, 'GET', `current-accounts?${query}`, { headers });

  it('come in pages, searched, filtered and in order', async () => {
    const service = createService();
    const headers = await enter(service);
    const [first, second] = await Promise.all([
      list(service, headers, 'pageSize=40&page=1'),
      list(service, headers, 'pageSize=40&page=2'),
    ]);
    const { total } = first.meta;
    expect(first.meta).toEqual({ total, totalPages: Math.ceil(total / 40), page: 1, pageSize: 40 });
    expect(first.data).toHaveLength(40);
    // Holds only while the first company has between 40 and 80 accounts: with 90, the second page
    // would have 40 and not 50.
    expect(second.data).toHaveLength(total - 40);
    const names = [...first.data, ...second.data].map(({ name }) => name);
    // Turkish order, in which Ç follows C and ı comes before i. Sorting both pages together also
    // shows that the order runs on across the page break.
    expect(names).toEqual([...names].sort(new Intl.Collator('tr').compare));

    expect((await list(service, headers, 'search=ILGIN')).data).toMatchObject([
      { name: 'Ilgın Kaplıca Oteli' },
    ]);
    const owed = await list(
      service,
      headers,
      'balanceDirection=CREDIT&type=SUPPLIER&sortBy=balance&sortDir=desc',
    );
    const balances = owed.data.map(({ balance }) => Number(balance));
    expect(balances.length).toBeGreaterThan(1);
    // Compared as numbers: -20 comes before -100 in descending order, which a comparison of texts
    // would not ensure.
    expect(balances).toEqual([...balances].sort((a, b) => b - a));
    // What the company owes is a negative balance, so even the largest one has to lie below zero.
    expect(Math.max(...balances)).toBeLessThan(0);
  });

  it('are made once, however often the request comes', async () => {
    const service = createService();
    const headers = await enter(service);
    const body = { name: 'Yeni Müşteri' };
    const create = (key: string) =>
      call<Account>(service, 'POST', 'current-accounts', {
        headers: { ...headers, 'Idempotency-Key': key },
        body,
      });

    // The service does the work but its answer gets lost, which a client sees as a network error.
    // It cannot know whether the account was made, so it sends the same key again.
    service.fail({ outcome: 'drop-response', on: /^POST current-accounts/ });
    await expect(create('a')).rejects.toThrow(TypeError);
    const { data } = await create('a');
    expect((await create('a')).data).toEqual(data);
    expect((await create('b')).data.code).not.toBe(data.code);
    // Four requests leave two accounts: three with key a share one, and key b makes the other,
    // though the bodies are alike.
    expect((await list(service, headers, 'search=yeni müşteri')).meta.total).toBe(2);
  });

  it('refuse wrong fields and changes to an old version', async () => {
    const service = createService();
    const headers = await enter(service);
    const wrong = { name: 'A', riskLimit: '12,5' };
    const refused = await call(service, 'POST', 'current-accounts', { headers, body: wrong });
    expect(refused).toMatchObject({ status: 422, errorCode: 'VALIDATION_FAILED' });
    // Both wrong fields are reported at once, so that a form can mark them together. The amount
    // fails for its comma.
    expect(refused.fieldErrors?.map(({ field }) => field)).toEqual(['name', 'riskLimit']);

    const [account] = (await list(service, headers, 'search=Ada')).data;
    const change = (name: string) =>
      call<Account>(service, 'PATCH', `current-accounts/${account?.id}`, {
        headers,
        body: { name, version: account?.version },
      });
    expect((await change('Ada Yapı')).data).toMatchObject({
      name: 'Ada Yapı',
      version: Number(account?.version) + 1,
      balance: account?.balance,
    });
    // Sends the version read before the first change. That change raised it by one, so this one
    // rests on an old state and is refused instead of overwriting the new name.
    expect(await change('Ada Proje')).toMatchObject({ status: 409, errorCode: 'CONFLICT' });
  });
});

// The header is a function because it is called for each request: in the third case every attempt
// bears a new random key, and only the key in the body stays the same. One known key among those
// of a request is enough to get the first answer again.
test.each([
  ['the header', () => ({ 'Idempotency-Key': 'a' }), {}],
  ['the body', () => ({}), { idempotencyKey: 'a' }],
  ['the body, under a new header', () => ({ 'Idempotency-Key': randomUUID() }), { clientOperationId: 'a' }],
])('does a write once whose key stands in %s', async (_, header, key) => {
  const service = createService();
  const headers = await enter(service);
  const body = { kind: 'CASH', name: 'Fuar Kasası', openingBalance: '500', ...key };
  const open = () =>
    call<Account>(service, 'POST', 'cash-accounts', { headers: { ...headers, ...header() }, body });
  service.fail({ outcome: 'drop-response', on: /^POST/ });
  await expect(open()).rejects.toThrow(TypeError);
  const first = await open();
  expect(await open()).toEqual(first);
  const { data } = await call<{ accounts: Account[] }>(service, 'GET', 'cash-accounts', { headers });
  // The pattern has one element, so a second cash register of this name would fail the test, as
  // would an opening balance booked twice.
  expect(data.accounts.filter(({ name }) => name === 'Fuar Kasası')).toMatchObject([{ balance: '500.00' }]);
});

it('keeps a file, and gives it for a while to whoever has its address', async () => {
  const service = createService();
  const headers = await enter(service);
  const body = new FormData();
  body.append('file', new File(['%PDF-1.7'], 'fatura şubat.pdf', { type: 'application/pdf' }));
  // Built by hand because the body is a form; the Request adds the content type with its boundary.
  const upload = new Request('http://localhost:8080/api/v1/files', { method: 'POST', headers, body });
  const { data: file }: Envelope<{ id: string }> = await (await service.fetch(upload)).json();

  const { data } = await call<{ url: string }>(service, 'GET', `files/${file.id}/download-url`, { headers });
  // Sent without headers: the address alone opens the file.
  const download = await service.fetch(new Request(data.url));
  expect(await download.text()).toBe('%PDF-1.7');
  expect(download.headers.get('Content-Type')).toBe('application/pdf');

  // Moves the clock on by an hour, after which the address has expired. The two functions left
  // real are those that Node's own asynchronous work needs; faked, they could keep the request
  // waiting forever.
  jest.useFakeTimers({ now: Date.now() + 3_600_000, doNotFake: ['nextTick', 'setImmediate'] });
  expect((await service.fetch(new Request(data.url))).status).toBe(404);
  jest.useRealTimers();
});

it('fails as often and where a test asks for it', async () => {
  const service = createService();
  service.fail({ outcome: 503, times: 2, on: /public-config/ });
  // Without a pattern this fault fits whatever comes. The request to "nothing" has to go first and
  // use it up, or the third call for the configuration would hang.
  service.fail({ outcome: 'hang' });
  const config = async () => (await call(service, 'GET', 'public-config')).status;

  const waiting = new AbortController();
  const url = 'https://api.kelvora.example/api/v1/nothing';
  const unanswered = service.fetch(new Request(url, { signal: waiting.signal }));
  // A hanging request ends only through its signal, and rejects with the reason given there.
  waiting.abort(new Error('gave up'));
  await expect(unanswered).rejects.toThrow('gave up');
  expect([await config(), await config(), await config()]).toEqual([503, 503, 200]);
  // Requests are noted before a fault can strike, so the one without an answer is listed too.
  expect(service.requests.map(({ path }) => path)).toEqual(['nothing', ...Array(3).fill('public-config')]);
});
