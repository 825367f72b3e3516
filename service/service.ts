import { Hono } from 'hono';
import { type Fault, Faults } from './faults';
import { failure, success } from './http';
import { allAreas, ServiceRecords } from './records';
import { readRequest } from './request';
import { type Route, withinModule } from './route';
import { type Load, seed } from './seed';
import { notFound } from './store';
import { Auth } from './users/auth';
import type { Mail, SignUpRules } from './users/sign-up';
import { wishedCalls, wishedMembersOf } from './wishes';

const routes = allAreas.flatMap(({ routes, module }) =>
  module ? routes.map((route) => withinModule(module, route)) : routes,
);

/** Puts a fixed segment before a parameter in its place, since the first route that fits answers. */
const rank = ({ path }: Route) => path.replaceAll(':', '~');

type Options = Load & {
  /** How long an access token lasts. The app renews it 30 seconds before its end. */
  accessTokenSeconds?: number;
  signUp?: Partial<SignUpRules>;
  /** Hears of every mail as it goes out. */
  onMail?: (mail: Mail) => void;
  /** Whether it answers what the app wishes for beyond the contract (see `wishes.ts`): it does unless told otherwise. */
  wishes?: boolean;
};

/** The path begins after "/api/v1/" and ends with the query. */
export type ReceivedRequest = { method: string; path: string; headers: Record<string, string> };

export type Service = {
  fetch(request: Request): Promise<Response>;
  /** Switches a fault on, and answers how to switch it off before it has struck. */
  fail(fault: Fault): () => void;
  expireAccessTokens(): void;
  /** All that the service holds, each record as it is stored. */
  records(): object[];
  /** The same, beside what the service calls them. */
  recordsByName(): [name: string, records: object[]][];
  /** Answers the way back to what the service holds now. */
  checkpoint(): () => void;
  /** Every request so far, also those that met a fault. */
  readonly requests: readonly ReceivedRequest[];
  /** Every mail so far. */
  readonly mails: readonly Mail[];
};

/** The local stand-in of the service. Each one starts afresh, with the records of a small company. */
export function createService({
  accessTokenSeconds = 900,
  signUp,
  onMail,
  wishes = true,
  ...load
}: Options = {}): Service {
  const mails: Mail[] = [];
  const service = new ServiceRecords(
    new Auth(accessTokenSeconds),
    { registrationEnabled: true, emailVerificationRequired: true, ...signUp },
    (mail) => {
      mails.push(mail);
      onMail?.(mail);
    },
  );
  seed(service, load);

  const app = new Hono().basePath('/api/v1');
  const granted = wishes
    ? routes
    : routes.filter(({ method, path }) => !wishedCalls.includes(`${method} ${path}`));
  for (const { method, path, answer } of [...granted].sort((a, b) => (rank(a) < rank(b) ? -1 : 1))) {
    const leftOut = wishes ? [] : wishedMembersOf(path);
    app.on(method, `/${path}`, async (c) => success(answer(await readRequest(c, service)), leftOut));
  }
  app.notFound(() => failure(notFound()));
  app.onError(failure);

  const faults = new Faults();
  const requests: ReceivedRequest[] = [];
  return {
    async fetch(request) {
      const { pathname, search } = new URL(request.url);
      const path = pathname.replace('/api/v1/', '') + search;
      requests.push({ method: request.method, path, headers: Object.fromEntries(request.headers) });
      return faults.intercept(request, `${request.method} ${path}`, async () => app.fetch(request));
    },
    fail: (fault) => faults.add(fault),
    expireAccessTokens: () => service.auth.expireAccessTokens(),
    records: () => service.all(),
    recordsByName: () => service.byName(),
    checkpoint: () => service.checkpoint(),
    requests,
    mails,
  };
}
