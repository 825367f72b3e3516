import { createMutex } from '@/lib';
import { describeError } from '../http/describe-error';
import { isRetryable } from '../http/errors';
import { currentSession } from '../session/session';
import { deviceStore } from './device-store';

/** A scan of a vehicle's stock that couldn't reach the service when it was made. */
export type DraftScanEvent = {
  /** Lets the service apply the scan once, however often it is sent. */
  clientOperationId: string;
  code: string;
  quantityDelta: string;
  synced: boolean;
  /** Why the service will never take it. */
  refusal?: string;
  createdAt: number;
};

export type VehicleStockDraft = {
  companyId: string;
  userId: string;
  sessionId: string;
  queue: DraftScanEvent[];
};

type NewEvent = Pick<DraftScanEvent, 'clientOperationId' | 'code' | 'quantityDelta'> &
  Partial<DraftScanEvent>;

/** Whether the scan is still to be sent. */
export const isWaiting = ({ synced, refusal }: DraftScanEvent) => !synced && refusal === undefined;

const prefix = 'kl-vehicle-stock-draft:';
const keyOf = (companyId: string, userId: string, sessionId: string) =>
  `${prefix}${companyId}::${userId}::${sessionId}`;

// A scan made while a replay marks others must not be lost, so changes run one after another.
const runExclusive = createMutex();

function parseQueue(text: string | null): DraftScanEvent[] {
  try {
    const draft: { queue?: unknown } | null = JSON.parse(text ?? 'null');
    return Array.isArray(draft?.queue) ? draft.queue : [];
  } catch {
    return [];
  }
}

export async function loadDraft(
  companyId: string,
  userId: string,
  sessionId: string,
): Promise<VehicleStockDraft> {
  const queue = parseQueue(await deviceStore.get(keyOf(companyId, userId, sessionId)));
  return { companyId, userId, sessionId, queue };
}

const store = (draft: VehicleStockDraft) =>
  deviceStore.set({ [keyOf(draft.companyId, draft.userId, draft.sessionId)]: JSON.stringify(draft) });

export const saveDraft = (draft: VehicleStockDraft) => runExclusive(() => store(draft));

const changeQueue = (
  companyId: string,
  userId: string,
  sessionId: string,
  change: (queue: readonly DraftScanEvent[]) => DraftScanEvent[],
) =>
  runExclusive(async () => {
    const draft = await loadDraft(companyId, userId, sessionId);
    const changed = { ...draft, queue: change(draft.queue) };
    await store(changed);
    return changed;
  });

/** Adds a scan; those that the service has make room for it. */
export const enqueueDraftEvent = (companyId: string, userId: string, sessionId: string, event: NewEvent) =>
  changeQueue(companyId, userId, sessionId, (queue) => [
    ...queue.filter(({ synced }) => !synced),
    { synced: false, createdAt: Date.now(), ...event },
  ]);

const settleEvent =
  (operationId: string, outcome: Partial<DraftScanEvent>) => (queue: readonly DraftScanEvent[]) =>
    queue.map((event) => (event.clientOperationId === operationId ? { ...event, ...outcome } : event));

export const markDraftEventSynced = (
  companyId: string,
  userId: string,
  sessionId: string,
  operationId: string,
) => changeQueue(companyId, userId, sessionId, settleEvent(operationId, { synced: true }));

/** Lets go of scans that the service won't take, once the user knows of them. */
export const dropDraftEvents = (
  companyId: string,
  userId: string,
  sessionId: string,
  dropped: readonly DraftScanEvent[],
) =>
  changeQueue(companyId, userId, sessionId, (queue) =>
    queue.filter((event) => dropped.every((one) => one.clientOperationId !== event.clientOperationId)),
  );

/** Keeps the drafts with scans that the service doesn't have yet. */
export const clearSentVehicleStockDrafts = () =>
  runExclusive(async () => {
    const sent: string[] = [];
    for (const key of await deviceStore.keys()) {
      if (!key.startsWith(prefix)) continue;
      if (parseQueue(await deviceStore.get(key)).every((event) => event.synced)) sent.push(key);
    }
    await deviceStore.remove(sent);
  });

/** How many scans were sent, and why the others still wait. */
type ReplayResult = { synced: number; error?: unknown };

async function replay(
  companyId: string,
  userId: string,
  sessionId: string,
  syncOne: (event: DraftScanEvent) => Promise<unknown>,
): Promise<ReplayResult> {
  const session = currentSession();
  let synced = 0;
  try {
    // In turn, so that a scan made right before is among them.
    const { queue } = await runExclusive(() => loadDraft(companyId, userId, sessionId));
    for (const event of queue.filter(isWaiting)) {
      // These are the scans of the user who has left.
      if (currentSession() !== session) break;
      const refusal = await syncOne(event).then(
        () => undefined,
        (error: unknown) => {
          if (isRetryable(error)) throw error;
          return describeError(error, 'Okuma gönderilemedi.');
        },
      );
      const { clientOperationId } = event;
      if (refusal === undefined) {
        synced += 1;
        await markDraftEventSynced(companyId, userId, sessionId, clientOperationId);
      } else {
        await changeQueue(companyId, userId, sessionId, settleEvent(clientOperationId, { refusal }));
      }
    }
    return { synced };
  } catch (error) {
    return { synced, error };
  }
}

type Replay = { result: Promise<ReplayResult>; next?: Promise<ReplayResult> };

const replays = new Map<string, Replay>();

/**
 * Sends the waiting scans of one count, oldest first, and never fails. A refused one holds up no other.
 * One replay runs at a time; whoever asks meanwhile gets the next one, which knows of all scans by then.
 */
export function syncPendingDraftEvents(...args: Parameters<typeof replay>): Promise<ReplayResult> {
  const key = keyOf(args[0], args[1], args[2]);
  const running = replays.get(key);
  if (running) {
    running.next ??= running.result.then(() => syncPendingDraftEvents(...args));
    return running.next;
  }
  const result = replay(...args).finally(() => replays.delete(key));
  replays.set(key, { result });
  return result;
}
