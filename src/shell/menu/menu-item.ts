import type { ModuleSwitches, PermissionsState } from '@/data';
import type { CompanyModuleKey } from '@/domain';

/** A screen that the menus open. Two items may open the same one. */
export type MenuItem = {
  key: string;
  label: string;
  description: string;
  href: string;
  /** The key that the user must hold. */
  permission?: string;
  /** The keys of which the user must hold one. */
  anyPermission?: readonly string[];
  /** The company's module that the screen belongs to. */
  module?: CompanyModuleKey;
};

export type SettingsItem = Omit<MenuItem, 'description' | 'anyPermission'>;

export type Permissions = Pick<PermissionsState, 'can' | 'canAny'>;

/** The items that the user may open. A module that the record lacks counts as off. */
export const visibleItems = (
  items: readonly MenuItem[],
  { can, canAny }: Permissions,
  modules?: ModuleSwitches,
) =>
  items.filter(
    ({ permission, anyPermission, module }) =>
      (!module || !modules || modules[module] === true) &&
      (!permission || can(permission)) &&
      (!anyPermission || canAny(anyPermission)),
  );

/** The settings that the user may open. A module that the record lacks counts as on, so that it can be set up. */
export const visibleAdminItems = (
  items: readonly SettingsItem[],
  { can }: Pick<Permissions, 'can'>,
  modules?: ModuleSwitches,
) =>
  items.filter(
    ({ permission, module }) =>
      (!module || !modules || modules[module] !== false) && (!permission || can(permission)),
  );
