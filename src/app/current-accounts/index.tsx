/*
 * Lists current accounts a page at a time, narrowed by search text, status, favorites or recents,
 * and the filters of a sheet. All of these are merged into one query object on each render, so
 * changing any of them changes the query behind the list. A long press starts a selection, which
 * turns later presses into toggles and swaps the footer for the bulk action bar. Filter sheet and
 * bulk sheet share one state value, so they can't be open together.
 */
import { useLocalSearchParams, useRouter } from 'expo-router';
import { useState } from 'react';
import { usePaginatedQuery, useWorkPrefs } from '@/data';
import { View } from '@/design-system';
import { CURRENT_ACCOUNT_STATUS_LABELS, type CurrentAccountStatus } from '@/domain';
import {
  AccountFilterSheet,
  type AccountFilters,
  type AccountSort,
} from '@/features/current-accounts/account-filter-sheet';
import { AccountRow } from '@/features/current-accounts/account-row';
import { accounts } from '@/features/current-accounts/accounts-api';
import { BulkActionsSheet, useBulkActions } from '@/features/current-accounts/bulk-actions-sheet';
import { useCanOpen } from '@/shell/screens/can-open';
import {
  Button,
  ButtonRow,
  Chip,
  ChipRow,
  countFilters,
  FiltersButton,
  kitStyles,
  labelOptions,
  Muted,
  PagedList,
  TextButton,
} from '@/ui';

type Scope = 'favorites' | 'recents';

/**
 * Picked by scope alone. The "all" entry also serves a list narrowed by status or filters, for
 * which the list is told separately that it is filtered.
 */
const EMPTY = {
  all: { title: 'Henüz cari hesap yok', description: 'Yeni bir cari hesap oluşturarak başlayın.' },
  favorites: { title: 'Favori cari yok', description: 'Cari kartında "Favorilere ekle"ye basın.' },
  recents: { title: 'Henüz cari açılmadı', description: 'Yeni bir cari hesap oluşturarak başlayın.' },
};

/** Stands for a list of accounts without any. */
const NOBODY = '00000000-0000-0000-0000-000000000000';

export default function CurrentAccountsScreen() {
  const router = useRouter();
  const canOpen = useCanOpen();
  const mayImport = canOpen('/current-accounts/import');
  const mayCreate = canOpen('/current-accounts/new');
  // With no bulk action available, rows get no long press handler. Since a plain press toggles
  // only while something is selected, a selection can then never begin.
  const maySelect = useBulkActions().length > 0;
  const { groupId, riskStatus } = useLocalSearchParams<{ groupId?: string; riskStatus?: string }>();
  const { favorites, recents } = useWorkPrefs();
  const [search, setSearch] = useState('');
  const [status, setStatus] = useState<CurrentAccountStatus | null>(null);
  const [scope, setScope] = useState<Scope | null>(null);
  // Route params only seed the filters when the screen mounts; from then on the filter sheet and
  // the clear button own them. A riskStatus other than RISKY is dropped, so an arbitrary value in
  // the route doesn't reach the query.
  const [filters, setFilters] = useState<AccountFilters>({
    groupId,
    riskStatus: riskStatus === 'RISKY' ? riskStatus : undefined,
  });
  const [sort, setSort] = useState<AccountSort>({ sortBy: 'name', sortDir: 'asc' });
  // Holds ids rather than rows and is not reset by a new search, status or filter. The count in
  // the footer can therefore include accounts that the list doesn't show at the moment.
  const [selected, setSelected] = useState<string[]>([]);
  const [open, setOpen] = useState<'filters' | 'actions' | null>(null);

  // Scope and status are independent, so favorites can be narrowed further to one status. A scope
  // becomes a comma-separated list of ids: favorites a and b are sent as "a,b". An empty one sends
  // NOBODY instead, because undefined ids would mean no restriction by scope. Empty search text
  // and a null status are turned into undefined as well.
  const query = {
    ...filters,
    ...sort,
    search: search || undefined,
    status: status ?? undefined,
    ids: scope ? { favorites, recents }[scope].join() || NOBODY : undefined,
  };
  const list = usePaginatedQuery(accounts.list(query));

  // Status is kept outside the filters, so the clear button and the filtered flag both have to ask
  // for it as well. Scope counts for neither.
  const filterCount = countFilters(filters);
  // Also drops the group and risk status that came with the route. Search text, sort order and
  // scope remain.
  const clearFilters = () => {
    setFilters({});
    setStatus(null);
  };
  // Undoes just what the chips set. Filters from the sheet stay in force, so the "Tümü" chip can
  // be selected while the list is still filtered.
  const showAll = () => {
    setScope(null);
    setStatus(null);
  };
  // Builds a new array, since React would ignore a state update that hands back the same one. With
  // a and b selected, toggling a leaves b, and toggling c gives a, b, c. When the last id goes,
  // the footer returns to its normal buttons and a press opens the account again.
  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter((other) => other !== id) : [...selected, id]);
  const close = () => setOpen(null);
  // Pressing the selected chip clears the scope; pressing the other one replaces it, so favorites
  // and recents are never combined.
  const scopeChip = (key: Scope, label: string) => (
    <Chip label={label} selected={scope === key} onPress={() => setScope(scope === key ? null : key)} />
  );

  return (
    <PagedList
      query={list}
      search={{
        label: 'Cari ara',
        placeholder: 'Ara…',
        value: search,
        onSearch: setSearch,
        action: <FiltersButton filters={filters} onPress={() => setOpen('filters')} />,
      }}
      header={
        <ChipRow role="group" label="Gösterilen cariler">
          <Chip label="Tümü" selected={!scope && !status} onPress={showAll} />
          {scopeChip('favorites', `★ Favoriler (${favorites.length})`)}
          {scopeChip('recents', `Son açılanlar (${recents.length})`)}
          {labelOptions(CURRENT_ACCOUNT_STATUS_LABELS).map(({ value, label }) => (
            <Chip
              key={value}
              label={label}
              selected={status === value}
              onPress={() => setStatus(status === value ? null : value)}
            />
          ))}
        </ChipRow>
      }
      headerRight={(filterCount > 0 || status) && <TextButton label="Temizle" onPress={clearFilters} />}
      filtered={filterCount > 0 || status !== null}
      empty={EMPTY[scope ?? 'all']}
      loadingLabel="Cari hesaplar hazırlanıyor"
      errorTitle="Cari hesaplar yüklenemedi."
      sheet={
        <>
          {open === 'filters' && (
            <AccountFilterSheet
              filters={filters}
              onApply={setFilters}
              onClear={clearFilters}
              sort={sort}
              onSort={setSort}
              onClose={close}
            />
          )}
          {open === 'actions' && (
            <BulkActionsSheet accountIds={selected} onClose={close} onDone={() => setSelected([])} />
          )}
        </>
      }
      footer={
        selected.length > 0 ? (
          <View style={kitStyles.row}>
            <View style={kitStyles.flex}>
              <Muted>{`${selected.length} seçili`}</Muted>
            </View>
            <TextButton label="Seçimi bırak" onPress={() => setSelected([])} />
            <Button label="Toplu işlem" onPress={() => setOpen('actions')} />
          </View>
        ) : (
          (mayImport || mayCreate) && (
            <ButtonRow>
              {mayImport && (
                <Button
                  label="İçe Aktar"
                  variant="secondary"
                  onPress={() => router.push('/current-accounts/import')}
                />
              )}
              {mayCreate && <Button label="+ Yeni" onPress={() => router.push('/current-accounts/new')} />}
            </ButtonRow>
          )
        )
      }
    >
      {(account) => (
        <AccountRow
          account={account}
          isFavorite={favorites.includes(account.id)}
          selected={selected.includes(account.id)}
          onPress={() =>
            selected.length > 0 ? toggle(account.id) : router.push(`/current-accounts/${account.id}`)
          }
          onLongPress={maySelect ? () => toggle(account.id) : undefined}
        />
      )}
    </PagedList>
  );
}
