/*
 * Pins down that an answer asked for ahead serves a single read.
 */
import { createEarlyRead } from './early-read';
import { beginSession } from './session';

const signIn = () => beginSession({ accessToken: 'access', refreshToken: 'refresh' });

test('an early answer serves one read, of the session that it was asked for', async () => {
  const answers = ['first', 'second', 'third', 'fourth'];
  const { begin, read } = createEarlyRead('users/me/permissions', async () => answers.shift());
  await signIn();
  begin();
  expect(await read()).toBe('first');
  expect(await read()).toBe('second');

  begin();
  // 'third' belongs to the sign-in before this one, so the next read must ask again.
  await signIn();
  expect(await read()).toBe('fourth');
});
