import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { isTwoFactorChallenge, type LoginRequest } from '@/domain';
import { within } from '@/lib';
import { apiClient, serviceConfig } from '../http/api-client';
import { ApiClient, publicCall } from '../http/client';
import { ApiRequestError } from '../http/errors';
import { onResume } from '../offline/connectivity';
import { clearSentCountRecords } from '../offline/count-records';
import { purgeOfflineCache, setOfflineCacheScope } from '../offline/offline-cache';
import { clearSentVehicleStockDrafts } from '../offline/vehicle-drafts';
import { clearQueryCache } from '../queries/query-cache';
import {
  beginSession,
  currentSession,
  endSession,
  onSessionExpired,
  rememberSession,
  secureTokens,
  type TokenPair,
} from './session';

export type AuthStatus = 'loading' | 'authenticated' | 'unauthenticated';

export type AuthUser = { id: string; email: string; firstName: string; lastName?: string; status: string };

type CompletedLogin = { user: AuthUser; tokens: TokenPair };
type LoginResponse = CompletedLogin | { twoFactorRequired: true; challengeToken: string };

export type LoginResult = { status: 'authenticated' } | { status: 'two-factor'; challengeToken: string };

export type AuthState = {
  user: AuthUser | null;
  status: AuthStatus;
  /** The session was found on the device: who holds the phone hasn't proved anything yet. */
  isRestored: boolean;
  /** Nobody is signed in, and the session on the device may still go on: the service hasn't answered yet. */
  mayReturn: boolean;
  login: (credentials: LoginRequest) => Promise<LoginResult>;
  completeTwoFactor: (challengeToken: string, code: string) => Promise<void>;
  logout: () => Promise<void>;
  /** Takes over what the user has changed of the own profile. */
  updateUser: (changes: Partial<Pick<AuthUser, 'firstName' | 'lastName'>>) => void;
};

type Session = Pick<AuthState, 'user' | 'status' | 'isRestored' | 'mayReturn'>;

const AuthContext = createContext<AuthState | null>(null);

const signedOut: Session = { user: null, status: 'unauthenticated', isRestored: false, mayReturn: false };
const waiting: Session = { ...signedOut, mayReturn: true };

/** How long the app waits at its start for a service that doesn't answer, and later between its attempts. */
const patienceMs = 5000;

/** How long a user who leaves waits until the service knows of it. */
const farewellMs = 3000;

/** Whether the device holds a session that may go on. */
export const hasStoredSession = async () =>
  ((await secureTokens.getAccessToken()) ?? (await secureTokens.getRefreshToken())) !== null;

async function restoreSession(): Promise<Session> {
  if (!(await hasStoredSession())) return signedOut;
  const me = await apiClient.get<AuthUser>('users/me', { skipTenantHeaders: true, maxRetries: 0 });
  const { id, email, firstName, lastName, status } = me;
  const user = { id, email, firstName, lastName, status };
  return { user, status: 'authenticated', isRestored: true, mayReturn: false };
}

/** Runs every step, whatever becomes of the others, and gives the failures. */
async function runAll(steps: readonly (() => unknown)[]): Promise<unknown[]> {
  const failures: unknown[] = [];
  for (const step of steps) {
    try {
      await step();
    } catch (error) {
      failures.push(error);
    }
  }
  return failures;
}

/** What was scanned or counted and the service doesn't have yet waits for the user's next sign-in. */
const forgetDeviceData = [
  () => setOfflineCacheScope(null),
  clearQueryCache,
  purgeOfflineCache,
  clearSentVehicleStockDrafts,
  clearSentCountRecords,
];

/** Tells the service of a sign-out, by tokens that the device no longer has. */
async function endServiceSession(tokens: Awaited<ReturnType<typeof rememberSession>>): Promise<void> {
  const farewell = new ApiClient({ ...serviceConfig, ...tokens }).post(
    'auth/logout',
    {},
    { idempotent: true },
  );
  try {
    await within(farewellMs, farewell);
  } catch (error) {
    // Whatever the service says to it, the user is leaving.
    if (!(error instanceof ApiRequestError)) throw error;
  }
}

export function AuthProvider({ children }: { children: ReactNode }) {
  const [session, setSession] = useState<Session>(() =>
    secureTokens.isKnownEmpty() ? signedOut : { ...signedOut, status: 'loading' },
  );

  useEffect(() => {
    const atStart = currentSession();
    const settle = (outcome: Session) => setSession((now) => (now.user ? now : outcome));
    // Sign-in stands meanwhile. The attempt goes on: cut off, it could lose the tokens that are on their way.
    const patience = setTimeout(() => {
      // What was asked for ahead is stuck as well, and would hold up the first page later.
      clearQueryCache();
      settle(waiting);
    }, patienceMs);
    let pause: ReturnType<typeof setTimeout>;
    const restore = async () => {
      clearTimeout(pause);
      const found = await restoreSession().catch(() => null);
      clearTimeout(patience);
      // Somebody may have signed in or out meanwhile.
      const isOver = currentSession() !== atStart;
      settle(isOver ? signedOut : (found ?? waiting));
      if (isOver || found) stop();
      // A phone may not notice that its line is dead, nor that it works again.
      else pause = setTimeout(restore, patienceMs);
    };
    const stopResume = onResume(restore);
    const stop = () => {
      clearTimeout(patience);
      clearTimeout(pause);
      stopResume();
    };
    restore();
    return stop;
  }, []);

  useEffect(
    () =>
      onSessionExpired(() => {
        setSession(signedOut);
        runAll(forgetDeviceData);
      }),
    [],
  );

  const begin = async ({ user, tokens }: CompletedLogin) => {
    // This ends a session that might have returned, and with it what that has left on the phone.
    setSession(signedOut);
    await beginSession(tokens);
    setSession({ ...signedOut, user, status: 'authenticated' });
  };

  const state: AuthState = {
    ...session,
    async login(credentials) {
      const answer = await apiClient.post<LoginResponse>('auth/login', credentials, publicCall);
      if (isTwoFactorChallenge(answer))
        return { status: 'two-factor', challengeToken: answer.challengeToken };
      await begin(answer);
      return { status: 'authenticated' };
    },
    async completeTwoFactor(challengeToken, code) {
      await begin(
        await apiClient.post<CompletedLogin>('auth/login/2fa', { challengeToken, code }, publicCall),
      );
    },
    async logout() {
      const tokens = await rememberSession().catch(() => null);
      // First what the next start would find, as the user may close the app at once.
      const failures = await runAll([endSession, ...forgetDeviceData]);
      setSession(signedOut);
      if (tokens) await endServiceSession(tokens);
      if (failures.length > 0) throw failures[0];
    },
    updateUser: (changes) =>
      setSession((now) => (now.user ? { ...now, user: { ...now.user, ...changes } } : now)),
  };

  return <AuthContext value={state}>{children}</AuthContext>;
}

export const useOptionalAuth = () => useContext(AuthContext);

export function useAuth(): AuthState {
  const auth = useOptionalAuth();
  if (!auth) throw new Error('useAuth, AuthProvider içinde kullanılmalıdır.');
  return auth;
}
