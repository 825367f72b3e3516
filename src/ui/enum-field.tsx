import { type Labels, labelOptions } from './label-options';
import { OptionField, type ValuePickerProps } from './option-field';

export type EnumFieldProps<Key extends string> = ValuePickerProps<Key> & { labels: Labels<Key> };

/** Picks one value of an enumeration by its label. */
export function EnumField<Key extends string>({ labels, ...field }: EnumFieldProps<Key>) {
  return <OptionField {...field} options={labelOptions(labels)} />;
}
