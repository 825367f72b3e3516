/*
 * Shows the figures of a retail day from a single query: the totals with their split by payment,
 * then the cashiers and the best-selling products. The amounts come ready from the answer and are
 * only formatted here. The headings of the two lists appear only if there are rows under them.
 */
import { useQuery } from '@/data';
import { retail } from '@/features/retail/retail-api';
import {
  date,
  joinTexts,
  KeyValue,
  KeyValues,
  ListGroup,
  ListItem,
  money,
  Panel,
  QueryScreen,
  qty,
  SectionTitle,
} from '@/ui';

/**
 * The date shown belongs to the answer, not to the clock of the device. Cancelled receipts are
 * named only above zero: 12 sales with 2 cancelled show both numbers, 12 with none show just the
 * 12.
 */
export default function RetailDailyScreen() {
  return (
    <QueryScreen query={useQuery(retail.day())}>
      {({ byCashier, topProducts, ...day }) => (
        <>
          <Panel>
            <KeyValue label={date(day.date)} value={money(day.total)} emphasize />
            <KeyValues
              values={{
                Fiş: joinTexts(day.saleCount, day.cancelledCount > 0 && `${day.cancelledCount} iptal`),
                Nakit: money(day.cash),
                Kart: money(day.card),
                'Ortalama sepet': money(day.averageBasket),
                KDV: money(day.taxTotal),
              }}
            />
          </Panel>
          {byCashier.length > 0 && <SectionTitle>Kasiyerler</SectionTitle>}
          <ListGroup iconInset={false}>
            {byCashier.map(({ cashierId, name, count, total }) => (
              <ListItem key={cashierId} title={`${name} · ${count} fiş`} value={money(total)} />
            ))}
          </ListGroup>
          {topProducts.length > 0 && <SectionTitle>En çok satanlar</SectionTitle>}
          <ListGroup iconInset={false}>
            {topProducts.map(({ productId, name, quantity, total }) => (
              <ListItem key={productId} title={`${name} × ${qty(quantity)}`} value={money(total)} />
            ))}
          </ListGroup>
        </>
      )}
    </QueryScreen>
  );
}
