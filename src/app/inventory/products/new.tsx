/*
 * Creates a product card, with the barcode from the route filled in when another screen passes
 * one, as the price check does. The form is tied to a draft that is removed once the product has
 * been created.
 */
import { useLocalSearchParams } from 'expo-router';
import { useStockLookups } from '@/business/use-stock-lookups';
import { inventory } from '@/data';
import { createProductRequestSchema } from '@/domain';
import { ProductFields, productChoices } from '@/features/inventory/products/product-fields';
import { checkTracking, newProduct, toProductRequest } from '@/features/inventory/products/product-values';
import { useProductDraft } from '@/features/inventory/products/use-product-draft';
import { FormScreen, useForm } from '@/ui';

export default function NewProductScreen() {
  const { barcode = '' } = useLocalSearchParams<{ barcode?: string }>();
  const lookups = useStockLookups();
  const form = useForm({
    initialValues: { ...newProduct, primaryBarcode: barcode },
    choices: productChoices(lookups),
    schema: createProductRequestSchema,
    validate: (values) => ({
      baseUnitId: !values.baseUnitId && 'Ana birim seçilmelidir.',
      trackExpiry: checkTracking(values),
    }),
    toRequest: toProductRequest,
    // The order matters: the draft goes only after create has succeeded, so a failed save leaves
    // it in place. The constant draft is declared further down, which works because submit runs
    // after the render has assigned it.
    async submit(request) {
      const product = await inventory.products.create(request);
      await draft.remove();
      return product;
    },
    fallback: 'Ürün kaydedilemedi.',
  });
  const draft = useProductDraft(form);
  return (
    <FormScreen form={form} redirectTo={({ id }) => `/inventory/products/${id}`}>
      <ProductFields form={form} isNew lookups={lookups} />
    </FormScreen>
  );
}
