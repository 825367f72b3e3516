/*
 * Keeps what the user types into two date fields apart from the period that the caller holds. Each
 * edit is merged into the typed days and checked, and the caller's next value decides whether the
 * typed days stay.
 */
import { useState } from 'react';
import { DateField } from './date-field';
import { FieldRow } from './field-row';
import { isIsoDate } from './format';
import type { DateRange } from './period';

type PeriodFieldsProps = {
  value: DateRange;
  /** Hears only of whole periods, so that nothing is read for half a date. */
  onChange: (period: DateRange) => void;
};

/** The first and the last day of what a screen shows. */
export function PeriodFields({ value, onChange }: PeriodFieldsProps) {
  const [state, setState] = useState({ value, typed: value });
  // Compares the days, not the objects: a caller that builds a new object on each render would
  // otherwise wipe out half-typed dates.
  if (!isSame(state.value, value)) setState({ value, typed: value });

  const { dateFrom, dateTo } = state.typed;
  const type = (change: Partial<DateRange>) => {
    const typed = { ...state.typed, ...change };
    // Days in ISO form sort as text in the order of time, and a period of a single day passes.
    const isPeriod = isIsoDate(typed.dateFrom) && isIsoDate(typed.dateTo) && typed.dateFrom <= typed.dateTo;
    // A whole period is stored as the value expected back, so a caller that keeps another one gets
    // its own days shown again. An unfinished one leaves the value alone, and the typed text
    // stays.
    setState({ value: isPeriod ? typed : value, typed });
    if (isPeriod) onChange(typed);
  };
  const isBackwards = isIsoDate(dateFrom) && isIsoDate(dateTo) && dateFrom > dateTo;
  return (
    <FieldRow>
      <DateField label="Başlangıç" value={dateFrom} onChange={(day) => type({ dateFrom: day })} />
      <DateField
        label="Bitiş"
        value={dateTo}
        onChange={(day) => type({ dateTo: day })}
        error={isBackwards ? 'Bitiş başlangıçtan önce olamaz.' : null}
      />
    </FieldRow>
  );
}

const isSame = (a: DateRange, b: DateRange) => a.dateFrom === b.dateFrom && a.dateTo === b.dateTo;
