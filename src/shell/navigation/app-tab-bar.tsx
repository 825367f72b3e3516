import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { iconSize, Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { fontSize, s, shadowStyle, theme, useInsets } from '@/ui';
import { type PanelTab, toPanelTabs } from './panel-tab';

const PADDING_TOP = 6;
/** How far the scan button stands out above the bar. */
export const TAB_BAR_LIFT = 26;

/** Up to the top of the scan button, without the room that the system's own bar takes below. */
export const APP_TAB_BAR_HEIGHT = 68 + TAB_BAR_LIFT;

/** The tabs along the bottom edge, with scanning raised in the middle. */
export function AppTabBar(props: BottomTabBarProps) {
  const { bottom, left, right } = useInsets();
  return (
    <View
      role="tablist"
      style={[styles.bar, { paddingBottom: Math.max(bottom, s.sm), paddingLeft: left, paddingRight: right }]}
      testID="app-tabbar"
    >
      {toPanelTabs(props).map((tab) => (
        <BarTab key={tab.key} tab={tab} />
      ))}
    </View>
  );
}

function BarTab({ tab }: { tab: PanelTab }) {
  const { name, label, focused, renderIcon, onPress } = tab;
  const { fill, tint } = useAccent();
  const color = focused ? fill : theme.textSecondary;
  const raisedAboveBar = name === 'scan';
  return (
    <Pressable
      role="tab"
      aria-label={label}
      aria-selected={focused}
      android_ripple={raisedAboveBar ? null : { color: theme.border, borderless: true, radius: 36 }}
      onPress={onPress}
      style={[styles.slot, raisedAboveBar && styles.raisedSlot]}
      testID={`tab-${name}`}
    >
      {({ pressed }) => (
        <>
          {raisedAboveBar ? (
            <View style={[styles.circle, { backgroundColor: fill }, pressed && styles.circlePressed]}>
              {renderIcon(theme.textOnBrand, 28)}
            </View>
          ) : (
            <View style={[styles.pill, focused && { backgroundColor: tint }]}>
              {renderIcon(color, iconSize.touch)}
            </View>
          )}
          <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={[styles.label, { color }]}>
            {label}
          </Text>
        </>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    alignItems: 'flex-end',
    backgroundColor: theme.surface,
    borderTopColor: theme.border,
    borderTopWidth: StyleSheet.hairlineWidth,
    flexDirection: 'row',
    paddingTop: PADDING_TOP,
    ...shadowStyle(12),
  },
  slot: { alignItems: 'center', flex: 1, gap: 3, justifyContent: 'flex-end', minHeight: 52 },
  // The slot reaches as high as its button, so that a press on the button's top counts too.
  raisedSlot: {
    justifyContent: 'space-between',
    marginTop: -PADDING_TOP - TAB_BAR_LIFT,
    minHeight: 52 + PADDING_TOP + TAB_BAR_LIFT,
  },
  circle: {
    alignItems: 'center',
    borderColor: theme.surface,
    borderRadius: 30,
    borderWidth: 4,
    height: 60,
    justifyContent: 'center',
    width: 60,
  },
  circlePressed: { transform: [{ scale: 0.94 }] },
  pill: { alignItems: 'center', borderRadius: 15, height: 30, justifyContent: 'center', width: 52 },
  label: { fontSize: fontSize.xs, fontWeight: 600, maxWidth: '100%' },
});
