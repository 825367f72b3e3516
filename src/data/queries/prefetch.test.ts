/*
 * Hands out numbered answers, so that each read shows which request it was served by.
 */
import { beginSession } from '../session/session';
import { createPrefetch } from './prefetch';

const signIn = () => beginSession({ accessToken: 'access', refreshToken: 'refresh' });

test('an early answer serves one read, of the session that it was asked for', async () => {
  const answers = ['first', 'second', 'third', 'fourth'];
  const { start, fetch } = createPrefetch({ key: '', offlineKey: '', fetch: async () => answers.shift() });
  await signIn();
  start();
  expect(await fetch()).toBe('first');
  expect(await fetch()).toBe('second');

  // This request uses up 'third', which is discarded: signing in again starts another session, so
  // the read asks anew.
  start();
  await signIn();
  expect(await fetch()).toBe('fourth');
});
