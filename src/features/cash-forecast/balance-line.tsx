/*
 * Draws the daily balance as an SVG line over a filled area and lets a finger pick a day. Layout
 * gives the width, balanceScale turns it and the balances into positions, and touches go back
 * through the same scale to a day's index. That index moves the marker and changes the caption,
 * which otherwise tells the lowest day. Nothing is drawn until the width is known.
 */
import { useState } from 'react';
import Svg, { Circle, ClipPath, Defs, G, Line, Path, Rect } from 'react-native-svg';
import { useChartColors } from '@/data';
import { StyleSheet, Text, View, type ViewProps } from '@/design-system';
import { compactNumber } from '@/domain';
import { ChartText, fontSize, joinTexts, money, s, shortDay, theme } from '@/ui';
import { balanceScale, HEIGHT, PLOT } from './balance-scale';
import type { ForecastDay } from './cash-forecast-api';

export type BalanceProps = { days: readonly ForecastDay[]; currency: string };

/** The balance from day to day, with what lies below zero in a colour of its own. A finger tells the day. */
export function BalanceLine({ days, currency }: BalanceProps) {
  const colors = useChartColors();
  // Stays 0 until the first layout, and the drawing waits for that, as there is nothing to scale
  // to before.
  const [width, setWidth] = useState(0);
  // An index into days and not the day itself, so the marker and the caption follow when the days
  // are replaced. It is not cleared when the finger lifts.
  const [selected, setSelected] = useState<number>();
  const balances = days.map(({ balance }) => Number(balance));
  // Of equal minimums the first day counts. With no days Math.min gives Infinity, indexOf gives -1
  // and the day is undefined, which the check below catches.
  const lowestIndex = balances.indexOf(Math.min(...balances));
  const lowest = days[lowestIndex];
  if (days.length < 2 || !lowest) return null;

  // Also computed while the width is 0; balanceScale then takes a plot width of 1 instead of a
  // negative one.
  const scale = balanceScale(balances, width);
  const { x, y } = scale;
  const lowestText = money(lowest.balance, currency);
  // Serves the first touch and each move, so a tap selects as well as a drag. The Svg takes no
  // pointer events, which keeps locationX relative to the view around it. In a width of 360 with
  // four days, 149 gives (149 - 52) / 300 * 3 = 0.97, so index 1.
  const selectAt: ViewProps['onResponderMove'] = ({ nativeEvent }) =>
    setSelected(scale.indexAt(nativeEvent.locationX));
  // Undefined also when the index lies past the end of a shorter list of days; the caption then
  // returns to the lowest day.
  const selectedDay = selected === undefined ? undefined : days[selected];

  // The height of zero, where the two clip areas meet. The same area path is painted twice, once
  // clipped to the part above and once to the part below, each in its own colour.
  const zero = y(0);
  const points = balances.map((balance, index) => `${x(index).toFixed(1)} ${y(balance).toFixed(1)}`);
  // For balances 100 and -100 in a width of 360 this is "M52.0 25.3 L352.0 166.7".
  const line = `M${points.join(' L')}`;
  // Closes the line along zero, not along the bottom of the plot, so negative balances fill
  // upwards to zero. The example above goes on with " L352.0 96.0 L52.0 96.0 Z".
  const area = `${line} L${x(days.length - 1).toFixed(1)} ${zero.toFixed(1)} L${x(0).toFixed(1)} ${zero.toFixed(1)} Z`;
  // Shared by both clip areas. It follows the plot width in balanceScale, with the same minimum of
  // 1, and has to change along with it.
  const across = { x: PLOT.left, width: Math.max(1, width - PLOT.left - PLOT.rightMargin) };
  const marker = { r: 5, stroke: theme.surface, strokeWidth: 2 };
  const label = { fill: theme.textSecondary, fontSize: 10 };

  // The spoken label counts the days after the first, so 31 entries are read as 30.
  return (
    <View style={styles.chart}>
      <View
        accessible
        role="img"
        aria-label={`Önümüzdeki ${days.length - 1} günün tahmini bakiyesi; en düşük ${lowestText}, ${shortDay(lowest.date)}`}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => true}
        onResponderGrant={selectAt}
        onResponderMove={selectAt}
        style={styles.drawing}
        testID="balance-line"
      >
        {width > 0 && (
          <Svg height={HEIGHT} width={width} pointerEvents="none">
            <Defs>
              <ClipPath id="above-zero">
                <Rect {...across} y={PLOT.top} height={Math.max(0, zero - PLOT.top)} />
              </ClipPath>
              <ClipPath id="below-zero">
                <Rect {...across} y={zero} height={Math.max(0, PLOT.bottom - zero)} />
              </ClipPath>
            </Defs>
            {scale.ticks.map((value) => (
              <G key={value}>
                <Line
                  x1={PLOT.left}
                  x2={width - PLOT.rightMargin}
                  y1={y(value)}
                  y2={y(value)}
                  stroke={value === 0 ? theme.textSecondary : theme.border}
                />
                <ChartText {...label} textAnchor="end" x={PLOT.left - 6} y={y(value) + 4}>
                  {compactMoney(value, currency)}
                </ChartText>
              </G>
            ))}
            <Path d={area} fill={colors.balance} fillOpacity={0.12} clipPath="url(#above-zero)" />
            <Path d={area} fill={colors.expense} fillOpacity={0.18} clipPath="url(#below-zero)" />
            <Path
              d={line}
              fill="none"
              stroke={colors.balance}
              strokeLinecap="round"
              strokeLinejoin="round"
              strokeWidth={2}
            />
            <Circle
              {...marker}
              cx={x(lowestIndex)}
              cy={y(Number(lowest.balance))}
              fill={Number(lowest.balance) < 0 ? colors.expense : colors.balance}
            />
            <ChartText {...label} x={PLOT.left} y={HEIGHT - 6}>
              {shortDay(days[0]?.date ?? '')}
            </ChartText>
            <ChartText {...label} textAnchor="end" x={width - PLOT.rightMargin} y={HEIGHT - 6}>
              {shortDay(days.at(-1)?.date ?? '')}
            </ChartText>
            {selected !== undefined && selectedDay && (
              <>
                <Line
                  x1={x(selected)}
                  x2={x(selected)}
                  y1={PLOT.top}
                  y2={PLOT.bottom}
                  stroke={theme.textSecondary}
                  strokeDasharray={[3, 3]}
                />
                <Circle
                  {...marker}
                  cx={x(selected)}
                  cy={y(Number(selectedDay.balance))}
                  fill={colors.balance}
                />
              </>
            )}
          </Svg>
        )}
      </View>
      <Text aria-live="polite" style={styles.caption}>
        {selectedDay
          ? describeDay(selectedDay, currency)
          : `En düşük: ${lowestText} (${shortDay(lowest.date)}). Ayrıntı için grafiğe dokunun.`}
      </Text>
    </View>
  );
}

/**
 * The balance is told for each selected day, but an inflow or outflow only above zero; otherwise
 * false stands in its place.
 */
function describeDay({ date, balance, inflow, outflow }: ForecastDay, currency: string) {
  const amount = (value: ForecastDay['balance']) => money(value, currency);
  return joinTexts(
    `${shortDay(date)}: bakiye ${amount(balance)}`,
    Number(inflow) > 0 && `giriş ${amount(inflow)}`,
    Number(outflow) > 0 && `çıkış ${amount(outflow)}`,
  );
}

/** "₺1,2 Mn": the sign of the currency stands where it does in a whole amount. */
const compactMoney = (value: number, currency: string) =>
  (value < 0 ? '-' : '') + money(0, currency).replace(/0([.,]0+)?/, compactNumber(Math.abs(value)));

const styles = StyleSheet.create({
  chart: { gap: s.xs },
  drawing: { height: HEIGHT },
  caption: { color: theme.textSecondary, fontSize: fontSize.xs },
});
