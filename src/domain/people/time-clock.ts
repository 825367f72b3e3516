import { schema, wholeNumber } from '../core/common/schema';
import { optionalText } from '../core/common/texts';
import { z } from '../core/common/zod';
import { latitude, longitude, positionAccuracy } from './field-rules';

/** A workplace where employees may clock in. */
export const timeClockLocationSchema = schema(() =>
  z.object({
    id: z.string().min(1).max(40),
    name: z.string().trim().min(1, 'Konum adı girin.').max(80),
    lat: latitude(),
    lng: longitude(),
    radiusM: wholeNumber().min(20).max(5000),
  }),
);
export type TimeClockLocation = z.infer<typeof timeClockLocationSchema>;

export const timeClockSettingsSchema = schema(() =>
  z.object({
    enabled: z.boolean(),
    requireVerification: z.boolean(),
    /** Hours of a normal working day. */
    standardHours: z.number().min(1).max(16),
    locations: z.array(timeClockLocationSchema).max(20),
  }),
);
export type TimeClockSettings = z.infer<typeof timeClockSettingsSchema>;

export const DEFAULT_TIME_CLOCK_SETTINGS: TimeClockSettings = {
  enabled: false,
  requireVerification: true,
  standardHours: 8,
  locations: [],
};

/** Clocks in or out. A scanned code may come with a position too. */
export const timeClockPunchSchema = schema(() =>
  z.object({
    method: z.enum(['QR', 'GPS']),
    code: optionalText(32),
    lat: latitude().optional(),
    lng: longitude().optional(),
    accuracyM: positionAccuracy().optional(),
  }),
);
export type TimeClockPunchRequest = z.input<typeof timeClockPunchSchema>;

/** The code in a scanned text, which is an address with the parameter "k" or the bare code. */
export function timeClockCodeFromUrl(text: string): string | null {
  const parameter = /[?&]k=([A-Za-z0-9]{6,32})/.exec(text)?.[1];
  if (parameter) return parameter;
  const bare = text.trim();
  return /^[A-Za-z0-9]{6,32}$/.test(bare) ? bare : null;
}

type GeoPosition = {
  lat: number;
  lng: number;
};

const earthDiameter = 12_742_000;
const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The way along the earth's surface between two positions, in whole metres. */
export function distanceMeters(from: GeoPosition, to: GeoPosition): number {
  const haversine =
    Math.sin(radians(to.lat - from.lat) / 2) ** 2 +
    Math.cos(radians(from.lat)) * Math.cos(radians(to.lat)) * Math.sin(radians(to.lng - from.lng) / 2) ** 2;
  // At opposite ends of the earth rounding can carry it past 1, where there is no arcsine.
  return Math.round(earthDiameter * Math.asin(Math.sqrt(Math.min(1, haversine))));
}
