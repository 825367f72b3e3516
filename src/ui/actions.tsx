import Ellipsis from 'lucide-react-native/icons/ellipsis';
import { useState } from 'react';
import {
  ActivityIndicator,
  Button,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from '@/design-system';
import { fontSize, MAX_FONT_SCALE, MIN_TOUCH, READING_WIDTH, s, theme } from './constants';
import { useLargeText } from './device';
import { BottomSheet } from './feedback/bottom-sheet';
import type { IconType } from './icons';
import { ListGroup } from './lists/list-group';
import { spokenAction } from './spoken-action';
import { kitStyles } from './styles';

/** What can be done with a record. */
export type Action = {
  label: string;
  onPress: () => void;
  /** Stands above the label on the record's own page; what is destructive goes without. */
  icon?: IconType;
  /** Ends, cancels or deletes something for good: stands in red, behind "…" or at the page's end. */
  destructive?: boolean;
  /** Keeps its place in a card's bar all the same, as the refusal beside an approval, be its label on two lines. */
  inSight?: boolean;
  /** Whether it runs at the moment. */
  busy?: boolean;
  disabled?: boolean;
  /** What is read out in place of the label and the record's name. */
  'aria-label'?: string;
  accessibilityHint?: string;
  testID?: string;
};

/** The usual ones first. Whatever isn't offered may be a falsy value. */
export type Actions = readonly (Action | false | null | undefined)[];

/** Those that are offered; what ends the record stands last. */
export function offeredActions(actions: Actions): Action[] {
  const offered = actions.flatMap((action) => action || []);
  return [...offered.filter(isUsual), ...offered.filter((action) => !isUsual(action))];
}

/** Whether the action stands in a bar, if there is room. */
const isUsual = ({ destructive, inSight }: Action) => !destructive || inSight === true;

/** Whether all that can be done ends the record: there is no bar then, which would only hold "…". */
export const onlyEnd = (actions: readonly Action[]) => actions.length > 0 && !actions.some(isUsual);

type ActionListProps = {
  actions: readonly Action[];
  /** Names the record, so that the buttons of one card can be told from those of another by ear. */
  name?: string;
};

const MOST_IN_BAR = 3;
const MORE = 'Diğer işlemler';

/** The bar at the foot of a card: two or three actions, and the rest behind "…". */
export function ActionBar({ actions, name }: ActionListProps) {
  const { width, fontScale } = useWindowDimensions();
  const room = Math.min(width, READING_WIDTH) - 2 * s.lg;
  const count = countFitting(actions, room, Math.min(fontScale, MAX_FONT_SCALE));
  return (
    <View style={[styles.bar, styles.foot]}>
      {actions.slice(0, count).map((action, index) => (
        <ActionButton
          key={action.label}
          {...action}
          icon={undefined}
          name={name}
          style={[styles.cell, index > 0 && styles.next]}
        />
      ))}
      {count < actions.length && (
        <MoreActions actions={actions.slice(count)} name={name} style={styles.next} />
      )}
    </View>
  );
}

/** About how wide a letter of a label is, in parts of its size, and the room beside each label. */
const LETTER = 0.56;
const BESIDE = 2 * s.sm;

/**
 * How many of the usual actions stand side by side with their labels on one line; the first one always does, and
 * so do those that have to be in sight.
 */
function countFitting(actions: readonly Action[], width: number, fontScale: number): number {
  const usual = actions.filter(isUsual);
  const widthOf = ({ label }: Action) => label.length * LETTER * fontSize.sm * fontScale + BESIDE;
  const fits = (count: number) => {
    const more = count < actions.length ? MIN_TOUCH : 0;
    return usual.slice(0, count).reduce((sum, action) => sum + widthOf(action), more) <= width;
  };
  if (usual.length <= MOST_IN_BAR && fits(usual.length)) return usual.length;
  const inSight = usual.map((action) => action.inSight === true).lastIndexOf(true) + 1;
  return Math.max(inSight, usual.length > 2 && fits(2) ? 2 : 1);
}

/** The actions of a record on its own page: three evenly beside each other, the rest behind "Diğer işlemler". */
export function ActionRow({ actions }: Pick<ActionListProps, 'actions'>) {
  const most = useLargeText() ? 2 : MOST_IN_BAR;
  const wordWidth = useWordWidth();
  const usual = actions.filter(isUsual).slice(0, most);
  const rest = actions.filter((action) => !usual.includes(action));
  // Above each label stands an icon or above none, so that they are on one line.
  const hasIcons = usual.every(({ icon }) => icon);
  return (
    <View style={[kitStyles.panel, styles.card]}>
      <View style={styles.bar}>
        {usual.map((action, index) => (
          <ActionButton
            key={action.label}
            {...action}
            icon={hasIcons ? action.icon : undefined}
            maxFontScale={MAX_EVEN_SCALE}
            style={[
              styles.cell,
              styles.even,
              index > 0 && styles.next,
              { minWidth: wordWidth(action.label) },
            ]}
            labelStyle={styles.evenLabel}
          />
        ))}
        {rest.length > 0 && <MoreActions actions={rest} even hasIcon={hasIcons} />}
      </View>
    </View>
  );
}

/** What ends a record, at the end of its page. */
export const EndingButtons = ({ actions }: Pick<ActionListProps, 'actions'>) =>
  actions.map(({ label, onPress, busy, disabled, testID }) => (
    <Button
      key={label}
      label={label}
      variant="quietDanger"
      loading={busy}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
    />
  ));

/** How far the labels of that row follow the system's font size. */
const MAX_EVEN_SCALE = 1.4;

/** What the longest word of a label needs, so that it stays whole. */
function useWordWidth() {
  const fontScale = Math.min(useWindowDimensions().fontScale, MAX_EVEN_SCALE);
  return (label: string) => {
    const longest = Math.max(...label.split(' ').map(({ length }) => length));
    return longest * LETTER * fontSize.xs * fontScale + 2 * s.xs;
  };
}

/** The actions of a small record, beside its texts. */
export function ActionTexts({ actions, name }: ActionListProps) {
  const ending = actions.filter((action) => !isUsual(action));
  return (
    <View style={styles.texts}>
      {actions.filter(isUsual).map((action) => (
        <ActionButton key={action.label} {...action} icon={undefined} name={name} style={styles.text} />
      ))}
      {ending.length > 0 && <MoreActions actions={ending} name={name} />}
    </View>
  );
}

type ActionButtonProps = Action & {
  name?: string;
  maxFontScale?: number;
  style: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
};

function ActionButton({
  label,
  icon: Icon,
  destructive = false,
  busy = false,
  disabled = false,
  name,
  maxFontScale = MAX_FONT_SCALE,
  style,
  labelStyle,
  ...pressable
}: ActionButtonProps) {
  const color = disabled || busy ? theme.textDisabled : destructive ? theme.error : theme.textPrimary;
  return (
    <Pressable
      role="button"
      aria-label={spokenAction(label, name)}
      aria-busy={busy}
      android_ripple={{ color: theme.border }}
      disabled={disabled || busy}
      style={[style, Icon && styles.underIcon]}
      {...pressable}
    >
      {busy ? (
        <ActivityIndicator aria-hidden size="small" color={theme.textSecondary} />
      ) : (
        Icon && <Icon size={20} color={color} />
      )}
      <Text maxFontSizeMultiplier={maxFontScale} style={[styles.label, labelStyle, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/** Opens the sheet with the actions that there was no room for. */
function MoreActions({
  actions,
  name,
  even = false,
  hasIcon = true,
  style,
}: ActionListProps & { even?: boolean; hasIcon?: boolean; style?: StyleProp<ViewStyle> }) {
  const [open, setOpen] = useState(false);
  return (
    <>
      {even ? (
        <ActionButton
          label={MORE}
          icon={hasIcon ? Ellipsis : undefined}
          onPress={() => setOpen(true)}
          maxFontScale={MAX_EVEN_SCALE}
          style={[styles.cell, styles.even, styles.next]}
          labelStyle={styles.evenLabel}
        />
      ) : (
        <Pressable
          role="button"
          aria-label={spokenAction(MORE, name)}
          android_ripple={{ color: theme.border }}
          onPress={() => setOpen(true)}
          style={[styles.more, style]}
        >
          <Ellipsis size={20} color={theme.textPrimary} />
        </Pressable>
      )}
      {open && <ActionSheet name={name} actions={actions} onClose={() => setOpen(false)} />}
    </>
  );
}

type ActionSheetProps = ActionListProps & { onClose: () => void };

/** Offers actions one below the other. */
const ActionSheet = ({ name, actions, onClose }: ActionSheetProps) => (
  <BottomSheet visible title={name ?? MORE} onClose={onClose}>
    <ListGroup iconInset={false}>
      {actions.map(({ onPress, ...action }) => (
        <ActionButton
          key={action.label}
          {...action}
          icon={undefined}
          name={name}
          onPress={() => {
            onClose();
            onPress();
          }}
          style={styles.row}
          labelStyle={styles.rowLabel}
        />
      ))}
    </ListGroup>
  </BottomSheet>
);

const styles = StyleSheet.create({
  card: { overflow: 'hidden', padding: 0 },
  bar: { flexDirection: 'row' },
  foot: { borderTopColor: theme.border, borderTopWidth: StyleSheet.hairlineWidth },
  cell: {
    alignItems: 'center',
    flexDirection: 'row',
    flexGrow: 1,
    flexShrink: 1,
    gap: s.xs,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    outlineOffset: -2,
    paddingHorizontal: s.sm,
    paddingVertical: s.xs,
  },
  next: { borderLeftColor: theme.border, borderLeftWidth: StyleSheet.hairlineWidth },
  even: { flexBasis: 0, flexDirection: 'column', paddingHorizontal: s.xs, paddingVertical: s.md },
  // A label of two lines leaves its icon beside the others.
  underIcon: { justifyContent: 'flex-start' },
  evenLabel: { fontSize: fontSize.xs },
  more: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    minWidth: MIN_TOUCH + s.sm,
    outlineOffset: -2,
  },
  texts: { flexDirection: 'row', marginRight: -s.sm },
  text: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.xs,
    justifyContent: 'center',
    minHeight: MIN_TOUCH,
    minWidth: MIN_TOUCH,
    paddingHorizontal: s.sm,
  },
  row: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: s.md,
    minHeight: MIN_TOUCH + s.sm,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  rowLabel: { fontSize: fontSize.base, textAlign: 'left' },
  label: { flexShrink: 1, fontSize: fontSize.sm, fontWeight: 600, textAlign: 'center' },
});
