import { newScannerDevice } from '@/domain';
import type { HistoryEvent } from '../history';
import { now } from '../store';

/** None is the default one, so a phone scans with its camera until somebody chooses. */
export const chooseScanners: HistoryEvent = {
  daysAgo: 120,
  apply(records) {
    records.scanners = {
      devices: [
        { ...newScannerDevice('zebra', 'Depo el terminalleri'), note: 'Ana depo, üç terminal' },
        { ...newScannerDevice('bluetooth', 'Mağaza okuyucusu'), note: 'Kasanın yanında' },
      ],
      defaultDeviceId: null,
      updatedAt: now().toISOString(),
    };
  },
};
