/** The bytes from 0x80 to 0x9F. Those above are Latin-1 but for six letters. */
const punctuation = '€\x81‚ƒ„…†‡ˆ‰Š‹Œ\x8d\x8e\x8f\x90‘’“”•–—˜™š›œ\x9d\x9eŸ';
const turkishLetters = new Map([
  [0xd0, 'Ğ'],
  [0xdd, 'İ'],
  [0xde, 'Ş'],
  [0xf0, 'ğ'],
  [0xfd, 'ı'],
  [0xfe, 'ş'],
]);

/**
 * The text of a file in UTF-8 or, as banks and spreadsheets still write it, in Windows' Turkish encoding,
 * which phones can't decode themselves.
 */
export function decodeText(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    const decode = (byte: number) =>
      turkishLetters.get(byte) ?? punctuation[byte - 0x80] ?? String.fromCharCode(byte);
    return Array.from(bytes, decode).join('');
  }
}
