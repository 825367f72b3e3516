import { apiClient, apiPath, finance } from '@/data';
import { addDays } from '@/lib';
import { todayIso } from '@/ui';
import { describePart } from './describe-part';

describePart('finance', async (find) => {
  // A draft that has to stay as the document that was made from it.
  const quote = find('tradeDocuments', { kind: 'SALES_QUOTE', status: 'DRAFT' });
  await apiClient.post(apiPath`trade-documents/${quote}/convert`, { targetKind: 'SALES_ORDER' });

  // A till whose opening balance has to be entered anew.
  await finance.cash.reverse(find('cashTransactions', { type: 'OPENING' }), 'Yanlış tutar');

  // A note that its giver owes again already, before anybody protests it.
  const note = find('cheques', { kind: 'NOTE', status: 'PORTFOLIO' });
  const bounce = { action: 'BOUNCE', date: todayIso(), note: 'Ödenmedi' };
  await apiClient.post(apiPath`cheque-notes/${note}/actions`, bounce);

  // Goods that run short, of which some are under way.
  const supplierId = find('currentAccounts', { type: 'SUPPLIER', currency: 'TRY' });
  const line = { productId: find('products', { name: 'Meşe Sandalye' }), quantity: '2' };
  await apiClient.post('purchase-suggestions/orders', { orders: [{ supplierId, lines: [line] }] });

  // A debt that the money won't cover, due only after the next 30 days.
  const machine = await finance.trade.create({
    kind: 'PURCHASE_INVOICE',
    currentAccountId: supplierId,
    documentDate: todayIso(),
    dueDate: addDays(todayIso(), 45),
    lines: [{ description: 'CNC', quantity: '1', unitPrice: '90000000' }],
  });
  await finance.trade.post(machine.id);

  // A payment of an invoice that was priced in a currency without a rate.
  const fair = await finance.trade.create({
    kind: 'SALES_INVOICE',
    currentAccountId: find('currentAccounts', { type: 'CUSTOMER', currency: 'TRY' }),
    documentDate: todayIso(),
    lines: [
      { description: 'Fuar standı', quantity: '1', unitPrice: '10', priceCurrency: 'SEK', priceRate: '4' },
    ],
  });
  const payment = { cashAccountId: find('cashAccounts', { kind: 'CASH', currency: 'TRY' }), amount: '40' };
  await finance.trade.post(fair.id, [{ ...payment, channel: 'CASH' }]);
});
