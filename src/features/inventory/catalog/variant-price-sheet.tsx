/*
 * Edits the sale and purchase price of one variant of a grouped product. The form starts from the
 * variant that the page passes in, follows the same variant inside the product's query, and sends
 * its changes under both ids. The purchase price is drawn just for those who may see costs.
 */
import { entryOf, type GroupedVariant, groupedProducts, partOf } from '@/data';
import { updateProductVariantRequestSchema } from '@/domain';
import { AmountField, FormSheet, useEditForm } from '@/ui';
import { useMayViewCosts } from '../products/use-may-view-costs';
import { VatNote } from '../products/vat-note';
import { useGoods } from '../use-goods';

type VariantPriceSheetProps = { productId: string; variant: GroupedVariant; onClose: () => void };

/** Gives a variant prices of its own. Without one it follows the product. */
export function VariantPriceSheet({ productId, variant, onClose }: VariantPriceSheetProps) {
  const mayViewCosts = useMayViewCosts();
  const { currency } = useGoods(productId);
  // A variant is read as part of its product: partOf narrows the product's query to the variants,
  // and entryOf picks the one with this id.
  const form = useEditForm({
    record: variant,
    query: entryOf(
      partOf(groupedProducts.get(productId), ({ variants }) => variants),
      variant.id,
    ),
    initialValues: { salePrice: '', purchasePrice: '' },
    schema: updateProductVariantRequestSchema,
    // Receives the form's changes rather than the whole variant, so a price that somebody can't
    // see stays as it was.
    submit: (changes) => groupedProducts.updateVariant(productId, variant.id, changes),
    success: 'Fiyat güncellendi.',
    fallback: 'Güncellenemedi.',
  });
  return (
    <FormSheet title={`${variant.sku} fiyatı`} form={form} onClose={onClose}>
      <AmountField label="Satış fiyatı (boş = ana fiyat)" currency={currency} {...form.field('salePrice')} />
      {mayViewCosts && (
        <AmountField
          label="Alış fiyatı (boş = ana fiyat)"
          currency={currency}
          {...form.field('purchasePrice')}
        />
      )}
      <VatNote />
    </FormSheet>
  );
}
