/*
 * Gives vehicle stock checks and their lines labels and badge tones, tells whether a check still
 * takes scans, and puts the answer to a scan into the query data that the screens read.
 */
import { inventory, setQueryData, type VehicleStockCheck } from '@/data';
import type { BadgeTone } from '@/design-system';
import { labelled, type VehicleStockCheckLineStatus, type VehicleStockCheckStatus } from '@/domain';
import { hasChanges } from '@/lib';

export const CHECK_STATUS_LABELS = labelled<VehicleStockCheckStatus>({
  DRAFT: 'Taslak',
  IN_PROGRESS: 'Devam ediyor',
  SUBMITTED: 'Gönderildi',
  APPROVED: 'Onaylandı',
  REJECTED: 'Reddedildi',
  CANCELLED: 'İptal',
});

/**
 * DRAFT has no tone here, so whoever reads this has to cope with undefined.
 */
export const CHECK_STATUS_TONES: Partial<Record<VehicleStockCheckStatus, BadgeTone>> = {
  IN_PROGRESS: 'warning',
  SUBMITTED: 'info',
  APPROVED: 'success',
  REJECTED: 'error',
  CANCELLED: 'error',
};

export const LINE_STATUS_LABELS = labelled<VehicleStockCheckLineStatus>({
  UNSCANNED: 'Okunmadı',
  PRESENT: 'Mevcut',
  MISSING: 'Eksik',
  EXCESS: 'Fazla',
  UNKNOWN: 'Bilinmiyor',
});

/**
 * UNSCANNED is left out in the same way.
 */
export const LINE_STATUS_TONES: Partial<Record<VehicleStockCheckLineStatus, BadgeTone>> = {
  PRESENT: 'success',
  MISSING: 'error',
  EXCESS: 'warning',
  UNKNOWN: 'info',
};

/** Whether the vehicle is still being checked. */
export const isOpen = ({ status }: Pick<VehicleStockCheck, 'status'>) =>
  status === 'DRAFT' || status === 'IN_PROGRESS';

/**
 * Shows what a scan has answered. Lines that are still the same stay the same objects, so that
 * it draws one of them.
 */
export function showCheck(answer: VehicleStockCheck, shown: VehicleStockCheck): void {
  // Matched by id and not by position, so lines in another order are still recognised. If a scan
  // changes one line of 40, the other 39 keep their objects.
  const known = new Map(shown.lines.map((line) => [line.id, line]));
  const lines = answer.lines.map((line) => {
    const before = known.get(line.id);
    return before && !hasChanges(before, line) ? before : line;
  });
  // Everything but the lines comes from the answer as it is, the status and the summary too.
  setQueryData(inventory.vehicleStockChecks.get(answer.id), { ...answer, lines });
}
