/*
 * Draws a month as wrapping cells, seven to a row: the weekday headings, then empty cells up to
 * the weekday of the 1st, then a button for each day. The order of these three groups is what puts
 * a day under its heading. The chosen day belongs to the caller; a press only passes the pressed
 * day to onChange. Days are ISO text throughout, so the chosen day and today are found by plain
 * string comparison.
 */
import { Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { daysInMonth, isoWeekday } from '@/lib';
import { fontSize, kitStyles, MIN_TOUCH, s, theme, useToday } from '@/ui';

const WEEKDAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'];

type MonthGridProps = {
  /** Names the grid for accessibility. */
  label: string;
  /** As "2026-03". */
  month: string;
  /** The chosen day, as "2026-03-05". */
  day: string;
  onChange: (day: string) => void;
  /** How many tasks are due on a day. */
  countOf: (day: string) => number;
};

/** The days of a month in weeks that begin on Monday. */
export function MonthGrid({ label, month, day, onChange, countOf }: MonthGridProps) {
  const [year, number] = month.split('-').map(Number) as [number, number];
  // March 2026 begins on a Sunday, isoWeekday 7, so six blanks precede it; a month that begins on
  // a Monday has none. The weekday names serve only as distinct keys.
  const blanks = WEEKDAYS.slice(0, isoWeekday(`${month}-01`) - 1);
  // Index 4 of "2026-03" gives "2026-03-05". Without the padding, single-digit days would never
  // equal the chosen day or today.
  const days = Array.from(
    { length: daysInMonth(year, number) },
    (_, index) => `${month}-${String(index + 1).padStart(2, '0')}`,
  );
  const today = useToday();
  return (
    <View role="group" aria-label={label} style={[kitStyles.panel, styles.grid]}>
      {WEEKDAYS.map((weekday) => (
        <Text
          key={weekday}
          maxFontSizeMultiplier={1.2}
          style={[kitStyles.muted, styles.cell, styles.weekday]}
        >
          {weekday}
        </Text>
      ))}
      {blanks.map((weekday) => (
        <View key={weekday} style={styles.cell} />
      ))}
      {days.map((one) => (
        <DayCell
          key={one}
          number={Number(one.slice(8))}
          count={countOf(one)}
          selected={one === day}
          isToday={one === today}
          onPress={() => onChange(one)}
        />
      ))}
    </View>
  );
}

type DayCellProps = {
  number: number;
  count: number;
  selected: boolean;
  isToday: boolean;
  onPress: () => void;
};

/**
 * Today is marked by its border and the chosen day by its fill, so one day can show both. The
 * border is there on all days, transparent by default, and a day without tasks keeps a blank
 * second line, so neither mark nor count changes a cell's size.
 */
function DayCell({ number, count, selected, isToday, onPress }: DayCellProps) {
  const { fill } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={count > 0 ? `${number}, ${count} görev` : String(number)}
      aria-selected={selected}
      onPress={onPress}
      style={[
        styles.cell,
        styles.day,
        isToday && { borderColor: fill },
        selected && { backgroundColor: fill },
      ]}
    >
      <Text maxFontSizeMultiplier={1.2} style={[styles.number, selected && styles.onSelected]}>
        {number}
      </Text>
      <Text
        maxFontSizeMultiplier={1.2}
        style={[styles.count, { color: fill }, selected && styles.onSelected]}
      >
        {count > 0 ? `●${count}` : ' '}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 0, padding: s.sm },
  // A little less than a seventh, so that rounding never moves a day to the next line.
  cell: { width: '14.28%' },
  weekday: { paddingVertical: s.xs, textAlign: 'center' },
  day: {
    alignItems: 'center',
    borderColor: 'transparent',
    borderRadius: 12,
    borderWidth: 2,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
  },
  number: { color: theme.textPrimary, fontSize: fontSize.base, fontWeight: 600 },
  count: { fontSize: 11, fontWeight: 700 },
  onSelected: { color: theme.textOnBrand },
});
