/*
 * Lists stock by variant and warehouse, either for one product or for one warehouse. Both routes
 * build their rows with `stockRows`, which takes the places from the balances and asks `stockOf`
 * for the quantities in each. The average cost is null for members who may not see costs.
 */
import { z } from 'zod';
import { get, type MemberContext, requireMember } from '../route';
import type { Stored } from '../store';
import type { Product } from './products';
import { stockBalances, stockOf } from './stock-balances';

/** What lies of a product in each variant and warehouse where it has ever moved. */
function stockRows({ records, can }: MemberContext, product: Stored<Product>, warehouseId?: string) {
  // `place` keeps the variant and warehouse of the balance. Without it `stockOf` would give the
  // quantities of the whole product in each row.
  return stockBalances(records, product.id, { warehouseId }).map(({ averageCost, ...place }) => {
    const { onHand, reserved, available } = stockOf(records, product.id, place);
    return {
      productId: product.id,
      productCode: product.code,
      productName: product.name,
      productVariantId: place.productVariantId,
      variantSku: product.variants.find(({ id }) => id === place.productVariantId)?.sku ?? product.code,
      unitName: records.units.get(product.baseUnitId).name,
      warehouseId: place.warehouseId,
      quantityOnHand: String(onHand),
      quantityReserved: String(reserved),
      quantityAvailable: String(available),
      averageCost: can('stock.viewCost') ? averageCost.toFixed(4) : null,
    };
  });
}

export const stockListRoutes = [
  get('products/:id/stock', requireMember('product.view'), (context) =>
    stockRows(context, context.records.products.get(context.param('id'))),
  ),
  get('warehouses/:id/stock', requireMember('warehouse.view'), (context) => {
    const { id } = context.records.warehouses.get(context.param('id'));
    const { productIds } = context.query(z.object({ productIds: z.string().optional() }));
    const wanted = productIds?.split(',');
    // Without `productIds` the comparison gives `undefined`, not `false`, so all products are
    // listed. With `a,b` only those two are.
    return context.records.products
      .all()
      .flatMap((product) => (wanted?.includes(product.id) === false ? [] : stockRows(context, product, id)));
  }),
];
