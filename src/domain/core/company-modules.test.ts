/*
 * Holds the dependency check to its catalog order and shows how the full record and the change
 * treat a switch that is missing.
 */
import {
  companyModulesSchema,
  companyModulesUpdateSchema,
  DEFAULT_COMPANY_MODULES,
  findModuleDependencyViolation,
} from './company-modules';

const all = DEFAULT_COMPANY_MODULES;

// With `sales` off, `retail` and `ecommerce` lack it too, but `edocument` comes first in the
// catalog and is the one reported.
test.each([
  [all, null],
  [{}, null],
  [
    { ...all, currentAccounts: false },
    { module: 'Satış ve Alış', requires: 'Cari Hesaplar' },
  ],
  [
    { ...all, sales: false },
    { module: 'e-Belge', requires: 'Satış ve Alış' },
  ],
  [
    { currentAccounts: true, accounting: true },
    { module: 'Resmî Muhasebe', requires: 'Kasa ve Banka' },
  ],
  [
    { finance: true, accounting: true },
    { module: 'Kasa ve Banka', requires: 'Cari Hesaplar' },
  ],
])('dependencies of %j', (switches, violation) => {
  expect(findModuleDependencyViolation(switches)).toEqual(violation);
});

test('later switches are on in an old record and stay out of a change', () => {
  const first = { currentAccounts: true, inventory: true, vehicles: true, sales: true, finance: true };
  expect(companyModulesSchema.parse(first)).toEqual(all);
  expect(companyModulesUpdateSchema.parse(first)).toEqual(first);
  // A first switch set to undefined counts as missing, so the change is refused.
  expect(companyModulesUpdateSchema.safeParse({ ...first, vehicles: undefined }).success).toBe(false);
});
