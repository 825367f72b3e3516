import type { PickerOption } from '@/ui';

/**
 * What can be chosen, and what the record has chosen already: a manager who has left, or who isn't
 * among the first hundred, stays until somebody chooses another.
 */
export function keepChoice(
  options: readonly PickerOption[] | undefined,
  value: string | null | undefined,
  label: string | null | undefined,
): readonly PickerOption[] | undefined {
  if (!options || !value || options.some((option) => option.value === value)) return options;
  return [...options, { value, label: label ?? 'Kullanımda değil' }];
}
