/** Whether the text is a time of the day in the form "HH:MM". */
export const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text);

/** The time in the form "HH:MM" that "9:00", "9.00", "900" or "9" stand for; any other text as it is. */
export function readTypedTime(text: string): string {
  const [, hours = '', minutes = '00'] = /^\s*(\d{1,2})(?:[:.]?(\d{2}))?\s*$/.exec(text) ?? [];
  const time = `${hours.padStart(2, '0')}:${minutes}`;
  return hours && isTime(time) ? time : text;
}
