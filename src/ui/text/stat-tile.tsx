import type { ReactNode } from 'react';
import { Pressable, Text, View } from '@/design-system';
import { fontSize, theme } from '../constants';
import { shrinkToFit } from '../platform';
import { kitStyles } from '../styles';

type StatTileProps = {
  label: string;
  value: string | number;
  hint?: string;
  tone?: 'warning' | 'error';
  onPress?: () => void;
  testID?: string;
};

/** More characters than this don't fit beside a second tile on a small phone, as with amounts in tens of millions. */
const LONG_VALUE = 13;

const VALUE_COLORS = { warning: theme.warningStrong, error: theme.errorStrong };

export function StatTile({ label, value, hint, tone, onPress, testID }: StatTileProps) {
  const accessibleName = `${label}: ${value}${hint ? `, ${hint}` : ''}`;
  const content = (
    <>
      <Text style={kitStyles.statLabel} maxFontSizeMultiplier={1.4}>
        {label}
      </Text>
      <Text
        {...shrinkToFit}
        style={[
          kitStyles.statValue,
          String(value).length > LONG_VALUE && { fontSize: fontSize.md },
          tone && { color: VALUE_COLORS[tone] },
        ]}
        maxFontSizeMultiplier={1.5}
      >
        {value}
      </Text>
      {hint ? (
        <Text style={kitStyles.statHint} maxFontSizeMultiplier={1.4}>
          {hint}
        </Text>
      ) : null}
    </>
  );
  if (!onPress) {
    return (
      <View accessible aria-label={accessibleName} style={kitStyles.statTile} testID={testID}>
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
      style={({ pressed }) => [kitStyles.statTile, pressed && { opacity: 0.85 }]}
      testID={testID}
    >
      {content}
    </Pressable>
  );
}

type StatTilesProps = {
  /** The tiles; while they are on their way, blank ones keep their room. */
  children?: ReactNode;
  testID?: string;
};

/** Key figures, two beside each other on a phone: all of them are in sight, and whole. */
export const StatTiles = ({ children = BLANK_TILES, testID }: StatTilesProps) => (
  <View style={kitStyles.wrapRow} testID={testID}>
    {children}
  </View>
);

const BLANK = '\u00a0';
const BLANK_TILES = [1, 2].map((key) => <StatTile key={key} label={BLANK} value={BLANK} hint={BLANK} />);
