/*
 * Runs the hook against the device store, with entries written beforehand as the raw text it would
 * find there. The tests use different keys, so what one stores does not reach the other.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { deviceStore } from '@/data';
import type { ChartSettings, DataViewType } from '@/domain';
import { useViewPreference } from './use-view-preference';

const chart: ChartSettings = { labelKey: 'name', valueKeys: ['total'], limit: 8, sort: 'asc' };
const views: DataViewType[] = ['line', 'bar', 'table'];

const open = (key: string) =>
  renderHook((props: { key: string }) => useViewPreference(props.key, views, 'line'), {
    initialProps: { key },
  });

const keep = (key: string, text: string) => deviceStore.set({ [`olmarone.view.${key}`]: text });
/**
 * Gives null for a key without an entry, since JSON.parse needs a text.
 */
const kept = async (key: string) => JSON.parse((await deviceStore.get(`olmarone.view.${key}`)) ?? 'null');

test('what was chosen for a screen comes back, except a view that it does not offer', async () => {
  await keep('sales', JSON.stringify({ view: 'bar' }));
  await keep('stock', JSON.stringify({ view: 'pie', chart }));
  await keep('broken', '{');

  const { result, rerender } = open('sales');
  await waitFor(() => expect(result.current).toMatchObject({ view: 'bar', settings: null }));
  // The same hook goes on with another key, which also shows that one screen's choice does not
  // leak into the next.
  rerender({ key: 'stock' });
  await waitFor(() => expect(result.current).toMatchObject({ view: 'line', settings: chart }));
  rerender({ key: 'broken' });
  // An unreadable entry leads to the same result as no answer yet, so waitFor would pass at once.
  // This lets the read finish first.
  await act(async () => {});
  expect(result.current).toMatchObject({ view: 'line', settings: null });
});

test('a choice made before the device has answered stays, and takes nothing else away', async () => {
  await keep('early', JSON.stringify({ view: 'bar', chart }));
  const { result } = open('early');
  // Runs before the stored bar view has been read; the late answer may add the chart settings but
  // not replace the table.
  act(() => result.current.setView('table'));

  await waitFor(() => expect(result.current).toMatchObject({ view: 'table', settings: chart }));
  expect(await kept('early')).toEqual({ view: 'table', chart });
});
