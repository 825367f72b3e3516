/*
 * Brand records kept through the shared master data screen, with the brand list, its creation
 * schema and its own managing right.
 */
import { inventory, Permission } from '@/data';
import { createBrandRequestSchema } from '@/domain';
import { MasterDataScreen } from '@/features/inventory/catalog/master-data-screen';

export default function BrandsScreen() {
  return (
    <MasterDataScreen
      title="Marka"
      manage={Permission.BRAND_MANAGE}
      records={inventory.brands}
      schema={createBrandRequestSchema}
    />
  );
}
