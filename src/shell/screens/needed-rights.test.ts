/*
 * Opens each screen listed in `screens` with the right its entry asks for, plus those `alsoNeeded`
 * lists for its route, and gathers what is refused. A 403 from the service counts, and so does the
 * screen's own denial. One set of refused paths is shared by the loop and the callback given to
 * `screenOpener`, so the screens have to be opened one after another.
 */
import { screen } from '@testing-library/react-native';
import { Permission } from '@/data';
import { restrict, startSignedIn } from '@/data/testing';
import { requirementOf } from '@/ui';
import { screenOpener } from '../description/open-alone';
import { screens } from '.';

/** Screens that need more than the right that opens them, or leave it to the service to refuse. */
const alsoNeeded: Partial<Record<string, readonly string[]>> = {
  [Permission.CASH_VIEW]: ['cards/loans/new', 'retail/settings', 'settings/payments'],
  [Permission.CURRENT_ACCOUNT_VIEW]: [
    'cards/sales-reps/[id]',
    'current-accounts/new',
    'current-accounts/[id]/edit',
    'current-accounts/[id]/portal',
    'current-accounts/[id]/loyalty',
  ],
  [Permission.ECOMMERCE_VIEW]: ['ecommerce/new', 'ecommerce/import'],
  [Permission.PRODUCT_VIEW]: [
    'inventory/products/[id]/edit',
    'inventory/movements/[id]',
    'inventory/qr-labels/index',
    'inventory/reservations/index',
    'inventory/price-lists/[id]/edit',
  ],
  [Permission.PURCHASE_REQUEST_CREATE]: ['purchase-requests/index', 'purchase-requests/[id]'],
  [Permission.PURCHASE_VIEW]: [
    'consignments/index',
    'consignments/[id]',
    'finance/expense-vouchers',
    'trade-files/index',
    'trade-files/[id]',
  ],
  [Permission.QUALITY_VIEW]: ['quality/index', 'quality/[id]', 'quality/plans'],
  [Permission.SALES_VIEW]: ['consignments/[id]', 'finance/trade/new', 'trade-files/[id]'],
  [Permission.USER_VIEW]: ['inventory/vehicles/new'],
  [Permission.VEHICLE_VIEW]: ['inventory/vehicles/[id]/edit', 'inventory/vehicle-stock-control/index'],
  [Permission.WAREHOUSE_VIEW]: [
    'inventory/detailed',
    'inventory/vouchers/new',
    'inventory/quick-stock',
    'inventory/grouped/new',
    'inventory/products/new',
    'inventory/warehouses/[id]/edit',
    'inventory/counts/[id]',
  ],
  [Permission.WAREHOUSE_VIEW_STOCK]: ['finance/purchase-suggestions'],
};

test('nobody whom a screen lets in is refused there by the service', async () => {
  const { service } = await startSignedIn();
  const refused = new Set<string>();
  // The answer is passed on unchanged, so that the screen gets what the service sent. Other
  // failures, such as a 404, aren't counted.
  const { open, close } = await screenOpener(service.recordsByName(), (path, answer) => {
    if (answer.status === 403) refused.add(path);
    return answer;
  });

  const refusals: Record<string, string[]> = {};
  for (const [area, entries] of Object.entries(screens))
    for (const [name, entry] of Object.entries(entries)) {
      const route = `${area}/${name}`;
      const { permission, any = [] } = requirementOf(entry, {});
      // The table is keyed by right, so it is searched by route here: "consignments/[id]" finds
      // both PURCHASE_VIEW and SALES_VIEW.
      const more = Object.keys(alsoNeeded).filter((right) => alsoNeeded[right]?.includes(route));
      // Of several alternatives in `any`, just the first is held. Where the entry asks for
      // nothing, the undefined is dropped.
      const held = [permission ?? any[0], ...more].filter((right) => right !== undefined);
      // Cleared before the next screen opens, or this route would be blamed for the refusals of
      // the one before.
      refused.clear();
      restrict(held);
      await open(route);
      if (screen.queryByTestId('permission-denied')) refused.add('the screen itself');
      await close();
      if (refused.size > 0) refusals[route] = [...refused];
    }
  // Comparing the whole record lets a failure name every refused route with its paths.
  expect(refusals).toEqual({});
});
