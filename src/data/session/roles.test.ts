/*
 * These tests pin the built-in roles to fixed key counts and known keys, and check how empty lists
 * and company-made role names are treated.
 */
import { ALL_PERMISSIONS, hasAnyPermission, hasPermission } from './permission-catalog';
import { DEFAULT_ROLE_PERMISSIONS, roleLabel, SYSTEM_ROLES } from './roles';

test('the built-in roles hold as many keys as the service gives them', () => {
  const counts = SYSTEM_ROLES.map((role) => DEFAULT_ROLE_PERMISSIONS[role].length);
  // Counts follow the order of SYSTEM_ROLES; 75 against 72 is the accountant's audit.view,
  // accounting.view and accounting.manage.
  expect(counts).toEqual([130, 129, 51, 75, 72, 34, 35, 28, 16, 21, 20, 15, 28, 7]);
  for (const role of SYSTEM_ROLES)
    expect(hasPermission(ALL_PERMISSIONS, DEFAULT_ROLE_PERMISSIONS[role])).toBe(true);
});

test('an empty list needs nothing and offers nothing', () => {
  expect(hasPermission([], [])).toBe(true);
  expect(hasAnyPermission(['sales.view'], [])).toBe(false);
  expect(hasPermission(['sales.view'], ['sales.view', 'sales.post'])).toBe(false);
});

test('a role of the company keeps its own name', () => {
  // Every plain object inherits `constructor`, so an unguarded label lookup would return a
  // function.
  expect([roleLabel('OWNER'), roleLabel('Depo Şefi'), roleLabel('constructor')]).toEqual([
    'Sahip',
    'Depo Şefi',
    'constructor',
  ]);
});
