import { createEmitter, createMutex } from '@/lib';
import { mobileEnv } from '../http/env';
import { secureStore } from './secure-store';

export type TokenPair = { accessToken: string; refreshToken: string };

/**
 * How a renewal ended: with tokens, rejected by the service, or without reaching it. Only a
 * rejection ends the session; a tunnel or a restarting service must not cost the user unsent work.
 */
export type TokenRefresh = TokenPair | 'rejected' | 'unreachable';

const accessKey = 'kl_access_token';
const refreshKey = 'kl_refresh_token';
const expiryMarginMs = 30_000;
const renewalTimeoutMs = 15_000;

// A device whose clock runs ahead sees every new token as expired. Such a token is used
// until the service itself refuses it.
let receivedExpired: string | undefined;

const runExclusive = createMutex();

async function store(accessToken: string, refreshToken?: string) {
  receivedExpired = isAccessTokenExpired(accessToken) ? accessToken : undefined;
  await secureStore.set(accessKey, accessToken);
  if (refreshToken) await secureStore.set(refreshKey, refreshToken);
}

async function clear() {
  await secureStore.remove(accessKey);
  await secureStore.remove(refreshKey);
}

export const secureTokens = {
  getAccessToken: () => secureStore.get(accessKey),
  getRefreshToken: () => secureStore.get(refreshKey),
  setTokens: (accessToken: string, refreshToken?: string) =>
    runExclusive(() => store(accessToken, refreshToken)),
  clear: () => runExclusive(clear),
  /** True only where it is known without waiting that nobody is signed in. */
  isKnownEmpty: () => secureStore.isKnownEmpty(accessKey) && secureStore.isKnownEmpty(refreshKey),
};

// Sessions are numbered, so that what one user's session began can't touch the next one's.
let session = 0;

export const currentSession = () => session;

export async function beginSession(tokens: TokenPair): Promise<void> {
  session += 1;
  await runExclusive(async () => {
    await clear();
    await store(tokens.accessToken, tokens.refreshToken);
  });
}

export async function endSession(): Promise<void> {
  session += 1;
  await secureTokens.clear();
}

const expired = createEmitter();

export const onSessionExpired = expired.subscribe;

export async function expireSession(): Promise<void> {
  try {
    await endSession();
  } finally {
    expired.emit();
  }
}

function tokenPayload(token: string): unknown {
  const part = token.split('.')[1] ?? '';
  return JSON.parse(atob(part.replaceAll('-', '+').replaceAll('_', '/')));
}

/** Reads the token's own expiry time; one that can't be read counts as expired. */
export function isAccessTokenExpired(token: string, now = Date.now()): boolean {
  try {
    const payload = tokenPayload(token);
    if (payload === null) return true;
    const { exp } = payload as { exp?: unknown };
    return typeof exp === 'number' && exp * 1000 - expiryMarginMs <= now;
  } catch {
    return true;
  }
}

export async function getUsableAccessToken(): Promise<string | null> {
  const token = await secureTokens.getAccessToken();
  if (!token) return null;
  return token === receivedExpired || !isAccessTokenExpired(token) ? token : null;
}

let renewal: { session: number; result: Promise<TokenRefresh> } | undefined;

/** Renews the tokens; everybody who asks while a renewal runs shares it. Never raises. */
export function refreshSession(): Promise<TokenRefresh> {
  if (renewal?.session !== session) {
    const started = { session, result: renew().catch((): TokenRefresh => 'unreachable') };
    renewal = started;
    started.result.finally(() => {
      if (renewal === started) renewal = undefined;
    });
  }
  return renewal.result;
}

async function renew(): Promise<TokenRefresh> {
  // In turn, as a sign-in clears the former tokens before it stores its own.
  const refreshToken = await runExclusive(secureTokens.getRefreshToken);
  if (!refreshToken) return 'rejected';
  const renewed = await requestTokens(refreshToken);
  if (typeof renewed === 'string') return renewed;
  return runExclusive(async () => {
    // Somebody signed out, or in, while this was on its way: these tokens are nobody's now.
    if ((await secureTokens.getRefreshToken()) !== refreshToken) return 'unreachable';
    await store(renewed.accessToken, renewed.refreshToken);
    return renewed;
  });
}

async function requestTokens(refreshToken: string): Promise<TokenRefresh> {
  const timeout = new AbortController();
  const timer = setTimeout(() => timeout.abort(), renewalTimeoutMs);
  try {
    const response = await fetch(`${mobileEnv.apiUrl}/auth/refresh`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'X-Client-Platform': 'MOBILE' },
      body: JSON.stringify({ refreshToken }),
      signal: timeout.signal,
    });
    if (!response.ok) return isRefusal(response.status) ? 'rejected' : 'unreachable';

    const answer: { success?: boolean; data?: Partial<TokenPair> } = await response.json();
    if (answer.success !== true) return 'rejected';
    return answer.data?.accessToken
      ? { accessToken: answer.data.accessToken, refreshToken: answer.data.refreshToken ?? refreshToken }
      : 'unreachable';
  } finally {
    clearTimeout(timer);
  }
}

/** Lets somebody go on speaking for this session once the device has forgotten it. */
export async function rememberSession() {
  let accessToken = await getUsableAccessToken();
  let refreshToken = await secureTokens.getRefreshToken();
  return {
    getAccessToken: async () => accessToken,
    async refreshTokens(): Promise<TokenRefresh> {
      const renewed = refreshToken ? await requestTokens(refreshToken) : 'rejected';
      if (typeof renewed === 'object') ({ accessToken, refreshToken } = renewed);
      return renewed;
    },
  };
}

const isRefusal = (status: number) => status >= 400 && status < 500 && status !== 408 && status !== 429;
