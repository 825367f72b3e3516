import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useAccent } from '@/design-system';
import { s, theme } from '../constants';

type ChoiceTileProps = {
  /** Names the tile for accessibility: what it shows is not read out. */
  label: string;
  selected: boolean;
  disabled?: boolean;
  /** Also called when the tile is selected already. */
  onPress: () => void;
  children: ReactNode;
  testID?: string;
};

/** A card that stands for one choice of a radio group; its content lies in a row. */
export function ChoiceTile({ label, selected, disabled, onPress, children, testID }: ChoiceTileProps) {
  const { fill, tint } = useAccent();
  return (
    <Pressable
      role="radio"
      aria-label={label}
      aria-checked={selected}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        selected && [styles.selected, { backgroundColor: tint, borderColor: fill }],
        pressed && styles.pressed,
      ]}
      testID={testID}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    backgroundColor: theme.surface,
    borderColor: theme.border,
    borderRadius: 14,
    borderWidth: 1,
    flexDirection: 'row',
    gap: s.md,
    padding: s.md,
  },
  // The thicker border takes its room from the padding, so that nothing moves.
  selected: { borderWidth: 2, padding: s.md - 1 },
  pressed: { opacity: 0.9 },
});
