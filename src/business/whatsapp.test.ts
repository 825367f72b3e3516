/*
 * Checks which phone numbers become chat digits and how a message is put into the link.
 */
import { normalizeTrPhone, whatsappUrl } from './whatsapp';

test.each([
  ['0532 123 45 67', '905321234567'],
  ['532 123 45 67', '905321234567'],
  ['+90 (532) 123 45 67', '905321234567'],
  ['0090 532 123 45 67', '905321234567'],
  ['0212 123 45 67', '902121234567'],
  ['49 170 1234567', '491701234567'],
  ['212 123 45 67', null],
  ['1234567890123456', null],
  [null, null],
])('chat number of %s', (phone, digits) => {
  expect(normalizeTrPhone(phone)).toBe(digits);
});

test('a chat opens with its message', () => {
  // '212' is too short, so the path stays empty; '&' must be encoded or it would end the text.
  expect(whatsappUrl('212', 'Ödeme & bilgi')).toMatch(/\/\?text=%C3%96deme%20%26%20bilgi$/);
});
