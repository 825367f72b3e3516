import { useCompanyModules, usePermissions, useUserPreferences } from '@/data';
import { DEFAULT_WORKSPACE_THEME, type WorkspaceTheme } from '@/domain';
import {
  classicSections,
  groupByWorkspace,
  type MenuSection,
  searchSections,
  simpleSections,
} from './menu-section';

/**
 * What the user may open, arranged as the user's menu theme says. The simple theme keeps to the
 * daily work in the menus; a search, and a place that lists "all" screens, shows them by workspace.
 */
export function useAppSections(search = '', mode: 'menu' | 'all' = 'menu') {
  const { loading, can, canAny } = usePermissions();
  const modules = useCompanyModules();
  const theme = useUserPreferences().preferences.workspaceTheme ?? DEFAULT_WORKSPACE_THEME;

  const visible = classicSections({ can, canAny }, modules);
  const found = searchSections(visible, search);
  return { loading, sections: arrange(found, theme, search.trim() ? 'all' : mode) };
}

function arrange(sections: readonly MenuSection[], theme: WorkspaceTheme, mode: 'menu' | 'all') {
  if (theme === 'classic') return sections;
  const items = sections.flatMap((section) => section.items);
  return theme === 'simple' && mode === 'menu' ? simpleSections(items) : groupByWorkspace(items);
}
