import { createMutex } from '@/lib';
import type { Grounds } from '../queries/decisions';
import type { QueryFamily } from '../queries/families';
import { deviceStore } from './device-store';
import { purgeOfflineCache } from './offline-cache';

export type OutboxOperation = {
  /** Also the idempotency key of every send, so that a lost answer never books twice. */
  id: string;
  /** The company that it was made in. */
  companyId: string;
  label: string;
  method: 'POST' | 'PUT' | 'PATCH';
  path: string;
  body?: unknown;
  /** The path of a write that has to arrive first. */
  after?: string;
  changes: readonly QueryFamily[];
  createdAt: number;
  /** Sends made by flushes. */
  attempts: number;
  status: 'pending' | 'sending' | 'failed';
  error: string | null;
  lastTriedAt: number | null;
  /** Since when each answer has been a conflict. */
  conflictSince?: number;
  /** How often the service broke down over it while it took other writes. */
  breakdowns?: number;
  /** Sent later, it would undo what others have done since: then the user decides on it. */
  mayUndo?: boolean;
  /** What the user decided on, where that has to be so still. */
  grounds?: Grounds;
  /** A form still waits for its first answer. */
  isWithForm?: boolean;
  /** The app was ended while a form waited for its first answer. */
  wasInterrupted?: boolean;
  /** The user has been shown that it was refused. */
  refusalSeen?: boolean;
};

const storagePrefix = 'kl-outbox:';

/** The writes of one user in one company that the service doesn't have yet, and their record on the device. */
export class WaitingWrites {
  private all: readonly OutboxOperation[] = [];
  /** Those that no form waits for, the oldest first. */
  waiting: readonly OutboxOperation[] = [];
  readonly userId: string;
  readonly tenant: { organizationId?: string; companyId: string };
  private loading?: Promise<void>;
  private readonly inTurn = createMutex();
  private readonly storageKey: string;

  constructor(
    readonly scope: string,
    private readonly onChange: () => void,
  ) {
    const [userId = '', organizationId, companyId = ''] = scope.split(':');
    this.userId = userId;
    this.tenant = { organizationId, companyId };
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
    const { companyId } = this.tenant;
    const kept = parseOperations(await deviceStore.get(this.storageKey));
    this.change(kept.map((operation) => ({ ...atNextStart(operation), companyId })));
  }

  private change(operations: readonly OutboxOperation[]): void {
    this.all = operations;
    this.waiting = operations.filter(({ isWithForm }) => !isWithForm);
    this.onChange();
  }

  /** Takes a write in once the device holds it, or another state of it, and raises if it can't. */
  put(operation: OutboxOperation): Promise<void> {
    const isSame = ({ id }: OutboxOperation) => id === operation.id;
    const withIt = (writes: readonly OutboxOperation[]) =>
      writes.some(isSame)
        ? writes.map((other) => (isSame(other) ? operation : other))
        : [...writes, operation];
    return this.inTurn(async () => {
      await this.load();
      const isHeld = this.all.some(isSame);
      await this.store(withIt).catch((error: unknown) => {
        if (!isHeld) throw error;
      });
      this.change(withIt(this.all));
    });
  }

  update(id: string, change: Partial<OutboxOperation>): void {
    this.change(this.all.map((operation) => (operation.id === id ? { ...operation, ...change } : operation)));
  }

  remove(id: string): void {
    this.change(this.all.filter((operation) => operation.id !== id));
  }

  /** Whether another write has to arrive first, and still may. */
  isBehind({ id: own, after }: OutboxOperation): boolean {
    return this.all.some(({ id, path, status }) => id !== own && path === after && status !== 'failed');
  }

  /** Stores what has become of a write. If that fails, the record still holds it, and its key keeps it single. */
  async storeProgress(id: string): Promise<void> {
    await this.inTurn(async () => {
      await this.load();
      const state = this.all.find((operation) => operation.id === id) ?? [];
      await this.store((writes) => writes.flatMap((other) => (other.id === id ? state : other)));
    }).catch(() => {});
  }

  /** Another tab of the browser keeps its writes in the same record. */
  private async store(
    change: (writes: readonly OutboxOperation[]) => readonly OutboxOperation[],
  ): Promise<void> {
    const write = () =>
      deviceStore.change(this.storageKey, (record) =>
        JSON.stringify(change(parseOperations(record)).map(atNextStart)),
      );
    // The answers kept for reading offline can be fetched again; these writes can't.
    await write().catch(() => purgeOfflineCache().then(write));
  }
}

const INTERRUPTED =
  'Uygulama kapanınca yanıtı alınamadı; kaydedilmiş olabilir. Kaydı kontrol edin, eksikse tekrar deneyin.';

/** What is under way when the app stops waits again. */
export function atNextStart({ isWithForm, ...operation }: OutboxOperation): OutboxOperation {
  if (isWithForm && operation.mayUndo) return { ...operation, status: 'failed', error: INTERRUPTED };
  const status = operation.status === 'sending' ? 'pending' : operation.status;
  return { ...operation, status, wasInterrupted: isWithForm || operation.wasInterrupted };
}

function parseOperations(text: string | null): OutboxOperation[] {
  try {
    const value: unknown = JSON.parse(text ?? '[]');
    return Array.isArray(value) ? value : [];
  } catch {
    return [];
  }
}

/** In which companies a user has left writes on the device. */
export async function scopesOnDevice(userId: string): Promise<string[]> {
  const keys = await deviceStore.keys().catch(() => []);
  return keys
    .filter((key) => key.startsWith(`${storagePrefix}${userId}:`))
    .map((key) => key.slice(storagePrefix.length));
}
