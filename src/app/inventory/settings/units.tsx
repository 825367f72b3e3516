/*
 * Units of measure kept through the shared master data screen, with their own records, creation
 * schema and managing right.
 */
import { inventory, Permission } from '@/data';
import { createUnitRequestSchema } from '@/domain';
import { MasterDataScreen } from '@/features/inventory/catalog/master-data-screen';

export default function UnitsScreen() {
  return (
    <MasterDataScreen
      title="Birim"
      manage={Permission.UNIT_MANAGE}
      records={inventory.units}
      schema={createUnitRequestSchema}
    />
  );
}
