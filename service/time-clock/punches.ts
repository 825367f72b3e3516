import { createHash } from 'node:crypto';
import type { z } from 'zod';
import { distanceMeters, type timeClockPunchSchema } from '@/domain';
import { sum, turkishDay } from '@/lib';
import { conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';

export type Punch = {
  employeeId: string;
  day: string;
  type: 'IN' | 'OUT';
  method: 'QR' | 'GPS';
  /** The workplace that the position lies in. */
  locationName: string | null;
  /** Whether nothing shows that the employee was there. */
  flagged: boolean;
};

type Request = z.output<typeof timeClockPunchSchema>;

const minuteMs = 60_000;

/** The code that the screen at the door shows, another one each minute. */
export const doorCode = (time = now().getTime()) =>
  createHash('sha256')
    .update(String(Math.floor(time / minuteMs)))
    .digest('hex')
    .slice(0, 12)
    .toUpperCase();

/** A code that was scanned at the end of its minute arrives after it. */
const isDoorCode = (code: string | undefined) =>
  [0, minuteMs].some((ago) => code === doorCode(now().getTime() - ago));

export const punchesOn = ({ punches }: CompanyRecords, employeeId: string, day: string) =>
  punches.with('employeeId', employeeId).filter((punch) => punch.day === day);

export const nextType = (ofToday: readonly Punch[]) => (ofToday.at(-1)?.type === 'IN' ? 'OUT' : 'IN');

/** From each entry to the exit after it. Without an exit, it counts up to `until`, or not at all. */
export function workedMinutes(punches: readonly Stored<Punch>[], until?: Date): number {
  const spans = punches.map(({ type, createdAt }, index) => {
    const end = punches[index + 1]?.createdAt ?? until;
    return type === 'IN' && end ? new Date(end).getTime() - Date.parse(createdAt) : 0;
  });
  return Math.floor(sum(spans) / minuteMs);
}

export function punch(records: CompanyRecords, employeeId: string, { method, code, lat, lng }: Request) {
  const { enabled, requireVerification, locations } = records.timeClock;
  if (!enabled) throw conflict('Mesai takibi bu şirkette açık değil.');
  if (method === 'QR' && !isDoorCode(code)) {
    throw invalid('QR kodu geçerli değil; ekrandaki güncel kodu okutun.');
  }
  const position = lat !== undefined && lng !== undefined && { lat, lng };
  if (method === 'GPS' && !position) throw invalid('Konum gönderilmedi.');
  const place = position && locations.find((one) => distanceMeters(one, position) <= one.radiusM);
  const flagged = method === 'GPS' && !place;
  if (flagged && requireVerification) throw invalid('İşyerinde görünmüyorsunuz; QR kodu okutun.');
  const day = turkishDay(now());
  return records.punches.create({
    employeeId,
    day,
    type: nextType(punchesOn(records, employeeId, day)),
    method,
    locationName: place ? place.name : null,
    flagged,
  });
}
