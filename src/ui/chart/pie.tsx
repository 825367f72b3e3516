/*
 * Draws one series as a pie or a ring, with a legend that gives the amount and percentage of each
 * label. Values, shares, paths and colours are matched by their place among the labels, so none of
 * these lists may be filtered on its own. The hole of a ring is covered with a disc in the surface
 * colour, and the total is written on it.
 */
import Svg, { Circle, Path } from 'react-native-svg';
import { StyleSheet, View } from '@/design-system';
import { type ChartSeries, compactNumber, pieShares } from '@/domain';
import { s, theme } from '../constants';
import { percent } from '../format';
import { ChartText } from './chart-text';
import { type DrawingProps, valueAt } from './drawing';
import { Legend } from './legend';
import { CENTRE, INNER_RADIUS, OUTER_RADIUS, slicePaths } from './slice-path';

type PieProps = Omit<DrawingProps, 'data'> & {
  labels: readonly string[];
  series: ChartSeries;
  isDonut: boolean;
};

/**
 * The circle's centre lies in the middle of a square drawing, so its side is twice that: 200.
 */
const SIZE = 2 * CENTRE;

export function Pie({ labels, series, isDonut, colorOf, formatValue }: PieProps) {
  // Built from the labels, so a value that the series lacks counts as 0 and the list is as long as
  // the labels.
  const values = labels.map((_, index) => valueAt(series, index));
  const shares = pieShares(values);
  // Negative values add nothing: 30, -10 and 70 make 100. The legend still shows -10 as it is. A
  // total of 0 leaves no slices, and a plain disc is drawn instead.
  const total = values.reduce((sum, value) => sum + Math.max(value, 0), 0);

  return (
    <View style={styles.stack}>
      <Svg height={SIZE} width={SIZE}>
        {total > 0 ? (
          <Slices colorOf={colorOf} isDonut={isDonut} labels={labels} shares={shares} />
        ) : (
          <Disc color={theme.border} radius={OUTER_RADIUS} />
        )}
        {isDonut && (
          <>
            <Disc color={theme.surface} radius={INNER_RADIUS} />
            <ChartText
              fill={theme.textPrimary}
              fontSize={14}
              fontWeight={700}
              textAnchor="middle"
              x={CENTRE}
              y={CENTRE + 5}
            >
              {compactNumber(total)}
            </ChartText>
          </>
        )}
      </Svg>
      <Legend
        entries={labels.map((label, index) => ({
          key: label,
          label,
          color: colorOf(index),
          value: `${formatValue(values[index] ?? 0, series.key)} · ${percent(Math.round((shares[index] ?? 0) * 100))}`,
        }))}
      />
    </View>
  );
}

type SlicesProps = Pick<PieProps, 'labels' | 'isDonut' | 'colorOf'> & { shares: readonly number[] };

function Slices({ labels, shares, isDonut, colorOf }: SlicesProps) {
  // Gets all shares, those of zero too, so that a path has the same index as its label and starts
  // where the slice before it ended.
  const paths = slicePaths(shares, isDonut);
  return labels.map((label, index) => {
    const share = shares[index] ?? 0;
    const color = colorOf(index);
    // An empty slice would still show as a thin line, because the path has a stroke.
    if (share <= 0) return null;
    // An arc that ends where it begins would not be drawn.
    if (share >= 0.9999) return <Disc key={label} color={color} radius={OUTER_RADIUS} />;
    return <Path key={label} d={paths[index]} fill={color} stroke={theme.surface} strokeWidth={1.5} />;
  });
}

const Disc = ({ color, radius }: { color: string; radius: number }) => (
  <Circle cx={CENTRE} cy={CENTRE} fill={color} r={radius} />
);

const styles = StyleSheet.create({
  stack: { alignItems: 'center', gap: s.md },
});
