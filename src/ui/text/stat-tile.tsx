import { Pressable, Text, View } from '@/design-system';
import { fontSize, MAX_FONT_SCALE, theme } from '../constants';
import { shrinkToFit } from '../platform';
import { kit } from '../styles';

export type StatTileProps = {
  label: string;
  value: string | number;
  hint?: string;
  tone?: 'warning' | 'error';
  onPress?: () => void;
  testID?: string;
};

/** More characters than this don't fit beside a second tile on a phone, as with amounts in tens of millions. */
const LONG_VALUE = 13;

const VALUE_COLORS = { warning: theme.warningStrong, error: theme.errorStrong };

export function StatTile({ label, value, hint, tone, onPress, testID }: StatTileProps) {
  const accessibleName = `${label}: ${value}${hint ? `, ${hint}` : ''}`;
  const content = (
    <>
      <Text style={kit.statLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {label}
      </Text>
      <Text
        {...shrinkToFit}
        style={[
          kit.statValue,
          String(value).length > LONG_VALUE && { fontSize: fontSize.lg },
          tone && { color: VALUE_COLORS[tone] },
        ]}
        maxFontSizeMultiplier={1.5}
      >
        {value}
      </Text>
      {hint ? (
        <Text style={kit.statHint} maxFontSizeMultiplier={MAX_FONT_SCALE}>
          {hint}
        </Text>
      ) : null}
    </>
  );
  if (!onPress) {
    return (
      <View accessible aria-label={accessibleName} style={kit.statTile} testID={testID}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      aria-label={accessibleName}
      accessibilityHint="İlgili listeyi açar"
      onPress={onPress}
      style={({ pressed }) => [kit.statTile, pressed && { opacity: 0.85 }]}
      testID={testID}
    >
      {content}
    </Pressable>
  );
}
