const MAX_LENGTH = 120;

/**
 * A name as the device's cache takes it: one plain file name that fits an address, too, whatever came with the
 * content. A long one keeps its ending, by which other apps know the file.
 */
export function cacheFileName(name: string): string {
  const whole = name.replace(/[\\/:*?"<>|[\]^]+/g, '_');
  const [ending = ''] = /\.\w{1,5}$/.exec(whole) ?? [];
  const plain = whole.length > MAX_LENGTH ? whole.slice(0, MAX_LENGTH - ending.length) + ending : whole;
  return ['', '.', '..'].includes(plain) ? `dosya-${Date.now()}` : plain;
}

/** What a download is called whose type nobody told. */
const UNKNOWN_ENDING = '.bin';

/** "Sözleşme" with the ending ".pdf", unless it has that already. */
export function withEnding(name: string, ending: string): string {
  const isKnown = ending !== UNKNOWN_ENDING && !name.toLowerCase().endsWith(ending.toLowerCase());
  return isKnown ? name + ending : name;
}
