import { type Position, readPosition } from './position';

/** Reads where the device is, and fails when that takes longer: indoors it may never find out. */
export async function readPositionWithin(ms: number): Promise<Position | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The position took too long.')), ms);
  });
  try {
    return await Promise.race([readPosition(), tooLate]);
  } finally {
    clearTimeout(timer);
  }
}
