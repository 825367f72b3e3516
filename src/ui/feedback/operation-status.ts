import { createEmitter } from '@/lib';

export type OperationStatus = { active: boolean; label: string };

const defaultLabel = 'İşleminiz sürüyor';

let running = 0;
let status: OperationStatus = { active: false, label: defaultLabel };
const changed = createEmitter();

function update(count: number, label: string): void {
  running = count;
  const active = count > 0;
  // Readers compare by identity, so the record changes only when what it says does.
  if (active !== status.active || label !== status.label) status = { active, label };
  changed.emit();
}

/** What the app is busy with at the moment, for the banner above all screens. */
export const getOperationStatus = (): OperationStatus => status;
export const subscribeOperationStatus = changed.subscribe;

/** Counts one more running operation until the returned function is called. */
export function beginOperation(label = defaultLabel): () => void {
  update(running + 1, label);
  let ended = false;
  return () => {
    if (ended) return;
    ended = true;
    update(Math.max(0, running - 1), status.label);
  };
}

export const resetOperationStatus = () => update(0, defaultLabel);
