import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { askForCode, nameOfCode, resolveBarcode } from '@/business/barcode-resolution';
import { isOtherUnit, pickOf, refusalText } from '@/business/use-barcode-lookup';
import {
  ApiRequestError,
  createIdempotencyKey,
  type DraftScanEvent,
  describeError,
  dropDraftEvents,
  enqueueDraftEvent,
  invalidateQueries,
  inventory,
  isMissing,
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
import { joinTexts } from '@/ui';
import { isOpen, showCheck } from './check-status';

type Scan = Pick<DraftScanEvent, 'clientOperationId' | 'code'>;

const MOST_UNDOABLE = 12;

/** Scans that are sent for the first time: the service answers others as it did then. */
const untried = new Set<string>();

/** Counts a code in whichever reading the service knows it. */
async function sendScan(checkId: string, { clientOperationId, code, quantityDelta }: DraftScanEvent) {
  const answer = await askForCode(
    code,
    (reading) =>
      inventory.vehicleStockChecks
        .scan(checkId, { clientOperationId, code: reading, quantityDelta })
        .catch((error: unknown) => {
          if (isMissing(error)) return error;
          throw error;
        }),
    (found) => !(found instanceof ApiRequestError),
  );
  if (answer && !(answer instanceof ApiRequestError)) return answer;
  const { statusCode = 404, errorCode = 'NOT_FOUND', requestId } = answer ?? {};
  // The service would quote the whole text of a label.
  throw new ApiRequestError(refusalText(nameOfCode(code), 'not-found'), statusCode, errorCode, requestId);
}

/** Whether a code is that of a box, which the service counts as one piece. */
async function isBox(code: string): Promise<boolean> {
  const found = await resolveBarcode(code);
  return found.kind === 'found' && isOtherUnit(pickOf(found, code));
}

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
  /** The codes of boxes that were counted, until the user has seen to their quantity. */
  const [boxes, setBoxes] = useState<readonly string[]>([]);
  /** Whether each code that was scanned is that of a box. */
  const known = useRef(new Map<string, boolean>());

  const send = async (event: DraftScanEvent) => {
    const { code } = event;
    const isFirstTime = untried.delete(event.clientOperationId);
    const answer = await sendScan(id, event);
    if (isFirstTime) showCheck(answer, check);
    const isPiece = answer.lines.some((line) => [line.productCode, line.variantSku].includes(code));
    const isOfBox = known.current.get(code) ?? (!isPiece && (await isBox(code).catch(() => undefined)));
    if (isOfBox !== undefined) known.current.set(code, isOfBox);
    if (isOfBox) setBoxes((codes) => [...new Set([...codes, code])]);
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
    untried.add(scan.clientOperationId);
    try {
      await enqueueDraftEvent(...draft, scan);
    } catch {
      setMessage({ tone: 'error', text: `${code} telefona kaydedilemedi. Yeniden okutun.` });
      playFeedback('error');
      return true;
    }
    if (quantityDelta === '1') setMade((scans) => [scan, ...scans].slice(0, MOST_UNDOABLE));
    const before = (await readDraft()).filter(isWaiting).length - 1;
    setMessage({
      tone: 'info',
      text: joinTexts(`${nameOfCode(code)} gönderiliyor…`, before > 0 && `sırada ${before} okuma daha var`),
    });

    const { left: notTaken, error } = await sync();
    const event = notTaken.find(({ clientOperationId }) => clientOperationId === scan.clientOperationId);
    if (event?.refusal) {
      setMessage({ tone: 'error', text: event.refusal });
      playFeedback('error');
    } else if (event && isUnreachableError(error)) {
      setMessage({ tone: 'info', text: `${nameOfCode(code)} çevrimdışı kuyruğa alındı.` });
    } else if (event) {
      // Such as a check that a colleague has closed meanwhile.
      setMessage({ tone: 'error', text: describeError(error, 'Okuma gönderilemedi.') });
      playFeedback('error');
    } else if (quantityDelta === '1' && known.current.get(code)) {
      setMessage({ tone: 'warning', text: `${code}: ${BOX_COUNTED}` });
      playFeedback('error');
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
    // Nothing waits to be sent to a check that is closed.
    message: mayScan || message?.tone === 'error' ? message : null,
    /** Scans that wait for a connection. */
    waiting: mayScan ? left.filter(isWaiting) : [],
    /** Scans that will never count, as the service has refused them or the check was closed before they came. */
    lost: mayScan ? refused : left,
    boxes: mayScan ? boxes : [],
    forgetBoxes: () => setBoxes([]),
    dropLost: async () => {
      await dropDraftEvents(
        ...draft,
        left.filter((event) => !mayScan || !isWaiting(event)),
      );
      await readDraft();
    },
    replay,
    scan: (code: string) => {
      if (mayScan) count(code, '1', `${nameOfCode(code)} okundu.`);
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
      const { synced, error } = await sync();
      // What follows is decided with them: the screen may show the check as it was before.
      if (synced > 0) readAgain();
      if (error) throw new ApiRequestError(UNSENT, 0, 'UNSENT_SCANS');
    },
  };
}

export const BOX_COUNTED = 'koli barkodu 1 adet sayıldı. İçindeki miktarı satıra yazın.';
const UNSENT = 'Gönderilmeyi bekleyen okumalar var. Bağlantı gelince yeniden deneyin.';
