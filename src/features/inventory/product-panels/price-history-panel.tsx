/*
 * Fetches a product's price history and draws it as one or two lists of rows, sales first and
 * purchases after them. One query brings both, and the purchases are left undrawn for users who
 * may not view costs. A row leads to the trade document that its price came from.
 */
import { useQuery } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { date, joinTexts, ListGroup, ListItem, money, percent, QueryView, qty } from '@/ui';
import { useMayViewCosts } from '../products/use-may-view-costs';
import { type PriceHistoryEntry, priceHistory } from './product-panels-api';

type PriceHistoryPanelProps = { productId: string };

/** At what prices a product was sold and bought the last times. Without any it takes no room. */
export function PriceHistoryPanel({ productId }: PriceHistoryPanelProps) {
  const mayViewCosts = useMayViewCosts();
  const history = useQuery(priceHistory(productId));
  // Returns before QueryView is drawn, so nothing takes up room while the history loads.
  if (history.loading) return null;
  return (
    <QueryView query={history}>
      {({ sales = [], purchases = [] }) => (
        <>
          <Prices title="Son satış fiyatları" entries={sales} />
          {mayViewCosts && <Prices title="Son alış fiyatları" entries={purchases} />}
        </>
      )}
    </QueryView>
  );
}

type PricesProps = { title: string; entries: readonly PriceHistoryEntry[] };

/**
 * A discount is added to the title only above zero: a rate of 10 puts it in brackets with a minus
 * after the price, a rate of 0 adds nothing.
 */
function Prices({ title, entries }: PricesProps) {
  const wayTo = useWayTo();
  return (
    <ListGroup title={title} iconInset={false}>
      {entries.map(({ documentId, unitPrice, currency, discountRate, quantity, ...sale }) => (
        <ListItem
          // One invoice may hold a product twice.
          key={[documentId, quantity, unitPrice, discountRate].join()}
          title={`${money(unitPrice, currency)}${Number(discountRate) > 0 ? ` (−${percent(discountRate)})` : ''}`}
          subtitle={joinTexts(date(sale.date), sale.accountName, qty(quantity, 'adet'))}
          onPress={wayTo(`/finance/trade/${documentId}`)}
        />
      ))}
    </ListGroup>
  );
}
