/*
 * Runs the screens for bulk prices, campaigns and price lists through the app's own routes, and
 * checks the outcome on the screen as well as through the data modules. Each of these tests signs
 * in before it opens a screen or asks for data; the one about long previews renders its component
 * alone. Several tests act as a second user by calling the data modules while a screen is open.
 * The expected amounts rest on the products and prices that the test service starts with.
 */
import { act, render, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { campaigns, inventory } from '@/data';
import { grant, pauseResponses, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { BulkPricePreview } from './bulk-price-preview';
import { bulkPrices } from './bulk-prices-api';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/inventory/${path}` });

/**
 * Takes the first hit of the search. Throwing here names the product that is missing, where a test
 * would otherwise stumble over `undefined` later on.
 */
const find = async (search: string) => {
  const { items } = await inventory.products.list({ search }).fetchPage(1);
  const [product] = items;
  if (!product) throw new Error(`There is no ${search}.`);
  return product;
};
const priceOf = async (name: string) => Number((await find(name)).defaultSalePrice);

test('prices rise by the rule that was previewed, once, and go back', async () => {
  const { service } = await startSignedIn();
  open('bulk-prices');
  await press('Kategori (alt kategoriler dahil): Tümü');
  await press('Oturma grubu');
  type('Yüzde (+/-)', '10');
  // Holds back the answer to the preview until `answer()` is called, which leaves time to change
  // the percentage from 10 to 100.
  const answer = pauseResponses(/^POST .*preview$/);
  await press('Önizle');
  // The first answer comes too late for what is asked by then.
  type('Yüzde (+/-)', '100');
  answer();
  // The button is enabled again once the late answer is dealt with. Looking for the preview before
  // that would prove nothing, as it could still appear.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Önizle' })).toBeEnabled());
  expect(screen.queryByText(/^Önizleme/)).toBeNull();

  type('Yüzde (+/-)', '10');
  await press('Önizle');
  await screen.findByLabelText(/Meşe Sandalye: ₺4\.250,00 → ₺4\.675,00$/);
  await press(/fiyatı güncelle$/);
  screen.getByText(/ürünün satış fiyatı 1 değişecek\. Geçmişten geri alınabilir\.$/);
  // The answer to the first attempt gets lost, so the screen can't tell whether the prices have
  // changed. The second press must not raise them again: 4.250 plus 10% is 4.675, and a second
  // rise would make it 5.142,50.
  service.fail({ outcome: 'drop-response', on: /^POST bulk-prices.apply/ });
  await press('Güncelle');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Güncelle');
  await screen.findByText(/fiyat güncellendi\.$/);
  expect(await priceOf('Meşe Sandalye')).toBe(4675);

  // The count is taken before the revert and compared after it, because taking a rule back marks
  // its entry and neither adds nor removes one.
  const before = (await bulkPrices.history().fetch()).length;
  await press('Satış fiyatı 1 · Yüzde artır / azalt 10 geri al');
  await screen.findByText(/fiyat eski değerine döndü\.$/);
  expect(await priceOf('Meşe Sandalye')).toBe(4250);
  expect(await bulkPrices.history().fetch()).toHaveLength(before);

  // Half as much again as was paid.
  await press('İşlem: Yüzde artır / azalt');
  await press(/^Başka fiyattan hesapla/);
  type('Yüzde (+/-)', '50');
  await press('Önizle');
  // 3.525 is 2.350 × 1,5, so the result comes from the other price and not from the 4.250 that it
  // replaces.
  await screen.findByLabelText(/Meşe Sandalye: ₺4\.250,00 → ₺3\.525,00$/);
});

test('whoever may not see costs works out no price from them, and opens no list of them', async () => {
  await startSignedIn();
  // The purchase list is made before `grant` sets the narrower permissions, so that there is one
  // to be turned away from at the end.
  const { id } = await inventory.priceLists.create({ name: 'Fabrika', type: 'PURCHASE', currency: 'TRY' });
  grant(['product.view', 'product.managePrice']);
  open('bulk-prices');
  await press('İşlem: Yüzde artır / azalt');
  await press(/^Başka fiyattan hesapla/);
  type('Yüzde (+/-)', '50');
  // A percentage is not enough while no source price is chosen. After `Satış fiyatı 2` is picked,
  // the same button leads to a preview.
  expect(screen.getByRole('button', { name: 'Önizle' })).toBeDisabled();
  await press('Kaynak fiyat: Seçin');
  expect(screen.queryByRole('button', { name: 'Alış fiyatı' })).toBeNull();
  await press('Satış fiyatı 2');
  await press('Önizle');
  await screen.findByText(/^Önizleme/);
  // `router.push` is called from outside the screen, so `act` is needed for React to finish the
  // updates that follow.
  act(() => router.push(`/inventory/price-lists/${id}`));
  await screen.findByText('Bu ekrana erişim yetkiniz yok');
});

test('a long preview tells how much of it isn’t shown, also where variants have rows of their own', () => {
  // Of the 60 rows 50 are shown. With 45 products matched the rows are the larger number, and 60 −
  // 50 leaves 10; with 150 matched it is 150 − 50, so 100.
  const row = { code: 'K', name: 'Kılıf', oldPrice: '1', newPrice: '2', currency: 'TRY', skipped: false };
  const rows = Array.from({ length: 60 }, (_, index) => ({ ...row, productId: `${index}` }));
  const { rerender } = render(<BulkPricePreview matched={45} changed={60} rows={rows} />);
  screen.getByText('… ve 10 ürün daha');
  rerender(<BulkPricePreview matched={150} changed={60} rows={rows} />);
  screen.getByText('… ve 100 ürün daha');
});

test('the same rise by two people happens once', async () => {
  await startSignedIn();
  open('bulk-prices');
  await screen.findByLabelText('Kod / ad içinde ara');
  type('Kod / ad içinde ara', 'Meşe Sandalye');
  type('Yüzde (+/-)', '10');
  await press('Önizle');
  await press('1 fiyatı güncelle');
  // The same rule is applied past the screen, between the preview and its confirmation. The
  // confirmation must then change nothing and show a new preview, which starts from 4.675. The
  // price at the end shows that one rise took place.
  await bulkPrices.apply({
    filter: { search: 'Meşe Sandalye' },
    field: 'SALE1',
    operation: 'PERCENT',
    value: 10,
    rounding: 'CENT',
  });
  await press('Güncelle');
  await screen.findByText(/bu arada değişti/);
  await screen.findByLabelText(/Meşe Sandalye: ₺4\.675,00 → ₺5\.142,50$/);
  expect(await priceOf('Meşe Sandalye')).toBe(4675);
});

test('a campaign keeps what its form doesn’t show and what a colleague changed meanwhile', async () => {
  await startSignedIn();
  const name = 'On alana biri bedava';
  // The order matters, as the check at the end expects the first product to keep its place and the
  // new one to follow it.
  const productIds = [(await find('Berjer Göreme')).id, (await find('Kitaplık')).id];
  await campaigns.create({
    name,
    code: 'ON-10',
    type: 'BUY_X_GET_Y',
    buyQuantity: '10',
    payQuantity: '9',
    scope: 'PRODUCTS',
    productIds,
    minQuantity: '10',
    startsAt: '2026-12-01',
  });
  open('campaigns');
  await press(`${name} düzenle`);
  await screen.findByDisplayValue(name);
  const [campaign] = (await campaigns.list({ state: 'ALL' }).fetchPage(1)).items;
  // The form was loaded while the campaign was still active. Saving must not bring that old value
  // back, as the switch was never touched in the form.
  await campaigns.setActive(campaign?.id ?? '', false);

  type('Kampanya adı', 'Toptana biri bedava');
  await press('Kitaplık 5 Raflı çıkar');
  await press('Ürün ekle');
  type('Ürün ara', 'Meşe Sandalye');
  await press(/Meşe Sandalye, kullanılabilir/);
  await screen.findByText(/Meşe Sandalye ✕$/);
  // One time without the other is refused, and the form stays open with what was typed, so adding
  // the end is enough to save.
  type('Saat başlangıç', '17:00');
  await press('Kaydet');
  await screen.findByText('Saat aralığı için başlangıç ve bitiş saatini birlikte girin.');
  type('Saat bitiş', '19:00');
  await press('Kaydet');
  await screen.findByText(/bedava kaydedildi\.$/);
  expect(await campaigns.get(campaign?.id ?? '').fetch()).toMatchObject({
    name: 'Toptana biri bedava',
    code: 'ON-10',
    buyQuantity: '10',
    payQuantity: '9',
    productIds: [productIds[0], (await find('Meşe Sandalye')).id],
    minQuantity: '10',
    startTime: '17:00',
    isActive: false,
  });
});

test('a price list asks for prices that no card tells, keeps those agreed on, and raises them once', async () => {
  const { service } = await startSignedIn();
  open('price-lists/new');
  await screen.findByLabelText('Ad');
  type('Ad', 'Körfez');
  // Two letters are too few. The next attempt is typed in small letters, and the field turns it
  // into "USD", the currency that the later labels show.
  type('Para birimi', 'us');
  await press('Oluştur');
  await screen.findByText('Ad ve 3 harfli para birimi zorunlu.');
  type('Para birimi', 'usd');
  await press('Oluştur');

  const add = async (name: string) => {
    await press('Ürün ekle');
    type('Ürün ara', name);
    await press(new RegExp(`${name}, kullanılabilir`));
  };
  await add('Gazlı Amortisör 100 N');
  // This one goes in without a question, at the price on its card. The next product has no card
  // price that fits the list, so its price has to be typed.
  await screen.findByText(/eklendi · \$10,00$/);
  await add('Berjer Göreme');
  await screen.findByLabelText('Liste fiyatı (USD / Adet)');
  type('Liste fiyatı (USD / Adet)', '340');
  await press('Ekle');
  await screen.findByText(/eklendi · \$340,00$/);
  // What the list has can be put right.
  await add('Berjer Göreme');
  // Picking a product that the list has opens its present price for a change, and doesn't add it a
  // second time.
  await screen.findByDisplayValue('340,00');
  type('Liste fiyatı (USD / Adet)', '360');
  await press('Kaydet');
  await screen.findByText(/fiyatı değişti · \$360,00$/);

  // A scanned carton is no piece.
  const hinge = await inventory.products.get((await find('Frenli Menteşe')).id).fetch();
  // The second barcode of the first variant belongs to a carton, so the price is asked for per
  // "Koli".
  await press('Ürün ekle');
  await press('Barkod tara');
  type('Barkodu veya ürün kodunu elle girin', hinge.variants[0]?.barcodes[1]?.barcode ?? '');
  await press('Kodu ara');
  await screen.findByLabelText('Liste fiyatı (USD / Koli)');
  type('Liste fiyatı (USD / Koli)', '70');
  await press('Ekle');
  await screen.findByText(/ · Min 1 koli$/);

  // A discount of 100% is refused, as it has to be below that. A rise of 12,5% takes 360 to 405.
  type('Toplu yüzde', '100');
  await press('İndirim önizle');
  await screen.findByText('İndirim %100’den az olmalı.');
  type('Toplu yüzde', '12,5');
  await press('Artış önizle');
  screen.getByText('$360,00 → $405,00');
  // A colleague has agreed on another price since.
  const list = (await inventory.priceLists.list().fetch()).find((one) => one.name === 'Körfez');
  const items = await inventory.priceLists.listItems(list?.id ?? '').fetch();
  const spring = items.find(({ price }) => Number(price) === 10);
  if (!list || !spring) throw new Error('The list has a gas spring.');
  // An item has `null` where there is no variant, but the request takes `undefined` there.
  const productVariantId = spring.productVariantId ?? undefined;
  await inventory.priceLists.upsertItem(list.id, { ...spring, productVariantId, price: '12' }, spring.id);
  service.fail({ outcome: 'drop-response', on: /^POST price-lists.*items/ });
  await press('Önizlemeyi uygula');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Önizlemeyi uygula');
  await screen.findByText(/1 fiyatı bu arada başkası değiştirdi/);
  // 405 shows that the repeated attempt did not raise the price a second time. 12 shows that the
  // colleague's price was left alone, and not replaced by the 11,25 worked out from the old 10.
  screen.getByText('$405,00');
  screen.getByText('$12,00');

  await press('Düzenle');
  await screen.findByLabelText('Para birimi');
  type('Para birimi', 'eur');
  await press('Kaydet');
  // The list has prices in USD by now, so the change to EUR is met with a message about them.
  await screen.findByText(/^Listedeki fiyatlar USD/);
});

test('a purchase list asks for each price', async () => {
  await startSignedIn();
  const { id } = await inventory.priceLists.create({ name: 'Fabrika', type: 'PURCHASE', currency: 'TRY' });
  open(`price-lists/${id}`);
  await press('Ürün ekle');
  type('Ürün ara', 'Meşe Sandalye');
  await press(/Meşe Sandalye, kullanılabilir/);
  await screen.findByText(/Karttaki alış fiyatı: ₺[\d.,]+$/);
  // The sheet shows the purchase price on the card, but picking the product has put nothing into
  // the list yet.
  expect(await inventory.priceLists.listItems(id).fetch()).toEqual([]);
});

test('one product after the other is scanned into a list', async () => {
  await startSignedIn();
  const { id } = await inventory.priceLists.create({ name: 'Bayi 2', type: 'SALES', currency: 'TRY' });
  open(`price-lists/${id}`);
  await press('Barkodla ekle');
  // The field for typing takes a product code as well as a barcode, so the code is enough here.
  const scan = async (name: string) => {
    type('Barkodu veya ürün kodunu elle girin', (await find(name)).code);
    await press('Kodu ara');
  };
  await scan('Berjer Göreme');
  await screen.findByText(/Berjer Göreme eklendi/);
  await scan('Berjer Göreme');
  await screen.findByText(/Berjer Göreme listede/);
  await scan('Meşe Sandalye');
  await screen.findByText(/Meşe Sandalye eklendi/);
  // Three scans leave two items, because the second scan of the armchair found it in the list.
  expect(await inventory.priceLists.listItems(id).fetch()).toHaveLength(2);
});

test('a list with tax gets what the customer pays, for a variant by its own price', async () => {
  await startSignedIn();
  const request = { name: 'Vitrin', type: 'SALES', currency: 'TRY', isTaxInclusive: true } as const;
  const { id } = await inventory.priceLists.create(request);
  const { id: productId, baseUnitId: unitId } = await find('Kitaplık');
  // This item is out of use from the start, and is there to show what the later changes do to it.
  const former = { productId, unitId, minQuantity: '1', price: '9000', isActive: false };
  await inventory.priceLists.upsertItem(id, former);
  open(`price-lists/${id}`);
  await press('Ürün ekle');
  type('Ürün ara', 'Berjer Göreme');
  await press(/Berjer Göreme, kullanılabilir/);
  await screen.findByText(/eklendi · ₺16\.390,00$/);

  await press('Ürün ekle');
  type('Ürün ara', 'Alaçatı');
  await press(/Alaçatı, kullanılabilir/);
  await press('Varyant KLF01-KREM-UCLU');
  await screen.findByText(/eklendi · ₺2\.585,00$/);

  // The variant's own price falls, and none that is out of use, which stays so when it is put right.
  type('Toplu yüzde', '10');
  await press('İndirim önizle');
  await press('Önizlemeyi uygula');
  // 2.585 less 10% is 2.326,50. The item out of use still has its 9.000, by which it is found and
  // opened next.
  await screen.findByText('₺2.326,50');
  await press('₺9.000,00');
  type(/^Liste fiyatı/, '9.100');
  await press('Kaydet');
  await screen.findByText(/fiyatı değişti · ₺9\.100,00$/);
  const items = await inventory.priceLists.listItems(id).fetch();
  // The item made at the start and the two picked since. Correcting the first one's price must not
  // put it back into use.
  expect(items).toHaveLength(3);
  expect(items.find((item) => item.productId === productId)).toMatchObject({ isActive: false });
  await press(/Alaçatı.* etkin fiyat$/);
  await screen.findByText(/ \+ KDV · Vitrin$/);
});
