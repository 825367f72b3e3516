import { useRouter } from 'expo-router';
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import FilePlus from 'lucide-react-native/icons/file-plus';
import Package from 'lucide-react-native/icons/package';
import Receipt from 'lucide-react-native/icons/receipt';
import Tag from 'lucide-react-native/icons/tag';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { useCompanyModules, usePermissions } from '@/data';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import type { CompanyModuleKey } from '@/domain';
import {
  fontSize,
  IconTile,
  type IconTone,
  type IconType,
  kitStyles,
  Panel,
  SectionTitle,
  s,
  theme,
} from '@/ui';
import { type Address, useCanOpen } from '../screens/can-open';
import { MyShortcuts } from './my-shortcuts';

type QuickAction = {
  key: string;
  label: string;
  icon: IconType;
  tone: IconTone;
  href: Address;
  module?: CompanyModuleKey;
};

const QUICK_ACTIONS: readonly QuickAction[] = [
  {
    key: 'sale',
    label: 'Satış Faturası',
    icon: FilePlus,
    tone: 'red',
    href: '/finance/trade/new?kind=SALES_INVOICE',
    module: 'sales',
  },
  {
    key: 'collection',
    label: 'Tahsilat',
    icon: ArrowDownLeft,
    tone: 'green',
    href: '/finance/cash/new?type=COLLECTION',
    module: 'finance',
  },
  {
    key: 'payment',
    label: 'Ödeme',
    icon: ArrowUpRight,
    tone: 'amber',
    href: '/finance/cash/new?type=PAYMENT',
    module: 'finance',
  },
  {
    key: 'expense',
    label: 'Gider',
    icon: Receipt,
    tone: 'violet',
    href: '/finance/cash/new?type=EXPENSE',
    module: 'finance',
  },
  {
    key: 'account',
    label: 'Yeni Cari',
    icon: UserPlus,
    tone: 'blue',
    href: '/current-accounts/new',
    module: 'currentAccounts',
  },
  {
    key: 'products',
    label: 'Ürünler',
    icon: Package,
    tone: 'blue',
    href: '/inventory/products',
    module: 'inventory',
  },
  {
    key: 'price',
    label: 'Fiyat Sor',
    icon: Tag,
    tone: 'red',
    href: '/inventory/price-check',
    module: 'inventory',
  },
  {
    key: 'task',
    label: 'Görev',
    icon: ClipboardList,
    tone: 'teal',
    href: '/tasks/new',
  },
];

/** The user's own shortcuts, and below them what is done most in a business. */
export function QuickActions() {
  const router = useRouter();
  const { loading } = usePermissions();
  const canOpen = useCanOpen();
  const modules = useCompanyModules();
  // A module that the company's record lacks counts as off here, unlike in the shortcuts.
  const actions = QUICK_ACTIONS.filter(
    ({ href, module }) => canOpen(href) && (!module || modules[module] === true),
  );

  if (loading) return <Panel style={styles.expected} />;
  const hasActions = actions.length > 0;
  return (
    // One frame for both faces: the shortcuts may be open for editing while the rights arrive.
    <View style={hasActions && [kitStyles.panel, styles.card]}>
      <MyShortcuts />
      {hasActions && <SectionTitle>Hızlı işlemler</SectionTitle>}
      <View style={styles.grid}>
        {actions.map(({ key, label, icon, tone, href }) => (
          <Pressable
            key={key}
            role="button"
            aria-label={label}
            onPress={() => router.push(href)}
            style={({ pressed }) => [styles.action, pressed && styles.pressed]}
            testID={`quick-${key}`}
          >
            <IconTile icon={icon} tone={tone} size={48} />
            <Text numberOfLines={2} maxFontSizeMultiplier={1.3} style={styles.label}>
              {label}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // The first title has room of its own above it.
  card: { paddingTop: s.sm },
  // Holds the card's place, so that nothing below it moves as the rights arrive.
  expected: { minHeight: 340 },
  // On phones the set-up button floats over the end of whichever row lies at the foot of the page.
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingRight: s.xl, rowGap: s.md },
  action: { alignItems: 'center', gap: s.xs, paddingHorizontal: 2, width: '25%' },
  pressed: { opacity: 0.6 },
  label: { color: theme.textPrimary, fontSize: fontSize.xs, fontWeight: 600, textAlign: 'center' },
});
