/*
 * Runs one prefix and digit count at a time through the update schema and compares the message, or
 * the cleaned values when it passes.
 */
import { updateDocumentNumberingRequestSchema } from './document-numbering';

const pattern = 'Önek yalnızca büyük harf, rakam, tire (-) ve eğik çizgi (/) içerebilir.';

test.each([
  [' A/B-1 ', '6', undefined],
  ['ŞUBE', 6, pattern],
  ['-A', 6, pattern],
  ['', 6, 'Önek boş olamaz.'],
  ['ABCDEFGHIJKLM', 6, 'Önek en fazla 12 karakter olabilir.'],
  ['A', 2, 'En az 3 hane.'],
  ['A', 11, 'En fazla 10 hane.'],
  ['A', 6.5, 'Tam sayı giriniz.'],
])('prefix "%s" with %s digits', (prefix, padding, message) => {
  const result = updateDocumentNumberingRequestSchema.safeParse({ prefix, padding });
  // Only the first issue is compared; the empty prefix breaks both the minimum length and the
  // pattern, so the order of the rules matters.
  expect(result.error?.issues[0]?.message).toBe(message);
  if (result.success) expect(result.data).toEqual({ prefix: 'A/B-1', padding: 6 });
});
