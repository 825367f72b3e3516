/*
 * Draws one menu item as a pressable list row that looks up its icon by key and pushes the item's
 * address on the router.
 */
import { useRouter } from 'expo-router';
import { type IconType, ListItem } from '@/ui';
import { iconForItem } from './menu-icons';
import type { MenuItem } from './menu-item';

type MenuRowProps = {
  item: Pick<MenuItem, 'key' | 'label' | 'href'>;
  /**
   * Undefined in compact lists, where MenuList leaves the description out.
   */
  subtitle?: string;
  /** For an item that has no icon of its own. */
  fallbackIcon?: IconType;
};

export function MenuRow({ item, subtitle, fallbackIcon }: MenuRowProps) {
  const router = useRouter();
  return (
    <ListItem
      title={item.label}
      subtitle={subtitle}
      {...iconForItem(item.key, fallbackIcon)}
      onPress={() => router.push(item.href)}
      testID={`menu-${item.key}`}
    />
  );
}
