/*
 * Draws a small link with the product's icon that opens the site from the app's settings. In its
 * compact form the name is left out, and the fixed accessible label still says what the link is.
 */
import { mobileEnv } from '@/data';
import {
  Image,
  Linking,
  neutral,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type ViewStyle,
} from '@/design-system';
import { theme } from '@/ui';
import icon from '../../../assets/icon.png';

type PoweredByProps = {
  /** Only the icon, centred. */
  compact?: boolean;
  /** Light on a dark ground, or dark on a light one. */
  tone?: 'dark' | 'light';
  /**
   * Applied last, so it wins over the mark's own styles.
   */
  style?: StyleProp<ViewStyle>;
};

/** The product's own mark, which leads to its site. */
export const PoweredBy = ({ compact = false, tone = 'dark', style }: PoweredByProps) => (
  <Pressable
    role="link"
    aria-label="Kelvora ile güçlendirilmiştir"
    hitSlop={6}
    onPress={() => Linking.openURL(mobileEnv.siteUrl)}
    style={[styles.mark, compact && styles.compact, style]}
    testID="powered-by-kelvora"
  >
    <Image aria-hidden source={icon} style={styles.icon} />
    {!compact && (
      <Text allowFontScaling={false} style={[styles.name, tone === 'light' && styles.light]}>
        Kelvora
      </Text>
    )}
  </Pressable>
);

/**
 * The name ignores the system's font scale, so it keeps its proportion to the icon of 16. The
 * white ground shows through wherever the icon is transparent.
 */
const styles = StyleSheet.create({
  mark: { alignItems: 'center', flexDirection: 'row', gap: 6, opacity: 0.85 },
  compact: { justifyContent: 'center' },
  icon: { backgroundColor: neutral.white, borderRadius: 4, height: 16, width: 16 },
  name: { color: theme.textSecondary, fontSize: 11, fontWeight: 600 },
  light: { color: 'rgba(255,255,255,0.72)' },
});
