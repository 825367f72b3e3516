/*
 * Lists the warehouses that two sample companies start with and stores them. Each request is
 * parsed by the schema that the route uses too, but the step that moves the main mark is passed
 * by, so each list may name only one main warehouse.
 */
import { type CreateWarehouseRequest, createWarehouseRequestSchema } from '@/domain';
import type { CompanyRecords } from './records';

export const furnitureWarehouses: CreateWarehouseRequest[] = [
  { code: 'MERKEZ', name: 'Merkez Depo', isMain: true, warehouseType: 'MAIN', city: 'Konya' },
  { code: 'MAGAZA', name: 'Selçuklu Mağaza Deposu', warehouseType: 'BRANCH', city: 'Konya' },
];

export const designWarehouses: CreateWarehouseRequest[] = [
  { code: 'MERKEZ', name: 'Atölye', isMain: true, warehouseType: 'MAIN', city: 'Konya' },
];

export function openWarehouses({ warehouses }: CompanyRecords, requests: CreateWarehouseRequest[]) {
  for (const request of requests) warehouses.create(createWarehouseRequestSchema.parse(request));
}
