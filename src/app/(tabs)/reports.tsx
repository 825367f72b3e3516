import { useUserPreferences } from '@/data';
import { AllScreensRow } from '@/shell/menu/all-screens-row';
import {
  ACCOUNTING_REPORTS,
  FINANCE_REPORTS,
  GENERAL_REPORTS,
  INVENTORY_REPORTS,
} from '@/shell/menu/catalog/reports';
import { MenuList } from '@/shell/menu/menu-list';
import { useCatalogSections } from '@/shell/menu/use-catalog-sections';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

const finance = { title: 'Finans Raporları', items: FINANCE_REPORTS };
const stock = {
  title: 'Stok Raporları',
  items: INVENTORY_REPORTS,
  emptyText: 'Rapor görüntüleme yetkiniz bulunmuyor.',
};

export default function ReportsScreen() {
  const { workspaceProfile } = useUserPreferences().preferences;
  const reports = useCatalogSections([
    ...(workspaceProfile === 'inventory' ? [stock, finance] : [finance, stock]),
    { title: 'Genel Raporlar', items: GENERAL_REPORTS },
    { title: 'Resmî Muhasebe Raporları', items: ACCOUNTING_REPORTS },
  ]);
  return <MenuList {...reports} footer={<AllScreensRow />} />;
}
