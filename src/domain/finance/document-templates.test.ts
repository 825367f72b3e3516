/*
 * Checks that presets pass the save schema unchanged and that broken configurations get the
 * expected message first.
 */
import {
  DOCUMENT_TEMPLATE_PRESETS,
  documentTemplateConfigSchema,
  documentTemplateUpsertSchema,
  DEFAULT_DOCUMENT_TEMPLATE_CONFIG as standard,
} from './document-templates';

test.each(DOCUMENT_TEMPLATE_PRESETS)('the preset $key can be saved as it is', ({ name, config }) => {
  // Equality holds only while presets spell out each field that parsing would otherwise fill in.
  expect(documentTemplateUpsertSchema.parse({ name, config })).toEqual({
    name,
    config,
    kinds: [],
    isDefault: false,
  });
});

const column = (key: string) => ({ key });

test.each([
  [{ columns: [column('no'), column('name'), column('no')] }, 'Aynı sütun iki kez eklenemez.'],
  [{ columns: [column('no')] }, 'En az 2 satır olmalıdır.'],
  [{ colors: { ...standard.colors, dark: '#222' } }, 'Renk #RRGGBB olmalı'],
  [{ fontSize: 6.5 }, 'En az 7 olmalıdır.'],
  [{ info: { documentNumber: true } }, 'Bu alan zorunludur.'],
])('a template with %j is refused', (fields, message) => {
  // The spread swaps whole top-level fields, so the info case really lacks its other switches, and
  // each of them is required.
  const { error } = documentTemplateConfigSchema.safeParse({ ...standard, ...fields });
  expect(error?.issues[0]?.message).toBe(message);
});

test('a font size may come as text', () => {
  // The text is turned into a number before the range check.
  expect(documentTemplateConfigSchema.parse({ ...standard, fontSize: '9' }).fontSize).toBe(9);
});
