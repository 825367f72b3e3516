import { useState } from 'react';
import { type CurrentAccountListItem, finance, useQuery } from '@/data';
import {
  BottomSheet,
  LinkRow,
  LoadingSkeleton,
  Muted,
  money,
  Notice,
  PickerButton,
  SearchField,
  SheetList,
  useDebounced,
} from '@/ui';

export type CurrentAccountRef = Pick<CurrentAccountListItem, 'id' | 'name' | 'currency'>;

type CurrentAccountFieldProps = {
  label: string;
  value: Pick<CurrentAccountRef, 'name'> | null;
  onChange: (account: CurrentAccountRef) => void;
  required?: boolean;
  /** Offers only accounts in this currency. */
  currency?: string;
  error?: string | null;
};

/** Picks a customer or supplier. There may be thousands, so the service searches them. */
export function CurrentAccountField({
  label,
  value,
  onChange,
  required = true,
  currency,
  error,
}: CurrentAccountFieldProps) {
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const settledSearch = useDebounced(search.trim(), 300);
  const accounts = useQuery(finance.accounts(settledSearch, currency), { enabled: open });

  return (
    <>
      <PickerButton
        label={label}
        required={required}
        valueLabel={value?.name}
        placeholder="Cari seçin"
        accessibilityPlaceholder="seçilmedi"
        error={error}
        onPress={() => setOpen(true)}
        testID="current-account-field"
      />
      <BottomSheet visible={open} title={label} onClose={() => setOpen(false)} scroll={false}>
        <SearchField
          autoFocus
          label="Cari ara"
          placeholder="Ad, kod veya vergi no"
          value={search}
          onChange={setSearch}
        />
        {accounts.error && <Notice tone="error">{accounts.error}</Notice>}
        <SheetList
          items={accounts.data?.items}
          empty={
            accounts.loading ? (
              <LoadingSkeleton rows={3} />
            ) : (
              accounts.data && (
                <Muted>
                  {settledSearch
                    ? 'Eşleşen cari yok.'
                    : 'Henüz cari yok. Cari Listesi ekranında “+ Yeni” ile ekleyin.'}
                </Muted>
              )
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
        </SheetList>
      </BottomSheet>
    </>
  );
}
