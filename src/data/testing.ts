/** For tests alone: the app's data layer against a fresh service in the same process. */
import { getNetworkStateAsync } from 'expo-network';
import * as rules from '../../service/access/rules';
import { createService } from '../../service/service';
import { apiClient } from './http/api-client';
import { publicCall } from './http/client';
import { resetConnectivity, setOnline } from './offline/connectivity';
import { setOfflineCacheScope } from './offline/offline-cache';
import { setOutboxScope } from './offline/outbox';
import { findOutdated, watchService } from './outdated-answers';
import { clearQueryCache } from './queries/query-cache';
import type { AuthUser } from './session/auth';
import { beginSession, type TokenPair } from './session/session';
import type { TenantOptions } from './session/tenant';
import { saveStoredTenant } from './session/tenant-selection';

afterEach(async () => expect(await findOutdated()).toEqual([]));

type ServiceOptions = Parameters<typeof createService>[0];

/** Puts a new service behind `fetch`. Nobody is signed in to it yet. */
export function startService(options?: ServiceOptions) {
  const service = createService(options);
  const send = watchService(service.fetch);
  global.fetch = async (input, init) => send(new Request(input, init));
  setConnected(true);
  resetConnectivity();
  clearQueryCache();
  return service;
}

/** Signs a user in, who has no company to work in yet. */
export async function signIn(email: string): Promise<AuthUser> {
  const { user, tokens } = await apiClient.post<{ user: AuthUser; tokens: TokenPair }>(
    'auth/login',
    { email, password: 'kelvora-demo' },
    publicCall,
  );
  await beginSession(tokens);
  return user;
}

type Entry = ServiceOptions & { email?: string; company?: number };

/**
 * Starts a new service with a user signed in and in one of the user's companies. The device
 * holds the session, so an app that is rendered next finds itself inside.
 */
export async function startSignedIn({ email = 'sahip@ornek.test', company = 0, ...options }: Entry = {}) {
  const service = startService(options);
  const user = await signIn(email);
  const { organizations } = await apiClient.get<TenantOptions>('tenant/options', { skipTenantHeaders: true });
  const companies = organizations.flatMap((organization) =>
    organization.companies.map(({ id }) => ({ organizationId: organization.id, companyId: id })),
  );

  /** Does what the providers do when the user chooses a company. */
  const selectCompany = async (index: number): Promise<string> => {
    const chosen = companies[index];
    if (!chosen) throw new Error(`${email} has no company ${index}.`);
    const scope = [user.id, chosen.organizationId, chosen.companyId].join(':');
    clearQueryCache();
    await saveStoredTenant(chosen);
    setOfflineCacheScope(scope);
    await setOutboxScope(scope);
    return scope;
  };
  return { service, user, companies, scope: await selectCompany(company), selectCompany };
}

/** Takes the device's connection away, or gives it back. */
export function setConnected(online: boolean): void {
  jest.mocked(getNetworkStateAsync).mockResolvedValue({ isConnected: online, isInternetReachable: online });
  setOnline(online);
}

/** Makes the service tell the app that the user holds these keys alone. */
export function grant(permissions: string[]): void {
  const send = global.fetch;
  global.fetch = async (input, init) =>
    `${input}`.endsWith('users/me/permissions')
      ? Response.json({ success: true, data: { permissions } })
      : send(input, init);
}

/** Has the requests that match, written as "GET https://…", answered in another way. */
export function changeAnswers<Data>(on: RegExp, change: (data: Data) => unknown): void {
  const send = global.fetch;
  global.fetch = async (input, init) => {
    const response = await send(input, init);
    if (!on.test(`${init?.method} ${input}`)) return response;
    const answer = await response.json();
    return Response.json({ ...answer, data: change(answer.data) }, response);
  };
}

let giveBack = () => {};
afterEach(() => giveBack());

/** The same, and the service refuses all else as well, until what this answers is called or the test ends. */
export function restrict(permissions: readonly string[]): () => void {
  const rights = jest.spyOn(rules, 'permissionsOf').mockReturnValue(permissions);
  giveBack = () => rights.mockRestore();
  return giveBack;
}

/** Holds back the answers to the requests that match, written as "GET https://…", until it is called. */
export function pauseResponses(on: RegExp): () => void {
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const send = global.fetch;
  global.fetch = async (input, init) => {
    const answer = await send(input, init);
    if (on.test(`${init?.method} ${input}`)) await released;
    return answer;
  };
  return release;
}

/**
 * Lets the requests that match wait for an answer, with or without the service having them, until the line breaks off
 * as it is called. The next ones get through.
 */
export function stallRequests(on: RegExp, { arrive = true } = {}): () => void {
  const send = global.fetch;
  let breakOff = () => {};
  global.fetch = async (input, init) => {
    if (!on.test(`${init?.method} ${input}`)) return send(input, init);
    if (arrive) await send(input, init);
    return new Promise((_, reject) => {
      breakOff = () => reject(new TypeError());
    });
  };
  return () => {
    global.fetch = send;
    breakOff();
  };
}

/** Lets the time fly until `work` has ended. The test must have called `useFakeTime`. */
export async function runTimers<T>(work: Promise<T>): Promise<T> {
  let running = true;
  const end = () => {
    running = false;
  };
  work.then(end, end);
  while (running) await jest.advanceTimersByTimeAsync(100);
  return work;
}

/** Stops the clock, later than whatever was done before, but not what Node itself needs to answer a request. */
export const useFakeTime = () =>
  jest.useFakeTimers({
    now: Date.now() + 1000,
    doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'performance'],
  });

/** Uploads this file, whichever is asked for: on a phone the system reads what lies behind its address. */
export function uploadAs(name: string, text: string, mimeType = 'text/plain'): void {
  class Transport {
    upload = {};
    status = 0;
    responseText = '';
    onload = () => {};
    onabort = () => {};
    onloadend = () => {};
    private url = '';
    private readonly headers: Record<string, string> = {};

    open(_method: string, url: string) {
      this.url = url;
    }
    setRequestHeader(name: string, value: string) {
      this.headers[name] = value;
    }
    abort() {
      this.onabort();
    }
    async send() {
      const disposition = `Content-Disposition: form-data; name="file"; filename="${name}"`;
      const answer = await fetch(this.url, {
        method: 'POST',
        headers: { ...this.headers, 'Content-Type': 'multipart/form-data; boundary=part' },
        body: ['--part', disposition, `Content-Type: ${mimeType}`, '', text, '--part--', ''].join('\r\n'),
      });
      this.status = answer.status;
      this.responseText = await answer.text();
      this.onload();
      this.onloadend();
    }
  }
  Object.assign(global, { XMLHttpRequest: Transport });
}
