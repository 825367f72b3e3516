/*
 * Drives the product screens through the app's own routes and checks both what stands on the
 * screen and what the service holds afterwards. Each test signs in first, because the helpers read
 * products through the signed-in data layer; only then does it render a route and act on it by
 * label. `service.fail` makes chosen requests go wrong, and direct calls to `products.update`
 * stand for changes made elsewhere. Results are read with `findProduct` or a fresh fetch, so that
 * they do not rest on what the screen has kept.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Alert } from 'react-native';
import { deviceStore, inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

const { products } = inventory;
/**
 * No dialog opens, but its calls are recorded, so a test can take a button from the arguments and
 * press it by hand.
 */
const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});

/**
 * Takes the first hit of the first page and then reads that product whole by its id, so the search
 * text must put the wanted product first.
 */
async function findProduct(search: string) {
  const [found] = (await products.list({ search }).fetchPage(1)).items;
  return products.get(found?.id ?? '').fetch({ fresh: true });
}

/**
 * The count line ("12 kayıt") appears once the list has its answer; waiting for it keeps later
 * steps from acting on a loading screen.
 */
async function openList(query = '') {
  const { getPathname } = renderRouter('./src/app', { initialUrl: `/inventory/products${query}` });
  await screen.findByText(/^\d+ kayıt$/);
  return getPathname;
}

/**
 * Reads the product before the form opens, so the returned `version` is the one from before any
 * edit in the test.
 */
async function openEdit(search: string) {
  const product = await findProduct(search);
  await openList();
  act(() => router.push(`/inventory/products/${product.id}/edit`));
  await screen.findByText('Temel Bilgiler');
  return product;
}

test('the lists open with the filters of their address, and let go of them one by one', async () => {
  await startSignedIn();
  const { categoryId } = await findProduct('Meşe Sandalye');
  await openList(`?categoryId=${categoryId}&status=PASSIVE&type=GOODS&lowStock=true`);
  // The address carries four filters but only three buttons appear: status, low stock and
  // category, which are let go below. `type=GOODS` gets none.
  expect(screen.getAllByRole('button', { name: /filtresini kaldır$/ })).toHaveLength(3);
  screen.getByText('0 kayıt');
  await press('Pasif filtresini kaldır');
  await press('Düşük stok filtresini kaldır');
  await press('Kategori: Oturma grubu filtresini kaldır');
  type('Ürün ara', 'Montaj');
  await press(/^Montaj/);
  await screen.findByText('Stok takibi yok');

  act(() => router.push('/inventory/detailed?stock=OUT_OF_STOCK'));
  await screen.findByText(/· Çekmece Rayı/);
  // Checked only after another product has appeared, since an absent name would prove nothing on a
  // list still loading.
  expect(screen.queryByText(/· Meşe Sandalye/)).toBeNull();
});

describe('a new product', () => {
  test('is offered again half-written, has its unit read again, and is opened once', async () => {
    const { service, user, companies } = await startSignedIn();
    // Must equal the key that `useProductDraft` builds from company and user, and must be stored
    // before the form opens, because the draft is read on mount.
    const draft = `kl-draft:product-new:${companies[0]?.companyId}:${user.id}`;
    await deviceStore.set({
      [draft]: JSON.stringify({ name: 'Zigon Sehpa', primaryBarcode: '8690000000012' }),
    });
    service.fail({ outcome: 400, on: /^GET units/, times: 2 });
    const pathname = await openList();
    act(() => router.push('/inventory/products/new'));
    await waitFor(() => expect(alert).toHaveBeenCalledTimes(1));
    // The third argument of `Alert.alert` is its buttons: index 0 deletes the draft, index 1
    // restores it.
    const restore = alert.mock.calls[0]?.[2]?.[1];
    act(() => restore?.onPress?.());
    screen.getByDisplayValue('Zigon Sehpa');
    await press('Kaydet');
    // The draft holds only a name and a barcode, so the first save stops at the missing unit.
    screen.getByText('Ana birim seçilmelidir.');
    await press('Ana birim: Seçin');
    await press('Tekrar dene');
    await press('Adet (ADET)');
    type(/^Satış fiyatı/, '1.250,50');
    // Only lots expire.
    await press('Son kullanma tarihi takibi', 'switch');
    // The press before this one has to count for nothing while lots are off. Had it switched
    // expiry on, the press after this would switch it off again and `trackExpiry: true` would fail
    // below.
    await press('Lot takibi', 'switch');
    await press('Son kullanma tarihi takibi', 'switch');
    // The product is created but the answer gets lost, so the form can only say that the save may
    // have happened. Saving again has to end at that product's page.
    service.fail({ outcome: 'drop-response', on: /^POST products$/ });
    await press('Kaydet');
    await screen.findByText(/işlem yapılmış olabilir/);
    await press('Kaydet');
    const product = await findProduct('8690000000012');
    await waitFor(() => expect(pathname()).toBe(`/inventory/products/${product.id}`));
    expect(product).toMatchObject({ defaultSalePrice: '1250.50', isLotTracked: true, trackExpiry: true });
    expect(product.variants[0]?.barcodes).toHaveLength(1);
    expect(await deviceStore.get(draft)).toBeNull();
  });
});

describe('an edited product', () => {
  test('keeps what a colleague has changed meanwhile', async () => {
    await startSignedIn();
    const { id, version } = await openEdit('Berjer Göreme');
    screen.getByText('✓ Depo/şirket varsayılanı');
    type('Kısa açıklama', 'Kadife');
    // Uses up the `version` that the open form still holds, so the form's own save meets a newer
    // record and offers to apply its changes to that.
    await products.update(id, { version, defaultSalePrice: '15900' });
    await press('Değişiklikleri kaydet');
    await press('Değişikliklerimi güncel sürüme uygula');
    await press('Değişiklikleri kaydet');
    await waitFor(async () =>
      expect(await findProduct('Berjer Göreme')).toMatchObject({
        shortDescription: 'Kadife',
        defaultSalePrice: '15900',
      }),
    );
  });

  test('has its prices entered anew for another currency, and back for its own', async () => {
    await startSignedIn();
    const { id, defaultSalePrice } = await openEdit('Berjer Göreme');
    // A function, because the value has to be read anew after each change of currency.
    const price = () => screen.getByLabelText('Satış fiyatı · Perakende').props.value;
    const before = price();
    type('Para birimi', 'EUR');
    expect(price()).toBe('');
    type('Para birimi', 'TRY');
    expect(price()).toBe(before);
    type('Para birimi', 'EUR');
    await press('Değişiklikleri kaydet');
    // The two are the sale and the purchase price, both emptied by the new currency and filled in
    // again below.
    expect(screen.getAllByText('Bu alan boşaltılamaz.')).toHaveLength(2);
    type('Satış fiyatı · Perakende', String(defaultSalePrice));
    type('Varsayılan alış fiyatı', '90');
    await press('Değişiklikleri kaydet');
    await waitFor(async () =>
      expect(await products.get(id).fetch({ fresh: true })).toMatchObject({
        currency: 'EUR',
        defaultSalePrice,
        defaultPurchasePrice: '90',
      }),
    );
  });

  test('loses an emptied text and its stock rules, but no figure that it must keep', async () => {
    await startSignedIn();
    const { id, version } = await findProduct('Kitaplık');
    await products.update(id, { version, shortDescription: 'Meşe', minStock: '5', salePrice2: '9000' });
    await openEdit('Kitaplık');
    // A slip costs nothing.
    await press('Hizmet');
    expect(screen.queryByLabelText('Minimum stok')).toBeNull();
    await press('Stoklu Ürün');
    expect(screen.getByLabelText('Minimum stok')).toHaveProp('value', '5');
    type('Kısa açıklama', '');
    type('Toptan', '');
    type('Minimum stok', '');
    await press('Değişiklikleri kaydet');
    // `getByText` throws on more than one match, so just one of the three emptied fields is
    // refused. It is the minimum stock: the description and the wholesale price are saved empty
    // below.
    screen.getByText('Bu alan boşaltılamaz.');

    await press('Stoksuz Ürün');
    await press('Değişiklikleri kaydet');
    // Stock of the product still lies in a warehouse, so the change of type has to be confirmed
    // before it is saved.
    await screen.findByText(/^Depoda bu üründen \d+/);
    await press('Kaydet');
    await waitFor(async () =>
      expect(await findProduct('Kitaplık')).toMatchObject({ type: 'NON_STOCKED', shortDescription: '' }),
    );
    // An emptied optional price is gone from the record, whereas the emptied description stays as
    // an empty text.
    expect(await findProduct('Kitaplık')).not.toHaveProperty('salePrice2');
  });
});

test('whoever may not see costs finds no purchase price, and price lists that failed can be read again', async () => {
  const { service } = await startSignedIn({ email: 'satis@ornek.test' });
  const { id } = await findProduct('Meşe Sandalye');
  renderRouter('./src/app', { initialUrl: `/inventory/products/${id}` });
  await screen.findByText('Toplam stok');
  service.fail({ outcome: 400, on: /^GET price-lists$/ });
  await press('Fiyatlar', 'tab');
  await press('Tekrar dene');
  await screen.findByText('Proje ve Otel');
  screen.getByText('Satış · Perakende');
  // The sale price has been found just before, so the prices are on the screen and the missing
  // purchase price means something.
  expect(screen.queryByText(/Alış fiyatı|Varsayılan alış/)).toBeNull();
  // Nor are the list's prices theirs to change.
  await press(/^Proje ve Otel/);
  await press(/Meşe Sandalye etkin fiyat$/);
  await screen.findByText(/ \+ KDV · /);
  expect(screen.queryByRole('button', { name: /^(Artış önizle|Düzenle|Ürün ekle)$/ })).toBeNull();
});
