import { inventory, Permission, usePermissions, useQuery } from '@/data';
import { ExportSection } from '@/features/inventory/import-export/export-section';
import { ImportSection } from '@/features/inventory/import-export/import-section';
import { whileRunning } from '@/features/inventory/import-export/job-status';
import { pullToRefresh, Screen } from '@/ui';

export default function ImportExportScreen() {
  const { can } = usePermissions();
  const mayImport = can(Permission.PRODUCT_IMPORT);
  const mayExport = can(Permission.PRODUCT_EXPORT);
  const imports = useQuery(inventory.imports.list(), { enabled: mayImport, refetchInterval: whileRunning });
  const exports = useQuery(inventory.exports.list(), { enabled: mayExport, refetchInterval: whileRunning });
  return (
    <Screen {...pullToRefresh(imports, exports)} testID="import-export">
      {mayImport && <ImportSection jobs={imports} />}
      {mayExport && <ExportSection jobs={exports} />}
    </Screen>
  );
}
