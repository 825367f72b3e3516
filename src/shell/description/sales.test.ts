import { apiClient, apiPath, finance } from '@/data';
import { describePart } from './describe-part';

const invoice = (orderId: string) =>
  apiClient.post<{ tradeDocumentId: string }>(apiPath`ecommerce/orders/${orderId}/invoice`, {});

describePart('sales', async (find) => {
  // To be cancelled together with its invoice.
  await invoice(find('ecommerceOrders', { status: 'NEW' }));
  // Its goods and money have come back by a return, so that only its status is left to change.
  const { tradeDocumentId } = await invoice(find('ecommerceOrders', { status: 'SHIPPED' }));
  const { id } = await finance.trade.convert(tradeDocumentId, 'SALES_RETURN');
  await finance.trade.post(id);
});
