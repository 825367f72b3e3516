/** Times the screens that fill up over the years, against the local service. The limits leave room for a busy machine. */
import { Console } from 'node:console';
import { act, screen, waitFor } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { getOutbox, inventory, lineCountOf, sendOrQueue } from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import { createCurrentAccountRequestSchema } from '@/domain';
import { engagementApi } from '@/features/crm/engagement-api';
import { press, type } from '@/ui/testing';

jest.setTimeout(600_000);

/** The clock as it is, which a rendered screen replaces by one of its own. */
const now = performance.now.bind(performance);

const timings: { work: string; ms: number; limit: number }[] = [];

/**
 * The timing is recorded before the limit is checked, so a run that is too slow still appears in
 * the table. If the work itself throws, nothing is recorded. The limit is exclusive: with 8000, a
 * run of 7999 ms passes and one of 8000 fails.
 */
async function time(work: string, limit: number, run: () => Promise<unknown>) {
  const start = now();
  await run();
  const ms = Math.round(now() - start);
  timings.push({ work, ms, limit });
  expect(ms).toBeLessThan(limit);
}

// A console of its own writes the plain table to the output; Jest's would add the place of the
// call to it.
afterAll(() => new Console(process.stdout).table(timings));

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

/** What lies in the main warehouse of a company with thousands of products. */
async function startWithStock() {
  const { service } = await startSignedIn({ products: 5000 });
  const { id: warehouseId = '' } =
    (await inventory.warehouses.list().fetch()).find(({ isMain }) => isMain) ?? {};
  return { service, warehouseId, stock: await inventory.warehouses.stock(warehouseId).fetch() };
}

test('counts', async () => {
  const { service, warehouseId, stock } = await startWithStock();
  // The last six products stay out of the count, so that scanning them later has to add lines. One
  // is scanned before the timing and five within it.
  const missing = stock.slice(-6);
  const productVariantIds = stock.slice(0, -6).map(({ productVariantId }) => productVariantId);
  const count = await inventory.counts.create({ warehouseId, productVariantIds });
  // The first screen loads the whole app.
  open('/inventory/counts').unmount();

  // The lines don't wait for the products' names.
  const sendNames = pauseResponses(/\/stock$/);
  // The stock answers, which bring the names, are held back here. The lines must show as uncounted
  // without them, or this wait fails.
  await time('a new count of 5,000 lines', 8000, async () => {
    open(`/inventory/counts/${count.id}`);
    await screen.findAllByText('Sayılmadı');
  });
  sendNames();
  await screen.findByTestId(`count-line-${stock[0]?.productCode}`, {}, { timeout: 60_000 });
  // Counts how often the whole count has been read from the service so far; the difference between
  // two calls gives the reads in between.
  const readsOf = () => service.requests.filter(({ path }) => path === `stock-counts/${count.id}`).length;
  await press('Barkodla bul');
  // Enters a code by hand and waits until its line ends in ": 1", so one scan is finished before
  // the next begins.
  const scan = async (code = '') => {
    type('Barkodu veya ürün kodunu elle girin', code);
    await press('Kodu ara');
    await screen.findByText(new RegExp(`${code} .*: 1$`));
  };
  // The first scan stays outside the timing, so that what only a first one costs isn't measured.
  await scan(missing[0]?.productCode);
  const before = readsOf();
  await time('five products that it lacks', 8000, async () => {
    for (const { productCode } of missing.slice(1)) await scan(productCode);
  });
  // Five added products may cause one new read of the count at most. From 3 reads to 4 passes,
  // from 3 to 5 fails: reading 5,000 lines again after each scan would be slow.
  expect(readsOf() - before).toBeLessThan(2);
});

test('a movement', async () => {
  await startWithStock();
  // Looks among the first page of opening movements for the one that filled the warehouse; the
  // others have far fewer lines.
  const [opening] = (await inventory.movements.list({ type: 'OPENING' }).fetchPage(1)).items.filter(
    (movement) => lineCountOf(movement) > 4000,
  );
  await time('a stock movement of 5,000 lines', 5000, async () => {
    open(`/inventory/movements/${opening?.id}`);
    await screen.findAllByText(/^Giriş/);
  });
});

test('a conversation', async () => {
  await startSignedIn();
  const [conversation] = await engagementApi.conversations().fetch();
  if (!conversation) throw new Error('Nobody has written yet.');
  const { accountId, contactId } = conversation;
  // Sent one after another, so that their order is certain and "Mesaj 2000" is the newest.
  for (let index = 1; index <= 2000; index += 1) {
    await engagementApi.send({ accountId, to: contactId, body: `Mesaj ${index}`, currentAccountId: null });
  }
  await time('a conversation of 2,000 messages', 5000, async () => {
    open(`/crm/thread?accountId=${accountId}&contactId=${contactId}`);
    await screen.findByText('Mesaj 2000');
  });
  // The oldest message must not stay drawn, which shows that the screen doesn't hold all 2,000 at
  // once. A string matches the whole text, so "Mesaj 10" doesn't count as "Mesaj 1".
  await waitFor(() => expect(screen.queryByText('Mesaj 1')).toBeNull());
});

test('a long queue', async () => {
  const { service } = await startSignedIn();
  open('/');
  await screen.findByText('Ana ekranı düzenle');
  // Without a connection the hundred writes pile up in the outbox. The home stays open meanwhile,
  // so its reads can be outdated by each write once they are sent.
  await act(async () => {
    setConnected(false);
    for (let index = 1; index <= 100; index += 1) {
      await sendOrQueue({
        label: `Müşteri ${index}`,
        path: 'current-accounts',
        body: { name: `Müşteri ${index}` },
        schema: createCurrentAccountRequestSchema,
        changes: ['finance:', 'inv:'],
      });
    }
  });
  // Requests up to here belong to the sign-in and the home's first load; only those after it are
  // judged.
  const before = service.requests.length;
  await time('100 waiting writes, with the home open', 5000, async () => {
    act(() => setConnected(true));
    await waitFor(() => expect(getOutbox()).toEqual([]), { timeout: 60_000 });
  });
  const reads = service.requests.slice(before).filter(({ path }) => path === 'dashboard/summary');
  // Each write names finance and inventory as changed, so a refresh per write would read the
  // summary up to a hundred times. One read for the whole queue is allowed.
  expect(reads.length).toBeLessThan(2);
});
