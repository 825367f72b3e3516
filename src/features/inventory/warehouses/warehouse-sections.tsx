/*
 * Draws four parts of a warehouse's page from its id: stock, movements, transfers and counts. Each
 * runs its own query. Stock has its own cards, while the other three replace the page in a query's
 * `data` by its items and pass the result to `RecordLinks`. Movements are asked for by warehouse;
 * transfers and counts are fetched for the company and narrowed here.
 */
import { useState } from 'react';
import { inventory, pageOf, useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { Button, date, joinTexts, money, QueryView, qty, RecordCard } from '@/ui';
import { CountStatusBadge } from '../counts/count-status';
import { RecordLinks } from '../record-links';

type SectionProps = { warehouseId: string };

/**
 * Both the first amount shown and the amount added by each press: of 250 rows 100 appear, then
 * 200, then all, and the button goes because 250 is not more than 300.
 */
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
              amount={`Mevcut ${qty(row.quantityOnHand, row.unitName)}`}
              lines={[
                row.variantSku,
                joinTexts(
                  `Rezerve ${qty(row.quantityReserved)}`,
                  `Kullanılabilir ${qty(row.quantityAvailable)}`,
                  row.averageCost && `Ort. ${money(row.averageCost)}`,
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
  // The spread keeps the query's other state. Until the page is there `data` stays undefined, so
  // that no answer yet remains distinct from an empty list.
  const query = { ...movements, data: movements.data?.items };
  return (
    <RecordLinks query={query} empty="Hareket yok" path="/inventory/movements">
      {({ documentNumber, documentDate }) => ({ title: documentNumber, subtitle: date(documentDate) })}
    </RecordLinks>
  );
}

/** Those of the company's last transfers that came or went here. */
export function TransfersSection({ warehouseId }: SectionProps) {
  const transfers = useQuery(pageOf(inventory.transfers.list()));
  // The filter sees just the page that was fetched, so the empty text means that none of those
  // transfers concerns this warehouse.
  const query = { ...transfers, data: transfers.data?.items.filter(concerns(warehouseId)) };
  return (
    <RecordLinks query={query} empty="Transfer yok" path="/inventory/transfers">
      {({ transferNumber, transferDate }) => ({ title: transferNumber, subtitle: date(transferDate) })}
    </RecordLinks>
  );
}

type Ends = { sourceWarehouseId: string; destinationWarehouseId: string };

/**
 * A transfer has two ends, so it shows up at the warehouse it left and at the one it went to.
 */
const concerns = (id: string) => (transfer: Ends) =>
  transfer.sourceWarehouseId === id || transfer.destinationWarehouseId === id;

/** Those of the company's last counts that were made here. */
export function CountsSection({ warehouseId }: SectionProps) {
  const counts = useQuery(pageOf(inventory.counts.list()));
  const query = {
    ...counts,
    data: counts.data?.items.filter((count) => count.warehouseId === warehouseId),
  };
  return (
    <RecordLinks query={query} empty="Sayım yok" path="/inventory/counts">
      {({ countNumber, status }) => ({ title: countNumber, right: <CountStatusBadge status={status} /> })}
    </RecordLinks>
  );
}
