/*
 * Shows how labels become keys, including that the cut at 60 comes last and may leave an
 * underscore.
 */
import { customFieldKey } from './custom-fields';

test.each([
  ['Sözleşme kanalı', 'sozlesme_kanali'],
  ['IBAN No', 'iban_no'],
  ['İlçe / Iğdır (şube)', 'ilce_igdir_sube'],
  ['Kâr Oranı', 'k_r_orani'],
  ['%', ''],
  [`${'a'.repeat(59)} b`, `${'a'.repeat(59)}_`],
])('a field named "%s" has the key "%s"', (label, key) => {
  expect(customFieldKey(label)).toBe(key);
});
