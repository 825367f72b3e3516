import { isRefusal } from './errors';

type OpenWrite = { key: string; triedAt: number; running?: Promise<unknown> };

/** After this time the same entry is meant as another one, such as the next sale of the same bread. */
const rememberedMs = 10 * 60_000;

const open = new Map<string, OpenWrite>();
let waitingForms = 0;

/** Forgets no write until the returned function is called, for a form that will send its own again. */
export function keepOpenWrites(): () => void {
  waitingForms += 1;
  return () => {
    waitingForms -= 1;
  };
}

/**
 * Runs a write under the key by which the service does it only once. The same write keeps its key
 * until it is settled, whichever form or button sends it again: by a success or by a refusal.
 * Whoever sends it while it is under way gets its answer, as one alone might be lost.
 */
export function runUnderKey<T>(
  write: readonly unknown[],
  createKey: () => string,
  run: (key: string) => Promise<T>,
): Promise<T> {
  const now = Date.now();
  if (waitingForms === 0)
    for (const [id, { triedAt, running }] of open)
      if (!running && now - triedAt > rememberedMs) open.delete(id);

  const id = JSON.stringify(write);
  const known = open.get(id);
  if (known?.running) return known.running as Promise<T>;

  const key = known?.key ?? createKey();
  const attempt = async () => {
    try {
      const answer = await run(key);
      open.delete(id);
      return answer;
    } catch (error) {
      if (isRefusal(error)) open.delete(id);
      else open.set(id, { key, triedAt: Date.now() });
      throw error;
    }
  };
  const running = attempt();
  open.set(id, { key, triedAt: now, running });
  return running;
}
