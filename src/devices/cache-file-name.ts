/** A name as the device's cache takes it: one plain file name, whatever came with the content. */
export function cacheFileName(name: string): string {
  const plain = name.replace(/[\\/:*?"<>|]+/g, '_').slice(0, 120);
  return ['', '.', '..'].includes(plain) ? `dosya-${Date.now()}` : plain;
}
