import { useEffect, useEffectEvent, useState } from 'react';
import {
  ApiRequestError,
  createIdempotencyKey,
  type DraftScanEvent,
  dropDraftEvents,
  enqueueDraftEvent,
  invalidateQueries,
  inventory,
  isUnreachableError,
  isWaiting,
  loadDraft,
  onResume,
  syncPendingDraftEvents,
  useAuth,
  useIsScreenFocused,
  useTenant,
  type VehicleStockCheck,
} from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { playFeedback } from '@/devices/scan-feedback';
import { isOpen, showCheck } from './check-status';

type Scan = Pick<DraftScanEvent, 'clientOperationId' | 'code'>;

const MOST_UNDOABLE = 12;

/** Scans that are sent for the first time: the service answers others as it did then. */
const untried = new Set<string>();

/**
 * The scans of one check. Each lies on the device before it is sent, under the name by which the service
 * counts it once: neither a lost connection nor the end of the app loses or doubles it.
 */
export function useCheckScans(check: VehicleStockCheck) {
  const { id } = check;
  const companyId = useTenant().selection.companyId ?? '';
  const userId = useAuth().user?.id ?? '';
  const draft = [companyId, userId, id] as const;
  const mayScan = isOpen(check) && companyId !== '' && userId !== '';

  /** What the service hasn't taken, or not yet. */
  const [left, setLeft] = useState<readonly DraftScanEvent[]>([]);
  const [message, setMessage] = useState<ScanMessage | null>(null);
  /** The newest first. */
  const [made, setMade] = useState<readonly Scan[]>([]);

  const send = async ({ clientOperationId, code, quantityDelta }: DraftScanEvent) => {
    const isFirstTime = untried.delete(clientOperationId);
    const answer = await inventory.vehicleStockChecks.scan(id, { clientOperationId, code, quantityDelta });
    if (isFirstTime) showCheck(answer, check);
  };

  const readDraft = async () => {
    const { queue } = await loadDraft(...draft);
    const notTaken = queue.filter(({ synced }) => !synced);
    setLeft(notTaken);
    return notTaken;
  };

  const readAgain = () => invalidateQueries('inv:vehicle-check:');

  /** Sends what waits. */
  const sync = async () => {
    const result = await syncPendingDraftEvents(...draft, send);
    // Somebody may have closed the check.
    if (result.error && !isUnreachableError(result.error)) readAgain();
    return { ...result, left: await readDraft() };
  };

  const replay = async () => {
    if (!mayScan) return void readDraft();
    const { synced } = await sync();
    if (synced === 0) return;
    setMessage({ tone: 'info', text: `${synced} çevrimdışı okuma senkronize edildi.` });
    readAgain();
  };

  const isFocused = useIsScreenFocused();
  const resume = useEffectEvent(replay);
  useEffect(() => {
    if (!isFocused) return;
    resume();
    return onResume(() => resume());
  }, [isFocused]);

  /** Counts a code, and tells whether the service has refused it. */
  const count = async (code: string, quantityDelta: string, success: string): Promise<boolean> => {
    const scan = { clientOperationId: createIdempotencyKey('mob-vsc'), code, quantityDelta };
    setMessage({ tone: 'info', text: `${code} gönderiliyor…` });
    untried.add(scan.clientOperationId);
    try {
      await enqueueDraftEvent(...draft, scan);
    } catch {
      setMessage({ tone: 'error', text: `${code} telefona kaydedilemedi. Yeniden okutun.` });
      playFeedback('error');
      return true;
    }
    if (quantityDelta === '1') setMade((scans) => [scan, ...scans].slice(0, MOST_UNDOABLE));

    const event = (await sync()).left.find(
      ({ clientOperationId }) => clientOperationId === scan.clientOperationId,
    );
    if (event?.refusal) {
      setMessage({ tone: 'error', text: event.refusal });
      playFeedback('error');
    } else if (event) {
      setMessage({ tone: 'info', text: `${code} çevrimdışı kuyruğa alındı.` });
    } else {
      setMessage({ tone: 'success', text: success });
      playFeedback('success');
    }
    return Boolean(event?.refusal);
  };

  const refused = left.filter((event) => !isWaiting(event));
  const undoable = made.filter(
    (scan) => !refused.some(({ clientOperationId }) => clientOperationId === scan.clientOperationId),
  );
  const [last] = undoable;

  return {
    message,
    /** Scans that wait for a connection. */
    waiting: mayScan ? left.filter(isWaiting) : [],
    /** Scans that will never count, as the service has refused them or the check was closed before they came. */
    lost: mayScan ? refused : left,
    dropLost: async () => {
      await dropDraftEvents(
        ...draft,
        left.filter((event) => !mayScan || !isWaiting(event)),
      );
      await readDraft();
    },
    replay,
    scan: (code: string) => {
      if (mayScan) count(code, '1', `${code} okundu.`);
    },
    /** Takes back the last scan, in the order in which they were made, also while it still waits. */
    undo:
      last &&
      (async () => {
        setMade((scans) => scans.filter((scan) => scan !== last));
        const isRefused = await count(last.code, '-1', 'Son okuma geri alındı.');
        if (isRefused) setMade((scans) => [last, ...scans]);
      }),
    /** Goes on once the service has every scan that it takes. */
    settle: async () => {
      setMessage(null);
      const { error } = await sync();
      if (error) throw new ApiRequestError(UNSENT, 0, 'UNSENT_SCANS');
    },
  };
}

const UNSENT = 'Gönderilmeyi bekleyen okumalar var. Bağlantı gelince yeniden deneyin.';
