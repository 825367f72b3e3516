/*
 * Shows where a product lies and how it last moved, as two independent sections that share only
 * the product id. Each hands its query to `QueryView`, which renders the rows or the empty text,
 * and each row takes its press handler from `useWayTo`. Warehouse names and the unit come from
 * hooks of their own, apart from the balances.
 */
import { MOVEMENT_TYPE_LABELS } from '@/business/labels';
import { inventory, pageOf, useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { date, joinTexts, ListGroup, ListItem, QueryView, qty } from '@/ui';
import { useGoods, useWarehouseName } from '../use-goods';

type SectionProps = { productId: string };

/** What lies of the product in each warehouse. */
export function StockSection({ productId }: SectionProps) {
  // A row stands for a pair of warehouse and variant, so two variants in three warehouses can give
  // six rows. The key joins both ids because neither is unique alone.
  const balances = useQuery(inventory.products.stock(productId));
  // Gives no name for a warehouse it does not know, and the row then falls back to "Depo".
  const nameOf = useWarehouseName();
  const { unit } = useGoods(productId);
  const wayTo = useWayTo();
  return (
    <QueryView query={balances} empty={{ title: 'Bu ürün için depo bakiyesi yok.' }}>
      {(rows) => (
        <ListGroup iconInset={false}>
          {rows.map(({ warehouseId, productVariantId, ...balance }) => (
            <ListItem
              key={`${warehouseId} ${productVariantId}`}
              title={nameOf(warehouseId) ?? 'Depo'}
              subtitle={joinTexts(
                balance.variantSku,
                `Mevcut ${qty(balance.quantityOnHand, unit)}`,
                `Kullanılabilir ${qty(balance.quantityAvailable, unit)}`,
                `Rezerve ${qty(balance.quantityReserved, unit)}`,
              )}
              onPress={wayTo(`/inventory/warehouses/${warehouseId}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}

/** The product's last movements. */
export function MovementsSection({ productId }: SectionProps) {
  // Asks for 20 movements at most; the section has no means of loading more.
  const movements = useQuery(pageOf(inventory.movements.list({ productId, pageSize: 20 })));
  const wayTo = useWayTo();
  return (
    <QueryView query={movements} empty={{ title: 'Hareket yok.' }}>
      {({ items }) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, documentNumber, type, documentDate }) => (
            <ListItem
              key={id}
              title={joinTexts(documentNumber, MOVEMENT_TYPE_LABELS[type])}
              subtitle={date(documentDate)}
              onPress={wayTo(`/inventory/movements/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}
