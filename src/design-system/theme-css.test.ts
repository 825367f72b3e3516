/*
 * Checks how `px` takes a number from tokens, and the shape of the generated sheet, whose four
 * blocks are told apart by the blank lines between them.
 */
import { px } from './px';
import { generateThemeCss } from './theme-css';
import { typography } from './tokens';

test.each([
  ['999px', 999],
  [typography.size.xxl, 28],
  ['0 1px 2px 0 rgba(32, 33, 36, 0.06)', 1],
  ['1.75', 1.75],
  [22, 22],
  ['none', Number.NaN],
])('px reads %s', (value, number) => expect(px(value)).toBe(number));

test('the sheet declares both themes under their own selectors', () => {
  const [base = '', light = '', dark = '', reducedMotion = ''] = generateThemeCss().split('\n\n');
  // Counts the lines ending in a semicolon; a theme's 31 include its `color-scheme`.
  const declarations = (block: string) => block.match(/^ +[\w-]+: .+;$/gm)?.length;
  expect([base, light, dark, reducedMotion].map(declarations)).toEqual([10, 31, 31, 3]);
  expect(light).toMatch(
    /^:root, \[data-theme='light'\] \{\n {2}color-scheme: light;\n {2}--kl-background: #F7F7F5;/,
  );
  expect(dark).toContain('--kl-text-on-brand: #FFFFFF;');
});
