/*
 * Draws a pressable that shows an icon or, without one, a text glyph, and takes its accessible
 * name from `label`.
 */
import { Pressable, Text } from '@/design-system';
import { theme } from './constants';
import type { IconType } from './icon-tile';
import { kit } from './styles';

export type IconButtonProps = {
  /** Names the button for accessibility, since it shows only its glyph or icon. */
  label: string;
  /**
   * Ignored when `icon` is given. It is hidden from accessibility and doesn't grow with the user's
   * font scale.
   */
  glyph?: string;
  icon?: IconType;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
};

export function IconButton({ label, glyph, icon: Icon, onPress, disabled = false, testID }: IconButtonProps) {
  // Being disabled outranks being pressed: the opacity is 0.4 then, not 0.7.
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [kit.iconButton, { opacity: disabled ? 0.4 : pressed ? 0.7 : 1 }]}
      testID={testID}
    >
      {Icon ? (
        <Icon size={22} color={theme.textPrimary} />
      ) : (
        <Text aria-hidden allowFontScaling={false} style={kit.iconGlyph}>
          {glyph}
        </Text>
      )}
    </Pressable>
  );
}
