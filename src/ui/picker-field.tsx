/*
 * Joins a button that shows the current choice with the sheet in which it is made. Only whether
 * the sheet is open is kept here; the chosen value goes to the caller, which passes it back as the
 * new value.
 */
import { useState } from 'react';
import type { PickerOption } from './constants';
import { OptionSheet } from './option-sheet';
import { PickerButton, type PickerButtonProps } from './picker-box';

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

/**
 * The button's label is looked up among the options, so a value that none of them has shows the
 * placeholder. Unless the caller decides, nine options bring a search field and eight don't; the
 * row that clears the choice isn't counted.
 */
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
