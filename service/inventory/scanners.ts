/*
 * Reads and saves the scanner profiles of a company, which are one object on its records.
 */
import { type ScannerSettings, updateScannerSettingsRequestSchema } from '@/domain';
import { get, put, requireMember } from '../route';
import { now } from '../store';

/** The scanner profiles of a company. */
export type Scanners = ScannerSettings & { updatedAt: string | null };

export const scannerRoutes = [
  get('scanner-devices', requireMember(), ({ records }) => records.scanners),
  put('scanner-devices', requireMember('settings.update'), ({ records, body }) => {
    // Replaces the whole object, so devices absent from the validated request are gone afterwards.
    records.scanners = { ...body(updateScannerSettingsRequestSchema), updatedAt: now().toISOString() };
    return records.scanners;
  }),
];
