/*
 * Lists options in a bottom sheet and reports the value of the one that is pressed. The search
 * text is state of the sheet and filters the options on each render, while the choice and the
 * visibility belong to the caller. A press calls onSelect and nothing else, so the caller also has
 * to hide the sheet.
 */
import { useState } from 'react';
import { FlatList, Pressable, StyleSheet, Text } from '@/design-system';
import { turkishLowerCase } from '@/domain/core/common/letter-case';
import { BottomSheet } from './bottom-sheet';
import { MAX_FONT_SCALE, type PickerOption, s, theme } from './constants';
import { SearchField } from './search-field';
import { kit } from './styles';

export type OptionSheetProps = {
  visible: boolean;
  title: string;
  options: readonly PickerOption[];
  /**
   * Compared with each option's value; null marks no row.
   */
  selected: string | null;
  searchable?: boolean;
  onClose: () => void;
  onSelect: (value: string) => void;
};

/**
 * The sheet's own scrolling is off because the list scrolls by itself. A row with an empty value
 * gets the key "__clear", so a list has room for one such row.
 */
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
          onChangeText={setSearch}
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

/**
 * Label and description are searched as one text, both sides in Turkish lower case. For the label
 * "Kasa" with the description "Merkez", the search " MER " becomes "mer" and matches. A blank
 * search becomes the empty text, which every option contains, so all of them stay.
 */
function matching(options: readonly PickerOption[], search: string) {
  const query = turkishLowerCase(search.trim());
  return options.filter(({ label, description = '' }) =>
    turkishLowerCase(`${label} ${description}`).includes(query),
  );
}

/**
 * Without a search field the list is as high as its rows, up to 420, and scrolls beyond that.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1, maxHeight: 420 },
  searched: { height: 420 },
});

type OptionProps = { option: PickerOption; selected: boolean; onSelect: (value: string) => void };

/**
 * The spoken label leaves out the tick, since aria-selected already tells the state.
 */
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
