import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from '@/design-system';
import { s } from './constants';

export type ChipRowProps = {
  /** Names the row for accessibility; no label is drawn. */
  label: string;
  role: 'group' | 'radiogroup';
  children: ReactNode;
};

/** Chips on one line, however many: they scroll off at the edge of the screen, not at that of the text. */
export function ChipRow({ label, role, children }: ChipRowProps) {
  return (
    <ScrollView
      horizontal
      role={role}
      aria-label={label}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.chips}
      style={styles.row}
    >
      {children}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, marginHorizontal: -s.lg },
  chips: { gap: s.sm, paddingHorizontal: s.lg },
});
