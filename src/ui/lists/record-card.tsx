import { Children, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { ActionBar, type Actions, ActionTexts, offeredActions, onlyEnd } from '../actions';
import { s, theme } from '../constants';
import { useOpenedName } from '../screens/frames';
import { RecordNameContext } from '../spoken-action';
import { kitStyles, useLeadStyle } from '../styles';
import { mutedText } from '../text/texts';
import { checkMark } from './list-group';

export type RecordCardProps = {
  title: ReactNode;
  /** Stands before the texts, such as a product's picture; it isn't read out beside the title. */
  image?: ReactNode;
  /** What the record comes to: stands at the right of the title, bold, in every list. */
  amount?: ReactNode;
  /** Its status, at the right of the title, or below the amount. */
  badge?: ReactNode;
  /** Stand below the title; texts are muted, and what is missing takes no room. */
  lines?: readonly ReactNode[];
  onPress?: () => void;
  onLongPress?: () => void;
  /** What a long press does, for screen readers. */
  longPressHint?: string;
  /** Whether the card is among those that the user has picked out. */
  selected?: boolean;
  /** Makes the card a box to tick, with its mark before the title. */
  checked?: boolean;
  /** Whether the record has had its day, like an archived file. */
  dimmed?: boolean;
  /** How many steps the card is indented, for records that form a tree. */
  indent?: number;
  /** Whether the branch below the record is in sight, where pressing the card opens and closes it. */
  expanded?: boolean;
  /** What can be done with the record, the usual first. They stand in a bar at the card's foot. */
  actions?: Actions;
  /** Names the record in its buttons' names, where the title isn't a text or isn't its name. */
  name?: string;
  /** For a small record: its actions stand beside the texts. */
  small?: boolean;
  /** What is filled in at the record itself, such as the note of a decision. */
  children?: ReactNode;
  testID?: string;
};

/** A record in a list, with as many lines and actions as it needs. */
export function RecordCard({
  title,
  image,
  amount,
  badge,
  lines = [],
  onPress,
  onLongPress,
  longPressHint,
  selected = false,
  checked,
  dimmed = false,
  indent = 0,
  expanded,
  actions = [],
  name: ownName,
  small: isSmall = false,
  children,
  testID,
}: RecordCardProps) {
  const lead = useLeadStyle();
  const { fill } = useAccent();
  const name = ownName ?? (typeof title === 'string' ? title : undefined);
  const keepName = useOpenedName(name);
  const offered = offeredActions(actions);
  const small = isSmall || onlyEnd(offered);
  const fields = Children.toArray(children);
  const [firstLine, ...furtherLines] = Children.map(lines, mutedText) ?? [];
  const texts =
    amount && badge ? (
      <>
        <View style={kitStyles.splitRow}>
          <View style={lead}>{firstLine}</View>
          {badge}
        </View>
        {furtherLines}
      </>
    ) : (
      firstLine && [firstLine, ...furtherLines]
    );
  const mark = checked !== undefined ? checkMark(checked) : expanded !== undefined && (expanded ? '▾' : '▸');
  const actionTexts = small && offered.length > 0 && <ActionTexts actions={offered} name={name} />;
  // What can be pressed as a whole holds no further buttons.
  const beside = !onPress && actionTexts;
  const content = (
    <>
      <View style={[kitStyles.splitRow, kitStyles.onFirstLine]}>
        <Text style={[kitStyles.strong, lead]}>{mark ? [mark, ' ', title] : title}</Text>
        {amount ? <Amount>{amount}</Amount> : badge}
        {!texts && beside}
      </View>
      {texts && beside ? (
        <View style={kitStyles.splitRow}>
          <View style={lead}>{texts}</View>
          {beside}
        </View>
      ) : (
        texts
      )}
    </>
  );
  const summary = image ? (
    <View style={kitStyles.row}>
      <View aria-hidden>{image}</View>
      <View style={styles.besideImage}>{content}</View>
    </View>
  ) : (
    content
  );
  const summaryStyle = [styles.summary, dimmed && styles.dimmed];
  const isRow = onPress && actionTexts;
  return (
    <View
      style={[
        kitStyles.panel,
        styles.card,
        selected && [styles.selected, { outlineColor: fill }],
        { marginLeft: indent * s.md },
      ]}
      testID={testID}
    >
      <View style={isRow && kitStyles.row}>
        {onPress ? (
          <Pressable
            role={checked === undefined ? 'button' : 'checkbox'}
            aria-checked={checked}
            aria-selected={selected}
            aria-expanded={expanded}
            aria-label={expanded === undefined ? undefined : name}
            accessibilityHint={longPressHint}
            android_ripple={{ color: theme.border }}
            onPress={() => {
              keepName();
              onPress();
            }}
            onLongPress={onLongPress}
            style={[summaryStyle, isRow && kitStyles.flex]}
          >
            {summary}
          </Pressable>
        ) : (
          <View style={summaryStyle}>{summary}</View>
        )}
        {isRow && <View style={styles.besideSummary}>{actionTexts}</View>}
      </View>
      {fields.length > 0 && (
        <View style={styles.fields}>
          <RecordNameContext value={name}>{fields}</RecordNameContext>
        </View>
      )}
      {!small && offered.length > 0 && <ActionBar actions={offered} name={name} />}
    </View>
  );
}

const Amount = ({ children }: { children: ReactNode }) => (
  <Text style={[kitStyles.strong, styles.amount]}>{children}</Text>
);

const styles = StyleSheet.create({
  card: { gap: 0, overflow: 'hidden', padding: 0 },
  // The border lies within the card, so that nothing moves as it comes and goes.
  selected: { outlineOffset: -2, outlineStyle: 'solid', outlineWidth: 2 },
  dimmed: { opacity: 0.6 },
  summary: { borderRadius: 16, gap: 2, outlineOffset: -2, paddingHorizontal: s.lg, paddingVertical: s.md },
  fields: { gap: s.sm, paddingBottom: s.md, paddingHorizontal: s.lg },
  besideSummary: { paddingRight: s.lg },
  besideImage: { flex: 1, gap: 2 },
  amount: { fontVariant: ['tabular-nums'], textAlign: 'right' },
});
