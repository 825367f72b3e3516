/*
 * Runs one record with blank texts through `fitTexts` as a new record, as changes and as a whole
 * rewrite, then stored numbers through the trimming of zeros. `toEqual` takes an undefined member
 * for a missing one, so dropped fields simply don't appear in the expectations.
 */
import { z } from 'zod';
import { codeSchema } from '@/domain';
import { positiveQuantityText } from '@/domain/core/common/decimals';
import { fitTexts } from './fit-texts';

const lines = z.array(z.object({ name: z.string(), note: z.string().optional() }));
/**
 * `email` turns '' into null by itself, so its blank text is sent unchanged in each mode.
 */
const contract = z.object({
  name: z.string().min(1),
  note: z.string().trim().optional(),
  phone: z.string().nullish(),
  budget: z.coerce.number().optional(),
  email: z.preprocess((text) => text || null, z.email().nullable()),
  label: z.string().default('Merkez'),
  lines: lines.optional(),
});

test('blank texts are left out of a new record, and empty the fields of a stored one', () => {
  const blank = { name: '', note: ' ', phone: '', budget: '', email: '', label: '', key: '' };
  const line = { name: 'Masa', note: '', key: 'a' };
  const keptLine = { name: 'Masa', note: undefined, key: 'a' };
  const sent = { ...blank, lines: [line] };
  // What is required stays for the contract to refuse, and what it can't empty as well.
  expect(fitTexts(sent, contract)).toEqual({
    name: '',
    email: '',
    label: '',
    key: '',
    lines: [keptLine],
  });
  // `note` refuses null, so ' ' becomes '' here, while `phone` accepts it. The line's `note` is
  // still undefined, because `edits` isn't passed on to array entries.
  expect(fitTexts(sent, contract, 'changes')).toEqual({
    ...blank,
    note: '',
    phone: null,
    lines: [keptLine],
  });
  expect(fitTexts(sent, contract, 'whole')).toEqual({
    name: '',
    phone: null,
    email: '',
    label: '',
    key: '',
    lines: [keptLine],
  });
});

test.each([
  ['3.000000', '3'],
  ['2.500000', '2.5'],
  ['100', '100'],
  ['0.0001', '0.0001'],
])('a number has no more decimals than its contract takes: "%s"', (stored, sent) => {
  // "0.0001" has no trailing zeros to drop, so it stays as it is.
  const contract = z.object({ lines: z.array(z.object({ quantity: positiveQuantityText(3).optional() })) });
  const request = (quantity: string) => ({ lines: [{ quantity }] });
  expect(fitTexts(request(stored), contract)).toEqual(request(sent));
  // A code isn't changed into another one.
  expect(fitTexts(stored, codeSchema)).toBe(stored);
});
