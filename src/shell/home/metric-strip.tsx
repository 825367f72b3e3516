/*
 * Lays out a dashboard summary as a sideways scrolling row of small tiles. MetricStrip decides
 * from the parts present in the summary which groups of tiles appear, formats the money amounts
 * and gets a press handler for each address from useWayTo. Metric then draws a single tile,
 * pressable or plain depending on whether a handler reached it. The strip keeps no state of its
 * own, so a new summary simply yields new tiles.
 */
import Building2 from 'lucide-react-native/icons/building-2';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Package from 'lucide-react-native/icons/package';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import UserPlus from 'lucide-react-native/icons/user-plus';
import Wallet from 'lucide-react-native/icons/wallet';
import { Pressable, ScrollView, StyleSheet, Text, View } from '@/design-system';
import {
  fontSize,
  formatMoney,
  IconTile,
  type IconTone,
  type IconType,
  kitStyles,
  SectionTitle,
  s,
  shadowStyle,
  shrinkToFit,
  theme,
} from '@/ui';
import { useWayTo } from '../screens/can-open';
import type { DashboardSummary } from './dashboard-summary';

/** The company in some numbers, side by side. */
export function MetricStrip({ data }: { data: DashboardSummary }) {
  // Called with an address during render, it hands back what goes straight into onPress. Being a
  // hook, it has to run before the early return below.
  const open = useWayTo();
  const { tradeSummary, inventorySummary, currentAccountSummary } = data;
  // The empty fallback lets a missing trade summary pass: all three names are then undefined, and
  // the tiles that hang on sales or purchases drop out.
  const { sales, purchases, currency } = tradeSummary ?? {};
  // Otherwise the title would stand over an empty row. The test looks at the parts, not at their
  // figures: an inventorySummary with 0 warehouses still shows its tile with a 0.
  if (!sales && !purchases && !inventorySummary && !currentAccountSummary) return null;

  return (
    <View style={styles.section}>
      <SectionTitle>Özet</SectionTitle>
      <ScrollView
        horizontal
        contentContainerStyle={styles.tiles}
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
      >
        {sales && (
          <>
            <Metric
              label="Tahsil Edilecek"
              value={formatMoney(sales.receivableTotal, currency)}
              icon={TrendingUp}
              tone="green"
              onPress={open('/finance/invoices?side=SALES')}
            />
            <Metric
              label="Bekleyen Sipariş"
              value={sales.openOrders}
              icon={ClipboardList}
              tone="blue"
              onPress={open('/finance/trade?side=SALES&kind=SALES_ORDER&status=CONFIRMED')}
            />
          </>
        )}
        {purchases && (
          <Metric
            label="Ödenecek"
            value={formatMoney(purchases.payableTotal, currency)}
            icon={Wallet}
            tone="amber"
          />
        )}
        {inventorySummary && (
          <>
            <Metric
              label="Aktif Ürün"
              value={inventorySummary.activeProducts}
              icon={Package}
              tone="blue"
              onPress={open('/inventory/products')}
            />
            <Metric
              label="Depo"
              value={inventorySummary.warehouses}
              icon={Building2}
              tone="slate"
              onPress={open('/inventory/warehouses')}
            />
          </>
        )}
        {currentAccountSummary && (
          <>
            <Metric
              label="Toplam Müşteri"
              value={currentAccountSummary.totalCustomers}
              icon={UserPlus}
              tone="teal"
              onPress={open('/current-accounts')}
            />
            <Metric
              label="Toplam Tedarikçi"
              value={currentAccountSummary.totalSuppliers}
              icon={Building2}
              tone="violet"
              onPress={open('/current-accounts')}
            />
          </>
        )}
      </ScrollView>
    </View>
  );
}

/**
 * Money arrives here already formatted, counts arrive as plain numbers. Leaving out onPress makes
 * a tile that can't be pressed.
 */
type MetricProps = {
  label: string;
  value: string | number;
  icon: IconType;
  tone: IconTone;
  onPress?: () => void;
};

/** More characters than this need a smaller size to stay on one line. */
const LONG_VALUE = 12;

/**
 * Builds the inside of the tile once and puts it into one of two frames, so both kinds look the
 * same. The value's length is measured on its text: "1.234.567,89" has 12 characters and keeps the
 * normal size, "12.345.678,90" has 13 and gets the smaller one.
 */
function Metric({ label, value, icon, tone, onPress }: MetricProps) {
  // On screen the value stands above its label; read aloud, the label comes first, as in "Depo:
  // 3".
  const accessibleName = `${label}: ${value}`;
  const content = (
    <>
      <IconTile icon={icon} tone={tone} size={32} />
      <Text
        {...shrinkToFit}
        maxFontSizeMultiplier={1.3}
        style={[styles.value, String(value).length > LONG_VALUE && styles.longValue]}
      >
        {value}
      </Text>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.3} style={kitStyles.muted}>
        {label}
      </Text>
    </>
  );
  // The tile for payables comes this way, since it gets no onPress. Marking the view accessible
  // makes a screen reader take the tile as one element, without announcing a button that does
  // nothing.
  if (!onPress) {
    return (
      <View accessible aria-label={accessibleName} style={styles.tile}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={accessibleName}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

/**
 * The strip's negative margin and the tiles' horizontal padding must stay equal: they cancel out,
 * which keeps the first tile in line with the section's title.
 */
const styles = StyleSheet.create({
  section: { gap: s.sm },
  // The strip runs to the edges of the screen, so that the last tile is cut off there and invites to scroll.
  strip: { marginHorizontal: -s.lg },
  tiles: { gap: s.lg, paddingHorizontal: s.lg, paddingVertical: 2 },
  tile: {
    backgroundColor: theme.surface,
    borderRadius: 16,
    gap: 4,
    padding: s.md,
    width: 132,
    ...shadowStyle(1),
  },
  pressed: { opacity: 0.85 },
  value: {
    color: theme.textPrimary,
    fontSize: fontSize.md,
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
    lineHeight: 20,
    marginTop: 2,
  },
  longValue: { fontSize: fontSize.sm },
});
