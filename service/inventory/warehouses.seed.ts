import { type CreateWarehouseRequest, createWarehouseRequestSchema } from '@/domain';
import { companyAge, type HistoryEvent } from '../history';

export const furnitureWarehouses: CreateWarehouseRequest[] = [
  { code: 'MERKEZ', name: 'Merkez Depo', isMain: true, warehouseType: 'MAIN', city: 'Konya' },
  { code: 'MAGAZA', name: 'Selçuklu Mağaza Deposu', warehouseType: 'BRANCH', city: 'Konya' },
];

export const designWarehouses: CreateWarehouseRequest[] = [
  { code: 'MERKEZ', name: 'Atölye', isMain: true, warehouseType: 'MAIN', city: 'Konya' },
];

export const openWarehouses = (requests: readonly CreateWarehouseRequest[]): HistoryEvent => ({
  daysAgo: companyAge + 5,
  apply({ warehouses }) {
    for (const request of requests) warehouses.create(createWarehouseRequestSchema.parse(request));
  },
});
