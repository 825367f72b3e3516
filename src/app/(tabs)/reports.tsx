/*
 * Lists the report screens in titled groups, with a row to all screens as the footer. The groups
 * are fixed data from the menu catalogue; `useCatalogSections` prepares them and `MenuList` draws
 * the result. From the business menu only entries whose key starts with "report-" are taken.
 */
import { useUserPreferences } from '@/data';
import { AllScreensRow } from '@/shell/menu/all-screens-row';
import {
  ACCOUNTING_REPORTS,
  BUSINESS_REPORT_MENU,
  FINANCE_REPORTS,
  GENERAL_REPORTS,
  INVENTORY_REPORTS,
  REPORT_BUILDER_MENU,
  SAVED_REPORTS_MENU,
} from '@/shell/menu/catalog/reports';
import { MenuList } from '@/shell/menu/menu-list';
import { useCatalogSections } from '@/shell/menu/use-catalog-sections';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

/**
 * Kept apart from the call below because this group and the stock group trade places.
 */
const finance = { title: 'Finans Raporları', items: FINANCE_REPORTS };
const stock = {
  title: 'Stok Raporları',
  items: INVENTORY_REPORTS,
  emptyText: 'Rapor görüntüleme yetkiniz bulunmuyor.',
};

const own = { title: 'Kendi Raporlarım', items: [REPORT_BUILDER_MENU, SAVED_REPORTS_MENU] };
/** The menu's list repeats some that stand in the groups below. */
const business = {
  title: 'İş Raporları',
  items: BUSINESS_REPORT_MENU.filter(({ key }) => key.startsWith('report-')),
};

/**
 * The "inventory" profile sees stock before finance; any other profile, or none yet, sees finance
 * first. The remaining groups keep their places.
 */
export default function ReportsScreen() {
  const { workspaceProfile } = useUserPreferences().preferences;
  const reports = useCatalogSections([
    ...(workspaceProfile === 'inventory' ? [stock, finance] : [finance, stock]),
    business,
    { title: 'Genel Raporlar', items: GENERAL_REPORTS },
    { title: 'Resmî Muhasebe Raporları', items: ACCOUNTING_REPORTS },
    own,
  ]);
  return <MenuList {...reports} footer={<AllScreensRow />} />;
}
