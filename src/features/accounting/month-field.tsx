import { PickerField } from '@/ui';
import { MONTH_OPTIONS } from './months';

type MonthFieldProps = { value: string; onChange: (month: string) => void };

/** A month of the year, from "1" to "12". */
export const MonthField = (field: MonthFieldProps) => (
  <PickerField label="Ay" options={MONTH_OPTIONS} {...field} />
);
