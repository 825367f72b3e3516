/*
 * Gives the sample company its three branches, one of them no longer active. The event runs each
 * entry through the request schema, as a request would be, and links the manager from the staff it
 * is handed.
 */
import { type BranchCardRequest, branchCardRequestSchema } from '@/domain';
import { companyAge, type HistoryEvent, type Staff } from '../history';

const branches: (BranchCardRequest & { managedBy?: keyof Staff })[] = [
  {
    code: 'MRK',
    name: 'Merkez ve atölye',
    isHeadquarters: true,
    city: 'Konya',
    district: 'Karatay',
    addressLine1: 'Organize Sanayi Bölgesi 14. Sokak No: 8',
    phone: '0332 555 00 10',
    managedBy: 'owner',
  },
  {
    code: 'SLC',
    name: 'Selçuklu mağazası',
    city: 'Konya',
    district: 'Selçuklu',
    addressLine1: 'Yeni İstanbul Caddesi No: 212',
    phone: '0332 555 00 20',
    managedBy: 'manager',
  },
  { code: 'ANT', name: 'Antalya irtibat bürosu', city: 'Antalya', district: 'Muratpaşa', isActive: false },
];

export const openBranches: HistoryEvent = {
  daysAgo: companyAge + 6,
  apply(records, staff) {
    // managedBy names a member of staff and isn't a field of the request, so it is taken out
    // before parsing.
    for (const { managedBy, ...branch } of branches) {
      const request = branchCardRequestSchema.parse({ ...branch, isActive: branch.isActive ?? true });
      // Without managedBy, as for ANT, the manager's id stays undefined.
      records.branches.create({ ...request, managerUserId: managedBy && staff[managedBy].id });
    }
  },
};
