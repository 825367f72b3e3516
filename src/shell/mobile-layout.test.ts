/*
 * Checks that a layout chosen before the stored one has been read wins over it, and that a later
 * choice reaches both readers and the store.
 */
import { act, renderHook } from '@testing-library/react-native';
import { deviceStore } from '@/data';
import { setMobileLayout, useMobileLayout } from './mobile-layout';

const key = 'kelvora:mobile-layout';

test('a choice made while the stored one is still being read holds, for every reader', async () => {
  await deviceStore.set({ [key]: 'panel' });
  const readers = [renderHook(useMobileLayout), renderHook(useMobileLayout)];
  act(() => setMobileLayout('app'));
  // Lets the pending read of 'panel' finish, which must not replace 'app'.
  await act(async () => {});
  expect(readers.map(({ result }) => result.current)).toEqual(['app', 'app']);

  act(() => setMobileLayout('panel'));
  expect(readers.map(({ result }) => result.current)).toEqual(['panel', 'panel']);
  expect(await deviceStore.get(key)).toBe('panel');
});
