/*
 * Shows the total debit, the total credit and their difference side by side. It asks for no more
 * than the two amounts of a line, so drafts in the form and stored lines both fit, and entryTotals
 * does the sums.
 */
import { StyleSheet, Text, View } from '@/design-system';
import { kitStyles, Muted, money, s, shrinkToFit, theme } from '@/ui';
import { type EntryLineDraft, entryTotals } from './entry-lines';

type EntryTotalsProps = { lines: readonly Pick<EntryLineDraft, 'debit' | 'credit'>[] };

/** Debit, credit and what lies between them, on one line. */
export function EntryTotals({ lines }: EntryTotalsProps) {
  // The difference arrives rounded and without a sign, so comparing it with 0 is enough to tell
  // "Dengede".
  const { debit, credit, difference } = entryTotals(lines);
  return (
    <View style={styles.row}>
      <Total label="Toplam borç" value={money(debit)} />
      <Total label="Toplam alacak" value={money(credit)} />
      <Total
        label="Fark"
        value={difference === 0 ? 'Dengede' : money(difference)}
        color={difference === 0 ? theme.successStrong : theme.errorStrong}
      />
    </View>
  );
}

type TotalProps = { label: string; value: string; color?: string };

/**
 * Grouped as one accessible element, so a screen reader speaks label and value together.
 */
const Total = ({ label, value, color }: TotalProps) => (
  <View accessible aria-label={`${label}: ${value}`} style={kitStyles.flex}>
    <Muted>{label}</Muted>
    <Text {...shrinkToFit} style={[kitStyles.strong, color ? { color } : null]}>
      {value}
    </Text>
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: s.sm } });
