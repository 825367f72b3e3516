/*
 * Drives the product pages and the quick stock page through the app's routes, then checks both
 * what is on screen and what the data layer reads back. openProduct signs in, finds a product by
 * name and opens one of its tabs. Lost answers are staged with service.fail before the press that
 * sends the request, and a colleague's change is played by calling inventory directly while a form
 * is open. Picking files and deleting temporary ones are mocked, so a test has to say what a pick
 * returns before it presses the button.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { renderRouter } from 'expo-router/testing-library';
import { clearQueryCache, inventory } from '@/data';
import { startSignedIn, uploadAs } from '@/data/testing';
import { captureFromCamera, pickImagesFromGallery } from '@/devices/pick-files';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { ProductThumbnail } from './product-thumbnail';

jest.mock('@/devices/files', () => ({ deleteTemporaryFile: jest.fn() }));
jest.mock('@/devices/pick-files', () => ({
  captureFromCamera: jest.fn(),
  pickDocuments: jest.fn(),
  pickImagesFromGallery: jest.fn(),
}));

const findProduct = async (search: string) => {
  const [product] = (await inventory.products.list({ search }).fetchPage(1)).items;
  if (!product) throw new Error(`There is no product "${search}".`);
  return product;
};

async function openProduct(name: string, tab: string, email?: string) {
  const { service } = await startSignedIn({ email });
  const product = await findProduct(name);
  const { unmount } = renderRouter('./src/app', { initialUrl: `/inventory/products/${product.id}` });
  await press(tab, 'tab');
  return { service, product, unmount };
}

/**
 * The limit itself is still allowed: picture uses it as the default size, and MOST_BYTES + 1 is
 * the smallest size that is refused.
 */
const MOST_BYTES = 20 * 1024 * 1024;
const picture = (name: string, size = MOST_BYTES) => ({
  uri: `file:///${name}`,
  name,
  mimeType: 'image/jpeg',
  size,
});

test('the first photo stands for a product, once also after a lost answer, and a film or a large file is refused', async () => {
  const { service, product } = await openProduct('Berjer', 'Dosyalar');
  await screen.findByText('Henüz görsel veya belge yok.');
  uploadAs('ön.jpg', 'JPEG', 'image/jpeg');
  // The request to attach gets through but its answer is dropped, so the upload looks failed
  // although the product has the file.
  service.fail({ outcome: 'drop-response', on: /^POST products.*files/ });
  const film = { ...picture('film.gif'), mimeType: 'image/gif' };
  jest
    .mocked(pickImagesFromGallery)
    .mockResolvedValue([film, picture('dev.jpg', MOST_BYTES + 1), picture('ön.jpg')]);
  await press('Galeriden görsel seç');
  await screen.findByText(/"film.gif" desteklenmeyen bir dosya türünde \(image\/gif\)\./);
  screen.getByText(/"dev.jpg" 20 MB sınırını aşıyor\.$/);
  // This retry runs attach a second time, which must find the file in the fresh list and stop
  // there.
  await press('ön.jpg yeniden dene');
  await screen.findByLabelText('Durum: Ana görsel');
  // A length of 2 would mean that the retry had attached the same photo again.
  expect(await inventory.productFiles.list(product.id).fetch()).toHaveLength(1);
  await press('ön.jpg aç');
  await press('Önizlemeyi kapat');

  jest.mocked(captureFromCamera).mockResolvedValue(picture('yan.jpg'));
  uploadAs('yan.jpg', 'JPEG', 'image/jpeg');
  await press('Kameradan fotoğraf çek');
  // The second photo came without the mark, as the first one had it, and is given it by hand.
  // Removing the first afterwards must therefore leave the product with a main image.
  await press('yan.jpg ana görsel yap');
  await press('ön.jpg kaldır');
  await press('Kaldır');
  await waitFor(() => expect(screen.queryByText('ön.jpg')).toBeNull());
  expect((await findProduct('Berjer')).primaryImageFileAssetId).toBeTruthy();
});

test('a thumbnail asks for its address once, and never again once the device keeps the image', async () => {
  await startSignedIn();
  const { primaryImageFileAssetId: id } = await findProduct('Bergama');
  // The spy is set up after signing in and finding the product, so those requests don't count
  // towards the one that is expected at the end.
  const asked = jest.spyOn(global, 'fetch');
  // Drawn twice at the same time below, so that two thumbnails of one file have to share a single
  // request.
  const image = <ProductThumbnail fileAssetId={id} label="Kanepe" />;
  const { unmount } = render(
    <>
      {image}
      {image}
    </>,
  );
  await waitFor(() => expect(screen.getAllByLabelText('Kanepe ana görseli')).toHaveLength(2));
  unmount();
  render(image);
  // An image that fails to load gives way to a text for the missing picture, and this must not ask
  // for the address again either.
  fireEvent(screen.getByLabelText('Kanepe ana görseli'), 'error', { nativeEvent: {} });
  screen.getByLabelText('Kanepe için görsel yok');

  jest.spyOn(Image, 'getCachePathAsync').mockResolvedValue('/cache/1');
  // With the query cache emptied the address is unknown again. The image can now appear without a
  // second request only by way of the path that the device reports.
  clearQueryCache();
  render(image);
  await screen.findByLabelText('Kanepe ana görseli');
  expect(asked).toHaveBeenCalledTimes(1);
});

test('what was counted is booked against the stock as it is by then', async () => {
  const { service, product } = await openProduct('Ofis Dolabı', 'Depo Stokları');
  const readBalance = async () => (await inventory.products.stock(product.id).fetch())[0];
  const onHand = async () => Number((await readBalance())?.quantityOnHand);
  const before = await onHand();
  await press('Hızlı stok düzelt');
  // A count of 0 books out the whole stock; a count of three less than the stock books out 3. The
  // preview has to follow the typed number each time.
  type('Sayılan miktar', '0');
  screen.getByText(`${before} adet çıkış fişi oluşacak.`);
  type('Sayılan miktar', String(before - 3));
  screen.getByText('3 adet çıkış fişi oluşacak.');
  const warehouseId = (await readBalance())?.warehouseId ?? '';
  // Plays a colleague who books out 3 while the form is open, which makes the counted number and
  // the stock equal.
  await inventory.movements.create({
    type: 'MANUAL_OUT',
    documentDate: todayIso(),
    lines: [
      {
        productId: product.id,
        warehouseId,
        quantity: '3',
        unitId: product.baseUnitId,
      },
    ],
  });
  // Booking the 3 that were previewed would leave before − 6. The form has to notice the change,
  // book nothing and show that there is no difference any more.
  await press('Düzelt');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  screen.getByText('Fark yok.');
  expect(await onHand()).toBe(before - 3);

  // Six decimals show that the difference isn't rounded on its way. The answer is dropped as well,
  // so the form must find out by itself that the booking went through, and the stock must end at
  // exactly 20.000001.
  type('Sayılan miktar', '20,000001');
  service.fail({ outcome: 'drop-response', on: /^POST stock-movements/ });
  await press('Düzelt');
  await screen.findByText('Fark yok.');
  expect(await onHand()).toBe(20.000001);
});

test.each(['Motorlu Masa Ayağı', 'Bar Taburesi Ihlara'])(
  'one number can’t put right the stock of several serial numbers or variants: %s',
  async (name) => {
    await openProduct(name, 'Depo Stokları');
    // Waits for the stock rows before it looks for the button, which would be absent on a tab that
    // is still loading, too.
    await screen.findAllByText(/ · Mevcut /);
    expect(screen.queryByRole('button', { name: 'Hızlı stok düzelt' })).toBeNull();
  },
);

test('of a supplier only what was changed is sent, and the next preferred one takes the mark', async () => {
  const { product } = await openProduct('Meşe Kereste', 'Tedarikçiler');
  await press('Toros Orman Ürünleri düzenle');
  type('Tedarikçi ürün kodu', '');
  // An emptied product code is accepted, an emptied delivery time is not. The refusal keeps the
  // form open for the colleague's change below.
  type('Teslim süresi (gün)', '');
  await press('Kaydet');
  await screen.findByText('Bu alan zorunludur.');
  type('Teslim süresi (gün)', '12');
  const [{ id = '' } = {}] = await inventory.productSuppliers.list(product.id).fetch();
  // The price changes behind the open form. If the next save sent the price it had loaded, 41000
  // would be overwritten, and the check at the end would fail.
  await inventory.productSuppliers.update(product.id, id, { purchasePrice: '41000' });
  await press('Kaydet');
  await screen.findByText('12 gün');

  await press('+ Tedarikçi ekle');
  await press('Kaydet');
  await screen.findByText(/Tedarikçi cari hesap seçin\./);
  type('Tedarikçi cari hesap ara', 'Güven');
  await press(/Güven Ambalaj$/);
  // The chosen account's currency has replaced the TRY that a new form starts with.
  expect(screen.getByLabelText('Para birimi')).toHaveProp('value', 'USD');
  type('Son alış fiyatı', '1.250,50');
  await press('Varsayılan tedarikçi', 'switch');
  await press('Kaydet');
  await screen.findByText('$1.250,50');
  // Only the new supplier was saved with the switch on, yet the first one must have lost the mark.
  // The typed 1.250,50 is stored as 1250.50.
  expect(await inventory.productSuppliers.list(product.id).fetch()).toMatchObject([
    { supplierProductCode: '', purchasePrice: '41000', isPreferred: false },
    { supplierName: 'Batı Karadeniz Kereste' },
    { supplierName: 'Güven Ambalaj', purchasePrice: '1250.50', isPreferred: true },
  ]);

  // Whoever is a supplier already isn't added again.
  await press('+ Tedarikçi ekle');
  type('Tedarikçi cari hesap ara', 'Güven');
  await press(/Güven Ambalaj$/);
  await screen.findByText('Tedarikçiyi düzenle');
});

test('cards open all or none, and what has no name yet stays', async () => {
  const { service } = await startSignedIn();
  const taken = await findProduct('Berjer');
  renderRouter('./src/app', { initialUrl: '/inventory/quick-stock' });
  await screen.findByText('Merkez Depo');
  // All cards have the same labels, so a field is found by its label and by the position of its
  // card, counted from 0.
  const fill = (label: string, card: number, text: string) =>
    fireEvent.changeText(screen.getAllByLabelText(label)[card] ?? screen.root, text);
  fill('Ad', 0, 'Puf Nemrut');
  fill('Açılış', 0, '12,5');
  // This card has a barcode but no name. It isn't among the 2 that the button counts, and it must
  // still be there after the others are created.
  fill('Barkod', 1, '8690000000017');
  fill('Ad', 2, 'Puf Ağrı');
  // A code that belongs to another product makes this card fail. The card before it is fine but
  // must not be created either, which the empty search result proves.
  fill('Kod', 2, taken.code);
  await press('Kartları oluştur (2)');
  await screen.findByText(/Bazı satırlarda hata var; düzeltip tekrar deneyin\./);
  screen.getByText(`"${taken.code}" kodu başka bir kartta kullanılıyor.`);
  expect(screen.getAllByLabelText('Ad').at(-1)).toHaveProp('value', 'Puf Ağrı');
  screen.getByLabelText(/Puf Nemrut.* Açılış 12,5/);
  const open = async () => (await inventory.products.list({ search: 'Puf' }).fetchPage(1)).items;
  expect(await open()).toEqual([]);

  // The position was 2 before and is 1 now, because the first card has folded into the summary
  // line found above and its fields are gone.
  fill('Kod', 1, '');
  service.fail({ outcome: 'drop-response', on: /quick-stock/ });
  await press('Kartları oluştur (2)');
  // The first press created the cards but its answer was lost. The second has to end in success
  // without creating them again, so the search finds two products and not four.
  await press('Kartları oluştur (2)');
  // The nameless card has kept its barcode and comes first, with two empty cards after it.
  expect(screen.getAllByLabelText('Barkod').map(({ props }) => props.value)).toEqual([
    '8690000000017',
    '',
    '',
  ]);
  expect(await open()).toMatchObject([{ name: 'Puf Ağrı' }, { name: 'Puf Nemrut', stockOnHand: '12.5' }]);

  await press(/^Detaylı stok listesine git, 2 kart açıldı · devir fişi /);
  await press('Stokta olmayanlar');
  await press(/· Puf Ağrı/);
  await screen.findByText('Ürün Detayı');
});
