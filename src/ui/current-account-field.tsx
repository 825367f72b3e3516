/*
 * Renders a required form field that looks like an input but opens a sheet with a search box and a
 * result list. What is typed goes through a trim and a debounce into the query, whose rows fill
 * the list; pressing a row hands the choice to the parent and closes the sheet. The chosen account
 * isn't kept here: the parent must pass it back as `value` before the button shows its name.
 */
import { useState } from 'react';
import { type CurrentAccountListItem, finance, useQuery } from '@/data';
import { Pressable, Text, View } from '@/design-system';
import { BottomSheet } from './bottom-sheet';
import { MAX_FONT_SCALE, theme } from './constants';
import { money } from './format';
import { LinkRow } from './link-row';
import { LoadingSkeleton } from './loading-skeleton';
import { Muted } from './muted';
import { Notice } from './notice';
import { SearchField } from './search-field';
import { SheetResults } from './sheet-results';
import { styles } from './styles';
import { FieldMessage } from './text-field';
import { useDebounced } from './use-debounced';

/**
 * Just what a form needs to show and send the choice, so a parent can build one from a saved
 * record without code or balance.
 */
export type CurrentAccountRef = Pick<CurrentAccountListItem, 'id' | 'name' | 'currency'>;

export type CurrentAccountFieldProps = {
  label: string;
  value: CurrentAccountRef | null;
  onChange: (account: CurrentAccountRef) => void;
  error?: string | null;
};

/** Picks a customer or supplier. There may be thousands, so the service searches them. */
export function CurrentAccountField({ label, value, onChange, error }: CurrentAccountFieldProps) {
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  // Trimmed before the wait, so "ali" and "ali " end in the same query key.
  const settledSearch = useDebounced(search.trim(), 300);
  // The key carries the search text, which keeps the answers to different texts apart. Nothing is
  // asked while the sheet is closed.
  const accounts = useQuery(
    `finance:accounts:search:${settledSearch}`,
    () => finance.accounts(settledSearch),
    {
      enabled: open,
    },
  );

  // An empty list has three faces: a skeleton while loading, "Eşleşen cari yok." once an answer is
  // there, and nothing after a failure without data, where the notice above speaks.
  return (
    <View style={styles.field}>
      <Text style={styles.fieldLabel} maxFontSizeMultiplier={MAX_FONT_SCALE}>
        {`${label} *`}
      </Text>
      <Pressable
        role="button"
        aria-label={`${label}: ${value?.name ?? 'seçilmedi'}`}
        onPress={() => setOpen(true)}
        style={[styles.input, styles.pickerButton, error ? styles.inputError : null]}
        testID="current-account-field"
      >
        <Text
          numberOfLines={1}
          style={[styles.pickerText, !value && { color: theme.textDisabled }]}
          maxFontSizeMultiplier={MAX_FONT_SCALE}
        >
          {value?.name ?? 'Cari seçin'}
        </Text>
        <Text aria-hidden style={styles.chevron}>
          ▾
        </Text>
      </Pressable>
      <FieldMessage error={error} />
      <BottomSheet visible={open} title={label} onClose={() => setOpen(false)} scroll={false}>
        <SearchField
          autoFocus
          label="Cari ara"
          placeholder="Ad, kod veya vergi no"
          value={search}
          onChangeText={setSearch}
        />
        {accounts.error && <Notice tone="error">{accounts.error}</Notice>}
        <SheetResults
          items={accounts.data?.items}
          empty={
            accounts.loading ? (
              <LoadingSkeleton rows={3} />
            ) : (
              accounts.data && <Muted>Eşleşen cari yok.</Muted>
            )
          }
        >
          {({ id, code, name, balance, currency }) => (
            <LinkRow
              title={name}
              subtitle={`${code} · ${money(balance, currency)}`}
              onPress={() => {
                onChange({ id, name, currency });
                setOpen(false);
              }}
            />
          )}
        </SheetResults>
      </BottomSheet>
    </View>
  );
}
