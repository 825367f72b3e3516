import Ellipsis from 'lucide-react-native/icons/ellipsis';
import { useState } from 'react';
import {
  ActivityIndicator,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from '@/design-system';
import { turkishLowerCase, turkishUpperCase } from '@/lib';
import { fontSize, MAX_FONT_SCALE, MIN_TOUCH, READING_WIDTH, s, theme } from '../constants';
import { BottomSheet } from '../feedback/bottom-sheet';
import { ListGroup } from './list-group';

/** What can be done with a record, the usual first and what ends it last. */
export type Action = {
  label: string;
  onPress: () => void;
  /** Ends, cancels or deletes something: stands in red. */
  destructive?: boolean;
  /** Whether it runs at the moment. */
  busy?: boolean;
  disabled?: boolean;
  testID?: string;
};

/** What isn't offered may stand in the list as a falsy value. */
export type Actions = readonly (Action | false | null | undefined)[];

export const offeredActions = (actions: Actions) => actions.filter((action) => Boolean(action)) as Action[];

type RecordActionsProps = {
  actions: readonly Action[];
  /** Names the record, so that the buttons of one card can be told from those of another by ear. */
  name?: string;
};

/** The bar at the foot of a card: two or three actions, and the rest behind "…". */
export function ActionBar({ actions, name }: RecordActionsProps) {
  const { width, fontScale } = useWindowDimensions();
  const visible = actions.slice(
    0,
    countFitting(actions, Math.min(width, READING_WIDTH) - 2 * s.lg, fontScale),
  );
  const hidden = actions.slice(visible.length);
  return (
    <View style={styles.bar}>
      {visible.map((action, index) => (
        <ActionButton
          key={action.label}
          {...action}
          name={name}
          style={[styles.cell, index > 0 && styles.next]}
        />
      ))}
      {hidden.length > 0 && <MoreActions actions={hidden} name={name} />}
    </View>
  );
}

const MOST_IN_BAR = 3;
/** About how wide a letter of a label is, and the room beside each label. */
const LETTER = 0.56 * fontSize.sm;
const BESIDE = 2 * s.sm;

/** How many actions stand side by side with their labels on one line; the first one always does. */
function countFitting(actions: readonly Action[], width: number, fontScale: number): number {
  const widthOf = ({ label }: Action) => label.length * LETTER * Math.min(fontScale, MAX_FONT_SCALE) + BESIDE;
  const fits = (count: number) => {
    const more = count < actions.length ? MIN_TOUCH : 0;
    return actions.slice(0, count).reduce((sum, action) => sum + widthOf(action), more) <= width;
  };
  if (actions.length <= MOST_IN_BAR && fits(actions.length)) return actions.length;
  return actions.length > 2 && fits(2) ? 2 : 1;
}

/** The actions of a small record, beside its texts. */
export const ActionTexts = ({ actions, name }: RecordActionsProps) => (
  <View style={styles.texts}>
    {actions.map((action) => (
      <ActionButton key={action.label} {...action} name={name} style={styles.text} />
    ))}
  </View>
);

type ActionButtonProps = Action & {
  name?: string;
  style: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
};

function ActionButton({
  label,
  destructive,
  busy,
  disabled,
  name,
  labelStyle,
  ...pressable
}: ActionButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={spokenAction(label, name)}
      aria-busy={busy}
      android_ripple={{ color: theme.border }}
      disabled={disabled || busy}
      {...pressable}
    >
      {busy && <ActivityIndicator aria-hidden size="small" color={theme.textSecondary} />}
      <Text
        maxFontSizeMultiplier={MAX_FONT_SCALE}
        style={[
          styles.label,
          labelStyle,
          destructive && styles.destructive,
          (disabled || busy) && styles.disabled,
        ]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/** "…", and the sheet with the actions that it stands for. */
function MoreActions({ actions, name }: RecordActionsProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Pressable
        role="button"
        aria-label={spokenAction(MORE, name)}
        android_ripple={{ color: theme.border }}
        onPress={() => setOpen(true)}
        style={[styles.more, styles.next]}
      >
        <Ellipsis size={20} color={theme.textPrimary} />
      </Pressable>
      {open && <ActionSheet title={name ?? MORE} actions={actions} onClose={() => setOpen(false)} />}
    </>
  );
}

const MORE = 'Diğer işlemler';

type ActionSheetProps = { title?: string; actions: readonly Action[]; onClose: () => void };

/** Offers actions one below the other. */
export const ActionSheet = ({ title = MORE, actions, onClose }: ActionSheetProps) => (
  <BottomSheet visible title={title} onClose={onClose}>
    <ListGroup iconInset={false}>
      {actions.map(({ onPress, ...action }) => (
        <ActionButton
          key={action.label}
          {...action}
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

/** "Düzenle" of "Ada Mimarlık" is "Ada Mimarlık düzenle". Abbreviations such as PDF keep their capitals. */
export function spokenAction(label: string, name?: string): string {
  if (!name) return label;
  const words = label.split(' ').map((word) => {
    const isAbbreviation = word.length > 1 && word === turkishUpperCase(word);
    return isAbbreviation ? word : turkishLowerCase(word);
  });
  return [name, ...words].join(' ');
}

const styles = StyleSheet.create({
  bar: { borderTopColor: theme.border, borderTopWidth: StyleSheet.hairlineWidth, flexDirection: 'row' },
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
  more: { alignItems: 'center', justifyContent: 'center', minHeight: MIN_TOUCH, minWidth: MIN_TOUCH + s.sm },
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
    gap: s.sm,
    minHeight: MIN_TOUCH + 8,
    outlineOffset: -2,
    paddingHorizontal: s.lg,
    paddingVertical: s.sm,
  },
  rowLabel: { fontSize: fontSize.base, textAlign: 'left' },
  label: {
    color: theme.textPrimary,
    flexShrink: 1,
    fontSize: fontSize.sm,
    fontWeight: 600,
    textAlign: 'center',
  },
  destructive: { color: theme.error },
  disabled: { color: theme.textDisabled },
});
