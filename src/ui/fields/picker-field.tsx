import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text, View } from '@/design-system';
import { turkishLowerCase } from '@/lib';
import { MAX_FONT_SCALE, type PickerOption, s, theme } from '../constants';
import { BottomSheet } from '../feedback/bottom-sheet';
import { kit } from '../styles';
import { SearchField } from './search-field';
import { FieldMessage } from './text-field';

export type PickerFieldProps = Omit<
  PickerButtonProps,
  'valueLabel' | 'placeholder' | 'accessibilityPlaceholder' | 'onPress'
> & {
  value: string | null | undefined;
  options: readonly PickerOption[];
  /** Receives the chosen value; the empty text clears the choice. */
  onChange: (value: string) => void;
  placeholder?: string;
  searchable?: boolean;
  allowClear?: boolean;
};

const CLEAR: PickerOption = { value: '', label: 'Seçimi temizle' };

export function PickerField({
  value,
  options,
  onChange,
  placeholder = 'Seçin',
  searchable = options.length > 8,
  allowClear = false,
  ...box
}: PickerFieldProps) {
  const [open, setOpen] = useState(false);
  return (
    <>
      <PickerButton
        {...box}
        valueLabel={options.find((option) => option.value === value)?.label}
        placeholder={placeholder}
        onPress={() => setOpen(true)}
      />
      <OptionSheet
        visible={open}
        title={box.label}
        options={allowClear ? [CLEAR, ...options] : options}
        selected={value ?? null}
        searchable={searchable}
        onClose={() => setOpen(false)}
        onSelect={(chosen) => {
          onChange(chosen);
          setOpen(false);
        }}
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
    <View style={kit.field} onLayout={onLayoutY && (({ nativeEvent }) => onLayoutY(nativeEvent.layout.y))}>
      <Text style={kit.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {required ? `${label} *` : label}
      </Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${valueLabel ?? accessibilityPlaceholder}`}
        accessibilityHint="Seçenekleri açar"
        disabled={disabled}
        onPress={onPress}
        style={[kit.input, kit.pickerButton, error ? kit.inputError : null, disabled && { opacity: 0.5 }]}
        testID={testID}
      >
        <Text
          numberOfLines={1}
          style={[kit.pickerText, valueLabel === undefined && { color: theme.textDisabled }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {valueLabel ?? placeholder}
        </Text>
        <Text aria-hidden style={kit.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
    </View>
  );
}

export type OptionSheetProps = {
  visible: boolean;
  title: string;
  options: readonly PickerOption[];
  selected: string | null;
  searchable?: boolean;
  onClose: () => void;
  onSelect: (value: string) => void;
};

export function OptionSheet({
  visible,
  title,
  options,
  selected,
  searchable = false,
  onClose,
  onSelect,
}: OptionSheetProps) {
  const [search, setSearch] = useState('');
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
        data={matching(options, search)}
        keyExtractor={({ value }) => value || '__clear'}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={<Text style={kit.fieldHint}>Eşleşen seçenek yok.</Text>}
        renderItem={({ item }) => (
          <Option option={item} selected={item.value === selected} onSelect={onSelect} />
        )}
        // A search that finds little must not move its own field away from under the finger.
        style={[styles.list, searchable && styles.searched]}
      />
    </BottomSheet>
  );
}

function matching(options: readonly PickerOption[], search: string) {
  const query = turkishLowerCase(search.trim());
  return options.filter(({ label, description = '' }) =>
    turkishLowerCase(`${label} ${description}`).includes(query),
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 420 },
  searched: { height: 420 },
});

type OptionProps = { option: PickerOption; selected: boolean; onSelect: (value: string) => void };

function Option({ option, selected, onSelect }: OptionProps) {
  return (
    <Pressable
      role="button"
      aria-label={option.label}
      aria-selected={selected}
      onPress={() => onSelect(option.value)}
      style={kit.option}
    >
      <Text
        style={[kit.optionText, selected && { color: theme.primary, fontWeight: 700 }]}
        maxFontSizeMultiplier={MAX_FONT_SCALE}
      >
        {selected ? `✓ ${option.label}` : option.label}
      </Text>
      {option.description ? <Text style={kit.fieldHint}>{option.description}</Text> : null}
    </Pressable>
  );
}

/** What a picker of values of one type takes beside the values. */
export type ValuePickerProps<Value extends string> = Omit<
  PickerFieldProps,
  'options' | 'value' | 'onChange' | 'allowClear'
> & { value: NoInfer<Value> | null } & (
    | { allowClear?: false; onChange: (value: NoInfer<Value>) => void }
    | { /** Offers to choose none. */ allowClear: true; onChange: (value: NoInfer<Value> | null) => void }
  );

export type OptionFieldProps<Value extends string> = ValuePickerProps<Value> & {
  options: readonly { value: Value; label: string }[];
};

/** Picks one of the options, whose values are of a type of their own. */
export function OptionField<Value extends string>({ options, ...field }: OptionFieldProps<Value>) {
  return (
    <PickerField
      {...field}
      options={options}
      onChange={(chosen) => {
        const option = options.find(({ value }) => value === chosen);
        if (option) field.onChange(option.value);
        else if (field.allowClear) field.onChange(null);
      }}
    />
  );
}

export type EnumFieldProps<Key extends string> = ValuePickerProps<Key> & { labels: Labels<Key> };

/** Picks one value of an enumeration by its label. */
export function EnumField<Key extends string>({ labels, ...field }: EnumFieldProps<Key>) {
  return <OptionField {...field} options={labelOptions(labels)} />;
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
  value: string,
  options: readonly PickerOption[] | undefined,
  loaded = options !== undefined,
) => (!loaded || options?.some((option) => option.value === value) ? value : '');
