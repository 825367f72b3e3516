/*
 * Fills in the form for new, edited and copied documents as a user would, and checks the stored
 * result through the data layer. Prices are the main subject: where they come from, how they
 * change with account, rate and currency, and what a typed number survives. Other tests hold back,
 * drop or fail answers to see what the form keeps meanwhile. Signing in comes first, and the
 * helpers below act on whichever form is open.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, finance, flushOutbox, getLastQueued, getOutbox, inventory } from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import type { CreateTradeDocumentRequest } from '@/domain';
import { toTypedNumber } from '@/lib';
import { press, type } from '@/ui/testing';
import { recentProducts } from './line-sources';

/**
 * The query selects the mode: a kind starts a new document, an id edits an existing one. It
 * doesn't wait for the form, so the caller has to.
 */
const open = (query: string) => renderRouter('./src/app', { initialUrl: `/finance/trade/new?${query}` });

/**
 * The name goes into a pattern unescaped and must start the label of the result, so it has to be
 * free of special characters.
 */
const chooseAccount = async (name: string) => {
  await press(/^Müşteri/);
  type('Cari ara', name);
  await press(new RegExp(`^${name}`));
};

const pick = async (name: string) => {
  await press('Ürün ekle / barkod');
  type('Ürün ara', name);
  await press(new RegExp(name));
};

/**
 * Relies on the list putting the latest document first, and reads its detail because the lines are
 * checked there.
 */
const newest = async (kind: CreateTradeDocumentRequest['kind']) => {
  const [row] = (await finance.trade.list({ kind }).fetchPage(1)).items;
  return finance.trade.detail(row?.id ?? '').fetch();
};

const accountId = async (name: string) => (await finance.accounts(name).fetch()).items[0]?.id ?? '';

test('a price in another currency asks for its rate, and stays as it was typed', async () => {
  const { companies } = await startSignedIn();
  // Payment days are kept per company, so the default is set under the id of the first one.
  const workDefaults = { [companies[0]?.companyId ?? '']: { paymentDays: 30 } };
  await apiClient.patch('settings/preferences', { workDefaults }, { skipTenantHeaders: true });
  open('kind=SALES_INVOICE');
  await screen.findByText('Yeni satış faturası');
  type(/^Belge tarihi/, '2025-01-31');
  await chooseAccount('Ada Mimarlık');
  // Thirty days after 31 January 2025 is 2 March, as February has 28 days that year.
  expect(screen.getByLabelText(/^Vade tarihi/)).toHaveProp('value', '2025-03-02');
  type(/^Vade tarihi/, '2025-02-15');
  await chooseAccount('Beyaz Ev');
  // A due date that was typed outlasts a change of account; the calculated one above was only a
  // proposal.
  expect(screen.getByLabelText(/^Vade tarihi/)).toHaveProp('value', '2025-02-15');
  // Holds the price answer back until a price has been typed. When it arrives late, it must not
  // overwrite the 12,5.
  const release = pauseResponses(/effective-price/);
  await pick('Gazlı Amortisör');
  type('Birim fiyat (USD)', '12,5');
  await act(async () => release());
  await press(/taslağını kaydet$/);
  await screen.findByText('Geçerli bir kur giriniz.');
  type('Kur (1 USD = ? TRY)', '1,1');
  await chooseAccount('Nordheim');
  // The rate typed before led to lira. This account uses euros, so the old number would be wrong
  // and the field is emptied.
  expect(screen.getByLabelText('Kur (1 USD = ? EUR)')).toHaveProp('value', '');
  await chooseAccount('Beyaz Ev');

  type('Kur (1 USD = ? TRY)', '41,5');
  await chooseAccount('Ada Mimarlık');
  type('Miktar', '2');
  // 2 × 12.5 × 41.5 makes 1037.50, and the total shown includes 10% tax: 1141.25.
  screen.getByLabelText('Genel toplam: ₺1.141,25');
  await pick('Gazlı Amortisör');
  // The second line takes over the rate of the first when its own stays empty. It adds 10 × 41.5
  // plus 10%, which is 456.50, and brings the total to 1597.75.
  await screen.findByText('Boş bırakılırsa 41,5 kullanılır.');
  type('Birim fiyat (USD)', '10');
  await press(/taslağını kaydet$/);
  await screen.findByText('Belge Detayı');
  screen.getByText(/Satış faturası taslağı kaydedildi · ₺1\.597,75/);
  expect(await newest('SALES_INVOICE')).toMatchObject({
    grandTotal: '1597.75',
    lines: [
      { unitPrice: '12.5', priceCurrency: 'USD', priceRate: '41.5', quantity: '2' },
      { unitPrice: '10', priceCurrency: 'USD', priceRate: '41.5', quantity: '1' },
    ],
  });
});

// Sets up a sales list with its own price for one variant, then checks three sources of a price in
// turn: the list, the button for the wholesale price, and the chosen variant.
test('what is sold has the price of its list or its variant, and a scanned box asks how much is in it', async () => {
  await startSignedIn();
  const { priceLists, products } = inventory;
  const [chair] = (await products.list({ search: 'Berjer Göreme' }).fetchPage(1)).items;
  const { id: productId, baseUnitId: unitId, variants } = await products.get(chair?.id ?? '').fetch();
  const { id } = await priceLists.create({ name: 'Vitrin', type: 'SALES' });
  const item = { productId, productVariantId: variants[0]?.id, unitId, minQuantity: '1' };
  await priceLists.upsertItem(id, { ...item, price: '13410' });

  open('kind=SALES_INVOICE');
  await chooseAccount('Ada Mimarlık');
  await pick('Berjer Göreme');
  await screen.findByDisplayValue('13.410,00');
  await press(/^Toptan ₺/);
  // Pressing the wholesale price replaces the one that came from the list.
  expect(screen.queryByDisplayValue('13.410,00')).toBeNull();
  await pick('Alaçatı');
  await press('Varyant KLF01-KREM-UCLU');
  await screen.findByDisplayValue('2.350,00');
  screen.getByDisplayValue(/Alaçatı · Krem \/ Üçlü$/);

  // A scanned carton is no piece.
  const [hinge] = (await products.list({ search: 'Frenli Menteşe' }).fetchPage(1)).items;
  const { variants: hinges } = await products.get(hinge?.id ?? '').fetch();
  await press('Ürün ekle / barkod');
  await press('Barkod tara');
  // Takes the second barcode of the variant, which belongs to another unit than the line's.
  type('Barkodu veya ürün kodunu elle girin', hinges[0]?.barcodes[1]?.barcode ?? '');
  await press('Kodu ara');
  await screen.findByText('Barkod başka bir birimin; içindeki miktarı yazın.');
  // Left empty instead of showing 1, because the user has to say how much the box holds.
  expect(screen.getByLabelText('Miktar')).toHaveProp('value', '');
});

test('what the customer bought last is added as it was sold, and a new machine with its serial numbers', async () => {
  await startSignedIn();
  // Read before the form opens, to know which product the form should propose first for this
  // customer.
  const [last] = await recentProducts(await accountId('Ege Yapı'), 'SALES').fetch();
  open('kind=SALES_INVOICE');
  await chooseAccount('Ege Yapı');
  await press(new RegExp(`^${last?.name} · `));
  await pick('Motorlu Masa Ayağı');
  // The typed text is split at the comma and trimmed, as the stored list A1 and A2 shows.
  type('Seri numaraları (virgülle)', 'A1, A2');
  await press(/taslağını kaydet$/);
  await screen.findByText('Belge Detayı');
  const { productId, unitId, lastPrice } = last ?? {};
  // Number() drops trailing zeros, so that a last price such as 920.00 compares equal to 920.
  expect(await newest('SALES_INVOICE')).toMatchObject({
    lines: [{ productId, unitId, unitPrice: String(Number(lastPrice)) }, { serialNumbers: ['A1', 'A2'] }],
  });
});

test("a line has the price of its document's customer, whoever is chosen and whenever the answer comes", async () => {
  const { service } = await startSignedIn();
  const { priceLists, products } = inventory;
  // The price list is tied to a group of accounts, so the customer's group has to be known before
  // the list is made.
  const account = await apiClient.get<{ groupId: string }>(
    `current-accounts/${await accountId('Ada Mimarlık')}`,
  );
  const [desk] = (await products.list({ search: 'Çalışma Masası' }).fetchPage(1)).items;
  const item = { productId: desk?.id ?? '', unitId: desk?.baseUnitId ?? '' };
  const list = {
    name: 'Mimarlar',
    type: 'SALES',
    currentAccountGroupId: account.groupId,
    priority: 900,
  } as const;
  await priceLists.upsertItem((await priceLists.create(list)).id, { ...item, price: '3850' });

  open('kind=SALES_INVOICE');
  await pick('Çalışma Masası');
  // Without a customer there is no group, and the price for the group must not show yet.
  expect(screen.getByLabelText('Birim fiyat')).not.toHaveProp('value', '3.850,00');
  await chooseAccount('Ada Mimarlık');
  await screen.findByDisplayValue('3.850,00');

  // Nobody waits for a second attempt before the invoice can be saved.
  service.fail({ outcome: 500, on: /effective-price/ });
  // The price for the new customer can't be read now. The line is marked as unverified instead of
  // passing off the former customer's price as checked.
  await chooseAccount('Beyaz Ev');
  await screen.findByText('Fiyat doğrulanmadı');
  const release = pauseResponses(/effective-price/);
  await press('Tekrar dene');
  // Saving is blocked only while an answer is on its way, and is possible again once it has come.
  expect(screen.getByRole('button', { name: /taslağını kaydet$/ })).toBeDisabled();
  await act(async () => release());
  expect(screen.queryByDisplayValue('3.850,00')).toBeNull();
  expect(screen.getByRole('button', { name: /taslağını kaydet$/ })).toBeEnabled();
});

// Covers both sides of switching the currency: a number the user has just typed stays as it is,
// while a price that came from the product is converted.
test('a price in lira can be entered in the currency of the document', async () => {
  await startSignedIn();
  open('kind=SALES_INVOICE');
  await chooseAccount('Nordheim');
  type('Kur (1 EUR = ? TRY)', '50');
  await pick('Çalışma Masası');
  type('Birim fiyat (TRY)', '95');
  await press('Fiyatı EUR olarak gir');
  type('Miktar', '10');
  // 95 was meant as euros, so ten pieces make 950. Converted at 50 it would have been 1.90 apiece
  // and 19 in total.
  screen.getByLabelText('Ara toplam: €950,00');

  await pick('Kitaplık 5 Raflı');
  const [shelf] = (await inventory.products.list({ search: 'Kitaplık 5 Raflı' }).fetchPage(1)).items;
  await press('Fiyatı EUR olarak gir');
  // An untouched sale price is divided by the rate: 4000 lira at 50 would show as 80,00.
  const converted = toTypedNumber(String(Number(shelf?.defaultSalePrice) / 50), { isAmount: true });
  expect(screen.getByLabelText('Birim fiyat (EUR)')).toHaveProp('value', converted);
});

// Follows one price through both directions, then checks that typing breaks the link to the old
// currency and that choosing a listed price restores it.
test('a price that has a currency is converted with it, and back; a number just typed stays', async () => {
  await startSignedIn();
  const inDollars = { unitPrice: '10', priceCurrency: 'USD', priceRate: '41.5' };
  const { id } = await finance.trade.create({
    kind: 'SALES_INVOICE',
    currentAccountId: await accountId('Ada Mimarlık'),
    documentDate: '2026-12-30',
    lines: [{ description: 'Menteşe', quantity: '1', ...inDollars }],
  });
  open(`id=${id}`);
  await press(/^1\. Menteşe/);
  const price = (label: string) => screen.getByLabelText(label).props.value;
  await press('Fiyatı TRY olarak gir');
  // 10 × 41.5 = 415, and the way back must give exactly 10,00 with the rate still in place.
  expect(price('Birim fiyat')).toBe('415,00');
  await press('Fiyatı USD olarak gir');
  expect(price('Birim fiyat (USD)')).toBe('10,00');
  expect(screen.getByLabelText('Kur (1 USD = ? TRY)')).toHaveProp('value', '41,5');
  type('Birim fiyat (USD)', '500');
  await press('Fiyatı TRY olarak gir');
  // The number was typed just before the switch, so only its currency changes and 500 isn't
  // multiplied.
  expect(price('Birim fiyat')).toBe('500');

  await pick('Gazlı Amortisör');
  type('Kur (1 USD = ? TRY)', '40');
  type('Birim fiyat (USD)', '7');
  // Replaces the typed 7 with a price that has a currency of its own, which is why the next switch
  // converts again.
  await press(/^Toptan /);
  // Works for prices below a thousand only, as a dot between thousands would make Number() give
  // NaN.
  const wholesale = Number(price('Birim fiyat (USD)').replace(',', '.'));
  await press('Fiyatı TRY olarak gir');
  expect(price('Birim fiyat')).toBe(toTypedNumber(String(wholesale * 40), { isAmount: true }));
});

test('without a connection only a sound document is kept, and it arrives once', async () => {
  const { service } = await startSignedIn();
  open('kind=SALES_ORDER');
  await chooseAccount('Ada Mimarlık');
  await press('Serbest satır');
  type('Açıklama', 'Özel ölçü dolap');
  // Has the right form but is no day of the calendar, and must stop the draft before anything is
  // sent or queued.
  type(/^Teslim tarihi/, '2026-02-31');
  await press(/taslağını kaydet$/);
  await screen.findByText('Tarihi YYYY-AA-GG biçiminde girin.');
  type(/^Teslim tarihi/, '');

  // Loses the answer to the first attempt, so the form can't know its outcome and puts the order
  // in the outbox.
  service.fail({ outcome: 'drop-response', on: /^POST trade-documents/ });
  await press(/taslağını kaydet$/);
  expect(getLastQueued()?.label).toBe('Sipariş taslağı · Ada Mimarlık Ltd. Şti. · 1 kalem');
  await act(async () => void (await flushOutbox()));
  expect(getOutbox()).toHaveLength(0);
  const orders = await finance.trade.list({ kind: 'SALES_ORDER', search: 'Ada Mimarlık' }).fetchPage(1);
  // Flushing sends the order a second time, yet one order is all that exists for this account.
  expect(orders.items).toHaveLength(1);
});

// Changes only account, date and rate, then compares the stored document with what it was created
// with. That guards against an edit that sends just the visible fields and loses the rest.
test('an edit keeps what no field shows, and proposes the rate of the day for another currency', async () => {
  await startSignedIn();
  const [cover] = (await inventory.products.list({ search: 'Alaçatı' }).fetchPage(1)).items;
  const { variants } = await inventory.products.get(cover?.id ?? '').fetch();
  const goods = { productId: cover?.id, productVariantId: variants[1]?.id, unitId: cover?.baseUnitId };
  const kept = {
    salesRepId: '5b2f6a10-0000-4000-8000-000000000001',
    projectId: '5b2f6a10-0000-4000-8000-000000000002',
    dueDate: '2027-01-30',
    externalNumber: 'X-7',
    withholdingRate: '2/10',
    notes: 'Sabah teslim',
  } as const;
  // In euros the lines are 920 − 20 = 900 and 4820 × 0.020747 ≈ 100, which gives the 1000 shown at
  // first.
  const { id } = await finance.trade.create({
    ...kept,
    kind: 'SALES_INVOICE',
    currentAccountId: await accountId('Nordheim'),
    documentDate: '2026-12-30',
    exchangeRate: '48.2',
    lines: [
      { ...goods, description: 'Kılıf', quantity: '1', unitPrice: '920', discountAmount: '20' },
      {
        description: 'Montaj',
        quantity: '1',
        unitPrice: '4820',
        priceCurrency: 'TRY',
        priceRate: '0.020747',
        lotCode: 'L-7',
        serialNumbers: ['S1'],
      },
    ],
  });
  open(`id=${id}`);
  await screen.findByDisplayValue('48,2');
  screen.getByLabelText('Genel toplam: €1.000,00');
  type('Kur (1 EUR = ? TRY)', '50');
  // The lira line follows the new rate, 4820 / 50 = 96.40, while the line priced in euros stays at
  // 900.
  screen.getByLabelText('Genel toplam: €996,40');
  // Going to a lira account and back discards the typed 50, and a rate for the document's date is
  // proposed in its place.
  await chooseAccount('Ada Mimarlık');
  await chooseAccount('Nordheim');
  const rate = () => screen.getByLabelText('Kur (1 EUR = ? TRY)').props.value;
  const ofThatDay = rate();
  expect(ofThatDay).toMatch(/^4\d,\d+$/);
  type(/^Belge tarihi/, '2026-12-21');
  // The rate for the other date arrives later, so the check repeats until the field has changed.
  await waitFor(() => expect(rate()).not.toBe(ofThatDay));
  expect(rate()).toMatch(/^4\d,\d+$/);
  type('Kur (1 EUR = ? TRY)', '');
  await press(/taslağını kaydet$/);
  // An emptied rate isn't replaced silently; saving stops, because the euro amounts need one.
  await screen.findByText('Cari EUR cinsinden; kur girilmelidir.');
  type('Kur (1 EUR = ? TRY)', '40');
  await press(/taslağını kaydet$/);
  await screen.findByText('Belge Detayı');
  // At 40 the lira line makes 120.50, hence 1020.50. Lot, serial number and discount come back
  // although they weren't touched.
  expect(await finance.trade.detail(id).fetch()).toMatchObject({
    ...kept,
    exchangeRate: '40',
    grandTotal: '1020.50',
    lines: [
      { ...goods, discountAmount: '20' },
      { lotCode: 'L-7', serialNumbers: ['S1'] },
    ],
  });

  // A colleague was quicker.
  await finance.trade.cancel(id, 'Vazgeçildi');
  open(`id=${id}`);
  await screen.findByText(/Yalnızca taslak belgeler düzenlenebilir\./);
});

test('a copy needs no connection, and carries its prices in the currency of the document', async () => {
  await startSignedIn();
  const { id } = await finance.trade.create({
    kind: 'SALES_QUOTE',
    currentAccountId: await accountId('Ada Mimarlık'),
    documentDate: '2026-12-30',
    withholdingRate: '2/10',
    notes: 'Sabah teslim',
    lines: [
      {
        description: 'Menteşe',
        quantity: '3',
        unitPrice: '10',
        priceCurrency: 'USD',
        priceRate: '41.5',
        lotCode: 'L-7',
      },
    ],
  });
  // Read while there is a connection, so the copy made later has its source at hand.
  const { documentNumber } = await finance.trade.detail(id).fetch();
  open('kind=SALES_QUOTE');
  await screen.findByText('Yeni teklif');
  act(() => setConnected(false));
  // The form is already open when the source is named, so the copy comes in through changed params
  // instead of a new page.
  act(() => router.setParams({ copyFrom: id }));
  await screen.findByText(
    new RegExp(
      `${documentNumber} kopyalandı; tarih bugüne ayarlandı\\. Kopyalanmayanlar: tevkifat \\(2/10\\), lot ve seri numaraları\\.$`,
    ),
  );
  // 10 dollars at 41.5 arrive as 415 lira, and three of them make the total of 1245.
  expect(screen.getByLabelText('Birim fiyat')).toHaveProp('value', '415,00');
  screen.getByDisplayValue('Sabah teslim');
  screen.getByLabelText('Genel toplam: ₺1.245,00');

  // An id that was never read can't be copied offline and has to end in a message.
  act(() => router.setParams({ copyFrom: '5b2f6a10-0000-4000-8000-000000000003' }));
  await screen.findByText(/Kopyalanacak belge yüklenemedi\.$/);
});

test('the prices of a template are converted where the account has another currency', async () => {
  await startSignedIn();
  open('kind=SALES_QUOTE');
  await chooseAccount('Nordheim');
  type('Kur (1 EUR = ? TRY)', '50');
  await press(/^Şablondan doldur/);
  await press(/^Otel odası takımı/);
  // At 50 lira to the euro, this stands for 50.250 lira in the template.
  await screen.findByLabelText('Ara toplam: €1.005,00');
});

test('what is entered while the account of a template is read stays, and so does an account that was chosen', async () => {
  await startSignedIn();
  await apiClient.post('trade-document-templates', {
    name: 'Haftalık sevkiyat',
    kind: 'SALES_QUOTE',
    currentAccountId: await accountId('Ada Mimarlık'),
    notes: 'Sabah teslim',
    lines: ['Menteşe', 'Ray'].map((description) => ({ description, quantity: '3', unitPrice: '10' })),
  });
  open('kind=SALES_QUOTE');
  await press(/^Şablondan doldur/);
  // The anchored pattern holds back the request for a single account, not those for paths below
  // it.
  const release = pauseResponses(/current-accounts\/[\w-]+$/);
  await press(/^Haftalık sevkiyat/);
  await press('Serbest satır');
  type('Açıklama', 'Nakliye');
  // Typed while the template is still being applied, so it has to win over the note that the
  // template brings.
  type('Not (isteğe bağlı)', 'Öğleden sonra');
  await act(async () => release());
  // Two lines of the template and the one added meanwhile.
  await screen.findByText('Satırlar (3)');
  screen.getByText('1. Menteşe');
  expect(screen.getByLabelText('Açıklama')).toHaveProp('value', 'Nakliye');
  expect(screen.getByLabelText('Not (isteğe bağlı)')).toHaveProp('value', 'Öğleden sonra');

  await chooseAccount('Beyaz Ev');
  await press(/^Şablondan doldur/);
  await press(/^Haftalık sevkiyat/);
  // Taken again, the template replaces the three earlier lines and the note. The account chosen
  // just before stays, though the template names another.
  await screen.findByText('Satırlar (2)');
  screen.getByRole('button', { name: /^Müşteri.*: Beyaz Ev/ });
  expect(screen.getByLabelText('Not (isteğe bağlı)')).toHaveProp('value', 'Sabah teslim');
  // From the form a template asks for its name, while the button on the detail page builds one
  // itself.
  await press('Şablon olarak kaydet');
  type('Şablon adı', 'Aylık sevkiyat');
  await press('Şablonu kaydet');
  await screen.findByText(/"Aylık sevkiyat" şablonu kaydedildi\./);
});
