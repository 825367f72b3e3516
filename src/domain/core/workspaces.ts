/*
 * Leads from a menu key to the workspace that owns its screen, and describes the themes in which
 * the menus can appear. A mobile key goes through canonicalMenuKey first, and workspaceOfItem then
 * looks the result up in a map built from the catalog when the module loads: 'cash' becomes
 * 'cash-accounts', which belongs to finance. A key that is already a catalog item goes straight to
 * workspaceOfItem.
 */
import { WORKSPACES, type WorkspaceDefinition } from './workspace-catalog';

export const WORKSPACE_THEMES = ['classic', 'flow', 'simple'] as const;

/** How the menus present the workspaces. */
export type WorkspaceTheme = (typeof WORKSPACE_THEMES)[number];
export type WorkspaceThemeOption = { key: WorkspaceTheme; label: string; description: string };

export const DEFAULT_WORKSPACE_THEME: WorkspaceTheme = 'classic';

/**
 * The compiler doesn't notice when a theme has no entry here, so a text added to WORKSPACE_THEMES
 * needs its option added by hand.
 */
export const WORKSPACE_THEME_OPTIONS: readonly WorkspaceThemeOption[] = [
  {
    key: 'classic',
    label: 'Klasik',
    description:
      'Tüm ekranlar ön muhasebe programlarındaki gibi ayrı bölümlerde: Cari, Stok, Fatura, İrsaliye, Sipariş, Kasa, Banka… Her şey menüde.',
  },
  {
    key: 'flow',
    label: 'İş Akışı',
    description:
      'Bağlantılı ekranlar tek çalışma alanında: Satış alanında teklif, sipariş, irsaliye, fatura, tahsilat ve iade yan yana; üstte süreç şeridi. Menü 13 başlığa iner.',
  },
  {
    key: 'simple',
    label: 'Sade',
    description:
      'Menüde yalnız günlük işler (cari, stok, fatura, sipariş, kasa, görevler). Diğer ekranlar "Tüm Ekranlar" sayfasından ve aramadan açılır.',
  },
];

/** Items that only the desktop menus show. */
export const DESKTOP_ONLY_MENU_ITEMS: readonly string[] = ['notifications', 'profile', 'settings'];

/** The daily work that the simple theme shows, in display order. */
export const SIMPLE_THEME_ITEMS: readonly string[] = [
  'current-accounts',
  'products',
  'sales-invoices',
  'purchase-invoices',
  'sales-orders',
  'sales-quotes',
  'cash-accounts',
  'income-expense',
  'retail-pos',
  'tasks',
  'daily-activity',
];

/** What the simple theme keeps of the home workspace. */
export const SIMPLE_THEME_HOME_ITEMS: readonly string[] = ['home', 'dashboard', 'all-screens'];

/** The web page that lists every screen. */
export const ALL_SCREENS_PATH = '/ekranlar';

/** The mobile menu's own keys and the catalog items that they stand for. */
export const MOBILE_ITEM_ALIASES: Readonly<Record<string, string>> = {
  crm: 'crm-opportunities',
  ecommerce: 'ecommerce-orders',
  retail: 'retail-pos',
  production: 'production-orders',
  service: 'service-tickets',
  cash: 'cash-accounts',
  cheques: 'cheque-notes',
  sales: 'sales-documents',
  purchases: 'purchase-documents',
  recurring: 'recurring-invoices',
  dashboard: 'inventory-dashboard',
  movements: 'stock-movements',
  transfers: 'stock-transfers',
  counts: 'stock-counts',
  reservations: 'stock-reservations',
  'import-export': 'inventory-import',
  'low-stock': 'inventory-report-low-stock',
  'stock-value': 'inventory-report-stock-value',
  categories: 'settings-categories',
  brands: 'settings-brands',
  units: 'settings-units',
  'tax-rates': 'settings-tax-rates',
  'scanner-devices': 'settings-scanner-devices',
  'thermal-settings': 'settings-print',
  print: 'settings-print',
  company: 'settings-company',
  branches: 'settings-branches',
  'fiscal-periods': 'settings-fiscal-periods',
  users: 'settings-users',
  roles: 'settings-roles',
  customization: 'settings-customization',
  'approval-rules': 'settings-approvals',
  'data-backup': 'settings-backup',
  'access-control': 'settings-access-control',
  integrations: 'settings-integrations',
  migration: 'settings-migration',
  automations: 'settings-automations',
  'custom-fields': 'settings-custom-fields',
  messaging: 'settings-messaging',
  payments: 'settings-payments',
  'google-maps': 'settings-google-maps',
  'api-keys': 'settings-api-keys',
  leads: 'settings-leads',
  offline: 'settings-preferences',
};

/**
 * Takes any value, so a stored setting can be tested before use. Case counts: 'Classic' is
 * refused.
 */
export const isWorkspaceTheme = (value: unknown): value is WorkspaceTheme =>
  WORKSPACE_THEMES.some((theme) => theme === value);

/** The catalog item of a menu key; the mobile settings items carry "admin-" before theirs. */
export function canonicalMenuKey(menuKey: string): string {
  // The prefix has to go before the lookup, because the aliases are written without it:
  // 'admin-company' becomes 'company' and then 'settings-company'.
  const key = menuKey.replace(/^admin-/, '');
  // Object.hasOwn keeps a key such as 'constructor' from finding what each object inherits. A key
  // without an alias comes back as it is, so the result need not be a catalog item.
  return Object.hasOwn(MOBILE_ITEM_ALIASES, key) ? (MOBILE_ITEM_ALIASES[key] ?? key) : key;
}

/**
 * Leaves out flow steps and related links, and keeps repeats, which the catalog test needs to find
 * them.
 */
export const workspaceItemKeys = (workspace: WorkspaceDefinition): string[] =>
  workspace.sections.flatMap(({ items }) => items);

/**
 * If two sections held the same item, the later workspace would silently win. `as const` makes
 * each pair a tuple, as the Map constructor expects.
 */
const workspaceOf = new Map(
  WORKSPACES.flatMap((workspace) => workspaceItemKeys(workspace).map((item) => [item, workspace] as const)),
);

/**
 * Undefined for keys outside the catalog, including mobile aliases that were not resolved first.
 */
export const workspaceOfItem = (item: string): WorkspaceDefinition | undefined => workspaceOf.get(item);
