/*
 * Renders each screen listed in `screens` in a small router of its own, below its area's layout,
 * with just the rights it should need. The replaced `fetch` puts the id of a real record where the
 * address has a blank, notes each 403 and counts the requests under way. The test waits until
 * these have settled before it reads the refusals. `held`, `refused` and the two counters are
 * shared by all rounds, so the screens must run one after another.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { AuthProvider, Permission, PermissionsProvider, TenantProvider } from '@/data';
import { startSignedIn } from '@/data/testing';
import { requirementOf } from '@/ui';
import * as rules from '../../../service/access/rules';
import { blanks, findCalls, inPath } from '../calls/find-calls';
import { argumentFinder, Held } from '../calls/made-up-entries';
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
  [Permission.SALES_VIEW]: ['finance/trade/new'],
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

/** Without what surrounds the screens, which reads for itself. */
const App = () => (
  <AuthProvider>
    <TenantProvider>
      <PermissionsProvider>
        <Stack />
      </PermissionsProvider>
    </TenantProvider>
  </AuthProvider>
);

/**
 * The same blank fills the screens' addresses and marks the place of an id in the paths from
 * `findCalls`, which is how `fetch` below recognises it.
 */
const [anyId = ''] = blanks.map(inPath);

/** A record for each path that ends in an id, such as a product for "products/…". */
async function findRecords(records: object[]): Promise<Map<string, string>> {
  // Paths without the blank are skipped, as are those for which no arguments are found. The key is
  // what stands before the blank, so a later path with the same beginning replaces the earlier
  // one's record.
  const argumentsFor = argumentFinder(new Held(records));
  const found = new Map<string, string>();
  for (const { path } of await findCalls()) {
    const [given] = path.includes(anyId) ? await argumentsFor(path) : [];
    if (given) found.set(path.slice(0, path.indexOf(anyId)), given[0] ?? '');
  }
  return found;
}

test('nobody whom a screen lets in is refused there by the service', async () => {
  const { service } = await startSignedIn();
  const records = await findRecords(service.records());
  let held: readonly string[] = [];
  // The mock reads `held` anew at each call, so assigning it in the loop is enough to change the
  // rights.
  jest.spyOn(rules, 'permissionsOf').mockImplementation(() => held);

  let asked = 0;
  let answered = 0;
  const refused = new Set<string>();
  const send = global.fetch;
  global.fetch = async (input, init) => {
    asked += 1;
    // Splits the address after "/api/v1/", so that `path` has the same form as the paths
    // `findRecords` took its keys from.
    const [, server = '', path = ''] = /(.*\/api\/v1\/)(.*)/.exec(`${input}`) ?? [];
    const [list = ''] = path.split(anyId);
    try {
      // Only the first blank is replaced, the one that ends the key. Without a record for it the
      // blank is sent as it is.
      const answer = await send(server + path.replace(anyId, records.get(list) ?? anyId), init);
      if (answer.status === 403) refused.add(path);
      return answer;
    } finally {
      // Failed requests count as answered too, or `asked` would stay ahead and the wait below
      // could not end.
      answered += 1;
    }
  };

  const refusals: Record<string, string[]> = {};
  for (const [area, entries] of Object.entries(screens)) {
    const layout = require(`../../app/${area}/_layout`);
    for (const [name, entry] of Object.entries(entries)) {
      const route = `${area}/${name}`;
      const { permission, any = [] } = requirementOf(entry, {});
      const more = Object.keys(alsoNeeded).filter((right) => alsoNeeded[right]?.includes(route));
      held = [permission ?? any[0], ...more].filter((right) => right !== undefined);
      refused.clear();
      // The counter runs on from screen to screen, so its present value marks where this one's
      // requests begin.
      const askedBefore = asked;

      // "consignments/index" becomes "/consignments", and "[id]" becomes the blank.
      const initialUrl = `/${route}`.replace(/\[\w+\]/g, anyId).replace(/\/index$/, '');
      renderRouter(
        { _layout: App, [`${area}/_layout`]: layout, [route]: require(`../../app/${route}`) },
        { initialUrl },
      );
      // Five checks in a row must find something asked since the start and nothing pending. A
      // single quiet moment isn't enough, since an answer may set off further requests; each of
      // those puts the count back to 0.
      let calm = 0;
      await waitFor(() => {
        calm = asked === askedBefore || asked > answered ? 0 : calm + 1;
        expect(calm).toBeGreaterThan(4);
      });
      // Looked for before unmounting, while there is still a tree to search.
      if (screen.queryByTestId('permission-denied')) refused.add('the screen itself');
      screen.unmount();
      if (refused.size > 0) refusals[route] = [...refused];
    }
  }
  expect(refusals).toEqual({});
});
