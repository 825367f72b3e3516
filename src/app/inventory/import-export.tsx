/*
 * Brings import and export together on one screen, each part only for those with its permission.
 * Both job lists are queried here with whileRunning as their interval. The import list also goes
 * into useFileImport, and once that has a preview, the footer offers to start.
 */
import { inventory, Permission, usePermissions, useQuery } from '@/data';
import { ExportSection } from '@/features/inventory/import-export/export-section';
import { ImportSection, useFileImport } from '@/features/inventory/import-export/import-section';
import { whileRunning } from '@/features/inventory/import-export/job-status';
import { Button, pullToRefresh, Screen } from '@/ui';

export default function ImportExportScreen() {
  const { can } = usePermissions();
  const mayImport = can(Permission.PRODUCT_IMPORT);
  const mayExport = can(Permission.PRODUCT_EXPORT);
  // Hooks must run on every render, so a missing permission disables the query instead of skipping
  // the call.
  const imports = useQuery(inventory.imports.list(), { enabled: mayImport, refetchInterval: whileRunning });
  const exports = useQuery(inventory.exports.list(), { enabled: mayExport, refetchInterval: whileRunning });
  const fileImport = useFileImport(imports);
  return (
    <Screen
      {...pullToRefresh(imports, exports)}
      footer={
        fileImport.preview && (
          <Button label="İçe aktarmayı başlat" loading={fileImport.isStarting} onPress={fileImport.start} />
        )
      }
      testID="import-export"
    >
      {mayImport && <ImportSection {...fileImport} />}
      {mayExport && <ExportSection jobs={exports} />}
    </Screen>
  );
}
