/*
 * Shows the menu of business operations in one of two arrangements, chosen by the user's
 * preferences. The themes "flow" and "simple" get the sections of useAppSections in compact form,
 * and any other theme gets the fixed business areas. Both end with the row that leads to all
 * screens.
 */
import { useUserPreferences } from '@/data';
import { AllScreensRow } from '@/shell/menu/all-screens-row';
import { INVENTORY_OPERATIONS } from '@/shell/menu/catalog/inventory';
import {
  ACCOUNTING_OPERATIONS,
  CURRENT_ACCOUNT_OPERATIONS,
  FINANCE_OPERATIONS,
  TASK_OPERATIONS,
} from '@/shell/menu/catalog/operations';
import { MenuList } from '@/shell/menu/menu-list';
import { useAppSections } from '@/shell/menu/use-app-sections';
import { useCatalogSections } from '@/shell/menu/use-catalog-sections';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

export default function TransactionsScreen() {
  const { workspaceTheme, workspaceProfile } = useUserPreferences().preferences;
  // Each arrangement is a component of its own because each calls its own hook, and hooks must not
  // be called conditionally within one component.
  if (workspaceTheme === 'flow' || workspaceTheme === 'simple') return <ThemedSections />;
  return <BusinessAreas stockFirst={workspaceProfile === 'inventory'} />;
}

const finance = { title: 'Finans, Satış ve Alış', items: FINANCE_OPERATIONS };
const stock = {
  title: 'Stoklar',
  items: INVENTORY_OPERATIONS,
  emptyText: 'Stok modülü için yetkiniz bulunmuyor. Yöneticinizden yetki isteyebilirsiniz.',
};

function BusinessAreas({ stockFirst }: { stockFirst: boolean }) {
  // Only finance and stock trade places: the "inventory" profile sees stock second and finance
  // third, other profiles the reverse.
  const operations = useCatalogSections([
    { title: 'Cariler', items: CURRENT_ACCOUNT_OPERATIONS },
    { title: 'Görev, CRM ve İK', items: TASK_OPERATIONS },
    ...(stockFirst ? [stock, finance] : [finance, stock]),
    { title: 'Resmî Muhasebe', items: ACCOUNTING_OPERATIONS },
  ]);
  return <MenuList {...operations} footer={<AllScreensRow />} />;
}

/** The arrangement of the user's menu theme. */
const ThemedSections = () => <MenuList {...useAppSections()} compact footer={<AllScreensRow />} />;
