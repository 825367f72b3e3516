import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

describePart('sales', async (find) => {
  // To be cancelled together with its invoice.
  await apiClient.post(apiPath`ecommerce/orders/${find('ecommerceOrders', { status: 'NEW' })}/invoice`, {});
});
