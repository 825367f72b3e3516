/** For tests alone: requests to a service as a signed-in user sends them. */
import type { Service } from './service';

export type Envelope<Data> = {
  success: boolean;
  data: Data;
  meta: { total: number; totalPages: number };
  errorCode?: string;
  fieldErrors?: { field: string; message: string }[];
};

export type Tokens = { accessToken: string; refreshToken: string };
type Call = { body?: unknown; headers?: Record<string, string> };
type Options = { organizations: { id: string; companies: { id: string; name: string }[] }[] };

/**
 * Without a body JSON.stringify gives undefined and the request carries none, which GET needs, as
 * Request throws on a GET with a body. The HTTP status is laid beside the fields of the envelope,
 * so a test can check both in one object. An answer that isn't JSON makes the call throw.
 */
export async function call<Data>(
  service: Service,
  method: string,
  path: string,
  { body, headers }: Call = {},
) {
  const url = `https://api.kelvora.example/api/v1/${path}`;
  const response = await service.fetch(new Request(url, { method, headers, body: JSON.stringify(body) }));
  const answer: Envelope<Data> = await response.json();
  return { status: response.status, ...answer };
}

export const password = 'kelvora-demo';
export const bearer = ({ accessToken }: Tokens) => ({ Authorization: `Bearer ${accessToken}` });

/** The headers of a signed-in user who has chosen one of the companies. */
export async function enter(service: Service, email = 'sahip@ornek.test', choice = 0) {
  const login = await call<{ tokens: Tokens }>(service, 'POST', 'auth/login', { body: { email, password } });
  const headers = bearer(login.data.tokens);
  const { data } = await call<Options>(service, 'GET', 'tenant/options', { headers });
  // Only the first organization is looked at; the choice counts its companies from 0.
  const [organization] = data.organizations;
  const company = organization?.companies[choice];
  if (!organization || !company) throw new Error(`${email} has no such company.`);
  return { ...headers, 'x-organization-id': organization.id, 'x-company-id': company.id };
}

/** Sends requests in the name of one user. */
export async function client(service: Service, email?: string) {
  // Signs in once, into the first company. The returned function reuses that token and company for
  // its requests, so what one request changes the next one sees.
  const headers = await enter(service, email);
  return <Data>(method: string, path: string, body?: unknown) =>
    call<Data>(service, method, path, { headers, body });
}
