import { createMutex } from '@/lib';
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

export function enqueueDraftEvent(companyId: string, userId: string, sessionId: string, event: NewEvent) {
  return runExclusive(async () => {
    const draft = await loadDraft(companyId, userId, sessionId);
    draft.queue.push({ synced: false, createdAt: Date.now(), ...event });
    await store(draft);
    return draft;
  });
}

export function markDraftEventSynced(
  companyId: string,
  userId: string,
  sessionId: string,
  operationId: string,
) {
  return runExclusive(async () => {
    const draft = await loadDraft(companyId, userId, sessionId);
    for (const event of draft.queue) if (event.clientOperationId === operationId) event.synced = true;
    await store(draft);
  });
}

const removeDrafts = (matches: (key: string) => boolean | Promise<boolean>) =>
  runExclusive(async () => {
    const removed: string[] = [];
    for (const key of await deviceStore.keys()) {
      if (key.startsWith(prefix) && (await matches(key))) removed.push(key);
    }
    await deviceStore.remove(removed);
  });

export const clearAllVehicleStockDrafts = () => removeDrafts(() => true);

/** Keeps the drafts with scans that the service doesn't have yet. */
export const clearSentVehicleStockDrafts = () =>
  removeDrafts(async (key) => parseQueue(await deviceStore.get(key)).every((event) => event.synced));

export const clearCompanyUserDrafts = (companyId: string, userId: string) =>
  removeDrafts((key) => key.startsWith(keyOf(companyId, userId, '')));

const replays = new Map<string, Promise<{ synced: number }>>();

async function replay(
  companyId: string,
  userId: string,
  sessionId: string,
  syncOne: (event: DraftScanEvent) => Promise<unknown>,
): Promise<{ synced: number }> {
  const session = currentSession();
  const draft = await loadDraft(companyId, userId, sessionId).catch(() => null);
  let synced = 0;
  for (const event of draft?.queue ?? []) {
    if (event.synced) continue;
    // These are the scans of the user who has left.
    if (currentSession() !== session) break;
    try {
      await syncOne(event);
      synced += 1;
      await markDraftEventSynced(companyId, userId, sessionId, event.clientOperationId);
    } catch (error) {
      // What wasn't sent stays in the draft. A refused scan doesn't hold up the ones behind it.
      if (isRetryable(error)) break;
    }
  }
  return { synced };
}

/** Sends the waiting scans of one count, oldest first. One replay runs at a time, and it never fails. */
export function syncPendingDraftEvents(...args: Parameters<typeof replay>): Promise<{ synced: number }> {
  const key = keyOf(args[0], args[1], args[2]);
  const running = replays.get(key) ?? replay(...args).finally(() => replays.delete(key));
  replays.set(key, running);
  return running;
}
