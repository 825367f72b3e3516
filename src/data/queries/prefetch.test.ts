import { beginSession } from '../session/session';
import { createPrefetch } from './prefetch';

const signIn = () => beginSession({ accessToken: 'access', refreshToken: 'refresh' });

test('an early answer serves one read, of the session that it was asked for', async () => {
  const answers = ['first', 'second', 'third', 'fourth'];
  const { start, read } = createPrefetch('users/me/permissions', async () => answers.shift());
  await signIn();
  start();
  expect(await read()).toBe('first');
  expect(await read()).toBe('second');

  start();
  await signIn();
  expect(await read()).toBe('fourth');
});
