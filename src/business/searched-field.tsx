import { type ReactNode, useState } from 'react';
import { type Query, useQuery } from '@/data';
import {
  BottomSheet,
  Button,
  LinkRow,
  LoadingSkeleton,
  Muted,
  PickerButton,
  type PickerButtonProps,
  RefreshError,
  SearchField,
  SheetList,
  useDebounced,
} from '@/ui';

type SearchedFieldProps<Item> = Omit<PickerButtonProps, 'onPress'> & {
  searchLabel: string;
  searchPlaceholder: string;
  /** What the service finds; for the empty text, the first of all records. */
  find: (search: string) => Query<{ items: readonly Item[] }>;
  /** Whether a record that was found can be chosen; any unless given. */
  isOffered?: (item: Item) => boolean;
  /** What is said when a search finds nothing, and when there are no records at all. */
  notFound: string;
  none: string;
  textsOf: (item: Item) => { title: string; subtitle: string };
  onChoose: (item: Item) => void;
  onClear?: () => void;
  /** Lets the user add a record that is missing: in a sheet, which gets what was searched for. */
  adding?: {
    label: string;
    sheet: (search: string, onClose: () => void, onAdded: (item: Item) => void) => ReactNode;
  };
};

/** Picks one record of which there may be thousands, so the service searches them. */
export function SearchedField<Item extends { id: string }>({
  searchLabel,
  searchPlaceholder,
  find,
  isOffered = () => true,
  notFound,
  none,
  textsOf,
  onChoose,
  onClear,
  adding,
  ...button
}: SearchedFieldProps<Item>) {
  const [open, setOpen] = useState(false);
  const [search, setSearch] = useState('');
  const settledSearch = useDebounced(search.trim(), 300);
  const { data: found, loading, error, refresh } = useQuery(find(settledSearch), { enabled: open });
  const [isAdding, setAdding] = useState(false);
  const choose = (item: Item) => {
    onChoose(item);
    setOpen(false);
  };

  return (
    <>
      <PickerButton {...button} onPress={() => setOpen(true)} />
      <BottomSheet
        visible={open}
        title={button.label}
        onClose={() => setOpen(false)}
        scroll={false}
        footer={adding && <Button label={adding.label} variant="secondary" onPress={() => setAdding(true)} />}
      >
        <SearchField
          autoFocus
          label={searchLabel}
          placeholder={searchPlaceholder}
          value={search}
          onChange={setSearch}
        />
        {error && <RefreshError message={error} onRetry={refresh} />}
        {onClear && !search && (
          <LinkRow
            title="Seçimi temizle"
            onPress={() => {
              onClear();
              setOpen(false);
            }}
          />
        )}
        <SheetList
          items={found?.items.filter(isOffered)}
          empty={
            loading ? <LoadingSkeleton rows={3} /> : found && <Muted>{settledSearch ? notFound : none}</Muted>
          }
        >
          {(item) => <LinkRow {...textsOf(item)} onPress={() => choose(item)} />}
        </SheetList>
        {isAdding && adding?.sheet(search.trim(), () => setAdding(false), choose)}
      </BottomSheet>
    </>
  );
}
