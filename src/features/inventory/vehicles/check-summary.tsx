/*
 * Draws four counts from a check's summary as badges in a row that wraps. Each figure is one
 * accessible element with a label such as "Eksik: 4", which the tests also search for.
 */
import type { VehicleStockCheck } from '@/data';
import { Badge, type BadgeTone, StyleSheet, View } from '@/design-system';
import { kitStyles, Muted, Panel, s } from '@/ui';

type Summary = VehicleStockCheck['summary'];

/**
 * Each name must be a key of the summary, or this doesn't compile. The tones of the first three
 * repeat those in LINE_STATUS_TONES.
 */
const FIGURES: readonly { name: keyof Summary; label: string; tone: BadgeTone }[] = [
  { name: 'present', label: 'Mevcut', tone: 'success' },
  { name: 'missing', label: 'Eksik', tone: 'error' },
  { name: 'excess', label: 'Fazla', tone: 'warning' },
  { name: 'unscanned', label: 'Okunmadı', tone: 'neutral' },
];

/** How many lines of a check stand at each status, side by side. */
export const CheckSummary = ({ summary }: { summary: Summary }) => (
  <Panel style={kitStyles.wrapRow}>
    {FIGURES.map(({ name, label, tone }) => (
      <View key={name} accessible aria-label={`${label}: ${summary[name]}`} style={styles.figure}>
        <Muted>{label}</Muted>
        <View>
          <Badge label={String(summary[name])} tone={tone} />
        </View>
      </View>
    ))}
  </Panel>
);

const styles = StyleSheet.create({ figure: { alignItems: 'center', flexGrow: 1, gap: s.xs } });
