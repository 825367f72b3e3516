import { useCompanyModules, usePermissions } from '@/data';
import { type MenuItem, visibleItems } from './menu-item';

type Catalog = {
  title: string;
  items: readonly MenuItem[];
  /** Says why nothing of it can be opened; without this text it is left out then. */
  emptyText?: string;
};

/** What the user may open of each catalog. */
export function useCatalogSections(catalogs: readonly Catalog[]) {
  const { loading, error, can, canAny } = usePermissions();
  const modules = useCompanyModules();
  if (loading) return { loading, sections: [] };

  const sections = catalogs.map(({ title, items, emptyText }) => ({
    key: title,
    title,
    items: visibleItems(items, { can, canAny }, modules),
    // Rights that failed to load are no missing rights.
    emptyText: error ? undefined : emptyText,
  }));
  return { loading, sections: sections.filter(({ items, emptyText }) => items.length > 0 || emptyText) };
}
