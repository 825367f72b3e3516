import { type ReactNode, useEffect, useRef, useState } from 'react';
import { View } from '@/design-system';
import { SearchField } from '../fields/search-field';
import { kitStyles } from '../styles';

export type ListSearchProps = {
  /** Names the field for accessibility. */
  label: string;
  placeholder?: string;
  /** What the list is searched for at the moment. */
  value: string;
  /** Receives the trimmed text after each pause in typing. */
  onSearch: (text: string) => void;
  /** Stands beside the field, such as a button that scans. */
  action?: ReactNode;
};

const PAUSE_MS = 350;

/** The search of a list: one request for each pause in typing. */
export function ListSearch({ label, placeholder, value, onSearch, action }: ListSearchProps) {
  const [field, setField] = useState({ value, text: value });
  if (field.value !== value) setField({ value, text: value });
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pause.current), []);

  const search = (text: string) => {
    clearTimeout(pause.current);
    const found = text.trim();
    setField((last) => ({ ...last, value: found }));
    onSearch(found);
  };
  const type = (text: string) => {
    setField((last) => ({ ...last, text }));
    clearTimeout(pause.current);
    if (text) pause.current = setTimeout(() => search(text), PAUSE_MS);
    else search('');
  };
  return (
    <View style={kitStyles.row}>
      <SearchField
        label={label}
        placeholder={placeholder}
        value={field.text}
        onChange={type}
        onSubmitEditing={() => search(field.text)}
        style={kitStyles.flex}
      />
      {action}
    </View>
  );
}
