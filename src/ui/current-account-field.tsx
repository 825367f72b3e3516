import { useState } from 'react';
import { finance } from '@/data/finance-api';
import { useQuery } from '@/data/use-query';
import { Pressable, Text, View } from '@/design-system';
import { BottomSheet } from './bottom-sheet';
import { MAX_FONT_SCALE } from './constants';
import { money } from './format';
import { LinkRow } from './link-row';
import { LoadingSkeleton } from './loading-skeleton';
import { Muted } from './muted';
import { Notice } from './notice';
import { SearchField } from './search-field';
import { styles } from './styles';
import { useDebounced } from './use-debounced';

export type CurrentAccountRef = { id: string; name: string; currency: string };

type CurrentAccountFieldProps = {
  label: string;
  value: CurrentAccountRef | null;
  onChange: (account: CurrentAccountRef) => void;
  error?: string | null;
};

/** Picks a customer or supplier by search. */
export function CurrentAccountField({ label, value, onChange, error }: CurrentAccountFieldProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [search, setSearch] = useState('');

  const choose = ({ id, name, currency }: CurrentAccountRef) => {
    onChange({ id, name, currency });
    setIsOpen(false);
  };

  return (
    <View style={styles.field}>
      <Text maxFontSizeMultiplier={MAX_FONT_SCALE} style={styles.fieldLabel}>
        {label} *
      </Text>
      <Pressable
        testID="current-account-field"
        role="button"
        aria-label={`${label}: ${value?.name ?? 'seçilmedi'}`}
        style={[styles.input, styles.pickerButton, error ? styles.inputError : null]}
        onPress={() => setIsOpen(true)}
      >
        <Text maxFontSizeMultiplier={MAX_FONT_SCALE} numberOfLines={1} style={styles.pickerText}>
          {value?.name ?? 'Cari seçin'}
        </Text>
      </Pressable>
      {error ? (
        <Text role="alert" maxFontSizeMultiplier={MAX_FONT_SCALE} style={styles.fieldError}>
          {error}
        </Text>
      ) : null}
      <BottomSheet visible={isOpen} title={label} onClose={() => setIsOpen(false)}>
        <AccountSearch search={search} onSearch={setSearch} onChoose={choose} />
      </BottomSheet>
    </View>
  );
}
