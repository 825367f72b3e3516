/*
 * Checks the fallbacks and the substitution of `createTranslator`.
 */
import { createTranslator } from './translations';

test('an unknown language is Turkish, and an unknown key or a group stands for itself', () => {
  const translate = createTranslator('de');
  // `toString` exists on the group only by inheritance; `$&` has a special meaning in replacement
  // strings.
  const keys = ['menu.inventory', 'menu', 'menu.toString', 'yok.{{ad}}'];
  expect(keys.map((key) => translate(key, { ad: '$&' }))).toEqual([
    'Stok',
    'menu',
    'menu.toString',
    'yok.$&',
  ]);
  expect(createTranslator('en')('common.save')).toBe('Save');
});
