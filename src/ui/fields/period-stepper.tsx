import { StyleSheet, Text, View } from '@/design-system';
import { addDays, addMonths } from '@/lib';
import { IconButton } from '../buttons';
import { longDay, longMonth } from '../format';
import { kitStyles } from '../styles';

type PeriodStepperProps = {
  /** A day as "2026-03-05", a month as "2026-03" or a year as "2026": each step goes by one of them. */
  value: string;
  onChange: (value: string) => void;
};

/** The day, month or year that a screen shows, between the ways to the one before and the one after. */
export function PeriodStepper({ value, onChange }: PeriodStepperProps) {
  const { unit, title, step } = unitOf(value);
  return (
    <View style={kitStyles.row}>
      <IconButton label={`Önceki ${unit}`} glyph="‹" onPress={() => onChange(step(value, -1))} />
      <Text accessibilityLiveRegion="polite" style={[kitStyles.strong, styles.title]}>
        {title(value)}
      </Text>
      <IconButton label={`Sonraki ${unit}`} glyph="›" onPress={() => onChange(step(value, 1))} />
    </View>
  );
}

type Unit = {
  unit: string;
  title: (value: string) => string;
  step: (value: string, count: number) => string;
};

const year: Unit = {
  unit: 'yıl',
  title: (value) => value,
  step: (value, count) => String(Number(value) + count),
};
const month: Unit = {
  unit: 'ay',
  title: longMonth,
  step: (value, count) => addMonths(`${value}-01`, count).slice(0, 7),
};
const day: Unit = {
  unit: 'gün',
  title: longDay,
  step: addDays,
};

const unitOf = ({ length }: string) => (length === 4 ? year : length === 7 ? month : day);

const styles = StyleSheet.create({ title: { flex: 1, textAlign: 'center' } });
