import { useDeferredValue, useState } from 'react';
import { MenuList } from '@/shell/menu/menu-list';
import { useAppSections } from '@/shell/menu/use-app-sections';
import { SearchField } from '@/ui';

/** Every screen that the user may open. */
export default function AppsScreen() {
  const [search, setSearch] = useState('');
  // The letters come first; the list may follow a moment later.
  const searchedFor = useDeferredValue(search);
  return (
    <MenuList
      {...useAppSections(searchedFor, 'all')}
      search={
        <SearchField
          label="Uygulama ara"
          placeholder="ör. mizan, kasa, servis"
          value={search}
          onChange={setSearch}
        />
      }
      searchedFor={searchedFor}
      emptyTitle="Eşleşen uygulama yok"
    />
  );
}
