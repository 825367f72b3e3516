import type { MissedScan } from '@/devices/use-scans';
import { BottomSheet } from '@/ui';
import { nameOfCode } from './barcode-resolution';
import { UncountedNotice } from './uncounted-notice';

type MissedScansProps = { missed: readonly MissedScan[]; forgetMissed: () => void; retryMissed: () => void };

/** For a screen with `useScans`. The message of one scan is soon gone, as the next has one of its own. */
export function MissedScans({ missed, forgetMissed, retryMissed }: MissedScansProps) {
  if (missed.length === 0) return null;
  const names = missed.map(({ code, name }) => name ?? nameOfCode(code));
  return (
    <UncountedNotice
      text={`Eklenmeyenler: ${names.join(', ')}`}
      onSeen={forgetMissed}
      onRetry={retryMissed}
    />
  );
}

/** Tells of those that were still looked up when the user had closed the scanner. */
export const MissedScansSheet = ({
  title,
  visible,
  ...scans
}: MissedScansProps & { title: string; visible: boolean }) => (
  <BottomSheet visible={visible && scans.missed.length > 0} title={title} onClose={scans.forgetMissed}>
    <MissedScans {...scans} />
  </BottomSheet>
);
