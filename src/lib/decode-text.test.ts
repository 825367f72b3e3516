/*
 * Checks both paths of `decodeText`, the fallback against Node's own decoder.
 */
import { TextDecoder } from 'node:util';
import { decodeText } from './decode-text';

test('a text is read in UTF-8, and otherwise in the Turkish encoding of Windows', () => {
  expect(decodeText(new TextEncoder().encode('\uFEFFŞişli; €5'))).toBe('Şişli; €5');
  // A lone 0x80 is invalid UTF-8, so this array forces the fallback.
  const everyByte = Uint8Array.from({ length: 256 }, (_, byte) => byte);
  expect(decodeText(everyByte)).toBe(new TextDecoder('windows-1254').decode(everyByte));
});
