/*
 * Builds the menu's sections from the catalogs in three arrangements and searches them.
 * classicSections comes first in the flow, because it is the step that applies permissions and
 * module switches; groupByWorkspace and simpleSections only rearrange the items they are given, so
 * they must receive items already filtered. searchSections narrows any list of sections by text.
 * Sections left without items are dropped throughout, so an empty array means that there is
 * nothing to show.
 */
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import Boxes from 'lucide-react-native/icons/boxes';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import ChartPie from 'lucide-react-native/icons/chart-pie';
import ContactRound from 'lucide-react-native/icons/contact-round';
import Factory from 'lucide-react-native/icons/factory';
import Handshake from 'lucide-react-native/icons/handshake';
import House from 'lucide-react-native/icons/house';
import Landmark from 'lucide-react-native/icons/landmark';
import LayoutDashboard from 'lucide-react-native/icons/layout-dashboard';
import List from 'lucide-react-native/icons/list';
import NotebookPen from 'lucide-react-native/icons/notebook-pen';
import Settings from 'lucide-react-native/icons/settings';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import ShoppingCart from 'lucide-react-native/icons/shopping-cart';
import Store from 'lucide-react-native/icons/store';
import Users from 'lucide-react-native/icons/users';
import Wallet from 'lucide-react-native/icons/wallet';
import Workflow from 'lucide-react-native/icons/workflow';
import Wrench from 'lucide-react-native/icons/wrench';
import type { ModuleSwitches } from '@/data';
import {
  canonicalMenuKey,
  SIMPLE_THEME_ITEMS,
  WORKSPACES,
  workspaceItemKeys,
  workspaceOfItem,
} from '@/domain';
import { turkishLowerCase } from '@/lib';
import type { IconType } from '@/ui';
import type { Permissions } from '../screens/can-open';
import { INVENTORY_DEFINITIONS, INVENTORY_OPERATIONS } from './catalog/inventory';
import {
  ACCOUNTING_OPERATIONS,
  CURRENT_ACCOUNT_OPERATIONS,
  FINANCE_OPERATIONS,
  TASK_OPERATIONS,
} from './catalog/operations';
import {
  ACCOUNTING_REPORTS,
  BUSINESS_REPORT_MENU,
  FINANCE_REPORTS,
  GENERAL_REPORTS,
  INVENTORY_REPORTS,
  REPORT_BUILDER_MENU,
  SAVED_REPORTS_MENU,
} from './catalog/reports';
import { ADMIN_MENU_ITEMS, CARD_MENU } from './catalog/settings';
import { type MenuItem, visibleAdminItems, visibleItems } from './menu-item';

export type MenuSection = {
  key: string;
  title: string;
  icon: IconType;
  items: readonly MenuItem[];
  /** The steps of the work that the section's screens serve. */
  flow?: string;
};

/**
 * Lets REPORTS skip a report that the general, finance or inventory lists repeat under the same
 * key, so that the business version is the one shown.
 */
const businessReports = new Set(BUSINESS_REPORT_MENU.map(({ key }) => key));

const REPORTS: readonly MenuItem[] = [
  ...BUSINESS_REPORT_MENU,
  REPORT_BUILDER_MENU,
  SAVED_REPORTS_MENU,
  ...[...GENERAL_REPORTS, ...FINANCE_REPORTS, ...INVENTORY_REPORTS].filter(
    ({ key }) => !businessReports.has(key),
  ),
];

/**
 * The order matters beyond display: groupByWorkspace keeps the first item for an address, so an
 * earlier section wins over a later one.
 */
const SECTIONS: readonly MenuSection[] = [
  { key: 'current', title: 'Cariler', icon: Users, items: CURRENT_ACCOUNT_OPERATIONS },
  { key: 'finance', title: 'Finans, Satış ve Alış', icon: Wallet, items: FINANCE_OPERATIONS },
  { key: 'work', title: 'Görev, CRM, Üretim, Servis ve İK', icon: Workflow, items: TASK_OPERATIONS },
  {
    key: 'stock',
    title: 'Stoklar',
    icon: Boxes,
    items: [...INVENTORY_OPERATIONS, ...INVENTORY_DEFINITIONS],
  },
  {
    key: 'accounting',
    title: 'Resmî Muhasebe',
    icon: BookOpenCheck,
    items: [...ACCOUNTING_OPERATIONS, ...ACCOUNTING_REPORTS],
  },
  { key: 'reports', title: 'Raporlar', icon: ChartColumn, items: REPORTS },
  { key: 'cards', title: 'Kartlar', icon: LayoutDashboard, items: CARD_MENU },
];

/** All that the user may open, by business area. */
export function classicSections(rights: Permissions, modules: ModuleSwitches): MenuSection[] {
  // The prefix keeps these keys apart from those of the other sections, and iconForItem strips it
  // again. The fixed description fills the field that MenuItem requires and lets a search for
  // 'ayarlar' find them all. Permission and module are left out, as they have been checked by now.
  const settings = visibleAdminItems(ADMIN_MENU_ITEMS, rights, modules).map(({ key, label, href }) => ({
    key: `admin-${key}`,
    label,
    description: 'Ayarlar',
    href,
  }));
  return [
    ...SECTIONS.map((section) => ({ ...section, items: visibleItems(section.items, rights, modules) })),
    { key: 'settings', title: 'Ayarlar', icon: Settings, items: settings },
  ].filter(({ items }) => items.length > 0);
}

/** The items that the search text names, in the sections that have any. */
export function searchSections(sections: readonly MenuSection[], search: string): readonly MenuSection[] {
  // Labels are Turkish, so 'FIRSAT' must become 'fırsat' with a dotless ı; the default lower case
  // would give 'firsat' and miss it.
  const needle = turkishLowerCase(search.trim());
  if (!needle) return sections;
  const matches = ({ label, description }: MenuItem) =>
    turkishLowerCase(`${label} ${description}`).includes(needle);
  // Copies each section with fewer items, so the shared sections stay unchanged and keep their
  // title, icon and flow.
  return sections
    .map((section) => ({ ...section, items: section.items.filter(matches) }))
    .filter(({ items }) => items.length > 0);
}

/**
 * Keyed by workspace key. The type accepts any string, so a workspace without an entry compiles
 * and gets the List icon.
 */
const WORKSPACE_ICONS: Readonly<Record<string, IconType>> = {
  home: House,
  sales: ShoppingCart,
  purchasing: ShoppingBag,
  inventory: Boxes,
  store: Store,
  production: Factory,
  accounts: ContactRound,
  finance: Landmark,
  accounting: NotebookPen,
  reports: ChartPie,
  crm: Handshake,
  service: Wrench,
  team: Users,
  settings: Settings,
};

/** The items by workspace, each in the order of its process. Of two items for one screen the first stays. */
export function groupByWorkspace(items: readonly MenuItem[]): MenuSection[] {
  const seen = new Set<string>();
  const byCatalogKey = new Map<string, MenuItem[]>();
  for (const item of items) {
    // Two entries may lead to one screen: 'settings-branches' and 'admin-branches' both open
    // /settings/branches, and the card stays because its section comes before the settings.
    if (seen.has(item.href)) continue;
    seen.add(item.href);
    const key = canonicalMenuKey(item.key);
    // Items with different keys may share a canonical one, so each key holds a list in order of
    // arrival.
    byCatalogKey.set(key, [...(byCatalogKey.get(key) ?? []), item]);
  }

  // The workspace's own key order decides the order of items, not the order in which they came. A
  // key that the user has no item for adds nothing. The flow joins the step labels, as in 'Reçete
  // → Malzeme → İş emri → Kalite', and stays undefined for a workspace without steps.
  const groups = WORKSPACES.map(
    (workspace): MenuSection => ({
      key: `ws-${workspace.key}`,
      title: workspace.label,
      icon: WORKSPACE_ICONS[workspace.key] ?? List,
      items: workspaceItemKeys(workspace).flatMap((key) => byCatalogKey.get(key) ?? []),
      flow: workspace.flow?.map(({ label }) => label).join(' → '),
    }),
  );
  // Catches items that no workspace claims, so that a newly added screen still shows up, at the
  // end under 'Diğer'. This relies on workspaceOfItem and workspaceItemKeys agreeing: an item that
  // the first places but the second doesn't list would vanish.
  const others = [...byCatalogKey].flatMap(([key, found]) => (workspaceOfItem(key) ? [] : found));
  groups.push({ key: 'ws-other', title: 'Diğer', icon: List, items: others });
  return groups.filter((group) => group.items.length > 0);
}

/** Here one item leads to all documents of a side; the catalog has one for each kind. */
const DOCUMENT_ITEMS: Readonly<Record<string, string>> = {
  'sales-invoices': 'sales-documents',
  'purchase-invoices': 'purchase-documents',
  'sales-orders': 'sales-documents',
  'sales-quotes': 'sales-documents',
};

/** The daily work alone. */
export function simpleSections(items: readonly MenuItem[]): MenuSection[] {
  // When two items share a canonical key the later one wins here, unlike in groupByWorkspace.
  const byCatalogKey = new Map(items.map((item) => [canonicalMenuKey(item.key), item]));
  // Sales invoices, orders and quotes all map to 'sales-documents', and the Set then keeps a
  // single entry at the place of the first.
  const keys = new Set(SIMPLE_THEME_ITEMS.map((key) => DOCUMENT_ITEMS[key] ?? key));
  const found = [...keys].flatMap((key) => byCatalogKey.get(key) ?? []);
  // No section at all rather than an empty one, so a user without any of these items gets an empty
  // array.
  return found.length > 0 ? [{ key: 'gunluk-isler', title: 'Günlük İşler', icon: List, items: found }] : [];
}
