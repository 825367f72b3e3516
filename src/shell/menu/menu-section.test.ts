/*
 * Checks the pure functions that arrange the menu, without drawing anything. Most tests start from
 * one classic menu, built with every right and the default modules, and then group, shorten or
 * search it.
 */
import { DEFAULT_COMPANY_MODULES } from '@/domain';
import {
  classicSections,
  groupByWorkspace,
  type MenuSection,
  searchSections,
  simpleSections,
} from './menu-section';

/**
 * Grants every key it is asked for, so that the module switches are what varies between the cases.
 */
const everyRight = { can: () => true, canAny: () => true };
const classic = classicSections(everyRight, DEFAULT_COMPANY_MODULES);
const itemsOf = (sections: readonly MenuSection[]) => sections.flatMap(({ items }) => items);
const labels = (sections: readonly MenuSection[]) => itemsOf(sections).map(({ label }) => label);

test('every screen has one place among the workspaces', () => {
  const groups = groupByWorkspace(itemsOf(classic));
  // The group for leftovers, 'Diğer', is absent, which shows that each item belongs to some
  // workspace.
  expect(groups.map(({ title }) => title)).toEqual([
    'Satış',
    'Satın Alma',
    'Stok ve Depo',
    'Mağaza ve E-Ticaret',
    'Üretim ve Kalite',
    'Cariler',
    'Kasa ve Banka',
    'Muhasebe',
    'Raporlar',
    'Müşteri İlişkileri',
    'Teknik Servis',
    'Ekip ve Personel',
    'Ayarlar',
  ]);
  const places = itemsOf(groups).map(({ href }) => href);
  // Equal sets mean that no screen was lost, and the length below means that none is listed twice.
  expect(new Set(places)).toEqual(new Set(itemsOf(classic).map(({ href }) => href)));
  expect(places).toHaveLength(new Set(places).size);
  expect(groups[4]?.flow).toBe('Reçete → Malzeme → İş emri → Kalite');
  expect(groups[12]?.items[0]?.label).toBe('Çevrimdışı ve Bekleyen İşlemler');
});

test('the simple menu keeps to the daily work', () => {
  expect(labels(simpleSections(itemsOf(classic)))).toEqual([
    'Cari Listesi',
    'Stok Listesi',
    'Satış Belgeleri',
    'Alış Belgeleri',
    'Kasa ve Banka',
    'Gelir ve Gider',
    'Perakende · Hızlı Satış',
    'Görevlerim',
    'Günlük Rapor',
  ]);
  expect(simpleSections([])).toEqual([]);
});

test('a module that an older record lacks is off in the menus, but can be set up', () => {
  // Only sales is named here. The e-documents screen needs its module to be true and goes, while
  // its settings screen stays until the module is explicitly false, as in the last check.
  const shown = labels(classicSections(everyRight, { sales: true }));
  expect(shown).toEqual(expect.arrayContaining(['Satış Belgeleri', 'e-Belge Ayarları', 'Onaylar']));
  expect(shown).not.toContain('e-Belgeler');
  expect(labels(classicSections(everyRight, { edocument: false }))).not.toContain('e-Belge Ayarları');
});

// The cases cover spaces around the text, the Turkish pairs I/ı and İ/i, and a hit in the
// description alone: 'Mali Dönemler' is found by 'ayarlar' because settings items carry that word
// as their description.
test.each([
  [' KASA ', 'Kasa Sayımı ve Devir'],
  ['FIRSAT', 'CRM · Fırsatlar'],
  ['İŞLETME ARA', 'İşletme Ara'],
  ['ayarlar', 'Mali Dönemler'],
])('a search for "%s" finds %s', (search, label) => {
  const found = labels(searchSections(classic, search));
  expect(found).toContain(label);
  // Guards against a search that simply returns everything.
  expect(found).not.toContain('Puantaj');
});
