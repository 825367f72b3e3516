import { act, renderHook } from '@testing-library/react-native';
import { setConnected } from '@/data/testing';
import { usePeriod, useShownDay, useToday } from './use-period';

afterEach(() => jest.useRealTimers());

test('a period that still runs goes on to the day on which somebody comes back', () => {
  jest.useFakeTimers({ now: new Date(2026, 4, 31, 23) });
  const { result } = renderHook(() => usePeriod());
  const { result: day } = renderHook(() => useShownDay(useToday()));
  const { result: chosenDay } = renderHook(() => useShownDay(useToday()));
  act(() => chosenDay.current.onChange('2026-05-30'));
  expect(result.current.range).toEqual({ dateFrom: '2026-05-01', dateTo: '2026-05-31' });
  jest.setSystemTime(new Date(2026, 5, 1, 8));
  act(() => setConnected(false));
  act(() => setConnected(true));
  expect(result.current.range).toEqual({ dateFrom: '2026-06-01', dateTo: '2026-06-01' });
  expect([day.current.value, chosenDay.current.value]).toEqual(['2026-06-01', '2026-05-30']);
});
