/*
 * Checks that periods and days follow the calendar while a screen stays open, and that presets
 * give the right first and last days. The first test runs the hooks on a fake clock; the tables
 * call presetRange with fixed dates.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setConnected } from '@/data/testing';
import { presetRange } from './period-fields';
import { usePeriod, useShownDay, useToday } from './use-period';

afterEach(() => jest.useRealTimers());

test('a period that still runs goes on to the day on which somebody comes back', () => {
  jest.useFakeTimers({ now: new Date(2026, 4, 31, 23) });
  const { result } = renderHook(() => usePeriod());
  const { result: day } = renderHook(() => useShownDay(useToday()));
  const { result: chosenDay } = renderHook(() => useShownDay(useToday()));
  // Differs from the current day, so it is stored as a choice; picking the current day would store
  // null and go on following it.
  act(() => chosenDay.current.onChange('2026-05-30'));
  expect(result.current.range).toEqual({ dateFrom: '2026-05-01', dateTo: '2026-05-31' });
  // Moving the clock alone tells the hooks nothing: they read the day again once the connection is
  // back.
  jest.setSystemTime(new Date(2026, 5, 1, 8));
  act(() => setConnected(false));
  act(() => setConnected(true));
  expect(result.current.range).toEqual({ dateFrom: '2026-06-01', dateTo: '2026-06-01' });
  expect([day.current.value, chosenDay.current.value]).toEqual(['2026-06-01', '2026-05-30']);
});

test.each([
  ['this-month', '2024-08-15', '2024-08-01', '2024-08-15'],
  ['last-month', '2025-01-31', '2024-12-01', '2024-12-31'],
  ['last-month', '2024-03-31', '2024-02-01', '2024-02-29'],
  ['this-quarter', '2024-08-15', '2024-07-01', '2024-08-15'],
  ['this-year', '2024-08-15', '2024-01-01', '2024-08-15'],
  ['last-year', '2024-08-15', '2023-01-01', '2023-12-31'],
] as const)('%s on %s', (preset, today, dateFrom, dateTo) => {
  // Noon without a zone is local time, whereas a bare date would be read as midnight UTC, the day
  // before in zones west of it.
  expect(presetRange(preset, new Date(`${today}T12:00`))).toEqual({ dateFrom, dateTo });
});

test.each([
  ['this-month', '2024-02-15', '2024-02-29'],
  ['this-month', '2024-12-31', '2024-12-31'],
  ['this-quarter', '2024-11-30', '2024-12-31'],
  ['this-year', '2024-08-15', '2024-12-31'],
  ['last-month', '2024-03-31', '2024-02-29'],
] as const)('the whole of %s on %s runs until %s', (preset, today, dateTo) => {
  expect(presetRange(preset, new Date(`${today}T12:00`), true).dateTo).toBe(dateTo);
});
