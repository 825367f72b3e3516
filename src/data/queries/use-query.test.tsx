/*
 * Exercises useQuery for single records and usePaginatedQuery for lists, down to the shared cache
 * behind them. The record tests hold answers back in a hand-made source, so that they decide which
 * request ends first and what is written or cleared meanwhile. The list tests, and the record test
 * about the device's copy, run against the simulated service and count its requests. The cache
 * outlives a test and is emptied before each one.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';
import { apiClient } from '../http/api-client';
import { setConnected, startSignedIn } from '../testing';
import { createQueries } from './queries';
import { clearQueryCache, getCachedQuery, holdReaders, invalidateQueries, setQueryData } from './query-cache';
import { usePaginatedQuery } from './use-paginated-query';
import { type QueryOptions, useQuery } from './use-query';

// Several tests use the key 'a' again; an answer kept from an earlier one could spare the request
// that they count on.
beforeEach(clearQueryCache);

/** A source whose answers come when the test gives them, in the order of the requests. */
function createSource() {
  // Handles of the requests still open, oldest first. With none waiting, answer and fail do
  // nothing, so a request that was never made shows up in a later assertion, not there.
  const requests: { resolve(answer: string): void; reject(error: Error): void }[] = [];
  const read = jest.fn(() => new Promise<string>((resolve, reject) => requests.push({ resolve, reject })));
  const answer = (text: string) => act(async () => requests.shift()?.resolve(text));
  const fail = () => act(async () => requests.shift()?.reject(new Error('down')));
  return { read, answer, fail };
}

type Props = QueryOptions<string> & { name: string; staleMs?: number };

/**
 * A rerender with another name changes the key and thereby the observer. The query object is new
 * on each render, which does no harm because the hook compares keys alone.
 */
function renderQuery(fetch: () => Promise<string>, initialProps: Props) {
  return renderHook(
    ({ name, staleMs, ...options }: Props) => useQuery({ key: name, staleMs, fetch }, options),
    {
      initialProps,
    },
  );
}

/**
 * Shared by the tests that render Names through the router. Its call count runs on between them,
 * so a test must be the first to use it or call mockClear before it counts.
 */
const names = createSource();
const Names = () => <Text>{useQuery({ key: 'tasks:names', fetch: names.read }).data}</Text>;
const Form = () => null;
const Root = () => <Stack />;

describe('a record', () => {
  test('is asked for once by all who show it, and again only when it is stale', async () => {
    const { read, answer } = createSource();
    const first = renderQuery(read, { name: 'a' });
    const second = renderQuery(read, { name: 'a' });
    expect(first.result.current).toMatchObject({ data: undefined, loading: true });
    await answer('1');
    for (const { result } of [first, second, renderQuery(read, { name: 'a' })])
      expect(result.current).toMatchObject({ data: '1', loading: false });
    expect(read).toHaveBeenCalledTimes(1);

    // With staleMs 0 the kept answer is stale at once. It still shows, so loading stays false
    // while a second request runs.
    const { result } = renderQuery(read, { name: 'a', staleMs: 0 });
    expect(result.current).toMatchObject({ data: '1', loading: false });
    expect(read).toHaveBeenCalledTimes(2);
  });

  test('is not replaced by the late answer for another one', async () => {
    const { read, answer, fail } = createSource();
    renderQuery(read, { name: 'known' });
    await answer('known');
    const { result, rerender } = renderQuery(read, { name: 'broken' });
    await fail();
    expect(result.current).toMatchObject({ error: 'Veriler yüklenemedi.', loading: false });
    rerender({ name: 'slow' });
    expect(result.current).toMatchObject({ error: null, loading: true });
    // Leaves 'slow' while its request is open. The answer then reaches an observer that the hook
    // no longer listens to.
    rerender({ name: 'known' });
    await answer('slow');
    expect(result.current).toMatchObject({ data: 'known', loading: false });
    // Switched off, the hook has no query and its key turns null; the new observer takes over the
    // data of the one before.
    rerender({ name: 'known', enabled: false });
    expect(result.current).toMatchObject({ data: 'known', loading: false });
  });

  test('that somebody will edit shows only as the service has it now', async () => {
    const { read, answer } = createSource();
    renderQuery(read, { name: 'a' });
    await answer('before');
    const { result } = renderQuery(read, { name: 'a', fresh: true });
    expect(result.current).toMatchObject({ data: undefined, loading: true });
    await answer('now');
    expect(result.current.data).toBe('now');
  });

  test('of a running job is asked for until the job has ended, failures or not', async () => {
    const { read, answer, fail } = createSource();
    // Gives 10 ms until the job ends, then false. A failure leaves data at 'running', so another
    // pause follows it too; the 30 ms at the end would leave time for a fourth request.
    const refetchInterval = (data?: string) => data !== 'ended' && 10;
    const { result } = renderQuery(read, { name: 'job', refetchInterval });
    const askedAgain = (times: number) => waitFor(() => expect(read).toHaveBeenCalledTimes(times));
    await answer('running');
    await askedAgain(2);
    await fail();
    await askedAgain(3);
    await answer('ended');
    expect(result.current).toMatchObject({ data: 'ended', error: null });
    await new Promise((resolve) => setTimeout(resolve, 30));
    expect(read).toHaveBeenCalledTimes(3);
  });

  test('shows a save at once, whatever was on its way before', async () => {
    const { read, answer } = createSource();
    const { result } = renderQuery(read, { name: 'tasks:1' });
    // The first read began before this write and may hold the older state, so its answer must not
    // enter the cache. The second request brings the one that counts.
    act(() => invalidateQueries('tasks:'));
    await answer('before');
    expect(getCachedQuery('tasks:1')).toBeUndefined();
    await answer('after');
    expect(result.current.data).toBe('after');
  });

  test('is asked for once after an action, however many of its writes change it', async () => {
    const { read, answer } = createSource();
    const { result } = renderQuery(read, { name: 'tasks:1', fresh: true });
    await answer('before');
    // Both invalidations name 'tasks:', but the readers wait until the held action ends: the count
    // is still 1 between them, and one read serves both.
    await act(() =>
      holdReaders(async () => {
        invalidateQueries('tasks:');
        expect(read).toHaveBeenCalledTimes(1);
        invalidateQueries('finance:', 'tasks:');
      }),
    );
    await answer('after');
    expect(result.current.data).toBe('after');
    expect(read).toHaveBeenCalledTimes(2);
  });

  test('shows what a write has answered, and no read that began before it', async () => {
    const { read, answer } = createSource();
    const { result } = renderQuery(read, { name: 'checks:1' });
    // Unlike an invalidation, this brings the new value itself, so the running read is outdated
    // and no second one is needed.
    act(() => setQueryData({ key: 'checks:1', offlineKey: 'GET checks/1?', fetch: read }, 'written'));
    await answer('before');
    expect(result.current).toMatchObject({ data: 'written', loading: false });
    expect(read).toHaveBeenCalledTimes(1);
  });

  test('is read again after a save when its screen is in front', async () => {
    renderRouter({ _layout: Root, index: Names, login: Form });
    await names.answer('before');
    act(() => router.push('/login'));
    // The covered screen takes in 'written' without a request. The read that the invalidation
    // calls for waits until the screen is in front again.
    act(() => setQueryData({ key: 'tasks:names', fetch: names.read }, 'written'));
    act(() => invalidateQueries('tasks:'));
    expect(names.read).toHaveBeenCalledTimes(1);
    act(() => router.back());
    expect(screen.getByText('written')).toBeOnTheScreen();
    await names.answer('after');
    expect(screen.getByText('after')).toBeOnTheScreen();
  });

  test('waits below another screen when the user comes back to the app', async () => {
    renderRouter({ _layout: Root, index: Names, login: Form });
    await names.answer('before');
    act(() => router.push('/login'));
    // With no answer kept, the reader would have to ask on reconnecting; that it doesn't is due to
    // the screen above it.
    clearQueryCache();
    names.read.mockClear();
    act(() => {
      setConnected(false);
      setConnected(true);
    });
    expect(names.read).not.toHaveBeenCalled();
    act(() => router.back());
    await names.answer('after');
    expect(screen.getByText('after')).toBeOnTheScreen();
  });

  test('of another company is not kept', async () => {
    const { read, answer } = createSource();
    renderQuery(read, { name: 'a' });
    clearQueryCache();
    await answer('theirs');
    expect(getCachedQuery('a')).toBeUndefined();
  });

  test('that came from the device is read anew once the service can be reached', async () => {
    const { service } = await startSignedIn();
    // Ten minutes of freshness rule out age as the reason for the last request: what counts is
    // that the answer came from the device.
    const me = createQueries('me:').get<{ email: string }>('users/me', { staleMs: 600_000 });
    await me.fetch();
    setConnected(false);
    const { result } = renderHook(() => useQuery(me));
    await waitFor(() => expect(result.current.data?.email).toBe('sahip@ornek.test'));
    const before = service.requests.length;
    await act(async () => setConnected(true));
    expect(service.requests).toHaveLength(before + 1);
  });
});

describe('a list', () => {
  type Account = { id: string; name: string };

  async function renderList() {
    const { service } = await startSignedIn();
    const accounts = createQueries('finance:accounts:').list<Account>('current-accounts', {
      query: { pageSize: 10 },
    });
    const { result } = renderHook(() => usePaginatedQuery(accounts));
    const shows = (length: number) => waitFor(() => expect(result.current.items).toHaveLength(length));
    await shows(10);
    act(() => result.current.loadMore());
    await shows(20);
    return { service, result, shows };
  }

  test('shows a save at once and stays as long as it was', async () => {
    const { service, result, shows } = await renderList();
    await apiClient.post('current-accounts', { name: 'Aa Yeni' });
    const { total } = result.current;
    const before = service.requests.length;
    act(() => invalidateQueries('finance:'));
    // The end of the list came into view again meanwhile.
    act(() => result.current.loadMore());
    await waitFor(() => expect(result.current.items[0]?.name).toBe('Aa Yeni'));
    expect(result.current).toMatchObject({ total: total + 1, hasMore: true, loading: false });
    // Up to 100 / 10 = 10 pages fit into one request, so the two on screen come as one page of 20.
    // The loadMore above was ignored because that load was running.
    expect(service.requests).toHaveLength(before + 1);
    act(() => result.current.loadMore());
    // The new record moves the former 20th item to place 21. Had the first two pages not been read
    // again, page three would repeat it, append would drop it, and 29 items would be left.
    await shows(30);
    expect(new Set(result.current.items.map(({ id }) => id)).size).toBe(30);
  });

  // Reconnecting repeats the load that failed. After loadMore that is page three, so 20 items grow
  // to 30; after refresh it is page one alone, whose 10 items replace the 20.
  test.each([
    ['next page', 'loadMore', 30],
    ['refresh', 'refresh', 10],
  ] as const)('makes up for a failed %s when the connection is back', async (_, load, length) => {
    const { service, result, shows } = await renderList();
    service.fail({ outcome: 400, on: /current-accounts/ });
    act(() => result.current[load]());
    await waitFor(() => expect(result.current.error).not.toBeNull());
    expect(result.current.items).toHaveLength(20);
    act(() => {
      setConnected(false);
      setConnected(true);
    });
    await shows(length);
    expect(result.current.error).toBeNull();
  });
});
