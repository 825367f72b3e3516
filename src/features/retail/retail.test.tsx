/*
 * Plays the work at the till through the app's own routes, from the first scan to the cancelled
 * receipt. A test signs in, opens a page and then acts by the labels that a user sees, while the
 * service behind it can be made to fail, wait or lose an answer. Such a disturbance has to be set
 * up before the press that sends the request. Most sums follow from the prices of a few products,
 * so a changed price or campaign in the test data changes the expected texts too.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, finance, invalidateQueries, inventory, setOfflineCacheScope } from '@/data';
import { grant, pauseResponses, stallRequests, startSignedIn } from '@/data/testing';
import { addDays, turkishDay } from '@/lib';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { retail } from './retail-api';

// Feedback on a scan is replaced by nothing, as no test looks at it.
jest.mock('@/devices/scan-feedback', () => ({ playFeedback: () => {} }));

/**
 * Renders all of the app's routes and not just one screen, so going back and moving between pages
 * work as well.
 */
const open = (page = '') => renderRouter('./src/app', { initialUrl: `/retail${page}` });

/**
 * The name has to be followed by a price, which picks the row of the search and not the line of
 * the same product in the cart.
 */
const add = async (name: string) => {
  type('Ürün ara', name);
  await press(new RegExp(`^${name}.* · ₺`));
};

/**
 * The way by hand in the scan dialog, for which no camera is needed.
 */
const scan = async (code: string) => {
  type('Barkodu veya ürün kodunu elle girin', code);
  await press('Kodu ara');
};

/** Types as a scanner does, which ends with Enter. */
const scanIntoField = (field: string, code: string) => {
  // A scanner adds to what the field already holds, so the code is put behind the present value
  // and doesn't replace it.
  const input = screen.getByLabelText(field);
  fireEvent.changeText(input, `${input.props.value}${code}`);
  fireEvent(input, 'submitEditing');
};
const scanIntoSearch = (code: string) => scanIntoField('Ürün ara', code);

/**
 * Gives an empty text if nothing is found.
 */
const codeOf = async (name: string) => (await retail.search(name).fetch())[0]?.code ?? '';

// The discount of the first cart is 1.078,00. If it were carried over to the second, the button
// would ask for 15.312,00 and not for 16.390,00.
test('a discount counts for the cart that it was asked for, and the sale waits for it', async () => {
  await startSignedIn();
  open();
  await screen.findByText('Sepet boş');
  await add('Kitaplık 5 Raflı');
  // A tenth off ₺10.780,00.
  await press('Ödeme al · ₺9.702,00');
  await press('Kapat');

  // Holds back the answer about the campaigns, so that the new cart can be looked at while its
  // discount is still unknown.
  const answer = pauseResponses(/^POST .*campaigns.evaluate$/);
  await press('Kitaplık 5 Raflı azalt');
  await add('Berjer Göreme');
  await press('Ödeme al · ₺16.390,00');
  expect(screen.queryByText(/^Kampanya indirimi/)).toBeNull();
  const finish = () => screen.getByRole('button', { name: 'Satışı tamamla' });
  // Until the answer is there the amount may change, so the sale can't be finished.
  expect(finish()).toBeDisabled();
  answer();
  await waitFor(() => expect(finish()).toBeEnabled());
  screen.getByText('Ödeme · ₺16.390,00');
});

// Losing the right must not throw away a cart with goods in it: the screen stays until the last
// line is gone, and only then is access denied.
test('a right that is off for a moment leaves the cart as it is', async () => {
  const { service } = await startSignedIn();
  open();
  await screen.findByText('Sepet boş');
  await add('Kitaplık 5 Raflı');
  // Moves the clock on by a minute and lets a request be refused. The second call starts from the
  // time that the first one set, so the minutes add up.
  const lookAgain = async () => {
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
    service.fail({ outcome: 403, on: /^GET users.me$/ });
    await act(() => apiClient.get('users/me').catch(() => {}));
  };
  // Keeps the fetch from before the grant; putting it back later gives the user the old rights
  // again.
  const { fetch } = global;
  grant(['sales.view']);
  await lookAgain();
  screen.getByText('Sepet (1)');
  await press('Kitaplık 5 Raflı azalt');
  await screen.findByTestId('permission-denied');
  global.fetch = fetch;
  await lookAgain();
  await screen.findByText('Sepet boş');
  jest.mocked(Date.now).mockRestore();
});

test('an app that ends over a sale has the cart again, and sells it once', async () => {
  const { service } = await startSignedIn();
  const app = open();
  await screen.findByText('Sepet boş');
  await add('Kitaplık 5 Raflı');
  await press('Ödeme al · ₺9.702,00');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  // The sale is sent but gets no answer, as when the app is closed in the middle of it.
  const breakOff = stallRequests(/retail.sales$/);
  await press('Satışı tamamla');
  // The scope is dropped before the app goes, and the stalled request is broken off only after
  // that, so its failure finds no screen to report to.
  setOfflineCacheScope(null);
  app.unmount();
  await act(async () => breakOff());

  // Starts at the home page and not at the till: the unfinished sale has to bring the user back to
  // its cart.
  renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByText(/Sonuç belli olana kadar sepet değiştirilemez/);
  await press('Ödeme al · ₺9.702,00');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  await press('Satışı tamamla');
  await screen.findByText('Sepet boş');
  const sold = service.requests.filter(({ path }) => path === 'retail/sales');
  // However often the sale was sent, all requests carry one key, by which the service knows them
  // as the same sale.
  expect(new Set(sold.map(({ headers }) => headers['idempotency-key'])).size).toBe(1);
});

test('the amount that the customer is asked for is the receipt’s, also without campaigns or at a new price', async () => {
  const { service } = await startSignedIn();
  // Fails often enough to outlast any retries; recover ends it early.
  const recover = service.fail({ outcome: 500, on: /campaigns.evaluate/, times: 99 });
  open();
  await screen.findByText('Sepet boş');
  await add('Kitaplık 5 Raflı');
  // With no answer about campaigns the full price is asked, and the receipt has to name the same
  // amount.
  await press('Ödeme al · ₺10.780,00');
  await screen.findByText(/Kampanya indirimi hesaplanamadı/);
  await press('Satışı tamamla');
  await screen.findByText(/kaydedildi · ₺10\.780,00$/);

  await add('Kitaplık 5 Raflı');
  await press('Ödeme al · ₺10.780,00');
  await screen.findByText(/Kampanya indirimi hesaplanamadı/);
  recover();
  await press('Tekrar dene');
  await screen.findByText('Ödeme · ₺9.702,00');
  await press('Kapat');

  const { id = '' } = (await retail.search('Kitaplık 5 Raflı').fetch())[0] ?? {};
  const { version } = await inventory.products.get(id).fetch();
  // A price of 10.000 becomes 11.000,00 for the customer, and a tenth off leaves 9.900,00.
  await inventory.products.update(id, { version, defaultSalePrice: '10000' });
  // The button still shows the old 9.702,00. With the new prices held back, the sheet must not let
  // anybody pay that amount.
  const readPrices = pauseResponses(/^GET .*retail.products/);
  await press('Ödeme al · ₺9.702,00');
  expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeDisabled();
  readPrices();
  await screen.findByText(/Fiyat değişti: Kitaplık 5 Raflı.* artık ₺11\.000,00\./);
  await screen.findByText('Ödeme · ₺9.900,00');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  // While the customer pays it rises again, and the service refuses the sale.
  const { version: next } = await inventory.products.get(id).fetch({ fresh: true });
  // The version was read afresh, since the update before has raised it. The price is now
  // 11.550,00, or 10.395,00 after the discount.
  await inventory.products.update(id, { version: next, defaultSalePrice: '10500' });
  await press('Satışı tamamla');
  await screen.findByText(/artık ₺11\.550,00\./);
  await screen.findByText('Ödeme · ₺10.395,00');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  await press('Satışı tamamla');
  await screen.findByText(/kaydedildi · ₺10\.395,00$/);

  // A product without a price may be in the cart, but the cashier is told that it goes for
  // nothing.
  await add('DKP Sac 2 mm');
  await press('Ödeme al · ₺0,00');
  await screen.findByText(/DKP Sac 2 mm bedelsiz: satış fiyatı yok\./);
});

test('a scan is in a cart, or named until somebody has seen it', async () => {
  const { service } = await startSignedIn();
  const [hinge, chair] = [await codeOf('Frenli Menteşe'), await codeOf('Berjer Göreme')];
  open();
  await screen.findByText('Sepet boş');
  // Three scans come without waiting for an answer, the middle one unknown. Both hinges have to
  // arrive, and the field has to be empty again.
  scanIntoSearch(hinge);
  scanIntoSearch('YOK-0001');
  scanIntoSearch(hinge);
  expect(screen.getByLabelText('Ürün ara')).toHaveDisplayValue('');
  await screen.findByText(/Eklenmeyenler: YOK-0001$/);
  await press('Barkod tara');
  await scan(hinge);
  await screen.findByText(/Frenli Menteşe eklendi\.$/);
  // This scan fails because of the service and not because of its code, yet it is listed among the
  // missed ones, too.
  service.fail({ outcome: 500, on: /^GET retail.products/ });
  await scan(hinge);
  await screen.findAllByText(`Eklenmeyenler: YOK-0001, ${hinge}`, { exact: false });

  // The customer already pays, and takes something more along.
  await press('Ödeme al · ₺204,60');
  // Three hinges at 68,20 make 204,60, all by card. The fourth, found by the new search, raises
  // the amount due to 272,80, and the card keeps what was agreed, so 68,20 is missing.
  await press('Tamamı kart');
  await press('Yeniden ara');
  await screen.findByText('Ödeme · ₺272,80');
  screen.getByLabelText('Eksik: ₺68,20');
  // 100,10 and 172,70 make just 272,80. The margin of 0.004 in settle keeps binary fractions from
  // showing a sum like this as short.
  type('Kart', '100,1');
  type('Alınan nakit', '172,7');
  screen.getByLabelText('Para üstü: ₺0,00');
  // The pause parts what a hand has typed from the scan that follows. The code must go to the cart
  // and leave the '1' behind.
  type('Alınan nakit', '1');
  await act(() => jest.advanceTimersByTimeAsync(250));
  scanIntoField('Alınan nakit', chair);
  await screen.findByText(
    /Ödeme sırasında eklendi: Frenli Menteşe, Berjer Göreme\. Yeni tutar ₺16\.662,80\.$/,
  );
  expect(screen.getByLabelText('Alınan nakit')).toHaveProp('value', '1');
  // A practised hand needs less than a tenth of a second for a key.
  for (const length of '12.500,00'.split('').keys()) {
    // Nine keys, 60 ms apart and ended by Enter, look much like a scanner, but have to stay an
    // amount.
    type('Alınan nakit', '12.500,00'.slice(0, length + 1));
    await act(() => jest.advanceTimersByTimeAsync(60));
  }
  fireEvent(screen.getByLabelText('Alınan nakit'), 'submitEditing');
  expect(screen.getByLabelText('Alınan nakit')).toHaveProp('value', '12.500,00');
  await press('Tamamı kart');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());

  // The next customer's goods come before the answer.
  const answer = pauseResponses(/^POST .*retail.sales$/);
  // The sale is on its way when the hinge is scanned. It must not join the goods being paid, so it
  // waits in the next cart and the total stays 16.662,80.
  await press('Satışı tamamla');
  scanIntoField('Alınan nakit', hinge);
  await screen.findAllByText(/Sonraki sepette: Frenli Menteşe \(1\)$/);
  await act(async () => answer());
  await screen.findAllByText(/kaydedildi · ₺16\.662,80$/);
  screen.getByText('Sepet (1)');
  // The list of missed scans outlives the sale and goes only when somebody confirms it.
  await press('Gördüm, listeyi kaldır');
  expect(screen.queryByText(/Eklenmeyenler/)).toBeNull();
});

test('a sale whose answer is lost is made once, as paid, and counts in the day’s end at once', async () => {
  const { service } = await startSignedIn();
  // Taken before the sale, so that the end of the test can count on from it whatever the test data
  // holds.
  const before = await retail.day().fetch();
  open();
  await screen.findByText('Sepet boş');
  await add('Berjer Göreme');
  await press('Ödeme al · ₺16.390,00');
  // The last character is the letter o, so this is no amount.
  type('Kart', '1.250,5o');
  screen.getByText('Geçerli bir tutar girin.');
  expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeDisabled();
  type('Kart', '1.250,50');
  type('Alınan nakit', '0');
  screen.getByLabelText('Eksik: ₺15.139,50');
  // One kuruş too little is beyond the margin in settle and still blocks the sale.
  type('Alınan nakit', '15.139,49');
  screen.getByLabelText('Eksik: ₺0,01');
  expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeDisabled();
  // 15.200 in cash and 1.250,50 by card are 60,50 more than the 16.390,00 due.
  type('Alınan nakit', '15.200');
  screen.getByLabelText('Para üstü: ₺60,50');

  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  // The service makes the sale, but its answer never arrives, so the till can't know whether it
  // was made.
  service.fail({ outcome: 'drop-response', on: /^POST retail.sales/ });
  await press('Satışı tamamla');
  await screen.findByText(/işlem yapılmış olabilir/);
  expect(screen.queryByLabelText('Ürün ara')).toBeNull();
  // Other cash is typed before the second try. As the identity of a sale is its cart and lines,
  // the first sale counts, with change of 60,50 and not 160,50.
  type('Alınan nakit', '15.300');
  await press('Satışı tamamla');
  await screen.findByText(/kaydedildi · ₺16\.390,00 · para üstü ₺60,50$/);
  expect((await retail.sales(todayIso()).fetch())[0]).toMatchObject({
    cashAmount: '15200.00',
    cardAmount: '1250.50',
  });
  // The next customer has given nothing yet, nor has the one after somebody who leaves without the goods.
  for (const _ of ['next', 'after']) {
    await add('Berjer Göreme');
    await press('Ödeme al · ₺16.390,00');
    screen.getByLabelText('Para üstü: ₺0,00');
    type('Alınan nakit', '20.000');
    await press('Kapat');
    await press('Berjer Göreme azalt');
  }
  await press('Gün sonu raporu');
  // One more than before, although the sale was sent twice.
  await screen.findByLabelText(`Fiş: ${before.saleCount + 1}`);
});

test('without its settings the till takes cash, and says what is missing', async () => {
  const { service } = await startSignedIn();
  // Refuses the settings up to nine times; off ends that when the test needs them.
  const off = service.fail({ outcome: 400, times: 9, on: /^GET retail.settings/ });
  open();
  await screen.findByText('Sepet boş');
  const [chair] = (await inventory.products.list({ search: 'Berjer Göreme' }).fetchPage(1)).items;
  const { variants } = await inventory.products.get(chair?.id ?? '').fetch();
  // A barcode typed into the search has to find the product as its name does.
  type('Ürün ara', variants[0]?.barcodes[0]?.barcode ?? '');
  await screen.findByText(/^Berjer Göreme · ₺/);
  type('Ürün ara', '');
  // Enter only closes the keyboard, and the press on the row counts once.
  scanIntoSearch('Berjer Göreme');
  // The total of a single chair shows that Enter didn't add one as well.
  await press(/^Berjer Göreme.* · ₺/);
  await press('Ödeme al · ₺16.390,00');
  // Without settings no card account is known, so only cash is offered.
  expect(screen.queryByLabelText('Kart')).toBeNull();
  off();
  await press('Tekrar dene');
  await press('Tamamı kart');
  screen.getByLabelText('Para üstü: ₺0,00');
});

// Two stools at 6.160,00 are paid by card and then one is taken back. If the card had kept
// 12.320,00, the sheet would show change to give.
test('what is paid wholly by card stays so when the cart changes, and a full cart isn’t left by a slip', async () => {
  await startSignedIn();
  open('/sales');
  await press('Hızlı satış');
  await screen.findByText('Sepet boş');
  await add('Bar Taburesi Ihlara · 65 cm / Meşe');
  await add('Bar Taburesi Ihlara · 75 cm / Siyah');
  await press('Ödeme al · ₺12.320,00');
  await press('Tamamı kart');
  await press('Kapat');
  await press('Bar Taburesi Ihlara · 65 cm / Meşe azalt');
  await press('Ödeme al · ₺6.160,00');
  screen.getByLabelText('Para üstü: ₺0,00');
  await press('Kapat');

  // Going back with goods in the cart has to leave the till open, so the payment can go on right
  // after it.
  act(() => router.back());
  await press('Ödeme al · ₺6.160,00');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Satışı tamamla' })).toBeEnabled());
  await press('Satışı tamamla');
  await screen.findByText(/kaydedildi · ₺6\.160,00$/);
  const [sale] = await retail.sales(todayIso()).fetch();
  expect(sale).toMatchObject({
    lines: [{ description: expect.stringContaining('75 cm / Siyah'), quantity: '1' }],
    cashAmount: '0.00',
    cardAmount: '6160.00',
  });
  // With the cart sold, going back leads to the list of sales.
  act(() => router.back());
  await press(sale?.documentNumber ?? '');
  await screen.findByLabelText('Kart: ₺6.160,00');
  expect(screen.queryByLabelText(/^Nakit/)).toBeNull();
});

// Three users look at the same receipt: one sees the invoice but may not cancel, one sees neither
// button, and one may cancel.
test('a cancelled receipt says why, and only whoever manages the till may cancel one', async () => {
  await startSignedIn({ email: 'satis@ornek.test' });
  const [sale] = await retail.sales(todayIso()).fetch();
  // The row starts with the number of the receipt, whatever stands behind it.
  const row = new RegExp(`^${sale?.documentNumber}`);
  const view = open('/sales');
  await press(row);
  await screen.findByText('Faturayı aç');
  expect(screen.queryByText('Satışı iptal et')).toBeNull();
  view.unmount();

  // Who only sells may see no invoices.
  await startSignedIn({ email: 'magaza@ornek.test' });
  const till = open('/sales');
  await press(row);
  await screen.findByText(`Fiş ${sale?.documentNumber}`);
  expect(screen.queryByText('Faturayı aç')).toBeNull();
  till.unmount();

  await startSignedIn();
  open('/sales');
  await press(row);
  await press('Satışı iptal et');
  // Blanks at the ends don't count, and the two letters left are too short for a reason.
  type('İptal nedeni', ' ab ');
  expect(screen.getByRole('button', { name: 'Satışı iptal et' })).toBeDisabled();
  type('İptal nedeni', 'İade etti');
  await press('Satışı iptal et');
  // The list has to mark the receipt as cancelled before it is opened again.
  await press(new RegExp(`^${sale?.documentNumber} · İptal`));
  await screen.findByText(/İptal nedeni: İade etti$/);
  expect(screen.queryByText('Satışı iptal et')).toBeNull();
});

test('settings keep what is chosen while a colleague changes others, and save both', async () => {
  await startSignedIn();
  const [till] = (await finance.cash.summary().fetch()).accounts;
  open('/settings');
  // The till sells in lira, and cards are paid into a bank.
  await press('Kart / POS bankası (isteğe bağlı): Ticari Hesap');
  await screen.findByText('Maaş Hesabı');
  // An account in euros and a cash till are no choice for card payments.
  for (const name of ['Avro Hesabı', 'Merkez Kasa']) expect(screen.queryByText(name)).toBeNull();
  await press('Kapat');
  await press('Nakit kasası: Mağaza Kasası');
  await press(till?.name ?? '');
  const { warehouse, cashAccount, defaultCustomer } = await retail.settings().fetch();
  // Stands for the colleague, who saves without a card account while the form holds a till that
  // isn't saved yet.
  await retail.saveSettings({
    warehouseId: warehouse?.id,
    cashAccountId: cashAccount?.id,
    defaultCustomerId: defaultCustomer?.id,
  });
  // Makes the open form learn of the colleague's change, as its own data would otherwise stay as
  // first read.
  await act(async () => invalidateQueries('retail:'));
  await press('Varsayılan müşteriyi kaldır');
  await press('Kaydet');
  await screen.findByText(/Perakende ayarları kaydedildi\.$/);
  const settings = await retail.settings().fetch();
  expect(settings).toMatchObject({
    warehouse: { name: 'Selçuklu Mağaza Deposu' },
    cashAccount: { id: till?.id },
  });
  // Checks two things at once: the card account that the colleague took out and the customer
  // removed here are both gone.
  expect(settings.cardAccount ?? settings.defaultCustomer).toBeUndefined();
});

test('an invoice leads to its receipt, also days later', async () => {
  await startSignedIn();
  // A sale from two days ago, so the receipt can't come from today's list, which is what the page
  // of sales would show without a date.
  const [sale] = await retail.sales(addDays(turkishDay(new Date()), -2)).fetch();
  renderRouter('./src/app', { initialUrl: `/finance/trade/${sale?.tradeDocumentId}` });
  await press(/^Perakende satış/);
  await press(new RegExp(`^${sale?.documentNumber}`));
  await screen.findByRole('button', { name: 'Satışı iptal et' });
});
