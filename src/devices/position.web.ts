/*
 * Asks the browser for one precise position and turns its callbacks into a promise: a refusal
 * gives null, other errors reject.
 */
import { type Position, toPosition } from './position-record';

export { POSITION_REFUSED, type Position } from './position-record';

export const readPosition = () =>
  new Promise<Position | null>((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(toPosition(coords)),
      (error) => (error.code === error.PERMISSION_DENIED ? resolve(null) : reject(error)),
      { enableHighAccuracy: true },
    );
  });
