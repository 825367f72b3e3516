/*
 * Turns one table of role labels into the role type, the role list and the default keys of each
 * role. The key lists build on each other: small shared lists are spread into larger ones, those
 * into one list per role, and the last step removes repeats. All of it is computed once, when the
 * module loads, so a list must be declared before the one that spreads it. Keys are checked
 * against the permission catalogue by the compiler, not at run time.
 */
import { ALL_PERMISSIONS, type PermissionKey } from './permission-catalog';

/**
 * The keys here define which roles exist: a role added here also needs its list in `roleKeys`, or
 * the code no longer compiles. Their order becomes the order of SYSTEM_ROLES.
 */
export const SYSTEM_ROLE_LABELS = {
  OWNER: 'Sahip',
  COMPANY_ADMIN: 'Şirket Yöneticisi',
  BRANCH_MANAGER: 'Şube Müdürü',
  ACCOUNTANT: 'Muhasebeci',
  FINANCE_USER: 'Finans Kullanıcısı',
  SALES_USER: 'Satış Kullanıcısı',
  PURCHASING_USER: 'Satın Alma Kullanıcısı',
  WAREHOUSE_USER: 'Depo Kullanıcısı',
  VEHICLE_USER: 'Araç / Saha Kullanıcısı',
  PRODUCTION_USER: 'Üretim Kullanıcısı',
  CRM_USER: 'CRM Kullanıcısı',
  HR_USER: 'İK Kullanıcısı',
  AUDITOR: 'Denetçi',
  READ_ONLY: 'Görüntüleyici',
} as const;

export type Role = keyof typeof SYSTEM_ROLE_LABELS;

export const SYSTEM_ROLES = Object.keys(SYSTEM_ROLE_LABELS) as Role[];
/**
 * Shares its name with the type, so `Role.OWNER` works as a value and is typed as exactly 'OWNER'.
 * The cast is needed because Object.fromEntries loses the link between key and value.
 */
export const Role = Object.fromEntries(SYSTEM_ROLES.map((role) => [role, role])) as { [Key in Role]: Key };
/**
 * Typed as a set of strings, so that any role name can be looked up without a cast.
 */
export const BUILT_IN_ROLES: ReadonlySet<string> = new Set(SYSTEM_ROLES);

/**
 * Asks the set instead of the label object, where inherited names such as 'constructor' would be
 * found too.
 */
const isBuiltIn = (role: string): role is Role => BUILT_IN_ROLES.has(role);

/** The label of a built-in role; a role that the company made shows its own name. */
export const roleLabel = (role: string): string => (isBuiltIn(role) ? SYSTEM_ROLE_LABELS[role] : role);

/**
 * Splits at the first dot, for each key of the union in turn: 'stock.viewCost' gives 'stock' here
 * and 'viewCost' in Action<'stock'>. So `keys` accepts an action only in an area that has it.
 */
type Area<Key extends PermissionKey = PermissionKey> = Key extends `${infer Name}.${string}` ? Name : never;
type Action<
  Name extends Area,
  Key extends PermissionKey = PermissionKey,
> = Key extends `${Name}.${infer Rest}` ? Rest : never;

/** The keys of one area: `keys('crm', 'view', 'manage')`. */
const keys = <Name extends Area>(area: Name, ...actions: Action<Name>[]) =>
  actions.map((action) => `${area}.${action}` as PermissionKey);

/**
 * Part of every list that is written out below, except READ_ONLY.
 */
const everyday: PermissionKey[] = [
  'dashboard.view',
  'notification.view',
  'file.view',
  'task.view',
  'hr.leaveRequest',
  'expenseClaim.create',
  'file.upload',
  'purchaseRequest.create',
];
const accounts = keys(
  'currentAccount',
  'view',
  'create',
  'update',
  'viewBalance',
  'viewStatement',
  'manageContacts',
  'manageAddresses',
  'manageNotes',
  'manageTags',
);
const allAccounts = [
  ...accounts,
  ...keys(
    'currentAccount',
    'delete',
    'viewSensitive',
    'manageGroups',
    'manageCustomFields',
    'viewPrivateNotes',
    'manageFiles',
    'setOpeningBalance',
    'manualAdjustment',
    'reverseTransaction',
    'export',
    'import',
    'reconciliationView',
    'reconciliationManage',
  ),
];
/**
 * The annotation is needed: bare strings in an array would widen to string[], which `roleKeys`
 * doesn't accept. Lists made by `keys` alone are typed already.
 */
const stockView: PermissionKey[] = [
  'product.view',
  'warehouse.view',
  'warehouse.viewStock',
  'stock.movementView',
];
const stockWork = [
  ...stockView,
  ...keys('stock', 'movementCreate', 'adjust', 'transfer', 'count', 'reserve'),
];
/**
 * Holds prices, costs and master data, but not the movement, adjusting, transfer, count and
 * reserve keys of `stockWork`; a role with this list can reverse stock yet not book it.
 */
const catalogue: PermissionKey[] = [
  ...stockView,
  ...keys(
    'product',
    'create',
    'update',
    'archive',
    'viewCost',
    'managePrice',
    'import',
    'export',
    'manageTags',
  ),
  'category.manage',
  'brand.manage',
  'unit.manage',
  'taxRate.manage',
  'warehouse.manage',
  'stock.viewCost',
  'stock.export',
  'stock.reverse',
];
/**
 * Taken from the catalogue, so a new vehicle key reaches the four roles that spread this list
 * without an edit here. The dot keeps out areas whose names merely begin with "vehicle".
 */
const vehicles = ALL_PERMISSIONS.filter((key) => key.startsWith('vehicle.'));
const vehicleField = keys('vehicle', 'view', 'stockView', 'stockCount', 'stockSubmit');
/**
 * Includes posting. The sales and purchasing roles spell out view and manage of their own area
 * instead, and so can't post.
 */
const trade = [...keys('sales', 'view', 'manage', 'post'), ...keys('purchase', 'view', 'manage', 'post')];
const cash: PermissionKey[] = [
  ...keys('cash', 'view', 'manage', 'transact', 'reverse'),
  'financeReport.view',
  'file.upload',
];

/**
 * A list may name a key twice: ACCOUNTANT and FINANCE_USER get 'file.upload' from both `everyday`
 * and `cash`. Read DEFAULT_ROLE_PERMISSIONS, where repeats are gone, for anything that counts or
 * shows keys. OWNER and COMPANY_ADMIN follow the catalogue, so a new key is theirs at once, while
 * the other roles get it only through a list that names it or filters for it.
 */
const roleKeys: Record<Role, readonly PermissionKey[]> = {
  OWNER: ALL_PERMISSIONS,
  COMPANY_ADMIN: ALL_PERMISSIONS.filter((key) => key !== 'organization.update'),
  BRANCH_MANAGER: [
    ...everyday,
    'task.viewAll',
    'task.manage',
    ...keys('crm', 'view', 'manage', 'viewAll'),
    'personnel.view',
    'hr.leaveApprove',
    'hr.attendance',
    'expenseClaim.approve',
    'purchaseRequest.approve',
    ...keys('quality', 'view', 'manage'),
    ...keys('service', 'view', 'manage'),
    ...keys('production', 'view', 'manage'),
    ...keys('retail', 'sell', 'manage'),
    ...keys('ecommerce', 'view', 'manage'),
    'branch.view',
    'user.view',
    'settings.view',
    'audit.view',
    ...keys('currentAccount', 'view', 'viewBalance', 'viewStatement'),
    ...stockView,
    ...vehicles,
    'sales.view',
    'purchase.view',
    'cash.view',
  ],
  ACCOUNTANT: [
    ...everyday,
    'fiscalPeriod.view',
    'audit.view',
    'accounting.view',
    'accounting.manage',
    'expenseClaim.approve',
    ...allAccounts,
    ...catalogue,
    ...vehicles,
    ...trade,
    ...cash,
  ],
  FINANCE_USER: [
    ...everyday,
    'fiscalPeriod.view',
    'expenseClaim.approve',
    ...allAccounts,
    ...catalogue,
    ...vehicles,
    ...trade,
    ...cash,
  ],
  SALES_USER: [
    ...everyday,
    ...accounts,
    ...stockView,
    ...keys('lead', 'view', 'manage'),
    ...keys('crm', 'view', 'manage'),
    ...keys('service', 'view', 'manage'),
    'retail.sell',
    ...keys('ecommerce', 'view', 'manage'),
    ...keys('sales', 'view', 'manage'),
    'vehicle.view',
    'vehicle.stockView',
  ],
  PURCHASING_USER: [
    ...everyday,
    ...accounts,
    ...stockView,
    'product.viewCost',
    'stock.viewCost',
    ...vehicles,
    ...keys('purchase', 'view', 'manage'),
    'quality.view',
  ],
  WAREHOUSE_USER: [
    ...everyday,
    ...stockWork,
    ...keys(
      'vehicle',
      'view',
      'stockView',
      'stockTransfer',
      'stockCount',
      'stockSubmit',
      'stockApprove',
      'qrPrint',
    ),
    'production.view',
    'ecommerce.view',
    ...keys('quality', 'view', 'manage'),
  ],
  VEHICLE_USER: [...everyday, ...stockView, ...vehicleField],
  PRODUCTION_USER: [
    ...everyday,
    ...stockWork,
    ...keys('production', 'view', 'manage'),
    ...keys('quality', 'view', 'manage'),
  ],
  CRM_USER: [...everyday, ...accounts, ...keys('crm', 'view', 'manage', 'viewAll')],
  HR_USER: [
    ...everyday,
    'user.view',
    ...keys('personnel', 'view', 'manage', 'viewSalary'),
    'hr.leaveApprove',
    'hr.attendance',
    'expenseClaim.approve',
  ],
  AUDITOR: [
    ...everyday,
    'audit.view',
    'settings.view',
    ...keys('currentAccount', 'view', 'viewBalance', 'viewSensitive', 'viewStatement', 'reconciliationView'),
    ...stockView,
    'product.viewCost',
    'stock.viewCost',
    'vehicle.view',
    'vehicle.stockView',
    'sales.view',
    'purchase.view',
    'cash.view',
    'financeReport.view',
    'accounting.view',
  ],
  READ_ONLY: [
    'dashboard.view',
    'notification.view',
    'currentAccount.view',
    'currentAccount.viewStatement',
    'product.view',
    'warehouse.view',
    'vehicle.view',
  ],
};

/** What the built-in roles hold until a company changes them. */
export const DEFAULT_ROLE_PERMISSIONS: Readonly<Record<Role, readonly PermissionKey[]>> = Object.fromEntries(
  SYSTEM_ROLES.map((role) => [role, [...new Set(roleKeys[role])]]),
) as Record<Role, PermissionKey[]>;
