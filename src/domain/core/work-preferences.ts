import { isRecord } from '@/lib';
import { id, schema } from './common/schema';
import type { CompanyModuleKey } from './company-modules';

/** Written as literals, so that the app's typed router can check every `mobileHref`. */
export const HOME_SHORTCUTS = [
  {
    key: 'sales-invoice',
    label: 'Satış faturası',
    href: '/trade/new?kind=SALES_INVOICE',
    mobileHref: '/finance/trade/new?kind=SALES_INVOICE',
    permission: 'sales.manage',
    module: 'sales',
  },
  {
    key: 'sales-quote',
    label: 'Teklif',
    href: '/trade/new?kind=SALES_QUOTE',
    mobileHref: '/finance/trade/new?kind=SALES_QUOTE',
    permission: 'sales.manage',
    module: 'sales',
  },
  {
    key: 'sales-order',
    label: 'Satış siparişi',
    href: '/trade/new?kind=SALES_ORDER',
    mobileHref: '/finance/trade/new?kind=SALES_ORDER',
    permission: 'sales.manage',
    module: 'sales',
  },
  {
    key: 'purchase-invoice',
    label: 'Alış faturası',
    href: '/trade/new?kind=PURCHASE_INVOICE',
    mobileHref: '/finance/trade/new?kind=PURCHASE_INVOICE',
    permission: 'purchase.manage',
    module: 'sales',
  },
  {
    key: 'collection',
    label: 'Tahsilat al',
    href: '/cash/bulk',
    mobileHref: '/finance/cash/new?type=COLLECTION',
    permission: 'cash.transact',
    module: 'finance',
  },
  {
    key: 'payment',
    label: 'Ödeme yap',
    href: '/cash/bulk',
    mobileHref: '/finance/cash/new?type=PAYMENT',
    permission: 'cash.transact',
    module: 'finance',
  },
  {
    key: 'expense',
    label: 'Gider gir',
    href: '/finance/income-expense',
    mobileHref: '/finance/cash/new?type=EXPENSE',
    permission: 'cash.transact',
    module: 'finance',
  },
  {
    key: 'new-account',
    label: 'Yeni cari',
    href: '/current-accounts/new',
    mobileHref: '/current-accounts/new',
    permission: 'currentAccount.create',
    module: 'currentAccounts',
  },
  {
    key: 'accounts',
    label: 'Cari listesi',
    href: '/current-accounts',
    mobileHref: '/current-accounts',
    permission: 'currentAccount.view',
    module: 'currentAccounts',
  },
  {
    key: 'new-product',
    label: 'Yeni ürün',
    href: '/products/new',
    mobileHref: '/inventory/products/new',
    permission: 'product.create',
    module: 'inventory',
  },
  {
    key: 'price-check',
    label: 'Fiyat sor',
    href: '/products/price-check',
    mobileHref: '/inventory/price-check',
    permission: 'product.view',
    module: 'inventory',
  },
  {
    key: 'stock-count',
    label: 'Stok sayımı',
    href: '/inventory/counts/new',
    mobileHref: '/inventory/counts/new',
    permission: 'stock.count',
    module: 'inventory',
  },
  {
    key: 'purchase-suggestions',
    label: 'Kritik stoktan sipariş',
    href: '/purchases/suggestions',
    mobileHref: '/finance/purchase-suggestions',
    permission: 'purchase.view',
    module: 'sales',
  },
  {
    key: 'invoice-tracking',
    label: 'Vadesi gelenler',
    href: '/finance/invoices',
    mobileHref: '/finance/invoices',
    permission: 'sales.view',
    module: 'sales',
  },
  {
    key: 'new-task',
    label: 'Yeni görev',
    href: '/tasks?new=1',
    mobileHref: '/tasks/new',
    permission: 'task.manage',
    module: undefined,
  },
  {
    key: 'new-service',
    label: 'Servis kaydı',
    href: '/service?new=1',
    mobileHref: '/service/new',
    permission: 'service.manage',
    module: 'service',
  },
] as const satisfies readonly {
  key: string;
  label: string;
  /** The route in the web client. */
  href: string;
  /** The route in this app. */
  mobileHref: string;
  permission: string;
  /** Undefined where no module has to be on. */
  module: CompanyModuleKey | undefined;
}[];

export type HomeShortcut = (typeof HOME_SHORTCUTS)[number];
export type HomeShortcutKey = HomeShortcut['key'];

export const DEFAULT_HOME_SHORTCUTS: readonly HomeShortcutKey[] = [
  'sales-invoice',
  'collection',
  'new-account',
  'price-check',
];

/** What a company's new documents and transactions start with. */
export type WorkDefaults = {
  warehouseId?: string;
  cashAccountId?: string;
  /** Days from an invoice's date to its due date. */
  paymentDays?: number;
  /** Which of the three sales prices the lines take. */
  priceLevel?: 1 | 2 | 3;
};

export const MAX_HOME_SHORTCUTS = 12;
const idSchema = schema(() => id());

const isId = (value: unknown): value is string => idSchema.safeParse(value).success;
const isShortcutKey = (value: unknown): value is HomeShortcutKey =>
  HOME_SHORTCUTS.some(({ key }) => key === value);
const isPriceLevel = (value: unknown): value is 1 | 2 | 3 => value === 1 || value === 2 || value === 3;
const isPaymentDays = (value: unknown): value is number =>
  typeof value === 'number' && Number.isInteger(value) && value >= 0 && value <= 365;

/** The stored choice without repeats and unknown keys; undefined when none is stored. */
export function sanitizeHomeShortcuts(value: unknown): HomeShortcutKey[] | undefined {
  if (!Array.isArray(value)) return undefined;
  return [...new Set(value.filter(isShortcutKey))].slice(0, MAX_HOME_SHORTCUTS);
}

/** Puts the id first; the oldest ones beyond `limit` drop out. */
export function pushRecent(list: readonly string[] | undefined, id: string, limit = 10): string[] {
  return [id, ...(list ?? []).filter((other) => other !== id)].slice(0, limit);
}

/** Takes the id out of the list, or puts it first when the list lacks it. */
export function toggleInList(list: readonly string[] | undefined, id: string, limit = 50): string[] {
  return list?.includes(id) ? list.filter((other) => other !== id) : pushRecent(list, id, limit);
}

/** The entries of a stored record that are kept under a company's id. */
function companyEntries(value: unknown): [string, unknown][] {
  return isRecord(value) ? Object.entries(value).filter(([companyId]) => isId(companyId)) : [];
}

/** Stored id lists by company, without what is no id and without repeats. */
export function sanitizeIdLists(value: unknown, limit = 50): Record<string, string[]> {
  const lists = companyEntries(value).flatMap(([companyId, list]) =>
    Array.isArray(list) ? [[companyId, [...new Set(list.filter(isId))].slice(0, limit)] as const] : [],
  );
  return Object.fromEntries(lists);
}

function sanitizeDefaults(value: object): WorkDefaults {
  const { warehouseId, cashAccountId, paymentDays, priceLevel }: Record<string, unknown> = { ...value };
  return {
    ...(isId(warehouseId) && { warehouseId }),
    ...(isId(cashAccountId) && { cashAccountId }),
    ...(isPaymentDays(paymentDays) && { paymentDays }),
    ...(isPriceLevel(priceLevel) && { priceLevel }),
  };
}

/** Stored work defaults by company, without the fields that hold no usable value. */
export function sanitizeWorkDefaults(value: unknown): Record<string, WorkDefaults> {
  const defaults = companyEntries(value).flatMap(([companyId, entry]) =>
    typeof entry === 'object' && entry !== null ? [[companyId, sanitizeDefaults(entry)] as const] : [],
  );
  return Object.fromEntries(defaults);
}
