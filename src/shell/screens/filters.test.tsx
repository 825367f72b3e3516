/*
 * Checks that a choice made on a list screen reaches the service as a query parameter. Each row
 * walks to a screen and its filter, then searches the recorded requests for one to the given list
 * with the given parameter.
 */
import { waitFor } from '@testing-library/react-native';
import { startSignedIn } from '@/data/testing';
import { type Way, walk } from '@/ui/walk';

type Row = [way: Way, list: string, filter: string];

// The filter is the wire form, which may differ from what the screen uses: the last row opens with
// `day` in the address and expects `date` in the request.
test.each<Row>([
  [['/finance/collections', 'Ödemeler'], 'operations-reports/collections', 'type=PAYMENT'],
  [['/finance/cheques', 'Verilen'], 'cheque-notes', 'direction=ISSUED'],
  [['/finance/payment-links', 'Ödendi'], 'payment-links', 'status=PAID'],
  [['/finance/currency-rates', 'Döviz: USD', 'EUR'], 'currency-rates', 'currency=EUR'],
  [['/finance/income-expense', 'Giderler'], 'income-expense/transactions', 'kind=EXPENSE'],
  [['/finance/shipments', 'Teslim edildi'], 'shipments', 'status=DELIVERED'],
  [['/finance/invoices', '7 gün içinde'], 'invoice-tracking/open', 'due=due7'],
  [['/current-accounts/payment-plans', 'Tamamlanan'], 'current-account-payment-plans', 'status=COMPLETED'],
  [['/personnel', 'Ayrılan'], 'personnel/employees', 'status=LEFT'],
  [['/personnel/transactions', 'Prim'], 'personnel/transactions', 'type=BONUS'],
  [['/personnel/assets', 'Tümü'], 'personnel/assets', 'active=false'],
  [['/tasks', 'Gecikmiş: '], 'tasks', 'due=overdue'],
  [['/tasks', 'Açtığım'], 'tasks', 'scope=created'],
  [['/crm', 'Kazanıldı'], 'crm/opportunities', 'stage=WON'],
  [['/crm/activities', 'Ziyaret'], 'crm/activities', 'type=VISIT'],
  [['/crm/contracts', 'Bitişi yaklaşan'], 'contracts', 'status=ENDING'],
  [['/service', 'Teslime hazır'], 'service/tickets', 'status=READY'],
  [['/ecommerce', 'Hazırlanıyor'], 'ecommerce/orders', 'status=PREPARING'],
  [['/production', 'Tamamlanan'], 'production/orders', 'status=COMPLETED'],
  [['/retail/sales?day=2026-03-05'], 'retail/sales', 'date=2026-03-05'],
])('%j asks for %s with %s', async (way, list, filter) => {
  const { service } = await startSignedIn();
  await walk(way);
  // The parameter must be whole but may stand anywhere in the query: 'tasks?page=1&due=overdue'
  // fits, 'tasks/summary?due=overdue' doesn't. Both parts go into the pattern unescaped, so a row
  // with a point or plus sign would need escaping.
  const asked = new RegExp(`^${list}\\?(.*&)?${filter}(&|$)`);
  // One fitting request is enough, so those sent before the filter was chosen do no harm.
  await waitFor(() =>
    expect(service.requests.map(({ path }) => path)).toContainEqual(expect.stringMatching(asked)),
  );
});
