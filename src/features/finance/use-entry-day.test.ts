/*
 * Checks that the proposed day moves on only when the date has changed and the form is empty, by
 * losing and regaining the connection as a return to the screen.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setConnected } from '@/data/testing';
import { useEntryDay, useNewDay } from './use-entry-day';

afterEach(() => jest.useRealTimers());

test('who comes back the next evening enters that day, but not in the middle of a record', () => {
  jest.useFakeTimers({ now: new Date(2026, 4, 5, 19) });
  const { result, rerender } = renderHook(
    (form: { dirty: boolean }) => {
      const entry = useEntryDay();
      useNewDay(form, entry.renewDay);
      return entry;
    },
    { initialProps: { dirty: true } },
  );
  const comeBack = () => {
    act(() => setConnected(false));
    act(() => setConnected(true));
  };
  act(() => result.current.keepDay('2026-05-04'));
  // Still 5 May, the day on which keepDay was called, so renewDay leaves the chosen 4 May alone.
  comeBack();
  expect(result.current.day).toBe('2026-05-04');

  jest.setSystemTime(new Date(2026, 4, 6, 19));
  comeBack();
  expect(result.current.day).toBe('2026-05-04');
  // With nothing typed any more, the day may jump from 4 to 6 May.
  rerender({ dirty: false });
  comeBack();
  expect(result.current.day).toBe('2026-05-06');
});
