/*
 * Product categories kept through the shared master data screen, which is handed the category
 * records, their creation schema and the right to manage them.
 */
import { inventory, Permission } from '@/data';
import { createProductCategoryRequestSchema } from '@/domain';
import { MasterDataScreen } from '@/features/inventory/catalog/master-data-screen';

export default function CategoriesScreen() {
  return (
    <MasterDataScreen
      title="Kategori"
      manage={Permission.CATEGORY_MANAGE}
      records={inventory.categories}
      schema={createProductCategoryRequestSchema}
    />
  );
}
