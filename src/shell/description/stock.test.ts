import { apiClient, inventory } from '@/data';
import { describePart } from './describe-part';

describePart('stock', async (find) => {
  const warehouseId = find('warehouses', { code: 'MERKEZ' });
  const vehicleId = find('vehicles', { code: 'ARAC-01' });

  // Runs short, and is on its way.
  const chair = find('products', { name: 'Meşe Sandalye' });
  const supplierId = find('currentAccounts', { name: 'Usta Hırdavat' });
  const order = { supplierId, lines: [{ productId: chair, quantity: '2' }] };
  await apiClient.post('purchase-suggestions/orders', { orders: [order] });

  // A second variant, written down by hand.
  const edging = await inventory.products.get(find('products', { name: 'Kenar Bandı 22 mm' })).fetch();
  await inventory.movements.create({
    type: 'MANUAL_IN',
    documentDate: '2026-05-20',
    externalReference: 'İRS-4',
    lines: [
      {
        productId: edging.id,
        productVariantId: edging.variants[1]?.id,
        warehouseId,
        quantity: '5',
        unitId: edging.baseUnitId,
        note: 'Rulo',
      },
    ],
  });

  // Approved with lines that nobody has counted.
  const count = await inventory.counts.create({ warehouseId });
  const { lines } = await inventory.counts.get(count.id).fetch();
  const lineId = lines[0]?.id ?? '';
  await inventory.counts.submitLines(count.id, {
    lines: [{ lineId, countedQuantity: '0', note: 'Satıldı' }],
  });
  await inventory.counts.approve(count.id);

  // A van that the user answers for, with a check that waits for a decision, and one that has found too much.
  const responsibleUserId = find('users', { email: 'sahip@ornek.test' });
  const { version } = await inventory.vehicles.get(vehicleId).fetch();
  await inventory.vehicles.update(vehicleId, { version, responsibleUserId });
  await inventory.vehicleStockChecks.submit(find('vehicleStockChecks', { status: 'IN_PROGRESS' }));
  const { id } = await inventory.vehicleStockChecks.create({ vehicleId });
  const scan = { clientOperationId: 'mob-vsc-first', code: 'URN000003', quantityDelta: '3' };
  await inventory.vehicleStockChecks.scan(id, scan);

  await apiClient.post('inventory-exports', { exportType: 'PRODUCTS', format: 'CSV' });
});
