import { wholeNumber } from '../core/common/schema';
import { z } from '../core/common/zod';
import { centAmount } from '../inventory/decimal-fields';

/** Field rules that the requests of people and their work share. */

/** A text that may be left out, or cleared with null. */
export const nullableText = (max: number) => z.string().trim().max(max).nullish();

export const positiveCentAmount = (message: string) =>
  centAmount().refine((text) => Number(text) > 0, message);

/** The form of a day, "2026-03-05"; whether the calendar has it is for the service to say. */
export const dayText = (message?: string) => z.string().regex(/^\d{4}-\d{2}-\d{2}$/, message);

export const latitude = () => z.number().min(-90).max(90);
export const longitude = () => z.number().min(-180).max(180);

/** How far off a reported position may be, in metres. */
export const positionAccuracy = () => wholeNumber().min(0).max(100_000);
