import { useDeferredValue, useState } from 'react';
import { MenuList } from '@/shell/menu/menu-list';
import { useAppSections } from '@/shell/menu/use-app-sections';
import { SearchField } from '@/ui';

/** Every screen that the user may open. */
export default function AppsScreen() {
  const [search, setSearch] = useState('');
  return (
    <MenuList
      {...useAppSections(useDeferredValue(search), 'all')}
      emptyTitle="Eşleşen uygulama yok"
      search={
        <SearchField
          label="Uygulama ara"
          placeholder="ör. mizan, kasa, servis"
          value={search}
          onChangeText={setSearch}
        />
      }
    />
  );
}
