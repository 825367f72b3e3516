import { WEEKDAY_LABELS } from '@/domain';
import { MultiChoiceField, type MultiChoiceFieldProps } from './multi-choice-field';

type WeekdayFieldProps = Pick<MultiChoiceFieldProps<string>, 'label' | 'error'> & {
  /** 1 for Monday to 7 for Sunday, in the order in which they were chosen. */
  value: readonly number[];
  onChange: (value: number[]) => void;
};

export const WeekdayField = ({ value, onChange, ...field }: WeekdayFieldProps) => (
  <MultiChoiceField
    {...field}
    labels={WEEKDAY_LABELS}
    value={value.map(String)}
    onChange={(days) => onChange(days.map(Number))}
  />
);
