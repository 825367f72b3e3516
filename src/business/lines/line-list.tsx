import ArrowDown from 'lucide-react-native/icons/arrow-down';
import ArrowUp from 'lucide-react-native/icons/arrow-up';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { turkishLowerCase } from '@/lib';
import {
  ActionTexts,
  FieldMessage,
  IconButton,
  kitStyles,
  MIN_TOUCH,
  Muted,
  Panel,
  SectionTitle,
  Strong,
  s,
  TextButton,
  theme,
  useLeadStyle,
} from '@/ui';
import {
  type BoundLines,
  changeLine,
  insertBelow,
  type Keyed,
  moveLine,
  newLineKey,
  removeLine,
} from './lines';

type LineListProps<Line extends Keyed> = BoundLines<Line> & {
  /** What a line says while it is folded. */
  summary: (line: Line, position: number) => LineSummary;
  /** What stands above the fields; the summary's title unless given. */
  heading?: (line: Line, position: number) => string;
  /** Whether a line has nothing in it yet. Such a line stays open, and the request leaves it out. */
  isBlank?: (line: Line) => boolean;
  /** The key of the line that is open at first. */
  firstOpen?: string;
  /** How many lines can't be removed. */
  minLines?: number;
  /** Names the button that removes a line. */
  removeLabel?: (line: Line, position: number) => string;
  /** The words of a button that removes a line, below its fields in place of the "✕" above them. */
  removeText?: string;
  /** Offers to move lines and to copy them. Gives what a copy takes over. */
  copy?: (line: Line) => Line;
  /** The fields of an open line. */
  children: (line: Line, editor: LineEditor<Line>) => ReactNode;
};

export type LineSummary = { title: string; detail?: string; value?: string };

export type LineEditor<Line> = {
  /** From 1. */
  position: number;
  /** Binds a field to the member of this name. */
  field: <Name extends keyof Line & string>(
    name: Name,
  ) => { value: Line[Name]; onChange: (value: Line[Name]) => void; error?: string };
  change: (changes: Partial<Line>) => void;
  /** The error of what no member has the name of, such as "serialNumbers.0". */
  errorOf: (path: string) => string | undefined;
};

const PAGE_SIZE = 100;

const never = () => false;

/**
 * The lines of a document. The one that the user works on shows its fields, all others a row each;
 * a document of thousands shows them in pages.
 */
export function LineList<Line extends Keyed>({
  lines,
  updateLines,
  fieldErrors,
  name,
  summary,
  heading,
  isBlank = never,
  firstOpen,
  minLines = 0,
  removeLabel,
  removeText,
  copy,
  children,
}: LineListProps<Line>) {
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set(firstOpen && [firstOpen]));
  const [known, setKnown] = useState(lines);
  const [knownErrors, setKnownErrors] = useState(fieldErrors);
  const [page, setPage] = useState(0);
  const show = (index: number) => {
    const line = lines[index];
    if (!line) return;
    setOpen(new Set([line.key]));
    setPage(Math.floor(index / PAGE_SIZE));
  };

  if (known !== lines) {
    setKnown(lines);
    const changed = lines.findIndex(({ key }, index) => key !== known[index]?.key);
    // One line has come, be it in place of a blank one.
    const isNew = !known.some(({ key }) => key === lines[changed]?.key);
    if (isNew && lines.length <= known.length + 1) show(changed);
  }
  const errorsOf = ({ key }: Line) => {
    const path = `${name}.${key}.`;
    return fieldErrors.flatMap(({ field, message }) =>
      field.startsWith(path) ? [{ field: field.slice(path.length), message }] : [],
    );
  };
  if (knownErrors !== fieldErrors) {
    setKnownErrors(fieldErrors);
    const isRefused = fieldErrors.some((error) => !knownErrors.includes(error));
    if (isRefused) show(lines.findIndex((line) => errorsOf(line).length > 0));
  }

  const first = Math.min(page, Math.ceil(lines.length / PAGE_SIZE) - 1) * PAGE_SIZE;
  if (lines.length === 0) return null;

  const toggle = (key: string, isOpen: boolean) => setOpen(isOpen ? new Set([key]) : new Set());

  return (
    <View style={styles.list}>
      {lines.length > PAGE_SIZE && <Pages first={first} count={lines.length} onChange={setPage} />}
      {lines.slice(first, first + PAGE_SIZE).map((line, index) => {
        const { key } = line;
        const position = first + index + 1;
        const errors = errorsOf(line);
        if (!open.has(key) && !isBlank(line)) {
          return (
            <FoldedLine
              key={key}
              line={line}
              position={position}
              summary={summary}
              // As a text, it stays the same while nothing changes.
              errors={errors.map(({ message }) => message).join('\n')}
              onOpen={toggle}
            />
          );
        }
        const errorOf = (path: string) => errors.find(({ field }) => field === path)?.message;
        const change = (changes: Partial<Line>) => {
          // A line that is no longer blank stays open until the user turns to another one.
          if (!open.has(key)) setOpen(new Set([...open, key]));
          updateLines(changeLine<Line>(key, () => changes));
        };
        const remove = lines.length > minLines ? () => updateLines(removeLine(key)) : undefined;
        const title = heading?.(line, position) ?? summary(line, position).title;
        return (
          <Panel key={key}>
            <SectionTitle
              action={
                <View style={styles.buttons}>
                  {open.has(key) && !isBlank(line) && (
                    <IconButton
                      label={`${position}. satırı katla`}
                      icon={ChevronUp}
                      onPress={() => toggle(key, false)}
                    />
                  )}
                  {remove && !copy && !removeText && (
                    <IconButton
                      label={removeLabel?.(line, position) ?? `${position}. satırı sil`}
                      glyph="✕"
                      onPress={remove}
                    />
                  )}
                </View>
              }
            >
              {title}
            </SectionTitle>
            {children(line, {
              position,
              change,
              errorOf,
              field: (member) => ({
                value: line[member],
                onChange: (value) => {
                  const changes: Partial<Line> = {};
                  changes[member] = value;
                  change(changes);
                },
                error: errorOf(member),
              }),
            })}
            {remove && removeText && (
              <TextButton
                label={removeText}
                aria-label={`${position}. ${turkishLowerCase(removeText)}`}
                onPress={remove}
              />
            )}
            {copy && (
              <View style={kitStyles.row}>
                <IconButton
                  label="Yukarı"
                  icon={ArrowUp}
                  disabled={position === 1}
                  onPress={() => updateLines(moveLine(key, -1))}
                />
                <IconButton
                  label="Aşağı"
                  icon={ArrowDown}
                  disabled={position === lines.length}
                  onPress={() => updateLines(moveLine(key, 1))}
                />
                <ActionTexts
                  name={title}
                  actions={[
                    {
                      label: 'Kopyala',
                      onPress: () => updateLines(insertBelow(key, { ...copy(line), key: newLineKey() })),
                    },
                    ...(remove ? [{ label: 'Sil', onPress: remove }] : []),
                  ]}
                />
              </View>
            )}
          </Panel>
        );
      })}
    </View>
  );
}

type FoldedLineProps<Line> = {
  line: Line;
  position: number;
  summary: (line: Line, position: number) => LineSummary;
  /** One for each line of the text. */
  errors: string;
  onOpen: (key: string, isOpen: boolean) => void;
};

function FoldedLine<Line extends Keyed>({ line, position, summary, errors, onOpen }: FoldedLineProps<Line>) {
  const { title, detail, value } = summary(line, position);
  return (
    <Pressable
      role="button"
      aria-expanded={false}
      aria-label={[title, detail, value].filter(Boolean).join(', ')}
      android_ripple={{ color: theme.border }}
      onPress={() => onOpen(line.key, true)}
      style={[kitStyles.panel, styles.folded]}
    >
      <View style={[kitStyles.splitRow, kitStyles.flex]}>
        <View style={[useLeadStyle(), styles.texts]}>
          <Text numberOfLines={2} style={kitStyles.body}>
            {title}
          </Text>
          {detail ? <Muted>{detail}</Muted> : null}
          {errors !== '' &&
            errors.split('\n').map((message) => <FieldMessage key={message} error={message} />)}
        </View>
        {value ? <Strong>{value}</Strong> : null}
      </View>
      <ChevronDown size={18} color={theme.textDisabled} />
    </Pressable>
  );
}

type PagesProps = { first: number; count: number; onChange: (page: number) => void };

function Pages({ first, count, onChange }: PagesProps) {
  const page = first / PAGE_SIZE;
  const last = Math.min(first + PAGE_SIZE, count);
  return (
    <View style={[kitStyles.row, styles.pages]}>
      <TextButton label="‹ Önceki" disabled={first === 0} onPress={() => onChange(page - 1)} />
      <Muted>{`${first + 1}–${last} / ${count}`}</Muted>
      <TextButton label="Sonraki ›" disabled={last === count} onPress={() => onChange(page + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: s.sm },
  buttons: { flexDirection: 'row' },
  folded: {
    alignItems: 'center',
    flexDirection: 'row',
    minHeight: MIN_TOUCH + s.sm,
    overflow: 'hidden',
    paddingVertical: s.sm,
  },
  texts: { gap: 2 },
  pages: { justifyContent: 'space-between' },
});
