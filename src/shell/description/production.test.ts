import { apiClient, apiPath } from '@/data';
import { describePart } from './describe-part';

type Made = { id: string };

describePart('production', async (find) => {
  const sourceWarehouseId = find('warehouses', { isMain: true });
  const quarantineWarehouseId = find('warehouses', { isMain: false });

  // A product that should have been taken apart by now, and one that was.
  const order = {
    kind: 'DISASSEMBLY',
    bomId: find('boms', { isActive: true }),
    quantity: '1',
    sourceWarehouseId,
    targetWarehouseId: sourceWarehouseId,
    plannedDate: '2026-05-11',
  };
  await apiClient.post('production/orders', order);
  const done = await apiClient.post<Made>('production/orders', order);
  await apiClient.post(apiPath`production/orders/${done.id}/complete`, { producedQuantity: '1' });

  // Goods that were rejected, and put aside.
  const inspection = await apiClient.post<Made>('quality/inspections', {
    trigger: 'MANUAL',
    productId: find('products', { name: 'Döşemelik Kumaş' }),
    warehouseId: sourceWarehouseId,
    quantity: '2',
  });
  const decision = { results: [], acceptedQuantity: '1', rejectedQuantity: '1', quarantineWarehouseId };
  await apiClient.post(apiPath`quality/inspections/${inspection.id}/decide`, decision);

  // A shipment that is over, with its costs in the stock.
  const costed = find('tradeFiles', { status: 'COSTED' });
  await apiClient.post(apiPath`trade-files/${costed}/status`, { status: 'CLOSED' });

  const account = await apiClient.post<Made>('accounting/accounts', { code: '100.99', name: 'Eski kasa' });
  await apiClient.put(apiPath`accounting/accounts/${account.id}`, { name: 'Eski kasa', isActive: false });
});
