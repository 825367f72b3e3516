/*
 * Gives the labels of the two punch types and formats a punch's time as hours and minutes.
 */
import { labelled } from '@/domain';
import { memoize } from '@/lib';

export const PUNCH_LABELS = labelled({ IN: 'Giriş', OUT: 'Çıkış' });

const timeFormat = memoize(() => new Intl.DateTimeFormat('tr-TR', { hour: '2-digit', minute: '2-digit' }));

/** On the device's own clock. */
export const clockTime = (at: string) => timeFormat().format(new Date(at));
