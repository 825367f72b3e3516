import { StyleSheet, Text } from '@/design-system';
import { kit, MAX_FONT_SCALE, theme } from '@/ui';

/** An address or the like that is copied into another program. */
export const SelectableText = ({ children }: { children: string }) => (
  <Text selectable maxFontSizeMultiplier={MAX_FONT_SCALE} style={[kit.muted, styles.text]}>
    {children}
  </Text>
);

const styles = StyleSheet.create({ text: { color: theme.textPrimary } });
