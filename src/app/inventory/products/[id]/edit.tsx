/*
 * Edits an existing product card. The loaded record is turned into form values by toProductValues
 * and back into a request by toChangedProduct, while the stock lookups supply the choices. Leaving
 * the stocked type with goods still on hand asks for confirmation before saving.
 */
import { useStockLookups } from '@/business/use-stock-lookups';
import { inventory, type ProductRecord } from '@/data';
import { updateProductRequestSchema } from '@/domain';
import { ProductFields, productChoices } from '@/features/inventory/products/product-fields';
import {
  checkTracking,
  newProduct,
  toChangedProduct,
  toProductValues,
} from '@/features/inventory/products/product-values';
import { FormScreen, qty, RecordRoute, useEditForm } from '@/ui';

export default function EditProductScreen() {
  return (
    <RecordRoute read={inventory.products.get} fresh>
      {(product) => <EditProduct product={product} />}
    </RecordRoute>
  );
}

function EditProduct({ product }: { product: ProductRecord }) {
  const { id, type, stockOnHand } = product;
  const lookups = useStockLookups(product);
  const form = useEditForm({
    record: product,
    query: inventory.products.get(id),
    initialValues: newProduct,
    toValues: toProductValues,
    choices: productChoices(lookups),
    schema: updateProductRequestSchema,
    // checkTracking looks at the whole set of values, but its message is attached to the
    // trackExpiry field.
    validate: (values) => ({ trackExpiry: checkTracking(values) }),
    toRequest: toChangedProduct,
    submit: (request) => inventory.products.update(id, request),
    fallback: 'Ürün kaydedilemedi.',
  });
  // Compares the stored type with the one now chosen. Number makes '0.000' equal to 0, and a null
  // stock counts as 0, so neither asks; '12.5' does, and so does a negative stock.
  const losesStock = type === 'STOCKED' && form.values.type !== 'STOCKED' && Number(stockOnHand ?? 0) !== 0;
  return (
    <FormScreen
      form={form}
      confirm={
        losesStock
          ? {
              title: 'Stok takibi bitsin mi?',
              description: `Depoda bu üründen ${qty(stockOnHand)} var. Türü değişince stoğu ve değeri artık izlenmez.`,
            }
          : undefined
      }
      backTo={`/inventory/products/${id}`}
      newPage="/inventory/products/new"
      saveLabel="Değişiklikleri kaydet"
      conflictTexts={{
        message: 'Bu kart siz düzenlerken başka biri tarafından güncellendi.',
        failed: 'Güncel kart alınamadı.',
      }}
    >
      <ProductFields form={form} isNew={false} stored={product} lookups={lookups} />
    </FormScreen>
  );
}
