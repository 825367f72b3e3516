import { useState } from 'react';
import { inventory, pageOf, useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { Button, date, joinTexts, ListGroup, ListItem, QueryView, qty, RecordCard } from '@/ui';
import { CountStatusBadge } from '../counts/count-status';

type SectionProps = { warehouseId: string };

const STEP = 100;

/** What lies in the warehouse: some at once, since there may be thousands. */
export function StockSection({ warehouseId }: SectionProps) {
  const stock = useQuery(inventory.warehouses.stock(warehouseId));
  const wayTo = useWayTo();
  const [shown, setShown] = useState(STEP);
  return (
    <QueryView query={stock} empty={{ title: 'Depoda stok yok' }}>
      {(rows) => (
        <>
          {rows.slice(0, shown).map((row) => (
            <RecordCard
              key={row.productVariantId}
              title={`${row.productCode} — ${row.productName}`}
              amount={`Mevcut ${qty(row.quantityOnHand)}`}
              lines={[
                joinTexts(row.variantSku, row.unitName),
                joinTexts(
                  `Rezerve ${qty(row.quantityReserved)}`,
                  `Kullanılabilir ${qty(row.quantityAvailable)}`,
                  row.averageCost && `Ort. ${row.averageCost}`,
                ),
              ]}
              onPress={wayTo(`/inventory/products/${row.productId}`)}
            />
          ))}
          {rows.length > shown && (
            <Button label="Daha fazla" variant="secondary" onPress={() => setShown(shown + STEP)} />
          )}
        </>
      )}
    </QueryView>
  );
}

/** The warehouse's last movements. */
export function MovementsSection({ warehouseId }: SectionProps) {
  const movements = useQuery(pageOf(inventory.movements.list({ warehouseId, pageSize: 20 })));
  const wayTo = useWayTo();
  return (
    <QueryView query={movements} empty={{ title: 'Hareket yok' }}>
      {({ items }) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, documentNumber, documentDate }) => (
            <ListItem
              key={id}
              title={documentNumber}
              subtitle={date(documentDate)}
              onPress={wayTo(`/inventory/movements/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}

/** Those of the company's last transfers that came or went here. */
export function TransfersSection({ warehouseId }: SectionProps) {
  const transfers = useQuery(pageOf(inventory.transfers.list()));
  const wayTo = useWayTo();
  const query = { ...transfers, data: transfers.data?.items.filter(concerns(warehouseId)) };
  return (
    <QueryView query={query} empty={{ title: 'Transfer yok' }}>
      {(items) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, transferNumber, transferDate }) => (
            <ListItem
              key={id}
              title={transferNumber}
              subtitle={date(transferDate)}
              onPress={wayTo(`/inventory/transfers/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}

type Ends = { sourceWarehouseId: string; destinationWarehouseId: string };

const concerns = (id: string) => (transfer: Ends) =>
  transfer.sourceWarehouseId === id || transfer.destinationWarehouseId === id;

/** Those of the company's last counts that were made here. */
export function CountsSection({ warehouseId }: SectionProps) {
  const counts = useQuery(pageOf(inventory.counts.list()));
  const wayTo = useWayTo();
  const query = {
    ...counts,
    data: counts.data?.items.filter((count) => count.warehouseId === warehouseId),
  };
  return (
    <QueryView query={query} empty={{ title: 'Sayım yok' }}>
      {(items) => (
        <ListGroup iconInset={false}>
          {items.map(({ id, countNumber, status }) => (
            <ListItem
              key={id}
              title={countNumber}
              right={<CountStatusBadge status={status} />}
              onPress={wayTo(`/inventory/counts/${id}`)}
            />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}
