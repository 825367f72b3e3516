import { nameOfCode } from '@/business/barcode-resolution';
import { UncountedNotice } from '@/business/uncounted-notice';
import type { DraftScanEvent } from '@/data';
import type { ScanMessage } from '@/devices/barcode-scanner-sheet';
import { roundHalfUp, sum } from '@/lib';
import { Notice, TextButton } from '@/ui';
import { BOX_COUNTED } from './use-check-scans';

type ScanNoticesProps = {
  /** What came of the last scan. */
  message: ScanMessage | null;
  waiting: readonly DraftScanEvent[];
  lost: readonly DraftScanEvent[];
  boxes: readonly string[];
  onSync: () => void;
  onDropLost: () => void;
  onBoxesSeen: () => void;
};

/** How the scans of a check fare: the last one, those that wait for a connection, and those that don't count. */
export function ScanNotices({
  message,
  waiting,
  lost,
  boxes,
  onSync,
  onDropLost,
  onBoxesSeen,
}: ScanNoticesProps) {
  const uncounted = uncountedCodes(lost);
  // What stays in a list below needs no second notice.
  const isListed = { error: uncounted.length > 0, warning: boxes.length > 0, info: false, success: false };
  return (
    <>
      {message && !isListed[message.tone] && <Notice tone={message.tone}>{message.text}</Notice>}
      {waiting.length > 0 && (
        <>
          <Notice tone="warning">{`${waiting.length} okuma senkron bekliyor.`}</Notice>
          <TextButton label="Şimdi senkronize et" onPress={onSync} />
        </>
      )}
      {boxes.length > 0 && (
        <UncountedNotice text={`${boxes.join(', ')}: ${BOX_COUNTED}`} onSeen={onBoxesSeen} />
      )}
      {uncounted.length > 0 && (
        <UncountedNotice text={`Sayıma girmeyen okumalar:\n${uncounted.join('\n')}`} onSeen={onDropLost} />
      )}
    </>
  );
}

/** Each code with how often it was scanned, less what was taken back, and why it doesn't count. */
function uncountedCodes(events: readonly DraftScanEvent[]): string[] {
  const codes = [...new Set(events.map(({ code }) => code))];
  return codes.flatMap((code) => {
    const scans = events.filter((event) => event.code === code);
    const count = roundHalfUp(sum(scans.map(({ quantityDelta }) => Number(quantityDelta))), 6);
    const reason = scans.find(({ refusal }) => refusal)?.refusal ?? 'Kontrol kapandıktan sonra ulaştı.';
    return count > 0 ? [`${nameOfCode(code)} (${count} kez): ${reason}`] : [];
  });
}
