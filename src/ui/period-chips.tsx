/*
 * Draws a chip for each period preset and hands the caller the pressed preset together with its
 * days. The choice is not kept here: the chip whose preset equals the given value shows as
 * selected.
 */
import { StyleSheet, View } from '@/design-system';
import { Chip } from './chip';
import { s } from './constants';
import {
  type DateRange,
  PERIOD_PRESET_LABELS,
  PERIOD_PRESETS,
  type PeriodPreset,
  presetRange,
} from './period';
import { kit } from './styles';

type PeriodChipsProps = {
  /** The chosen preset; with any other text none is. */
  value: string;
  /**
   * The range is worked out at the press, so it counts from that moment and not from the last
   * render.
   */
  onChange: (preset: PeriodPreset, range: DateRange) => void;
};

export function PeriodChips({ value, onChange }: PeriodChipsProps) {
  return (
    <View role="radiogroup" aria-label="Dönem" style={[kit.wrapRow, styles.chips]}>
      {PERIOD_PRESETS.map((preset) => (
        <Chip
          key={preset}
          testID={`period-${preset}`}
          label={PERIOD_PRESET_LABELS[preset]}
          selected={preset === value}
          onPress={() => onChange(preset, presetRange(preset))}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ chips: { gap: s.xs } });
