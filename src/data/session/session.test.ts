/*
 * Covers when an access token counts as expired, and what a renewal may store once its answer
 * arrives, including after the session has changed.
 */
import { pauseResponses, startSignedIn } from '../testing';
import { beginSession, endSession, isAccessTokenExpired, refreshSession, secureTokens } from './session';

const tokenWith = (payload: string) => `head.${btoa(payload).replace(/=+$/, '')}.signature`;

// The margin is 30 seconds: 1030 s less 30 s is exactly the given time of 1,000,000 ms, which
// already counts as expired; 1031 s leaves one second.
test.each([
  ['half a minute before its end', tokenWith('{"exp":1030}'), true],
  ['a second earlier', tokenWith('{"exp":1031}'), false],
  ['without an end', tokenWith('{"exp":"1"}'), false],
  ['with nothing in it', tokenWith('null'), true],
  ['of another kind', 'opaque', true],
])('a token %s', (_, token, expired) => {
  expect(isAccessTokenExpired(token, 1_000_000)).toBe(expired);
});

test.each([
  ['sign-out', endSession, null],
  ['the next user’s sign-in', () => beginSession({ accessToken: 'a', refreshToken: 'r' }), 'r'],
])('a renewal that ends after %s changes nothing', async (_, change, left) => {
  await startSignedIn();
  const release = pauseResponses(/refresh/);
  const renewal = refreshSession();
  await change();
  release();
  // The stored refresh token is no longer the one that the renewal set out with, so its answer is
  // dropped.
  expect(await renewal).toBe('unreachable');
  expect(await secureTokens.getRefreshToken()).toBe(left);
});

test('a renewal without a new refresh token keeps the old one', async () => {
  await beginSession({ accessToken: 'a', refreshToken: 'r' });
  global.fetch = async () => new Response('{"success":true,"data":{"accessToken":"b"}}');
  expect(await refreshSession()).toEqual({ accessToken: 'b', refreshToken: 'r' });
  expect(await secureTokens.getRefreshToken()).toBe('r');
});
