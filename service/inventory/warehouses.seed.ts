/*
 * Holds the opening warehouses of two sample companies and turns such a list into a history event
 * that creates them. Each entry names its branch by code, which is exchanged for the branch's id
 * when the event is applied, so the branches have to be there by then.
 */
import { type CreateWarehouseRequest, createWarehouseRequestSchema } from '@/domain';
import { companyAge, type HistoryEvent } from '../history';

/** With the code of the branch that it belongs to. */
type Opening = CreateWarehouseRequest & { branch?: string };

export const furnitureWarehouses: Opening[] = [
  { code: 'MERKEZ', name: 'Merkez Depo', isMain: true, warehouseType: 'MAIN', city: 'Konya', branch: 'MRK' },
  { code: 'MAGAZA', name: 'Selçuklu Mağaza Deposu', warehouseType: 'BRANCH', city: 'Konya', branch: 'SLC' },
  { code: 'KARATAY', name: 'Karatay Geçici Depo (2025 sonunda boşaltıldı)', city: 'Konya', isActive: false },
];

export const designWarehouses: Opening[] = [
  { code: 'MERKEZ', name: 'Atölye', isMain: true, warehouseType: 'MAIN', city: 'Konya' },
];

export const openWarehouses = (openings: readonly Opening[]): HistoryEvent => ({
  daysAgo: companyAge + 5,
  apply({ branches, warehouses }) {
    for (const { branch, ...warehouse } of openings) {
      // An entry with no branch, or with a code that no branch has, opens without one and raises
      // no error.
      const branchId = branches.all().find(({ code }) => code === branch)?.id;
      warehouses.create(createWarehouseRequestSchema.parse({ ...warehouse, branchId }));
    }
  },
});
