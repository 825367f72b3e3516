/*
 * Lists a product's serial numbers and its lots, each section with its own query by product id.
 * `QueryView` gets the query and the text for an empty answer, and calls the child function with
 * the rows.
 */
import { inventory, useQuery } from '@/data';
import { date, joinTexts, KeyValue, Panel, QueryView, qty } from '@/ui';

type SectionProps = { productId: string };

export function SerialsSection({ productId }: SectionProps) {
  const serials = useQuery(inventory.products.serials(productId));
  return (
    <QueryView query={serials} empty={{ title: 'Seri numarası yok.' }}>
      {(rows) => (
        <Panel>
          {rows.map(({ id, serialNumber, status }) => (
            <KeyValue key={id} label={serialNumber} value={status} />
          ))}
        </Panel>
      )}
    </QueryView>
  );
}

/**
 * The expiry text is built only for a lot that has a date; otherwise the quantity stands without
 * an "SKT" part.
 */
export function LotsSection({ productId }: SectionProps) {
  const lots = useQuery(inventory.products.lots(productId));
  return (
    <QueryView query={lots} empty={{ title: 'Lot yok.' }}>
      {(rows) => (
        <Panel>
          {rows.map(({ id, lotCode, quantityOnHand, expiryDate }) => (
            <KeyValue
              key={id}
              label={lotCode}
              value={joinTexts(qty(quantityOnHand), expiryDate && `SKT ${date(expiryDate)}`)}
            />
          ))}
        </Panel>
      )}
    </QueryView>
  );
}
