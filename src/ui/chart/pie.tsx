import Svg, { Circle, Path } from 'react-native-svg';
import { StyleSheet, View } from '@/design-system';
import { type ChartSeries, compactNumber, pieShares, roundHalfUp } from '@/domain';
import { s, theme } from '../constants';
import { ChartText } from './chart-text';
import { type DrawingProps, valueAt } from './drawing';
import { Legend } from './legend';
import { CENTRE, INNER_RADIUS, OUTER_RADIUS, slicePath } from './slice-path';

type PieProps = Omit<DrawingProps, 'data'> & {
  labels: readonly string[];
  series: ChartSeries;
  isDonut: boolean;
};

const SIZE = 2 * CENTRE;

export function Pie({ labels, series, isDonut, colorOf, formatValue }: PieProps) {
  const values = labels.map((_, index) => valueAt(series, index));
  const shares = pieShares(values);
  const total = values.reduce((sum, value) => sum + Math.max(value, 0), 0);

  return (
    <View style={pie.stack}>
      <Svg height={SIZE} width={SIZE}>
        {total > 0 ? (
          <Slices colorOf={colorOf} isDonut={isDonut} shares={shares} />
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
          label,
          color: colorOf(index),
          value: `${formatValue(values[index] ?? 0, series.key)} · %${roundHalfUp((shares[index] ?? 0) * 100, 0)}`,
        }))}
      />
    </View>
  );
}

type SlicesProps = { shares: readonly number[]; isDonut: boolean; colorOf: (index: number) => string };

function Slices({ shares, isDonut, colorOf }: SlicesProps) {
  let begin = 0;
  return shares.map((share, index) => {
    const end = begin + share;
    const path = slicePath(begin, end, isDonut);
    begin = end;
    const color = colorOf(index);
    if (share <= 0) return null;
    // An arc that ends where it begins would not be drawn.
    if (share >= 0.9999) return <Disc key={color} color={color} radius={OUTER_RADIUS} />;
    return <Path key={color} d={path} fill={color} stroke={theme.surface} strokeWidth={1.5} />;
  });
}

const Disc = ({ color, radius }: { color: string; radius: number }) => (
  <Circle cx={CENTRE} cy={CENTRE} fill={color} r={radius} />
);

const pie = StyleSheet.create({
  stack: { alignItems: 'center', gap: s.md },
});
