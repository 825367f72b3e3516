/** A ready arrangement of menus, favourites, start page and home widgets for one kind of work. */
export type WorkspaceProfileDef = {
  /**
   * Names the profile itself. 'sales', 'finance' and 'inventory' are also workspace keys in
   * WORKSPACES, but 'manager' is not, so a profile key can't stand in for a workspace key.
   */
  key: string;
  label: string;
  description: string;
  /** The order of the menu groups on the web and desktop panel. */
  groups: readonly string[];
  /** Menu item keys, as is `landingPage`. */
  favorites: readonly string[];
  /**
   * Holds an item key, not a path. 'dashboard' here is the catalog item of the home workspace;
   * canonicalMenuKey would turn the same word into 'inventory-dashboard', so this value must not
   * go through it.
   */
  landingPage: string;
  /**
   * Widget names form a set of their own, apart from the menu item keys. The list names what to
   * leave out, so an empty one, as in 'manager', hides nothing.
   */
  hiddenWidgets: readonly string[];
};

/**
 * The groups, favourites and widgets are plain strings, so a mistyped key still compiles. Each
 * `groups` list starts with 'anasayfa'.
 */
export const WORKSPACE_PROFILE_DEFS: readonly WorkspaceProfileDef[] = [
  {
    key: 'sales',
    label: 'Satış ve Cari',
    description: 'Teklif, fatura, tahsilat ve müşteri takibi öne çıkar.',
    groups: ['anasayfa', 'islemler', 'siparis-teklif', 'fatura-irsaliye', 'kasa-banka'],
    favorites: ['sales-documents', 'current-accounts', 'invoice-tracking', 'products'],
    landingPage: 'dashboard',
    hiddenWidgets: ['inventory', 'lowStock'],
  },
  {
    key: 'finance',
    label: 'Finans ve Muhasebe',
    description: 'Kasa-banka, gelir-gider, KDV ve kâr/zarar ilk sırada.',
    groups: ['anasayfa', 'kasa-banka', 'masraflar', 'fatura-irsaliye', 'raporlar'],
    favorites: ['cash-accounts', 'income-expense', 'invoice-tracking', 'profit-loss', 'vat-report'],
    landingPage: 'dashboard',
    hiddenWidgets: ['inventory', 'lowStock'],
  },
  {
    key: 'inventory',
    label: 'Stok ve Depo',
    description: 'Ürünler, stok hareketleri, sayım ve düşük stok önde.',
    groups: ['anasayfa', 'stok-islemleri', 'depolar', 'fatura-irsaliye'],
    favorites: [
      'inventory-dashboard',
      'products',
      'stock-movements',
      'stock-counts',
      'inventory-report-low-stock',
    ],
    landingPage: 'inventory-dashboard',
    hiddenWidgets: ['incomeExpense', 'profit', 'cashFlow', 'aging'],
  },
  {
    key: 'manager',
    label: 'Yönetici',
    description: 'Tüm işletmenin özeti: kârlılık, nakit ve kritik uyarılar.',
    groups: ['anasayfa', 'raporlar', 'kasa-banka', 'islemler'],
    favorites: ['profit-loss', 'current-accounts', 'cash-accounts', 'inventory-report-stock-value'],
    landingPage: 'dashboard',
    hiddenWidgets: [],
  },
];
