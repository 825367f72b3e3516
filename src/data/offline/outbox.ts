import { useSyncExternalStore } from 'react';
import type { z } from 'zod';
import { checkRequest } from '@/domain/core/common/check-request';
import { createEmitter, createMutex } from '@/lib';
import { apiClient, onWritten } from '../http/api-client';
import type { RequestOptions } from '../http/client';
import {
  ApiRequestError,
  isConflict,
  isHeldForApproval,
  isRetryable,
  isServerError,
  isUnreachableError,
} from '../http/errors';
import { runUnderKey } from '../http/open-writes';
import type { QueryFamily } from '../queries/families';
import { holdReaders } from '../queries/query-cache';
import { getConnectivity, onResume } from './connectivity';
import { deviceStore } from './device-store';
import { purgeOfflineCache } from './offline-cache';

type Method = 'POST' | 'PUT' | 'PATCH';

export type OutboxRequest = {
  /** One line that names the write for the user. */
  label: string;
  method?: Method;
  path: string;
  body?: unknown;
  /** Checks the body before it is queued: a refusal that comes later leaves nothing to correct. */
  schema: z.ZodType;
  /** What the user decides on, where it isn't the record in the path, such as the invoice that is paid. */
  about?: string;
  /** The path of a write that has to arrive first: while that one waits, this one waits behind it. */
  after?: string;
  /** What it changes, as for any write. */
  changes: readonly QueryFamily[];
};

export type OutboxOperation = {
  /** Also the idempotency key of every send, so that a lost answer never books twice. */
  id: string;
  label: string;
  method: Method;
  path: string;
  body?: unknown;
  changes: readonly QueryFamily[];
  createdAt: number;
  /** Sends made by flushes. */
  attempts: number;
  status: 'pending' | 'sending' | 'failed';
  error: string | null;
  lastTriedAt: number | null;
  /** Sends that met a conflict. */
  conflicts?: number;
  /** The user has been shown that it was refused. */
  refusalSeen?: boolean;
};

export type SendOrQueueResult<T> = { queued: false; data: T } | { queued: true; id: string };
export type FlushResult = { sent: number; failed: number; remaining: number };
export type LastQueued = { label: string; at: number };

const random = () => Math.random().toString(36).slice(2, 10).padEnd(8, '0');

const newId = () => `op-${Date.now().toString(36)}-${random()}${random()}`;

function newOperation(
  id: string,
  { label, method = 'POST', path, body, changes }: OutboxRequest,
): OutboxOperation {
  const createdAt = Date.now();
  const untried = { attempts: 0, status: 'pending', error: null, lastTriedAt: null } as const;
  return { id, label, method, path, body, changes, createdAt, ...untried };
}

const changed = createEmitter();
let lastQueued: LastQueued | null = null;

const storagePrefix = 'kl-outbox:';

/** The waiting writes of one user in one company, and their record on the device. */
class ScopeQueue {
  operations: readonly OutboxOperation[] = [];
  private loading?: Promise<void>;
  private readonly inTurn = createMutex();
  private readonly storageKey: string;

  constructor(readonly scope: string) {
    this.storageKey = storagePrefix + scope;
  }

  /** Reads the record once. A failed read is raised, and the next call tries again. */
  load(): Promise<void> {
    this.loading ??= this.read().catch((error: unknown) => {
      this.loading = undefined;
      throw error;
    });
    return this.loading;
  }

  private async read(): Promise<void> {
    this.operations = parseOperations(await deviceStore.get(this.storageKey)).map(settled);
    changed.emit();
  }

  /** Takes a write in once the device holds it, and raises if it can't. */
  add(operation: OutboxOperation): Promise<void> {
    return this.inTurn(async () => {
      await this.load();
      await this.store([...this.operations, operation]);
      this.operations = [...this.operations, operation];
      lastQueued = { label: operation.label, at: Date.now() };
      changed.emit();
    });
  }

  update(id: string, change: Partial<OutboxOperation>): void {
    this.operations = this.operations.map((operation) =>
      operation.id === id ? { ...operation, ...change } : operation,
    );
    changed.emit();
  }

  remove(id: string): void {
    this.operations = this.operations.filter((operation) => operation.id !== id);
    changed.emit();
  }

  /** Stores progress. If that fails, the record still holds the write, and its key keeps it single. */
  async storeProgress(): Promise<void> {
    await this.inTurn(async () => {
      // A record that was never read must not be overwritten.
      await this.load();
      await this.store(this.operations);
    }).catch(() => {});
  }

  private async store(operations: readonly OutboxOperation[]): Promise<void> {
    const write = () => deviceStore.set({ [this.storageKey]: JSON.stringify(operations.map(settled)) });
    // The answers kept for reading offline can be fetched again; these writes can't.
    await write().catch(() => purgeOfflineCache().then(write));
  }
}

/** A write that was under way when the app stopped waits again. */
const settled = (operation: OutboxOperation): OutboxOperation =>
  operation.status === 'sending' ? { ...operation, status: 'pending' } : operation;

function parseOperations(text: string | null): OutboxOperation[] {
  try {
    const value: unknown = JSON.parse(text ?? '[]');
    return Array.isArray(value) ? value : [];
  } catch {
    return [];
  }
}

const queues = new Map<string, ScopeQueue>();
let current: ScopeQueue | null = null;

function queueOf(scope: string): ScopeQueue {
  const queue = queues.get(scope) ?? new ScopeQueue(scope);
  queues.set(scope, queue);
  return queue;
}

/** The user's name at the beginning of a scope. */
const userOf = (queue: ScopeQueue | null) => queue?.scope.split(':')[0];

/** What the signed-in user has waiting: in the selected company, and then in the others. */
async function queuesOfUser(selected: ScopeQueue): Promise<ScopeQueue[]> {
  const prefix = `${storagePrefix}${userOf(selected)}:`;
  const keys = await deviceStore.keys().catch(() => []);
  const all = keys.filter((key) => key.startsWith(prefix)).map((key) => key.slice(storagePrefix.length));
  return [selected, ...all.filter((scope) => scope !== selected.scope).map(queueOf)];
}

const nothing: readonly OutboxOperation[] = [];

export const getOutbox = () => current?.operations ?? nothing;
export const useOutbox = () => useSyncExternalStore(changed.subscribe, getOutbox, getOutbox);
export const subscribeOutbox = changed.subscribe;

/** Whether a write was refused, and the user doesn't know of it yet. */
export const isUnseenRefusal = ({ status, refusalSeen }: OutboxOperation) =>
  status === 'failed' && !refusalSeen;

export const getLastQueued = () => lastQueued;

/** Switches to the writes of one user in one company, and sends what waits there. */
export async function setOutboxScope(scope: string | null): Promise<void> {
  if (scope === (current?.scope ?? null)) return;
  current = scope === null ? null : queueOf(scope);
  changed.emit();
  if (!current) return;
  await current.load();
  if (current?.scope === scope && getConnectivity().online) flushOutbox();
}

function send<T>(
  queue: ScopeQueue | null,
  { id, method, path, body, changes }: OutboxOperation,
  asked: Pick<RequestOptions, 'maxRetries' | 'about'>,
): Promise<T> {
  const [, organizationId, companyId] = queue?.scope.split(':') ?? [];
  const tenant = queue ? { organizationId, companyId } : undefined;
  const options: RequestOptions = { ...asked, headers: { 'Idempotency-Key': id }, tenant, changes };
  if (method === 'PUT') return apiClient.put<T>(path, body, options);
  if (method === 'PATCH') return apiClient.patch<T>(path, body, options);
  return apiClient.post<T>(path, body, options);
}

/** Refuses a body as the service would, while the user can still correct it. */
function check({ schema, body }: OutboxRequest): void {
  const { fieldErrors } = checkRequest(schema, body);
  if (!fieldErrors) return;
  const message = fieldErrors[0]?.message ?? 'Bilgileri kontrol edin.';
  throw new ApiRequestError(message, 422, 'VALIDATION_FAILED', undefined, fieldErrors);
}

/**
 * Sends a write, or keeps it on the device until the service can be reached. It belongs to
 * the company that is selected now, whatever the user switches to before it has left.
 */
export function sendOrQueue<T>(request: OutboxRequest): Promise<SendOrQueueResult<T>> {
  const queue = current;
  const { method, path, body } = request;
  return runUnderKey([queue?.scope, method, path, body], newId, (id) =>
    deliver<T>(queue, newOperation(id, request), request),
  );
}

async function deliver<T>(
  queue: ScopeQueue | null,
  operation: OutboxOperation,
  request: OutboxRequest,
): Promise<SendOrQueueResult<T>> {
  const isBehind = queue?.operations.some(
    ({ status, path }) => status !== 'failed' && path === request.after,
  );
  if (getConnectivity().online && !isBehind) {
    try {
      // On a weak connection nobody waits for further attempts: the device keeps the write for them.
      const data = await send<T>(queue, operation, { maxRetries: 0, about: request.about });
      return { queued: false, data };
    } catch (error) {
      if (!isUnreachableError(error) && !isServerError(error)) throw error;
    }
  }
  if (!queue) throw new Error('Çevrimdışı kayıt için oturum ve şirket gerekli.');
  check(request);
  await queue.add(operation);
  if (flushesByItself && getConnectivity().online) flushOutbox();
  return { queued: true, id: operation.id };
}

const textOf = (error: unknown, fallback: string) =>
  error instanceof ApiRequestError ? error.message : fallback;

/**
 * The service may still be working on an earlier send of the same write, and answers with a conflict until it
 * is done. A write that meets one more often than this is refused, and holds up nothing behind it.
 */
const maxConflicts = 3;
const conflictPauseMs = 10_000;

type Pass = { sent: number; failed: number; isOutage: boolean };

/** Sends the waiting writes of one scope, oldest first, until one of them has to wait. */
async function flushOnce(queue: ScopeQueue, includeFailed: boolean): Promise<Pass> {
  const result = { sent: 0, failed: 0, isOutage: false };
  for (const { id } of queue.operations) {
    // The user may have deleted it, signed out or lost the connection meanwhile.
    const operation = queue.operations.find((waiting) => waiting.id === id);
    if (!operation || (operation.status === 'failed' && !includeFailed)) continue;
    if (userOf(current) !== userOf(queue) || !getConnectivity().online) break;

    queue.update(id, { status: 'sending', attempts: operation.attempts + 1, lastTriedAt: Date.now() });
    try {
      // The user has decided long ago, on what there was then.
      await send(queue, operation, { about: null }).catch((error: unknown) => {
        // Whoever has to approve it has it now.
        if (!isHeldForApproval(error)) throw error;
      });
      queue.remove(id);
      result.sent += 1;
    } catch (error) {
      const inConflict = isConflict(error);
      const conflicts = (operation.conflicts ?? 0) + Number(inConflict);
      if (isRetryable(error) && !(inConflict && conflicts >= maxConflicts)) {
        const text = textOf(error, 'Bağlantı yok; tekrar denenecek.');
        queue.update(id, { status: 'pending', error: text, conflicts });
        result.isOutage = isUnreachableError(error) || isServerError(error);
        if (inConflict && flushesByItself) setTimeout(flushOutbox, conflictPauseMs);
        await queue.storeProgress();
        break;
      }
      const text = textOf(error, 'Gönderilemedi.');
      queue.update(id, { status: 'failed', error: text, conflicts, refusalSeen: false });
      result.failed += 1;
    }
    await queue.storeProgress();
  }
  return result;
}

let flush: Promise<FlushResult> | undefined;
let nextPass: { includeFailed: boolean } | undefined;

async function flushWhileAsked(): Promise<FlushResult> {
  const total = { sent: 0, failed: 0 };
  try {
    while (nextPass) {
      const { includeFailed } = nextPass;
      nextPass = undefined;
      if (!current) continue;
      for (const queue of await queuesOfUser(current)) {
        await queue.load().catch(() => {});
        const { sent, failed, isOutage } = await flushOnce(queue, includeFailed && queue === current);
        total.sent += sent;
        total.failed += failed;
        if (isOutage) break;
      }
    }
    return { ...total, remaining: getOutbox().length };
  } finally {
    flush = undefined;
  }
}

/** Sends what waits. Asked for while a flush runs, it adds another pass to that one. */
export function flushOutbox({ includeFailed = false } = {}): Promise<FlushResult> {
  nextPass = { includeFailed: includeFailed || (nextPass?.includeFailed ?? false) };
  flush ??= Promise.resolve().then(() => holdReaders(flushWhileAsked));
  return flush;
}

export function retryOutboxOperation(id: string): Promise<FlushResult> {
  const operation = getOutbox().find((waiting) => waiting.id === id);
  if (operation?.status === 'failed') current?.update(id, { status: 'pending', error: null });
  return flushOutbox();
}

export async function removeOutboxOperation(id: string): Promise<void> {
  current?.remove(id);
  await current?.storeProgress();
}

/** Notes that the user has been shown which writes were refused. */
export async function markRefusalsSeen(): Promise<void> {
  const unseen = getOutbox().filter(isUnseenRefusal);
  for (const { id } of unseen) current?.update(id, { refusalSeen: true });
  if (unseen.length > 0) await current?.storeProgress();
}

let flushesByItself = false;

const hasWaiting = () =>
  [...queues.values()].some(
    (queue) =>
      userOf(queue) === userOf(current) && queue.operations.some(({ status }) => status === 'pending'),
  );

/** Sends what waits whenever the connection or the user comes back, and when another write got through. */
export function startOutboxAutoFlush(): void {
  if (flushesByItself) return;
  flushesByItself = true;
  onResume(() => void flushOutbox());
  onWritten(() => {
    if (!flush && hasWaiting()) flushOutbox();
  });
}
