import { groupedProducts } from '@/data';
import type { ProductPick } from './use-barcode-lookup';

/** The pick with the prices of its variant in place of the card's, where that has some of its own. */
export async function withVariantPrices(pick: ProductPick): Promise<ProductPick> {
  const { product, variantId } = pick;
  if (!product.hasVariants) return pick;
  const { variants } = await groupedProducts.get(product.id).fetch();
  const variant = variants.find(({ id }) => id === variantId);
  return {
    ...pick,
    product: {
      ...product,
      defaultSalePrice: variant?.salePrice ?? product.defaultSalePrice,
      defaultPurchasePrice: variant?.purchasePrice ?? product.defaultPurchasePrice,
    },
  };
}
