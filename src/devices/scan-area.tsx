import type { ReactNode } from 'react';
import { useIsScreenFocused } from '@/data';
import { TypedScans } from '@/ui';
import { HardwareScanInput } from './hardware-scan-input';
import { useScannerDevices } from './scanner-store';
import { codeIn } from './use-code-input';

type ScanAreaProps = {
  onScan: (code: string) => void;
  /** False while another sheet hears the scanner. */
  listens?: boolean;
  children: ReactNode;
};

/**
 * Hears the scanner for a screen or what stands in a sheet, also on a phone that has none in its settings: what it
 * types is no text of the field that has the focus, and its end key presses no button.
 */
export function ScanArea({ onScan, listens = true, children }: ScanAreaProps) {
  const { active } = useScannerDevices();
  const isInFront = useIsScreenFocused();
  const receive = (typed: string) => {
    const code = codeIn(typed, active);
    if (code) onScan(code);
  };
  return (
    <TypedScans value={receive}>
      {children}
      {listens && isInFront && <HardwareScanInput device={active} onScan={onScan} unseen />}
    </TypedScans>
  );
}
