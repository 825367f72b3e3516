import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

describePart('finance', async (find) => {
  // A draft that has to stay as the document that was made from it.
  const quote = find('tradeDocuments', { kind: 'SALES_QUOTE', status: 'DRAFT' });
  await apiClient.post(apiPath`trade-documents/${quote}/convert`, { targetKind: 'SALES_ORDER' });
});
