import { Pressable, Text } from '@/design-system';
import { styles } from './styles';

export type IconButtonProps = {
  /** Names the button for accessibility, since it shows only its glyph. */
  label: string;
  glyph: string;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
};

export function IconButton({ label, glyph, onPress, disabled = false, testID }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.iconButton, { opacity: disabled ? 0.4 : pressed ? 0.7 : 1 }]}
      testID={testID}
    >
      <Text aria-hidden allowFontScaling={false} style={styles.iconGlyph}>
        {glyph}
      </Text>
    </Pressable>
  );
}
