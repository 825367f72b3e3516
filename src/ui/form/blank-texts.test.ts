/*
 * Sends one request with blank texts through withoutBlankTexts as a new record, as changes and as
 * a whole rewrite, against a contract whose fields each take emptiness differently.
 */
import { z } from 'zod';
import { withoutBlankTexts } from './blank-texts';

const lines = z.array(z.object({ name: z.string(), note: z.string().optional() }));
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
  // Lines are handled as new in all three modes, so the note is undefined, which toEqual treats
  // like a missing field.
  const keptLine = { name: 'Masa', note: undefined, key: 'a' };
  const sent = { ...blank, lines: [line] };
  // What is required stays for the contract to refuse, and what it can't empty as well.
  expect(withoutBlankTexts(sent, contract)).toEqual({
    name: '',
    email: '',
    label: '',
    key: '',
    lines: [keptLine],
  });
  // Leaving a field out would change nothing here, so note and budget, which refuse null or read
  // it as 0, stay as empty texts.
  expect(withoutBlankTexts(sent, contract, 'changes')).toEqual({
    ...blank,
    note: '',
    phone: null,
    lines: [keptLine],
  });
  expect(withoutBlankTexts(sent, contract, 'whole')).toEqual({
    name: '',
    phone: null,
    email: '',
    label: '',
    key: '',
    lines: [keptLine],
  });
});
