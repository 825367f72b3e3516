import type { ModuleSwitches } from '@/data';
import type { CompanyModuleKey } from '@/domain';
import { type Address, canOpen, type Permissions } from '../screens/can-open';

/** A screen that the menus open. Two items may open the same one. */
export type MenuItem = {
  key: string;
  label: string;
  description: string;
  href: Address;
  /** The key that the user must hold beside what the screen itself asks for. */
  permission?: string;
  /** The keys of which the user must hold one. */
  anyPermission?: readonly string[];
  /** The company's module that the screen belongs to. */
  module?: CompanyModuleKey;
};

export type SettingsItem = Omit<MenuItem, 'description' | 'anyPermission'>;

/** The items that the user may open. A module that the record lacks counts as off. */
export const visibleItems = (
  items: readonly MenuItem[],
  permissions: Permissions,
  modules?: ModuleSwitches,
) =>
  items.filter(
    ({ href, permission, anyPermission, module }) =>
      (!module || !modules || modules[module] === true) &&
      (!permission || permissions.can(permission)) &&
      (!anyPermission || permissions.canAny(anyPermission)) &&
      canOpen(href, permissions),
  );

/** The settings that the user may open. A module that the record lacks counts as on, so that it can be set up. */
export const visibleAdminItems = (
  items: readonly SettingsItem[],
  permissions: Permissions,
  modules?: ModuleSwitches,
) =>
  items.filter(
    ({ href, permission, module }) =>
      (!module || !modules || modules[module] !== false) &&
      (!permission || permissions.can(permission)) &&
      canOpen(href, permissions),
  );
