/*
 * Lists a product's descriptions, tracking flags and reorder level as read-only pairs of label and
 * value.
 */
import { type ProductRecord, useUnitCode } from '@/data';
import { KeyValues, Panel, qty } from '@/ui';

const yesOrNo = (flag: boolean) => (flag ? 'Evet' : 'Hayır');

/** What is written on the product's card. */
export function GeneralSection({ product }: { product: ProductRecord }) {
  // An empty text gets the dash just as a missing one does. The reorder level is counted in the
  // product's base unit.
  const values = {
    'Kısa açıklama': product.shortDescription || '—',
    Açıklama: product.description || '—',
    'Seri takipli': yesOrNo(product.isSerialTracked),
    'Lot takipli': yesOrNo(product.isLotTracked),
    'Son kullanma': yesOrNo(product.trackExpiry),
    'Yeniden sipariş': qty(product.reorderLevel, useUnitCode()(product.baseUnitId)),
  };
  return (
    <Panel>
      <KeyValues values={values} />
    </Panel>
  );
}
