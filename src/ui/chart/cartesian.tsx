/*
 * Draws bar, stacked, line and area charts as an SVG, between a row of series names and a note on
 * grouped items. Layout measures the width first; cartesianScale turns it into one scale, which
 * the grid, the plot and the labels share so that they line up.
 */
import { useState } from 'react';
import Svg, { G, Line } from 'react-native-svg';
import { ScrollView, StyleSheet, Text, View } from '@/design-system';
import { type ChartSeries, compactNumber } from '@/domain';
import { fontSize, s, theme } from '../constants';
import { Muted } from '../text/texts';
import {
  type CartesianScale,
  type CartesianView,
  cartesianScale,
  HEIGHT,
  LABEL_BASELINE,
  PLOT_LEFT,
  PLOT_RIGHT_MARGIN,
  type PlotProps,
} from './cartesian-scale';
import { ChartText } from './chart-text';
import { Columns, StackedColumns } from './columns';
import type { DrawingProps } from './drawing';
import { Swatch } from './legend';
import { Lines } from './lines';

/**
 * The axis writes its values with compactNumber, so no formatValue is taken.
 */
type CartesianProps = Omit<DrawingProps, 'formatValue'> & { view: CartesianView };

/** Columns or lines over an axis. The drawing scrolls sideways when its labels need more than the width. */
export function Cartesian({ view, data, colorOf }: CartesianProps) {
  // 0 means not measured yet: until onLayout reports a width, an empty box of the drawing's height
  // keeps its place, so that what stands below doesn't jump. A later change of width sets it anew,
  // and the scale follows.
  const [available, setAvailable] = useState(0);
  const scale = cartesianScale(view, data, available);

  // The outer View is measured, not the drawing, whose own width depends on the result. In an SVG
  // later children paint over earlier ones, so the grid comes first and lies behind the columns
  // and lines.
  return (
    <View onLayout={(event) => setAvailable(event.nativeEvent.layout.width)} style={styles.stack}>
      <SeriesRow colorOf={colorOf} series={data.series} />
      {available > 0 ? (
        <ScrollView horizontal showsHorizontalScrollIndicator={scale.width > available}>
          <Svg height={HEIGHT} width={scale.width}>
            <Grid scale={scale} />
            <Plot colorOf={colorOf} data={data} scale={scale} view={view} />
            <CategoryLabels labels={data.labels} scale={scale} />
          </Svg>
        </ScrollView>
      ) : (
        <View style={styles.space} />
      )}
      {data.grouped > 0 && <Muted>{`Kalan ${data.grouped} kalem “Diğer” altında toplandı.`}</Muted>}
    </View>
  );
}

function SeriesRow({
  series,
  colorOf,
}: {
  series: readonly ChartSeries[];
  colorOf: (index: number) => string;
}) {
  // A colour goes by the position of its series, so the order here has to stay that of the data
  // the plot gets.
  return (
    <View style={styles.seriesRow}>
      {series.map(({ key, label }, index) => (
        <View key={key} style={styles.series}>
          <Swatch color={colorOf(index)} />
          <Text style={styles.seriesLabel}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

function Plot({ view, ...plot }: PlotProps & { view: CartesianView }) {
  // There is no default: a new CartesianView needs a case here, or its plot stays empty.
  switch (view) {
    case 'bar':
      return <Columns {...plot} />;
    case 'stacked':
      return <StackedColumns {...plot} />;
    case 'line':
    case 'area':
      return <Lines {...plot} isFilled={view === 'area'} />;
  }
}

function Grid({ scale }: { scale: CartesianScale }) {
  const across = { x1: PLOT_LEFT, x2: scale.width - PLOT_RIGHT_MARGIN };
  // Zero is within the plot even if all values are on one side of it, because the scale's range
  // includes it.
  const baseline = scale.y(0);
  return (
    <>
      {scale.ticks.map((value) => {
        // Ticks can serve as keys since they differ: the scale gives a single one when top and
        // bottom are equal.
        const y = scale.y(value);
        return (
          <G key={value}>
            <Line {...across} stroke={theme.border} strokeDasharray={[3, 3]} y1={y} y2={y} />
            <ChartText fill={theme.textSecondary} fontSize={10} textAnchor="end" x={PLOT_LEFT - 6} y={y + 4}>
              {compactNumber(value)}
            </ChartText>
          </G>
        );
      })}
      <Line {...across} stroke={theme.borderStrong} y1={baseline} y2={baseline} />
    </>
  );
}

function CategoryLabels({ labels, scale }: { labels: readonly string[]; scale: CartesianScale }) {
  return labels.map((label, index) => {
    // With a step of 4, twelve labels leave those at 0, 4 and 8.
    if (index % scale.labelStep !== 0) return null;
    // Ten characters stay whole; "Ankara Merkez" has 13 and becomes "Ankara Me…", ten again with
    // the ellipsis.
    const text = label.length > 10 ? `${label.slice(0, 9)}…` : label;
    // A long label below the last column would leave the drawing.
    const furthest = scale.width - text.length * HALF_CHARACTER;
    // Text is anchored at its middle, so ten characters reach 27.5 to each side, and x stops that
    // far from the right edge.
    return (
      <ChartText
        key={label}
        fill={theme.textSecondary}
        fontSize={10}
        textAnchor="middle"
        x={Math.min(scale.x(index), furthest)}
        y={LABEL_BASELINE}
      >
        {text}
      </ChartText>
    );
  });
}

/** Half of what a character of a label takes on average. */
const HALF_CHARACTER = 2.75;

const styles = StyleSheet.create({
  stack: { gap: s.xs },
  space: { height: HEIGHT },
  seriesRow: { flexDirection: 'row', flexWrap: 'wrap', gap: s.sm },
  series: { alignItems: 'center', flexDirection: 'row', gap: s.xs },
  seriesLabel: { color: theme.textSecondary, fontSize: fontSize.xs },
});
