/**
 * Writes that survive a lost connection and an app that Android ends. What becomes of one:
 *
 * - `sendOrQueue` stores it on the device and makes one attempt, for which its form waits. Success and refusal take
 *   it off the device again; without an answer it waits there.
 * - A flush sends what waits, the oldest first, under the same key. It begins whenever the connection or the user
 *   comes back, and when another write got through.
 * - What has to wait longer holds up the others once. From then on they go past it, but for what must come `after` it.
 * - A write is refused when the service says so, when it breaks down over this one alone, or when it is in conflict
 *   for longer than any earlier attempt may take. The user is told on every screen until they have seen it.
 */
import { useSyncExternalStore } from 'react';
import type { z } from 'zod';
import { checkRequest } from '@/domain/core/common/check-request';
import { createEmitter } from '@/lib';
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
import { endKey, runUnderKey, type SentWrite } from '../http/open-writes';
import { checkGrounds } from '../queries/decisions';
import type { QueryFamily } from '../queries/families';
import { holdReaders } from '../queries/query-cache';
import { currentSession } from '../session/session';
import { getConnectivity, onResume } from './connectivity';
import { atNextStart, type OutboxOperation, scopesOnDevice, WaitingWrites } from './waiting-writes';

export type { OutboxOperation };

export type OutboxRequest = {
  /** One line that names the write for the user. */
  label: string;
  method?: OutboxOperation['method'];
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

export type SendOrQueueResult<T> = { queued: false; data: T } | { queued: true; id: string };
export type FlushResult = { sent: number; failed: number; remaining: number };
export type LastQueued = { label: string; companyId: string; at: number };

const random = () => Math.random().toString(36).slice(2, 10).padEnd(8, '0');

const newId = () => `op-${Date.now().toString(36)}-${random()}${random()}`;

const changed = createEmitter();
const queues = new Map<string, WaitingWrites>();
/** The signed-in user's name, and what waits in the selected company. */
let userId: string | null = null;
let current: WaitingWrites | null = null;

const nothing: readonly OutboxOperation[] = [];
let everywhere = nothing;
let recovered = nothing;
let lastQueued: LastQueued | null = null;

function noteChange(): void {
  everywhere = ownQueues().flatMap(({ waiting }) => waiting);
  changed.emit();
}

function queueOf(scope: string): WaitingWrites {
  const queue = queues.get(scope) ?? new WaitingWrites(scope, noteChange);
  queues.set(scope, queue);
  return queue;
}

/** Those of the signed-in user, that of the selected company first. */
const ownQueues = () =>
  [...queues.values()]
    .filter((queue) => queue.userId === userId)
    .sort((a, b) => Number(b === current) - Number(a === current));

async function loadOwnQueues(): Promise<WaitingWrites[]> {
  if (userId !== null) for (const scope of await scopesOnDevice(userId)) queueOf(scope);
  const own = ownQueues();
  await Promise.all(own.map((queue) => queue.load().catch(() => {})));
  return own;
}

export const subscribeOutbox = changed.subscribe;

/** What waits in the selected company. */
export const getOutbox = () => current?.waiting ?? nothing;
export const useOutbox = () => useSyncExternalStore(changed.subscribe, getOutbox, getOutbox);

/** What the user has waiting in all companies. */
export const getWholeOutbox = () => everywhere;
export const useWholeOutbox = () => useSyncExternalStore(changed.subscribe, getWholeOutbox, getWholeOutbox);

/** What the app was ended over, and has arrived since: nobody has told the user yet. */
export const getRecoveredWrites = () => recovered;
export const useRecoveredWrites = () =>
  useSyncExternalStore(changed.subscribe, getRecoveredWrites, getRecoveredWrites);

export function markRecoveredSeen(): void {
  recovered = nothing;
  changed.emit();
}

/** Whether a write was refused, and the user doesn't know of it yet. */
export const isUnseenRefusal = ({ status, refusalSeen }: OutboxOperation) =>
  status === 'failed' && !refusalSeen;

export const getLastQueued = () => lastQueued;

/**
 * Switches to the writes of one user in one company, and sends what waits there and in the user's other companies.
 * Without a scope, the user has yet to choose a company.
 */
export async function setOutboxScope(
  scope: string | null,
  user = scope?.split(':')[0] ?? null,
): Promise<void> {
  if (scope === (current?.scope ?? null) && user === userId) return;
  if (user !== userId) recovered = nothing;
  userId = user;
  current = scope === null ? null : queueOf(scope);
  noteChange();
  await current?.load();
  await loadOwnQueues();
  if (user !== null && user === userId && getConnectivity().online) flushOutbox();
}

function send<T>(
  queue: WaitingWrites | null,
  { id, method, path, body, changes }: OutboxOperation,
  asked: Pick<RequestOptions, 'maxRetries' | 'about' | 'session'>,
): Promise<T> {
  const options: RequestOptions = {
    ...asked,
    headers: { 'Idempotency-Key': id },
    tenant: queue?.tenant,
    changes,
  };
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
  const session = currentSession();
  const { method = 'POST', path, body } = request;
  return runUnderKey([queue?.scope, method, path, body], newId, (id) => {
    check(request);
    return deliver<T>(queue, newWrite(queue, id, request), { about: request.about, session });
  });
}

type NewWrite = Omit<OutboxRequest, 'schema'> & Pick<OutboxOperation, 'mayUndo' | 'grounds'>;

function newWrite(
  queue: WaitingWrites | null,
  id: string,
  { label, method = 'POST', path, body, after, changes, mayUndo, grounds }: NewWrite,
): OutboxOperation {
  const companyId = queue?.tenant.companyId ?? '';
  const write = {
    id,
    companyId,
    label,
    method,
    path,
    body,
    after,
    changes,
    mayUndo,
    grounds,
    createdAt: Date.now(),
  };
  return { ...write, attempts: 0, status: 'pending', error: null, lastTriedAt: null };
}

/**
 * Keeps a write on the device that a form sends by itself: if the app ends over it, the next start finishes it, or
 * asks the user where that could undo what others have done.
 * Gives what ends that, with the form's answer or without one: then the write waits here like any other.
 */
export async function holdForForm(label: string, write: SentWrite): Promise<(isAnswered: boolean) => void> {
  const queue = write.owner ? queueOf(write.owner) : null;
  const held = { ...newWrite(queue, write.key, { label, ...write }), isWithForm: true };
  await queue?.put(held).catch(() => {});
  return (isAnswered) => {
    if (isAnswered) void takeOff(queue, held);
    else queue?.put(atNextStart(held)).catch(() => {});
  };
}

async function deliver<T>(
  queue: WaitingWrites | null,
  write: OutboxOperation,
  pressed: Pick<RequestOptions, 'about' | 'session'>,
): Promise<SendOrQueueResult<T>> {
  await queue?.load().catch(() => {});
  // Entered again after the app was ended over it, it may be on its way already.
  const isWaiting = queue?.waiting.some(({ id, status }) => id === write.id && status !== 'failed');
  let lost: unknown;
  if (getConnectivity().online && !isWaiting && !queue?.isBehind(write)) {
    // A full device stops nobody: then the answer alone counts.
    await queue?.put({ ...write, isWithForm: true }).catch(() => {});
    try {
      // On a weak connection nobody waits for further attempts: the device keeps the write for them.
      const data = await send<T>(queue, write, { ...pressed, maxRetries: 0 });
      // Before the device lets go of the write: if the app ended in between, the next one like it would get this key.
      await endKey(write.id);
      await takeOff(queue, write);
      return { queued: false, data };
    } catch (error) {
      if (!isUndecided(error)) {
        await takeOff(queue, write);
        throw error;
      }
      lost = error;
    }
  }
  if (!queue) throw new Error('Çevrimdışı kayıt için oturum ve şirket gerekli.');
  await queue.put(write).catch((full: unknown) => {
    throw lost ?? full;
  });
  // Whoever has signed in since has nothing to do with it.
  if (queue.userId === userId) {
    const { label, companyId } = write;
    lastQueued = { label, companyId, at: Date.now() };
    changed.emit();
  }
  flushByItself();
  return { queued: true, id: write.id };
}

/** Whether the service said neither yes nor no. With a session that has ended, the form is gone as well. */
const isUndecided = (error: unknown) =>
  isUnreachableError(error) ||
  isServerError(error) ||
  (error instanceof ApiRequestError && error.statusCode === 401);

/** The form has its answer. What the user has entered behind it meanwhile may go. */
async function takeOff(queue: WaitingWrites | null, { id, path }: OutboxOperation): Promise<void> {
  queue?.remove(id);
  await queue?.storeProgress(id);
  if (queue?.waiting.some(({ after }) => after === path)) flushByItself();
}

/** For so long the service may still be working on an earlier attempt, and answer with a conflict. */
const longestConflictMs = 5 * 60_000;
const conflictPauseMs = 10_000;

/** So often the service may break down over one write while it takes others. */
const mostBreakdowns = 3;
const BROKEN =
  'Sunucu bu kaydı işleyemedi. Tekrar deneyin; yeniden girecekseniz önce kaydedilip kaydedilmediğine bakın.';

/** When the service last took a write. */
let writtenAt = 0;
onWritten(() => {
  writtenAt = Date.now();
});

/** What a write becomes after a failed attempt: it waits for the next one, or it is refused. */
function afterFailure(write: OutboxOperation, error: unknown): Partial<OutboxOperation> {
  const text = error instanceof ApiRequestError ? error.message : null;
  const refused = (reason: string) => ({ status: 'failed', error: reason, refusalSeen: false }) as const;
  if (!isRetryable(error)) return refused(text ?? 'Gönderilemedi.');

  const conflictSince = isConflict(error) ? (write.conflictSince ?? Date.now()) : undefined;
  if (conflictSince !== undefined && Date.now() - conflictSince > longestConflictMs)
    return refused(text ?? 'Gönderilemedi.');

  let { breakdowns = 0 } = write;
  const tookOthers = breakdowns > 0 || writtenAt >= (write.lastTriedAt ?? write.createdAt);
  if (isServerError(error) && tookOthers) {
    breakdowns += 1;
    if (breakdowns >= mostBreakdowns) return { ...refused(BROKEN), breakdowns };
  }

  return { status: 'pending', error: text ?? 'Bağlantı yok; tekrar denenecek.', conflictSince, breakdowns };
}

/** What a flush was asked for: also for what was refused, or for one write ahead of the others. */
type Wish = { includeFailed?: boolean; first?: string };
type Pass = { sent: number; failed: number; isOutage: boolean };

/** The oldest first, but for the one that the user wants sent, and what has to arrive before it. */
function inOrder(writes: readonly OutboxOperation[], first?: string): readonly OutboxOperation[] {
  const wanted = writes.find(({ id }) => id === first);
  if (!wanted) return writes;
  const isAhead = ({ id, path }: OutboxOperation) => id === first || path === wanted.after;
  return [...writes.filter(isAhead), ...writes.filter((write) => !isAhead(write))];
}

/** Sends the waiting writes of one scope, until one of them has to wait. */
async function flushOnce(queue: WaitingWrites, { includeFailed, first }: Wish): Promise<Pass> {
  const result = { sent: 0, failed: 0, isOutage: false };
  for (const { id } of inOrder(queue.waiting, first)) {
    // The user may have deleted it, signed out or lost the connection meanwhile.
    const write = queue.waiting.find((waiting) => waiting.id === id);
    if (!write || (write.status === 'failed' && !includeFailed) || queue.isBehind(write)) continue;
    if (queue.userId !== userId || !getConnectivity().online) break;

    queue.update(id, { status: 'sending', attempts: write.attempts + 1, lastTriedAt: Date.now() });
    const session = currentSession();
    let holdsUp = false;
    try {
      await checkGrounds(write.grounds ?? [], (path) =>
        apiClient.get(path, { tenant: queue.tenant, session, fresh: true, inPassing: true }),
      );
      // The user has decided long ago, on what there was then.
      await send(queue, write, { about: null, session }).catch((error: unknown) => {
        // Whoever has to approve it has it now.
        if (!isHeldForApproval(error)) throw error;
      });
      await endKey(id);
      if (write.wasInterrupted) recovered = [...recovered, write];
      queue.remove(id);
      result.sent += 1;
    } catch (error) {
      const change = afterFailure(write, error);
      // Whoever sends it after all has been told.
      if (change.status === 'failed') change.grounds = undefined;
      queue.update(id, change);
      if (change.status === 'failed') result.failed += 1;
      else {
        if (isConflict(error)) flushLater();
        result.isOutage = !isConflict(error) && !isServerError(error);
        holdsUp = result.isOutage || write.attempts === 0;
      }
    }
    await queue.storeProgress(id);
    if (holdsUp) break;
  }
  return result;
}

let flush: Promise<FlushResult> | undefined;
let nextPass: Wish | undefined;

async function flushWhileAsked(): Promise<FlushResult> {
  const total = { sent: 0, failed: 0 };
  try {
    while (nextPass) {
      const wish = nextPass;
      nextPass = undefined;
      for (const queue of await loadOwnQueues()) {
        const { sent, failed, isOutage } = await flushOnce(queue, wish);
        total.sent += sent;
        total.failed += failed;
        if (isOutage) break;
      }
    }
    return { ...total, remaining: everywhere.length };
  } finally {
    flush = undefined;
  }
}

/** Sends what waits. Asked for while a flush runs, it adds another pass to that one. */
export function flushOutbox(wish: Wish = {}): Promise<FlushResult> {
  nextPass = { ...nextPass, ...wish };
  flush ??= Promise.resolve().then(() => holdReaders(flushWhileAsked));
  return flush;
}

const queueWith = (id: string) =>
  [...queues.values()].find(({ waiting }) => waiting.some((write) => write.id === id));

/** Sends one write ahead of the others. */
export function retryOutboxOperation(id: string): Promise<FlushResult> {
  if (everywhere.some((write) => write.id === id && write.status === 'failed'))
    queueWith(id)?.update(id, { status: 'pending', error: null });
  return flushOutbox({ first: id });
}

export async function removeOutboxOperation(id: string): Promise<void> {
  const queue = queueWith(id);
  queue?.remove(id);
  await queue?.storeProgress(id);
}

/** Notes that the user has been shown which writes were refused. */
export async function markRefusalsSeen(): Promise<void> {
  for (const queue of ownQueues()) {
    for (const { id } of queue.waiting.filter(isUnseenRefusal)) {
      queue.update(id, { refusalSeen: true });
      await queue.storeProgress(id);
    }
  }
}

let flushesByItself = false;
let later: ReturnType<typeof setTimeout> | undefined;

function flushByItself(): void {
  if (flushesByItself && getConnectivity().online) flushOutbox();
}

function flushLater(): void {
  clearTimeout(later);
  later = setTimeout(flushByItself, conflictPauseMs);
}

/** Sends what waits whenever the connection or the user comes back, and when another write got through. */
export function startOutboxAutoFlush(): void {
  if (flushesByItself) return;
  flushesByItself = true;
  onResume(flushByItself);
  onWritten(() => {
    if (!flush && everywhere.some(({ status }) => status === 'pending')) flushOutbox();
  });
}
