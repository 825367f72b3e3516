/*
 * Checks how menu keys resolve, which workspace owns an item, and which values count as a theme.
 * It also checks the real WORKSPACES as a whole, so a change to the data alone can make it fail.
 */
import { WORKSPACES } from './workspace-catalog';
import { canonicalMenuKey, isWorkspaceTheme, workspaceItemKeys, workspaceOfItem } from './workspaces';

// 'time-clock-admin-x' shows that "admin-" is cut only at the start, and 'constructor' that names
// inherited from Object are no aliases.
test.each([
  ['admin-company', 'settings-company'],
  ['admin-products', 'products'],
  ['products', 'products'],
  ['dashboard', 'inventory-dashboard'],
  ['time-clock-admin-x', 'time-clock-admin-x'],
  ['constructor', 'constructor'],
])('menu key %s', (key, item) => {
  expect(canonicalMenuKey(key)).toBe(item);
});

test('an item belongs to the workspace whose section holds it', () => {
  expect(workspaceOfItem('cash-bulk')?.key).toBe('finance');
  expect(workspaceOfItem('inventory-dashboard')?.key).toBe('inventory');
  expect(workspaceOfItem('nowhere')).toBeUndefined();
});

test('every item stands in one section, and every link leads to an item', () => {
  const items = WORKSPACES.flatMap(workspaceItemKeys);
  expect(new Set(items).size).toBe(items.length);
  const links = WORKSPACES.flatMap(({ home, flow = [], related = [] }) => [
    home,
    ...flow.map(({ item }) => item),
    ...related,
  ]);
  // Comparing the missing links with an empty list makes a failure show their keys.
  expect(links.filter((link) => !items.includes(link))).toEqual([]);
});

test('a stored theme is one of three texts', () => {
  expect(['flow', 'Classic', '', null, undefined, 1].map(isWorkspaceTheme)).toEqual([
    true,
    ...Array(5).fill(false),
  ]);
});
