import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, useAccent, View } from '@/design-system';
import { turkishLowerCase } from '@/lib';
import { type PickerOption, s, theme } from '../constants';
import { BottomSheet } from '../feedback/bottom-sheet';
import { ErrorState } from '../screens/error-state';
import { kitStyles } from '../styles';
import { SearchField } from './search-field';
import { FieldMessage } from './text-field';

export type PickerFieldProps<Value extends string = string> = Omit<
  PickerButtonProps,
  'valueLabel' | 'placeholder' | 'accessibilityPlaceholder' | 'onPress'
> & {
  /** Null or the empty text for none. */
  value: string | null | undefined;
  placeholder?: string;
  searchable?: boolean;
  /** Says where the options come from, to those who have none yet. */
  empty?: string;
  /** What the options are read from: tells in their place why they are missing, and reads them again. */
  source?: OptionSource;
} & (
    | { /** Undefined until they have been read. */ options: readonly PickerOption<Value>[] | undefined }
    | { /** An enumeration by its labels. */ labels: Labels<Value> }
  ) &
  (
    | { allowClear?: false; onChange: (value: NoInfer<Value>) => void }
    | { /** Offers to choose none. */ allowClear: boolean; onChange: (value: NoInfer<Value> | null) => void }
  );

type OptionSource = { error: string | null; loading: boolean; refresh: () => void };

/** A field whose values are chosen from a list. A few that fit in sight are a `ChoiceField`. */
export function PickerField<Value extends string>({
  value,
  placeholder = 'Seçin',
  empty,
  source,
  ...props
}: PickerFieldProps<Value>) {
  const [open, setOpen] = useState(false);
  const options = 'labels' in props ? labelOptions(props.labels) : props.options;
  const searchable = props.searchable ?? (options?.length ?? 0) > 8;
  const choose = (chosen: Value | null) => {
    setOpen(false);
    if (chosen !== null) props.onChange(chosen);
    else if (props.allowClear) props.onChange(null);
  };
  return (
    <>
      <PickerButton
        {...props}
        valueLabel={options?.find((option) => option.value === value)?.label}
        placeholder={placeholder}
        onPress={() => setOpen(true)}
      />
      <OptionSheet
        visible={open}
        title={props.label}
        options={options}
        selected={value}
        searchable={searchable}
        empty={empty}
        source={source}
        onClear={props.allowClear ? () => choose(null) : undefined}
        onClose={() => setOpen(false)}
        onSelect={choose}
      />
    </>
  );
}

export type PickerButtonProps = {
  label: string;
  /** The name of what is chosen. */
  valueLabel: string | undefined;
  /** Shows while nothing is chosen. */
  placeholder: string;
  /** What is read out in place of the placeholder. */
  accessibilityPlaceholder?: string;
  error?: string | null;
  required?: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** Receives where the field lies within its parent, so that a screen can scroll to it. */
  onLayoutY?: (y: number) => void;
  testID?: string;
};

/** A field that shows a choice, and opens the sheet in which it is made. */
export function PickerButton({
  label,
  valueLabel,
  placeholder,
  accessibilityPlaceholder = placeholder,
  error,
  required = false,
  disabled = false,
  onPress,
  onLayoutY,
  testID,
}: PickerButtonProps) {
  return (
    <View
      style={kitStyles.field}
      onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}
    >
      <Text style={kitStyles.fieldLabel}>{required ? `${label} *` : label}</Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${valueLabel ?? accessibilityPlaceholder}`}
        accessibilityHint="Seçenekleri açar"
        disabled={disabled}
        onPress={onPress}
        style={[
          kitStyles.input,
          kitStyles.pickerButton,
          error ? kitStyles.inputError : null,
          disabled && { opacity: 0.5 },
        ]}
        testID={testID}
      >
        <Text
          numberOfLines={2}
          style={[kitStyles.pickerText, valueLabel === undefined && { color: theme.textSecondary }]}
        >
          {valueLabel ?? placeholder}
        </Text>
        <Text aria-hidden style={kitStyles.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
    </View>
  );
}

type OptionSheetProps<Value extends string> = {
  visible: boolean;
  title: string;
  /** Undefined until they have been read. */
  options: readonly PickerOption<Value>[] | undefined;
  selected: string | null | undefined;
  searchable?: boolean;
  /** Says where the options come from, to those who have none yet. */
  empty?: string;
  /** Tells why the options are missing, and reads them again. */
  source?: OptionSource;
  /** Offers to choose none. */
  onClear?: () => void;
  onClose: () => void;
  onSelect: (value: NoInfer<Value>) => void;
};

export function OptionSheet<Value extends string>({
  visible,
  title,
  options,
  selected,
  searchable = false,
  empty = 'Henüz seçenek yok.',
  source,
  onClear,
  onClose,
  onSelect,
}: OptionSheetProps<Value>) {
  const [search, setSearch] = useState('');
  // What the user has no right to read never comes.
  const isLoading = options === undefined && source?.loading !== false;
  return (
    <BottomSheet visible={visible} title={title} onClose={onClose} scroll={false}>
      {searchable && (
        <SearchField
          label={`${title} içinde ara`}
          placeholder="Ara…"
          value={search}
          onChange={setSearch}
          style={{ marginBottom: s.sm }}
        />
      )}
      <FlatList
        data={matching(options ?? [], search)}
        keyExtractor={({ value }) => value}
        keyboardShouldPersistTaps="handled"
        ListHeaderComponent={
          onClear && !search ? <Option label="Seçimi temizle" selected={false} onPress={onClear} /> : null
        }
        ListEmptyComponent={
          options === undefined && source?.error && !source.loading ? (
            <ErrorState message={source.error} onRetry={source.refresh} />
          ) : (
            <Text style={kitStyles.fieldHint}>
              {isLoading ? 'Yükleniyor…' : options?.length ? 'Eşleşen seçenek yok.' : empty}
            </Text>
          )
        }
        renderItem={({ item }) => (
          <Option {...item} selected={item.value === selected} onPress={() => onSelect(item.value)} />
        )}
        // A search that finds little must not move its own field away from under the finger.
        style={[styles.list, searchable && styles.searched]}
      />
    </BottomSheet>
  );
}

function matching<Value extends string>(options: readonly PickerOption<Value>[], search: string) {
  const query = turkishLowerCase(search.trim());
  return options.filter(({ label, description = '' }) =>
    turkishLowerCase(`${label} ${description}`).includes(query),
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 420 },
  searched: { height: 420 },
});

type OptionProps = Omit<PickerOption, 'value'> & { selected: boolean; onPress: () => void };

function Option({ label, description, selected, onPress }: OptionProps) {
  const { text } = useAccent();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-selected={selected}
      onPress={onPress}
      style={kitStyles.option}
    >
      <Text style={[kitStyles.optionText, selected && { color: text, fontWeight: 700 }]}>
        {selected ? `✓ ${label}` : label}
      </Text>
      {description ? <Text style={kitStyles.fieldHint}>{description}</Text> : null}
    </Pressable>
  );
}

/** The names of an enumeration's values, in the order in which they are offered. */
export type Labels<Key extends string> = { readonly [Value in Key]: string };

/** A label table as options to choose from. */
export function labelOptions<Key extends string>(labels: Labels<Key>) {
  const options: { value: Key; label: string }[] = [];
  for (const value in labels) options.push({ value, label: labels[value] });
  return options;
}

/** The chosen value, or the empty text if the options have loaded and no longer offer it. */
export const offered = (
  value: string | null | undefined,
  options: readonly PickerOption[] | undefined,
  loaded = options !== undefined,
) => ((!loaded || options?.some((option) => option.value === value)) && value) || '';
