/*
 * Draws the head of a dark panel: the company's mark, two lines of text and one button. The
 * company comes from the shared brand data, while the title and the button's action are handed in
 * by the panel.
 */
import { useCompanyBrand } from '@/data';
import { iconSize, Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { fontSize, type IconType, kitStyles, MIN_TOUCH, s, theme } from '@/ui';
import { CompanyMark } from './company-mark';

type PanelHeadProps = {
  /**
   * May be undefined, as when no tab is focused; the line then stays empty.
   */
  title?: string;
  markSize: number;
  action: { label: string; icon: IconType; onPress: () => void; testID?: string };
};

/** The company, the name of what is open, and a button at the end. */
export function PanelHead({
  title,
  markSize,
  action: { label, icon: Icon, onPress, testID },
}: PanelHeadProps) {
  // While the name is empty or not there yet, the head shows 'Şirket' in its place.
  const brand = useCompanyBrand();
  // The accent follows the user's choice at run time, so this colour is set while drawing and
  // can't stand in the style sheet.
  const { onDark } = useAccent();
  return (
    <View style={styles.head}>
      <CompanyMark brand={brand} size={markSize} />
      <View style={kitStyles.flex}>
        <Text numberOfLines={1} style={[styles.company, { color: onDark }]}>
          {brand.name || 'Şirket'}
        </Text>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
      </View>
      <Pressable
        role="button"
        aria-label={label}
        onPress={onPress}
        style={({ pressed }) => [styles.button, pressed && styles.buttonPressed]}
        testID={testID}
      >
        <Icon color={theme.sidebarText} size={iconSize.touch} strokeWidth={iconSize.strokeWidth} />
      </Pressable>
    </View>
  );
}

/**
 * The button is a square of MIN_TOUCH, larger than its icon, so that it stays easy to hit.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: s.md, paddingHorizontal: s.lg },
  company: { fontSize: fontSize.sm, fontWeight: 700 },
  title: { color: theme.sidebarText, fontSize: fontSize.lg, fontWeight: 700 },
  button: {
    alignItems: 'center',
    backgroundColor: theme.sidebarSurface,
    borderRadius: 12,
    height: MIN_TOUCH,
    justifyContent: 'center',
    width: MIN_TOUCH,
  },
  buttonPressed: { opacity: 0.7 },
});
