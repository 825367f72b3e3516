const MAX_LENGTH = 120;

/** A name as the device's cache takes it: one plain file name that fits an address, too, whatever came with the content. */
export function cacheFileName(name: string): string {
  const plain = name.replace(/[\\/:*?"<>|[\]^]+/g, '_').slice(0, MAX_LENGTH);
  return ['', '.', '..'].includes(plain) ? `dosya-${Date.now()}` : plain;
}

/** What a download is called whose type nobody told. */
const UNKNOWN_ENDING = '.bin';

/** "Sözleşme" with the ending ".pdf", unless it has that already. A long name makes room for it. */
export function withEnding(name: string, ending: string): string {
  const isKnown = ending !== UNKNOWN_ENDING && !name.toLowerCase().endsWith(ending.toLowerCase());
  return isKnown ? name.slice(0, MAX_LENGTH - ending.length) + ending : name;
}
