import { createUnitRequestSchema } from '@/domain';
import type { CompanyRecords } from '../records';

const usualUnits = { ADET: 'Adet', M: 'Metre', M3: 'Metreküp', LT: 'Litre' };

/** Gives a new company the units that its first goods are counted in. */
export function openUsualUnits({ units }: CompanyRecords): void {
  for (const [code, name] of Object.entries(usualUnits))
    units.create(createUnitRequestSchema.parse({ code, name }));
}
