/*
 * Draws the large figure on the home screen and chooses which one it is. Net cash comes first,
 * with cash, bank and the weekly bars; without a finance summary the net balance of the current
 * accounts takes its place, and without that there is no card. Both cases go through the same
 * Card, which knows nothing of the dashboard data and gets finished texts.
 */
import type { ReactNode } from 'react';
import { darkTheme, Pressable, px, StyleSheet, Text, typography, View } from '@/design-system';
import { fontSize, formatMoney, s, shrinkToFit, theme } from '@/ui';
import { useWayTo } from '../screens/can-open';
import type { DashboardSummary } from './dashboard-summary';

/** The company's money, or what it is owed where the user may not see the money. */
export function BalanceCard({ data }: { data: DashboardSummary }) {
  const open = useWayTo();
  const { financeSummary, currentAccountSummary } = data;

  // The presence of the summary decides, not its amount, so a net total of zero still shows the
  // cash card.
  if (financeSummary) {
    const { netTotal, cashTotal, bankTotal, currency, weeklyFlow } = financeSummary;
    const net = formatMoney(netTotal, currency);
    return (
      <Card
        accessibleName={`Net Nakit ${net}. Kasa ve bankayı açar`}
        label="Net Nakit"
        amount={net}
        parts={[`Kasa ${formatMoney(cashTotal, currency)}`, `Banka ${formatMoney(bankTotal, currency)}`]}
        onPress={open('/finance/cash')}
      >
        {weeklyFlow.length > 0 && <WeeklyBars flow={weeklyFlow} />}
      </Card>
    );
  }

  const { netBalance, totalDebit, totalCredit } = currentAccountSummary ?? {};
  // Stops at a missing balance, while a text such as '0.00' counts as present and is shown.
  if (!netBalance) return null;
  const net = formatMoney(netBalance);
  return (
    <Card
      accessibleName={`Cari Net Bakiye ${net}`}
      label="Cari Net Bakiye"
      amount={net}
      parts={[
        totalDebit && `Borç ${formatMoney(totalDebit)}`,
        totalCredit && `Alacak ${formatMoney(totalCredit)}`,
      ]}
      onPress={open('/current-accounts/balances')}
    />
  );
}

type CardProps = {
  accessibleName: string;
  label: string;
  amount: string;
  /**
   * Allows false and undefined so that a caller can write a condition in place; Card skips those.
   * The texts also serve as keys and must differ, which 'Kasa' and 'Banka' ensure even for equal
   * amounts.
   */
  parts: (string | false | undefined)[];
  onPress?: () => void;
  children?: ReactNode;
};

/**
 * Without onPress the card is disabled and loses its button role, so it isn't announced as
 * something to press.
 */
function Card({ accessibleName, label, amount, parts, onPress, children }: CardProps) {
  return (
    <Pressable
      role={onPress && 'button'}
      aria-label={accessibleName}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      testID="balance-card"
    >
      <Text style={styles.label}>{label}</Text>
      <Text {...shrinkToFit} maxFontSizeMultiplier={1.4} style={styles.amount}>
        {amount}
      </Text>
      <View style={styles.parts}>
        {parts.map(
          (part) =>
            part && (
              <Text key={part} style={styles.part}>
                {part}
              </Text>
            ),
        )}
      </View>
      {children}
    </Pressable>
  );
}

type WeeklyBarsProps = { flow: NonNullable<DashboardSummary['financeSummary']>['weeklyFlow'] };

/** What came in beside what went out, week by week. */
function WeeklyBars({ flow }: WeeklyBarsProps) {
  // Converted first, because Math.max and the division below need numbers.
  const weeks = flow.map(({ inflow, outflow }) => ({ inflow: Number(inflow), outflow: Number(outflow) }));
  // One scale for both directions keeps the bars comparable. The 1 prevents a division by zero
  // when no money has moved, or when there are no weeks.
  const highest = Math.max(1, ...weeks.flatMap(({ inflow, outflow }) => [inflow, outflow]));
  // With a highest value of 2000, 500 gives a bar of 11 and 2000 the full 44. A value of 20 would
  // give 0.44 and is raised to 3, so that small and empty weeks stay visible.
  const height = (value: number) => Math.max(3, (value / highest) * 44);
  return (
    <View accessible role="img" aria-label="Son 12 haftanın giriş ve çıkış grafiği" style={styles.bars}>
      {weeks.map(({ inflow, outflow }, week) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a week is known by its place alone.
        <View key={week} style={styles.week}>
          <View style={[styles.bar, styles.inflow, { height: height(inflow) }]} />
          <View style={[styles.bar, styles.outflow, { height: height(outflow) }]} />
        </View>
      ))}
    </View>
  );
}

/**
 * The row of bars is 48 high and must stay at least as high as the tallest bar, 44. Aligning to
 * flex-end stands the bars on a common base line.
 */
const styles = StyleSheet.create({
  card: { backgroundColor: theme.sidebarBg, borderRadius: 20, padding: s.lg },
  pressed: { opacity: 0.9 },
  label: { color: theme.sidebarTextMuted, fontSize: fontSize.sm, fontWeight: 600 },
  amount: {
    color: theme.textOnBrand,
    fontSize: px(typography.size.xxl),
    fontVariant: ['tabular-nums'],
    fontWeight: 800,
    marginTop: 2,
  },
  parts: { columnGap: s.lg, flexDirection: 'row', flexWrap: 'wrap', marginTop: s.xs },
  part: { color: theme.sidebarText, fontSize: fontSize.sm, fontVariant: ['tabular-nums'] },
  bars: {
    alignItems: 'flex-end',
    flexDirection: 'row',
    height: 48,
    justifyContent: 'space-between',
    marginTop: s.md,
  },
  week: { alignItems: 'flex-end', flexDirection: 'row', gap: 2 },
  bar: { borderRadius: 2, width: 7 },
  inflow: { backgroundColor: darkTheme.success },
  outflow: { backgroundColor: darkTheme.error },
});
