import type { PickerOption } from './constants';

/** The chosen value, or the empty text if the options have loaded and no longer offer it. */
export const offered = (
  value: string,
  options: readonly PickerOption[] | undefined,
  loaded = options !== undefined,
) => (!loaded || options?.some((option) => option.value === value) ? value : '');
