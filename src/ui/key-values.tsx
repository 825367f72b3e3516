import type { ReactNode } from 'react';
import { KeyValue } from './key-value';

export type KeyValuesProps = {
  /** By their labels; one without a value is left out. */
  values: Readonly<Record<string, ReactNode>>;
};

/** What is known of a record, one line each. */
export function KeyValues({ values }: KeyValuesProps) {
  return Object.entries(values).map(
    ([label, value]) => (value || value === 0) && <KeyValue key={label} label={label} value={value} />,
  );
}
