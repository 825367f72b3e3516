import { TENANT_HEADERS } from '@/domain';
import { isRecord } from '@/lib';
import type { About, Grounds } from '../queries/decisions';
import type { QueryFamily } from '../queries/families';
import type { TokenPair, TokenRefresh } from '../session/session';
import type { TenantContext } from '../session/tenant-selection';
import { isRefusedAccess } from './describe-error';
import {
  ApiRequestError,
  isMissing,
  isRefusal,
  isServerError,
  NetworkOfflineError,
  TransportError,
} from './errors';
import type { FilePart } from './file-part';
import { createIdempotencyKey } from './idempotency-key';
import { sendFile, UploadInterrupted } from './multipart';
import { noteWrite, runUnderKey } from './open-writes';

export type PageMeta = { total: number; totalPages: number; page?: number; pageSize?: number };
export type PagedResult<Item> = { items: Item[]; meta: PageMeta };

type QueryValue = string | number | boolean | null | undefined | readonly (string | number | boolean)[];
/** The members of an address's query; absent ones are left out. */
export type QueryParams = Record<string, QueryValue>;

type CheckDecision = (isRepeated?: boolean) => Promise<Grounds>;

export type ApiClientConfig = {
  baseUrl: string;
  extraHeaders?: Record<string, string>;
  getAccessToken: () => Promise<string | null>;
  getTenantContext?: () => Promise<TenantContext>;
  refreshTokens: () => Promise<TokenRefresh>;
  onTokensRefreshed?: (tokens: TokenPair) => Promise<void>;
  /** The service refused a token and its renewal. */
  onAuthExpired?: () => Promise<void>;
  isOnline?: () => Promise<boolean>;
  /** The service answered that the user lacks the right. */
  onRefusedAccess?: () => void;
  /** The service answered, whatever it said. */
  onAnswer?: () => void;
  /** Numbers the sign-ins: a call that outlives its session ends without touching the next one. */
  currentSession?: () => number;
  /** Names the user whose writes these are. */
  currentUser?: () => string | null;
  /**
   * Told of a write as its control is pressed, with the names of what it is about. What it gives is awaited
   * before the write goes out, and fails if that has changed since the user saw it.
   */
  noteDecision?: (about: readonly About[]) => CheckDecision;
  /** A write that changes these families goes out. What it gives is called once that has ended. */
  beginChange?: (families: readonly QueryFamily[]) => () => void;
  /** A write got through, so that others may, too. */
  onWritten?: () => void;
  /** The answers of these families are outdated, or may be. */
  onChanged?: (families: readonly QueryFamily[]) => void;
  timeoutMs?: number;
  maxRetries?: number;
  withCredentials?: boolean;
};

export type RequestOptions = {
  query?: QueryParams;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  timeoutMs?: number;
  /** How many more attempts follow a time-out or a failure of the service. */
  maxRetries?: number;
  /** Asked after a time-out: whether the caller has something else to show, so that it ends the call. */
  hasFallback?: () => Promise<boolean>;
  skipAuth?: boolean;
  skipTenantHeaders?: boolean;
  /** Sends the call for this company instead of the selected one. */
  tenant?: TenantContext;
  /** The number of the sign-in in whose name it goes out, if it was begun before the call. */
  session?: number;
  /** Fails when the service can't be reached, where a read could give an answer kept on the device. */
  fresh?: boolean;
  /** The answer tells null from what is missing, as a report does whose total mixes currencies. */
  keepNulls?: boolean;
  /** The answer holds secrets or a signed address: no copy of it may lie on the device. */
  secret?: boolean;
  /** Leaves no copy on the device: hundreds of such reads would push out what the user has looked at. */
  inPassing?: boolean;
  /** Told when the answer is a copy kept on the device, with the time that it was saved. */
  onStored?: (savedAt: number) => void;
  /**
   * What a write changes. These answers are dropped once it is done, and also after a refusal or without an
   * answer: a colleague may have been first, or the service may have carried it out.
   */
  changes?: readonly QueryFamily[];
  /** A POST that changes nothing, such as a preview. */
  readOnly?: boolean;
  /** Gives a public POST a key, as every signed-in one has: repeated, it is done once. */
  keyed?: boolean;
  /** What makes two POSTs the same write where their bodies differ from press to press, as by the time. */
  identity?: unknown;
  /**
   * A POST that says how something is to be, takes in what is new or tries a connection, and may be done twice.
   * Each press is a write of its own, as another one may have come in between: counting 5, then 7, then 5 again
   * ends at 5.
   */
  idempotent?: boolean;
  /**
   * What the user decides on, where it isn't the record in the path: another one by its id, or the key of the
   * query that they see, such as that of a preview, or some of its lines. Null for what counts whatever the record
   * says by now, such as a note on it.
   */
  about?: About | null;
  /** The key of a write that its screen may send again after any time. Others are known again for a while. */
  key?: string;
  /** The field in which the contract wants the key of the write, and how the key begins. */
  keyField?: { name: 'idempotencyKey' | 'clientOperationId'; prefix?: string };
};

/** For whoever hasn't signed in. */
export const publicCall = { skipAuth: true, skipTenantHeaders: true } as const;

type UploadOptions = RequestOptions & {
  fileName?: string;
  onProgress?: (loaded: number, total: number) => void;
};

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** One call with what is fixed when it begins, whatever the user switches to meanwhile. */
type Call = {
  method: Method;
  url: string;
  body?: unknown;
  options: RequestOptions;
  tenant: TenantContext;
  session: number;
  owner?: string | null;
  /** The last attempt that the service may have carried out without an answer. */
  lost?: ApiRequestError | TransportError;
};

type Envelope = {
  success?: boolean;
  data?: unknown;
  meta?: PageMeta | null;
  message?: string;
  errorCode?: string;
  requestId?: string;
  fieldErrors?: ApiRequestError['fieldErrors'];
};

const bodyTimeoutMs = 60_000;
const retryDelayMs = 300;

const sleep = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

export const generateRequestId = () =>
  `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}${Math.random().toString(36).slice(2)}`;

const keyHeader = 'Idempotency-Key';

/** Whether the call changes something in the name of somebody. */
const isWrite = ({ method, options }: Call) =>
  method !== 'GET' && !options.readOnly && (!options.skipAuth || options.keyed);

/** What comes with a key, such as a write that waited on the device, keeps it. */
const needsKey = (call: Call) =>
  call.method === 'POST' && isWrite(call) && !call.options.headers?.[keyHeader];

/** Repeating a POST could book it twice, unless the service can tell that it is the same one. */
const mayRepeat = ({ method, options }: Call) =>
  method !== 'POST' || options.readOnly || options.headers?.[keyHeader] !== undefined;

/**
 * What a write is about: the record in its path, or what lies within it, unless the call says otherwise. Whoever
 * puts a record whole has read it anew by then.
 */
function namesOf(method: Method, path: string, { about, readOnly }: RequestOptions) {
  if (about) return [about];
  if (about === null || method === 'GET' || method === 'PUT' || readOnly) return [];
  return path.split('/').map(decodeURIComponent).reverse();
}

/** What is null says as much as what isn't there: from here on, both are absent. */
function withoutNulls(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutNulls);
  if (!isRecord(value)) return value;
  const known: Record<string, unknown> = {};
  for (const name in value) if (value[name] !== null) known[name] = withoutNulls(value[name]);
  return known;
}

function readEnvelope(text: string, keepNulls = false): Envelope | null {
  try {
    const value: unknown = JSON.parse(text);
    const envelope = keepNulls ? value : withoutNulls(value);
    return typeof envelope === 'object' ? envelope : null;
  } catch {
    return null;
  }
}

const failure = (status: number, envelope: Envelope | null, fallback = 'Sunucu hatası oluştu.') =>
  new ApiRequestError(
    envelope?.message ?? fallback,
    status,
    envelope?.errorCode ?? 'UNKNOWN_ERROR',
    envelope?.requestId,
    envelope?.fieldErrors,
  );

function uploadFailure(error: unknown): never {
  if (!(error instanceof UploadInterrupted)) throw error;
  throw error.aborted
    ? new ApiRequestError('Yükleme iptal edildi.', 0, 'UPLOAD_ABORTED')
    : new ApiRequestError('Dosya yüklenemedi. Bağlantınızı kontrol edin.', 0, 'NETWORK_ERROR');
}

/** Whether the attempt left without an answer to it, so that the service may have carried it out. */
const isLost = (error: unknown): error is ApiRequestError | TransportError =>
  error instanceof TransportError ||
  (error instanceof ApiRequestError && (error.statusCode === 408 || isServerError(error)));

const isPair = (renewal: TokenRefresh): renewal is TokenPair => typeof renewal === 'object';

function tenantHeaders(tenant: TenantContext): Record<string, string> {
  const headers: Record<string, string> = {};
  if (tenant.organizationId) headers[TENANT_HEADERS.ORGANIZATION_ID] = tenant.organizationId;
  if (tenant.companyId) headers[TENANT_HEADERS.COMPANY_ID] = tenant.companyId;
  if (tenant.branchId) headers[TENANT_HEADERS.BRANCH_ID] = tenant.branchId;
  if (tenant.fiscalPeriodId) headers[TENANT_HEADERS.FISCAL_PERIOD_ID] = tenant.fiscalPeriodId;
  return headers;
}

/** What the HTTP layer rejects with is a lost connection, unless it was asked to stop: then nobody waits for it. */
function arrived<T>(work: Promise<T>, signal?: AbortSignal): Promise<T> {
  return new Promise((resolve, reject) => {
    const stop = () => reject(Object.assign(new Error('İstek durduruldu.'), { name: 'AbortError' }));
    if (signal?.aborted) stop();
    signal?.addEventListener('abort', stop);
    work
      .then(resolve, (cause) => reject(new TransportError('Sunucuya ulaşılamadı.', { cause })))
      .finally(() => signal?.removeEventListener('abort', stop));
  });
}

/** Aborts when the caller does, or when the time set last has passed. */
class Deadline {
  private readonly source = new AbortController();
  private readonly abort = () => this.source.abort();
  private timer?: ReturnType<typeof setTimeout>;
  readonly signal = this.source.signal;

  constructor(private readonly caller?: AbortSignal) {
    if (caller?.aborted) this.abort();
    caller?.addEventListener('abort', this.abort);
  }

  set(ms: number) {
    clearTimeout(this.timer);
    this.timer = setTimeout(this.abort, ms);
  }

  clear() {
    clearTimeout(this.timer);
    this.caller?.removeEventListener('abort', this.abort);
  }
}

/** The client of the service's REST API. Where tokens and the selection live is its configuration's affair. */
export class ApiClient {
  private renewal?: { session: number; result: Promise<TokenRefresh> };
  /** The deletions without an answer, by their address: whoever asks for one again may find its record gone. */
  private readonly lostDeletions = new Set<string>();

  constructor(private readonly config: ApiClientConfig) {}

  get<T>(path: string, options?: RequestOptions) {
    return this.request<T>('GET', path, undefined, options);
  }

  post<T>(path: string, body?: unknown, options?: RequestOptions) {
    return this.request<T>('POST', path, body, options);
  }

  patch<T>(path: string, body?: unknown, options?: RequestOptions) {
    return this.request<T>('PATCH', path, body, options);
  }

  put<T>(path: string, body?: unknown, options?: RequestOptions) {
    return this.request<T>('PUT', path, body, options);
  }

  delete<T>(path: string, options?: RequestOptions) {
    return this.request<T>('DELETE', path, undefined, options);
  }

  getBinary(path: string, options?: RequestOptions) {
    return this.binary('GET', path, undefined, options);
  }

  postBinary(path: string, body?: unknown, options?: RequestOptions) {
    return this.binary('POST', path, body, options);
  }

  /** Sends one file as a multipart form and answers the envelope's data. */
  async uploadFile<T>(path: string, file: FilePart, options: UploadOptions = {}): Promise<T> {
    const call = await this.begin('POST', path, undefined, options);
    return this.authorized(call, async () => {
      const { 'Content-Type': _, ...headers } = await this.buildHeaders(call);
      const { onProgress, signal, fileName = file.name } = options;
      const { withCredentials } = this.config;
      const upload = {
        url: call.url,
        headers,
        file: { ...file, name: fileName },
        onProgress,
        signal,
        withCredentials,
      };
      const { status, body } = await sendFile(upload).catch(uploadFailure);
      if (status < 200 || status >= 300 || !body || body.success === false) {
        throw failure(status, body, 'Dosya yüklenemedi.');
      }
      return body.data as T;
    });
  }

  buildUrl(path: string, query: QueryParams = {}): string {
    const base = new URL(this.config.baseUrl.replace(/\/?$/, '/'));
    const url = new URL(path.replace(/^\//, ''), base);
    if (!url.href.startsWith(base.href)) throw new Error('Geçersiz adres.');
    for (const [name, value] of Object.entries(query)) {
      if (value !== undefined) url.searchParams.set(name, String(value));
    }
    return url.href;
  }

  /**
   * Answers the envelope's data, or with `meta` a page of items. The caller names the type;
   * the service and the contracts keep it true.
   */
  private async request<T>(
    method: Method,
    path: string,
    body: unknown,
    options: RequestOptions = {},
  ): Promise<T> {
    const checkDecision = this.config.noteDecision?.(namesOf(method, path, options)) ?? (async () => []);
    const call = await this.begin(method, path, body, options);
    try {
      if (needsKey(call)) return (await this.runKeyed(path, call, checkDecision)) as T;
      await checkDecision(this.lostDeletions.has(call.url));
      await this.noteRepeatable(path, call);
      return (await this.run(call)) as T;
    } finally {
      if (options.changes) this.config.onChanged?.(options.changes);
    }
  }

  private async runKeyed(path: string, call: Call, checkDecision: CheckDecision): Promise<unknown> {
    const { url, body, options, tenant, owner } = call;
    const { identity = body, idempotent, key: ownKey, keyField, headers } = options;
    const createKey = () => ownKey ?? createIdempotencyKey(keyField?.prefix ?? 'mob');
    const bodyWith = (key: string) => (keyField ? { ...Object(body), [keyField.name]: key } : body);
    const run = (key: string) =>
      this.run({
        ...call,
        body: bodyWith(key),
        options: { ...options, headers: { ...headers, [keyHeader]: key } },
      });
    if (idempotent) {
      await checkDecision();
      await this.noteRepeatable(path, call);
      return run(createKey());
    }
    let grounds: Grounds = [];
    return runUnderKey([owner, tenant, url, identity], createKey, run, {
      async before(isRepeated) {
        grounds = await checkDecision(isRepeated);
      },
      // What belongs to no company is about the user's own account.
      mayHoldPassword: options.skipTenantHeaders,
      describe: (key) => ({
        key,
        owner,
        method: 'POST',
        path,
        body: bodyWith(key),
        changes: options.changes ?? [],
        grounds,
      }),
    });
  }

  /** Tells of a write that may be done twice, but for those about the user's own account, such as a password. */
  private async noteRepeatable(path: string, call: Call): Promise<void> {
    const { method, body, options, owner } = call;
    if (!isWrite(call) || method === 'GET' || method === 'DELETE' || options.skipTenantHeaders) return;
    const { changes = [] } = options;
    const key = createIdempotencyKey('mob');
    await noteWrite({ key, owner, method, path, body, changes, mayUndo: true });
  }

  private async run(call: Call): Promise<unknown> {
    const { changes } = call.options;
    const endChange = changes && this.config.beginChange?.(changes);
    try {
      const answer = await this.authorized(call, () => this.attempts(call));
      if (isWrite(call)) this.config.onWritten?.();
      this.lostDeletions.delete(call.url);
      return answer;
    } catch (error) {
      if (call.method === 'DELETE' && call.lost) this.lostDeletions.add(call.url);
      // What an earlier attempt has deleted is no longer there.
      if (isMissing(error) && this.lostDeletions.delete(call.url)) return undefined;
      // A lapsed session or a crowded service tells nothing about the attempt before.
      if (!isWrite(call) || !call.lost || isRefusal(error)) throw error;
      call.lost.mayBeDone = true;
      call.lost.mayDouble = call.method === 'POST' && !call.options.idempotent;
      throw call.lost;
    } finally {
      endChange?.();
    }
  }

  private async binary(method: Method, path: string, body: unknown, options: RequestOptions = {}) {
    const call = await this.begin(method, path, body, options);
    return this.authorized(call, async () => {
      const response = await this.send(call, options.signal);
      if (response.ok) return arrived(response.arrayBuffer(), options.signal);
      throw failure(response.status, readEnvelope(await arrived(response.text(), options.signal)));
    });
  }

  private async begin(method: Method, path: string, body: unknown, options: RequestOptions): Promise<Call> {
    const { session = this.session() } = options;
    const owner = this.config.currentUser?.();
    const tenant = options.tenant ?? (await this.config.getTenantContext?.()) ?? {};
    if (this.config.isOnline && !(await this.config.isOnline())) throw new NetworkOfflineError();
    return { method, url: this.buildUrl(path, options.query), body, options, tenant, session, owner };
  }

  private session = () => this.config.currentSession?.() ?? 0;

  /** Whether the user has signed out, or another one in, since the call began. */
  private outlived = (call: Call) => !call.options.skipAuth && call.session !== this.session();

  /** Makes the call, and once more when the service refuses the token but renews it. */
  private async authorized<T>(call: Call, run: () => Promise<T>): Promise<T> {
    if (call.options.skipAuth) return run();

    // After a rejected renewal the call goes out all the same: whether it may, the service decides.
    const hasToken = (await this.config.getAccessToken()) !== null;
    let renewed = hasToken ? undefined : await this.refreshOnce(call);
    this.requireReached(call, renewed);
    try {
      return await run();
    } catch (error) {
      if (isRefusedAccess(error)) this.config.onRefusedAccess?.();
      const unauthorized = error instanceof ApiRequestError && error.statusCode === 401;
      if (!unauthorized) throw error;
      if (!renewed || isPair(renewed)) renewed = await this.refreshOnce(call);
      if (this.outlived(call)) throw error;
      if (isPair(renewed)) return run();
      this.requireReached(call, renewed);
      if (renewed === 'rejected') await this.config.onAuthExpired?.();
      throw error;
    }
  }

  /** An outage during the renewal is one for the call, too. */
  private requireReached(call: Call, renewed?: TokenRefresh) {
    if (renewed === 'unreachable' && !this.outlived(call)) throw new TransportError('Sunucuya ulaşılamadı.');
  }

  /** One renewal for everybody who needs it at the moment. */
  private async refreshOnce(call: Call): Promise<TokenRefresh> {
    if (this.outlived(call)) return 'unreachable';
    const { session } = call;
    if (this.renewal?.session !== session) {
      const started = { session, result: this.renew() };
      this.renewal = started;
      const settle = () => {
        if (this.renewal === started) this.renewal = undefined;
      };
      started.result.then(settle, settle);
    }
    return this.renewal.result;
  }

  private async renew(): Promise<TokenRefresh> {
    const renewed = await this.config.refreshTokens();
    if (isPair(renewed)) await this.config.onTokensRefreshed?.(renewed);
    return renewed;
  }

  /** Tries again after time-outs and failures of the service, waiting longer each time. */
  private async attempts(call: Call): Promise<unknown> {
    const retries = mayRepeat(call) ? (call.options.maxRetries ?? this.config.maxRetries ?? 2) : 0;
    for (let attempt = 0; ; attempt += 1) {
      try {
        return await this.attempt(call);
      } catch (error) {
        if (isLost(error)) call.lost = error;
        const hasTimedOut = error instanceof ApiRequestError && error.errorCode === 'TIMEOUT';
        const passing = hasTimedOut || (error instanceof ApiRequestError && error.statusCode >= 500);
        if (!passing || attempt >= retries) throw error;
        if (hasTimedOut && (await call.options.hasFallback?.())) throw error;
        await sleep(2 ** attempt * retryDelayMs);
        if (this.outlived(call)) throw error;
      }
    }
  }

  private async attempt(call: Call): Promise<unknown> {
    const deadline = new Deadline(call.options.signal);
    deadline.set(call.options.timeoutMs ?? this.config.timeoutMs ?? 15_000);
    try {
      const response = await this.send(call, deadline.signal);
      if (response.status === 204) return undefined;
      deadline.set(bodyTimeoutMs);
      const text = await arrived(response.text(), deadline.signal);
      const envelope = readEnvelope(text, call.options.keepNulls);
      // Cut off on its way, or somebody else's: what was asked for may well have been done.
      if (response.ok && !envelope) throw new TransportError('Sunucunun yanıtı okunamadı.');
      if (!response.ok || !envelope || envelope.success === false) throw failure(response.status, envelope);
      const { data = null, meta } = envelope;
      return meta ? { items: data, meta } : data;
    } catch (error) {
      if (!deadline.signal.aborted || error instanceof ApiRequestError) throw error;
      throw new ApiRequestError('İstek zaman aşımına uğradı.', 408, 'TIMEOUT');
    } finally {
      deadline.clear();
    }
  }

  private async send(call: Call, signal?: AbortSignal): Promise<Response> {
    const headers = await this.buildHeaders(call);
    const request = fetch(call.url, {
      method: call.method,
      headers,
      body: call.body === undefined ? undefined : JSON.stringify(call.body),
      credentials: this.config.withCredentials ? 'include' : 'same-origin',
      signal,
    });
    const response = await arrived(request, signal);
    this.config.onAnswer?.();
    return response;
  }

  private async buildHeaders(call: Call): Promise<Record<string, string>> {
    const { options, tenant } = call;
    const headers: Record<string, string> = {
      'Content-Type': 'application/json',
      'X-Request-Id': generateRequestId(),
      ...this.config.extraHeaders,
      ...options.headers,
    };
    const token = options.skipAuth ? null : await this.config.getAccessToken();
    // The token may be the next user's by now.
    if (this.outlived(call)) throw new ApiRequestError('Oturum sona erdi.', 401, 'UNAUTHORIZED');
    if (token) headers.Authorization = `Bearer ${token}`;
    return options.skipTenantHeaders ? headers : { ...headers, ...tenantHeaders(tenant) };
  }
}
