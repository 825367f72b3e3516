import { type NotificationSoundKey, resolveNotificationSound } from '@/domain';
import damla from '../../assets/sounds/notification_damla.wav';
import dijital from '../../assets/sounds/notification_dijital.wav';
import kasa from '../../assets/sounds/notification_kasa.wav';
import kel from '../../assets/sounds/notification_kel.wav';
import kristal from '../../assets/sounds/notification_kristal.wav';
import yumusak from '../../assets/sounds/notification_yumusak.wav';
import { playSound } from './sound';

const files: Record<NotificationSoundKey, number> = { kel, kristal, yumusak, dijital, damla, kasa };

/** Notifications that come in one burst ring once. */
const pauseMs = 2500;
let lastPlayedAt = 0;

/** Plays the sound at once, if the device can. */
export function previewNotificationSound(key: NotificationSoundKey): void {
  playSound(files[key]).catch(() => {});
}

/** Plays the user's choice, and tells whether there was a sound to play and time for it. */
export function playNotificationSound(choice: string | undefined): boolean {
  const key = resolveNotificationSound(choice);
  const now = Date.now();
  if (key === null || now - lastPlayedAt < pauseMs) return false;
  lastPlayedAt = now;
  previewNotificationSound(key);
  return true;
}
