import { useState } from 'react';
import { type Query, useQuery } from '@/data';
import {
  BottomSheet,
  LinkRow,
  LoadingSkeleton,
  Muted,
  Notice,
  PickerButton,
  type PickerButtonProps,
  SearchField,
  SheetList,
  useDebounced,
} from '@/ui';

type SearchedFieldProps<Item> = Omit<PickerButtonProps, 'onPress'> & {
  searchLabel: string;
  searchPlaceholder: string;
  /** What the service finds; for the empty text, the first of all records. */
  find: (search: string) => Query<{ items: readonly Item[] }>;
  /** What is said when a search finds nothing, and when there are no records at all. */
  notFound: string;
  none: string;
  textsOf: (item: Item) => { title: string; subtitle: string };
  onChoose: (item: Item) => void;
};

/** Picks one record of which there may be thousands, so the service searches them. */
export function SearchedField<Item extends { id: string }>({
  searchLabel,
  searchPlaceholder,
  find,
  notFound,
  none,
  textsOf,
  onChoose,
  ...button
}: SearchedFieldProps<Item>) {
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const settledSearch = useDebounced(search.trim(), 300);
  const { data: found, loading, error } = useQuery(find(settledSearch), { enabled: open });

  return (
    <>
      <PickerButton {...button} onPress={() => setOpen(true)} />
      <BottomSheet visible={open} title={button.label} onClose={() => setOpen(false)} scroll={false}>
        <SearchField
          autoFocus
          label={searchLabel}
          placeholder={searchPlaceholder}
          value={search}
          onChange={setSearch}
        />
        {error && <Notice tone="error">{error}</Notice>}
        <SheetList
          items={found?.items}
          empty={
            loading ? <LoadingSkeleton rows={3} /> : found && <Muted>{settledSearch ? notFound : none}</Muted>
          }
        >
          {(item) => (
            <LinkRow
              {...textsOf(item)}
              onPress={() => {
                onChoose(item);
                setOpen(false);
              }}
            />
          )}
        </SheetList>
      </BottomSheet>
    </>
  );
}
