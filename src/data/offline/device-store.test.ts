/*
 * Checks that overlapping writes and removals of the device store are queued, using mocks that
 * throw when two run at once.
 */
import AsyncStorage from 'expo-sqlite/kv-store';
import { deviceStore } from './device-store';

test('the device’s store is used by one at a time, as its file is locked meanwhile', async () => {
  let locked = false;
  // Stays locked across one microtask, long enough for an unqueued second call to meet the lock.
  const lock = async () => {
    if (locked) throw new Error('database is locked');
    locked = true;
    await Promise.resolve();
    locked = false;
  };
  jest.spyOn(AsyncStorage, 'multiSet').mockImplementation(lock);
  jest.spyOn(AsyncStorage, 'multiRemove').mockImplementation(lock);
  await Promise.all([deviceStore.set({ a: '1' }), deviceStore.set({ b: '2' }), deviceStore.remove(['a'])]);
});
