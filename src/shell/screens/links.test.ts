import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { hasAnyPermission, hasPermission, Permission } from '@/data';
import { HOME_SHORTCUTS } from '@/domain';
import { screens } from '.';
import { canOpen } from './can-open';

const source = join(__dirname, '../..');
const filesIn = (folder: string) =>
  readdirSync(join(source, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\./.test(file))
    .map((file) => file.replaceAll('\\', '/'));

/** The screens' files, as "finance/cash/[id]". */
const routes = filesIn('app')
  .map((file) => file.replace(/(\.web)?\.tsx?$/, ''))
  .filter((route) => !route.endsWith('_layout'));

const addresses = routes.map((route) => {
  const path = route.replace(/\(\w+\)\//, '').replace(/(^|\/)index$/, '');
  // A parameter is filled in, or "new": any other address would open a record by the name of a screen.
  return new RegExp(`^/${path.replace(/\[\w+\]/g, '(\\*|new)')}$`);
});
/** Those with a title of their own: a record's page below the same area isn't theirs. */
const titled = new Set(
  Object.entries(screens).flatMap(([area, entries]) => Object.keys(entries).map((name) => `${area}/${name}`)),
);
const hasScreen = (address: string) =>
  titled.has(address.slice(1))
    ? routes.includes(address.slice(1))
    : addresses.some((known) => known.test(address));

/** Every text in the app's code that reads like an address of its own. Those of the contracts lead to the web client. */
const texts = filesIn('.')
  .filter((file) => !/^(domain|shell\/(calls|description))\//.test(file))
  .flatMap(
    (file) =>
      readFileSync(join(source, file), 'utf8').match(/(?<=['"`])\/[a-z(](\$\{[^}]+\}|[\w()/-])*/g) ?? [],
  );

const links = new Set(
  [...texts, ...HOME_SHORTCUTS.map(({ mobileHref }) => mobileHref.split('?')[0] ?? '')].map(
    // What is filled in, or added at the end, is a parameter.
    (text) => text.replace(/\$\{[^}]+\}|(?<=\/)$/g, '*').replace('/(tabs)', '') || '/',
  ),
);

test('every link leads to a screen', () => {
  expect([...links].filter((link) => !hasScreen(link))).toEqual([]);
});

test('every screen of an area has a title', () => {
  const titled = Object.entries(screens).flatMap(([area, named]) =>
    Object.keys(named).map((name) => `${area}/${name}`),
  );
  const ofAreas = routes.filter((route) => (route.split('/')[0] ?? '') in screens);
  expect(ofAreas.filter((route) => !titled.includes(route))).toEqual([]);
});

test.each([
  ['/current-accounts/new', [Permission.CURRENT_ACCOUNT_VIEW], false],
  ['/current-accounts/7', [Permission.CURRENT_ACCOUNT_VIEW], true],
  ['/finance/trade/new?kind=PURCHASE_INVOICE', [Permission.SALES_MANAGE], false],
  ['/finance/trade/new?kind=PURCHASE_INVOICE&id=7', [Permission.SALES_MANAGE], true],
  ['/inventory/scanner-devices', [], true],
])('%s with %j: %s', (href, held, opens) => {
  const can = (keys: string | readonly string[]) => hasPermission(held, keys);
  expect(canOpen(href, { can, canAny: (keys) => hasAnyPermission(held, keys) })).toBe(opens);
});
