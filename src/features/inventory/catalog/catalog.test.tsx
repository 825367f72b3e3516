/*
 * Runs the catalogue's pages in the app's real routes, against the test service that signing in
 * sets up. Each test signs in first, reaches a page by its URL, works the fields and buttons by
 * their Turkish labels, and then checks the screen, the stored records or both. Several tests also
 * write through the data layer while a page is open, which is how a colleague's change is played.
 * Since the labels are part of the checks, a changed wording on a page breaks tests here.
 */
import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { groupedProducts, inventory, type ProductRecord } from '@/data';
import { DEFAULT_ROLE_PERMISSIONS } from '@/data/session/roles';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

const open = (initialUrl: string) => renderRouter('./src/app', { initialUrl });

/**
 * Takes the first hit of the first page, so the search text has to lead to the wanted product. The
 * record is then fetched by its id, which gives the tests the version and prices of the single
 * card rather than the list's row.
 */
async function findProduct(search: string): Promise<ProductRecord> {
  const [found] = (await inventory.products.list({ search }).fetchPage(1)).items;
  return inventory.products.get(found?.id ?? '').fetch();
}

/**
 * Goes the same way as findProduct, and yields the options and variants that the tests compare.
 */
const findGroup = async (search: string) => {
  const [found] = (await groupedProducts.list({ search }).fetchPage(1)).items;
  return groupedProducts.get(found?.id ?? '').fetch();
};

describe('master data', () => {
  test('a tax rate is added once by code, name and rate, and taken out of use', async () => {
    const { service } = await startSignedIn();
    open('/inventory/settings/tax-rates');
    await press('Ekle');
    // Both fields are empty, and each of the two shows the same message, hence the length of 2.
    expect(screen.getAllByText('Kod ve ad zorunlu.')).toHaveLength(2);
    type('Kod', 'OIV');
    type('Ad', 'Özel iletişim vergisi');
    type('Oran (%)', 'yedi');
    await press('Ekle');
    // A function rather than a value, so that it can be asked before and after saving.
    const rates = async () => (await inventory.taxRates.list().fetch()).filter(({ code }) => code === 'OIV');
    expect(await rates()).toEqual([]);

    // The decimal comma of the form becomes a point in the record: "7,5" is stored as "7.5".
    type('Oran (%)', '7,5');
    // The answer to the first POST gets lost, so the form can't tell that the rate was saved. The
    // second press sends it again, and this must not make a second rate.
    service.fail({ outcome: 'drop-response', on: /^POST tax-rates/ });
    await press('Ekle');
    await press('Ekle');
    await press('OIV — Özel iletişim vergisi · %7,5', 'switch');
    await screen.findByText('Pasif');
    // On an array toMatchObject also compares the length, so a rate that was added twice would
    // fail here.
    expect(await rates()).toMatchObject([{ rate: '7.5', isActive: false }]);
    expect(screen.getByLabelText('Kod')).toHaveDisplayValue('');
  });

  test('whoever may not manage brands reads them', async () => {
    await startSignedIn({ email: 'depo@ornek.test' });
    open('/inventory/settings/brands');
    await screen.findByLabelText('CINAR — Çınar: Aktif');
    expect(screen.queryByLabelText('Kod')).toBeNull();
  });
});

describe('services and expense items', () => {
  test('an edited card keeps what was left alone, also what a colleague changes meanwhile', async () => {
    await startSignedIn();
    const rates = await inventory.taxRates.list().fetch();
    const rateId = (rate: number) => rates.find((one) => Number(one.rate) === rate)?.id;
    const { id, version } = await findProduct('Montaj');
    // The two VAT rates are made to differ, 10 for purchases and 20 for sales, although the sheet
    // has one field for both. An edit that sent this field untouched would level them. The version
    // of the answer is kept for the colleague's update below.
    const card = await inventory.products.update(id, {
      version,
      purchaseTaxRateId: rateId(10),
      salesTaxRateId: rateId(20),
    });

    open('/inventory/services');
    await press(/Montaj düzenle$/i);
    type('Ad', 'Yerinde Montaj');
    // A card that has a sale price can't lose it: the emptied field is refused before anything is
    // saved.
    type('Satış fiyatı (KDV hariç)', '');
    await press('Kaydet');
    expect(screen.getByText('Bu alan boşaltılamaz.')).toBeOnTheScreen();

    type('Satış fiyatı (KDV hariç)', '1.500');
    // This update uses up the version that the open sheet started from. The next save therefore
    // meets a conflict, the button after it puts the edits on the newer version, and the last
    // press saves them.
    await inventory.products.update(id, { version: card.version, defaultPurchasePrice: '640' });
    await press('Kaydet');
    await press('Değişikliklerimi güncel sürüme uygula');
    await press('Kaydet');
    await screen.findByText(/Kart kaydedildi\./);
    // The name comes from the sheet and the purchase price from the colleague. Both rates are
    // still the different ones set at the start.
    expect(await inventory.products.get(id).fetch()).toMatchObject({
      name: 'Yerinde Montaj',
      defaultPurchasePrice: '640',
      purchaseTaxRateId: rateId(10),
      salesTaxRateId: rateId(20),
    });
  });

  test('a new expense item has the usual unit and VAT rate', async () => {
    await startSignedIn();
    open('/inventory/services');
    await press('Masraf kalemleri');
    await press('Yeni masraf kalemi');
    type('Ad', 'İnternet aboneliği');
    await press('Kaydet');
    await screen.findByText(/İnternet aboneliği$/);
    const taxRates = await inventory.taxRates.list().fetch();
    // The form picks the rate marked as default by itself, and saves it for sales and purchases
    // alike.
    const usual = taxRates.find(({ isDefault }) => isDefault)?.id;
    expect(await findProduct('İnternet')).toMatchObject({
      type: 'NON_STOCKED',
      salesTaxRateId: usual,
      purchaseTaxRateId: usual,
    });
  });
});

describe('grouped products', () => {
  test('a product is made with the variants that are wanted, and grows later', async () => {
    await startSignedIn();
    open('/inventory/grouped/new');
    await screen.findByLabelText('Birim: Adet (ADET)');
    type('Stok adı', 'Basic Tişört');
    type('Ana stok kodu', 'TSH 01');
    type('Satış fiyatı', '250');
    type('1. özellik değerleri', 'Siyah, Beyaz');
    // One option has two values and the other none yet, so there are 2 × 0 = 0 combinations.
    screen.getByText('Varyantlar (0/0)');
    // Semicolons, line breaks and commas all part values, and the second "S" is dropped. That
    // leaves S, M and L, and 2 × 3 = 6 variants.
    type('2. özellik değerleri', 'S; M\nL, S');
    await press('6 varyantla kaydet');
    // Once, however many variants begin with it.
    await screen.findByText(/^Hata: SKU yalnızca .* içerebilir\.$/);
    type('Ana stok kodu', 'TSH01');
    // Switches one of the six off, so that five are saved. It is offered again further down, as it
    // doesn't exist yet.
    await press('Beyaz / L · TSH01-BEYAZ-L', 'switch');
    type('Siyah / M açılış miktarı', '12');
    await press('5 varyantla kaydet');

    await screen.findByText('Varyantlar (6)');
    screen.getByLabelText('Toplam stok: 12 adet');
    await press('Yeni değer / varyant ekle');
    type(/^Yeni Renk değerleri/, 'Lacivert, Lacivert Çizgili');
    await press('Beyaz / L · TSH01-BEYAZ-L', 'switch');
    await press('Lacivert / S · TSH01-LACIVE-S', 'switch');
    // Both new colours shorten to LACIVE in the SKU, so the later one gets the number 2.
    await press('Lacivert Çizgili / S · TSH01-LACIVE-S-2', 'switch');
    const { id, options: before } = await findGroup('Basic');
    // The colleague adds a colour after the sheet has been filled in, and without any variant.
    // Saving the sheet must add to these values, not replace them.
    const byColleague = [{ name: 'Renk', values: ['Siyah', 'Beyaz', 'Sarı'] }, ...before.slice(1)];
    await groupedProducts.addVariants(id, { options: byColleague, variants: [] });
    await press('Seçilenleri ekle (3)');
    await screen.findByText('Varyantlar (9)');
    await press('Siyah / S pasifleştir');
    const { options, variants } = await findGroup('Basic');
    // The stored values come first, with the colleague's among them, and the typed ones follow.
    expect(options[0]).toEqual({
      name: 'Renk',
      values: ['Siyah', 'Beyaz', 'Sarı', 'Lacivert', 'Lacivert Çizgili'],
    });
    expect(variants.filter(({ isActive }) => !isActive)).toMatchObject([{ sku: 'TSH01-SIYAH-S' }]);
    // The list still counts nine, as a variant taken out of use remains one of the product's.
    act(() => router.push('/inventory/grouped'));
    await screen.findByText('9 varyant · stok 12 adet · ₺250,00');
  });

  test('more combinations than a request may bring are not even listed', async () => {
    await startSignedIn();
    open('/inventory/grouped/new');
    await screen.findByLabelText('Birim: Adet (ADET)');
    await press('+ Özellik ekle');
    expect(screen.queryByRole('button', { name: '+ Özellik ekle' })).toBeNull();
    // Gives "0,1,…,39", which is 40 values. Three such options make 40 × 40 × 40 = 64,000
    // combinations, far above 500.
    const values = Array.from({ length: 40 }, (_, index) => index).join();
    type('3. özellik adı', 'Numara');
    for (const place of [1, 2, 3]) type(`${place}. özellik değerleri`, values);
    await screen.findByText(/^500’den fazla kombinasyon/);
    expect(screen.queryAllByRole('switch')).toEqual([]);
  });

  test('prices are those of the product’s currency', async () => {
    await startSignedIn();
    const [unit] = await inventory.units.list().fetch();
    // The product costs 900 and its variant 1250, so the list has to show a range, and in euros.
    const card = { name: 'Lazer Kesici', hasVariants: true, currency: 'EUR', defaultSalePrice: '900' };
    const { id } = await inventory.products.create({ ...card, baseUnitId: unit?.id ?? '' });
    const variants = [{ attributes: { Güç: '40 W' }, sku: 'LK-40W', salePrice: '1250' }];
    await groupedProducts.addVariants(id, { options: [{ name: 'Güç', values: ['40 W'] }], variants });
    open('/inventory/grouped');
    await press(/€900,00 – €1.250,00/);
    await screen.findByLabelText('Ana satış fiyatı: €900,00');
    await screen.findByText(/^Satış €1.250,00/);
    await press('40 W fiyat');
    screen.getByLabelText('Satış fiyatı (boş = ana fiyat) (EUR)');
  });

  test('who sees no costs changes a sale price, and the purchase price stays', async () => {
    const { OWNER } = DEFAULT_ROLE_PERMISSIONS;
    // The rights have to change before signing in, so that the session starts without those to see
    // costs.
    const rights = jest.replaceProperty(
      DEFAULT_ROLE_PERMISSIONS,
      'OWNER',
      OWNER.filter((key) => !key.endsWith('viewCost')),
    );
    await startSignedIn();
    const { id } = await findGroup('Alaçatı');
    open(`/inventory/grouped/${id}`);
    await press('Krem / Üçlü fiyat');
    expect(screen.queryByLabelText(/^Alış/)).toBeNull();
    type(/^Satış fiyatı/, '2.500');
    await press('Kaydet');
    await screen.findByText(/Fiyat güncellendi\./);
    // The full rights are back before the variant is read again, because the check below includes
    // its purchase price.
    rights.restore();
    const { variants } = await findGroup('Alaçatı');
    expect(variants.find(({ sku }) => /KREM-UCLU/.test(sku))).toMatchObject({
      salePrice: '2500',
      purchasePrice: '1290',
    });
  });
});
