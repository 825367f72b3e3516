import { type IconType, ListItem } from '@/ui';
import { useOpen } from '../screens/use-open';
import { iconForItem } from './menu-icons';
import type { MenuItem } from './menu-item';

type MenuRowProps = {
  item: Pick<MenuItem, 'key' | 'label' | 'href'>;
  subtitle?: string;
  /** For an item that has no icon of its own. */
  fallbackIcon?: IconType;
};

export function MenuRow({ item, subtitle, fallbackIcon }: MenuRowProps) {
  const open = useOpen();
  return (
    <ListItem
      title={item.label}
      subtitle={subtitle}
      {...iconForItem(item.key, fallbackIcon)}
      onPress={() => open(item.href)}
      testID={`menu-${item.key}`}
    />
  );
}
