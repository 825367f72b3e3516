import { within } from '@/lib';
import { type Position, readPosition } from './position';

/** Reads where the device is, and fails when that takes longer: indoors it may never find out. */
export async function readPositionWithin(ms: number): Promise<Position | null> {
  const position = await within(ms, readPosition());
  if (position === undefined) throw new Error('The position took too long.');
  return position;
}
