import { DeviceEventEmitter, type GestureResponderEvent } from 'react-native';

/** How soon after the first of two quick taps the second one comes, and how near. */
const SECOND_TAP_MS = 600;
const SAME_PLACE = 32;

type Tap = { control: string; says: string; x: number; y: number; time: number };

let last: Tap | undefined;
/**
 * Whether a press of the control counts. The second of two quick taps is meant for what was there at the first:
 * it counts for no control that has come up in its place, nor for the same one once that says something else.
 */
export function isMeantFor(control: string, name: string, event?: GestureResponderEvent): boolean {
  const { pageX: x, pageY: y, timestamp } = event?.nativeEvent ?? {};
  // Keyboards and screen readers press a control, not a place.
  if (!event || !x || !y) return true;
  const says = name + event.currentTarget.textContent;
  // The moment of the touch itself, as a busy phone tells of it late. Browsers have it in the event.
  const time = timestamp ?? event.timeStamp;
  const isSecond =
    last !== undefined && time - last.time < SECOND_TAP_MS && Math.hypot(x - last.x, y - last.y) < SAME_PLACE;
  if (isSecond && (control !== last?.control || says !== last.says)) return false;
  last = { control, says, x, y, time };
  return true;
}

let pressCount = 0;
let isPressing = false;

/** Runs what a press does at once. */
export function press(work: () => void): void {
  pressCount += 1;
  isPressing = true;
  try {
    work();
  } finally {
    isPressing = false;
  }
}

/** What has been set to work by a press isn't meant by the second of two quick taps, whatever its control says. */
export function spendTap(): void {
  if (isPressing && last) last = { ...last, control: '' };
}

// `BackHandler` leaves out whoever listened before the one that goes back.
DeviceEventEmitter.addListener('hardwareBackPress', () => {
  pressCount += 1;
});

/** How often anything has been pressed: tells what follows from an earlier press from what follows from a new one. */
export const getPressCount = () => pressCount;
