/*
 * Drives the trade file screens through the app's router against the test service. The tests
 * follow an import's costs into the stock value and out again, the opening of a file with its
 * invoice, and what a sales user gets to see. Stock values are read through the data layer, so the
 * effect is checked apart from what the screen says.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { money } from '@/ui';
import { press, type } from '@/ui/testing';
import { tradeFiles } from './trade-files-api';

const open = () => renderRouter('./src/app', { initialUrl: '/trade-files' });

/**
 * The value of a product in the main warehouse: 10 on hand at an average of 20 give 200. A product
 * without a row there gives NaN, which makes the comparisons below fail.
 */
async function costOf(productName: string) {
  const main = (await inventory.warehouses.list().fetch()).find(({ isMain }) => isMain);
  const rows = await inventory.warehouses.stock(main?.id ?? '').fetch();
  const row = rows.find((each) => each.productName === productName);
  return Number(row?.quantityOnHand) * Number(row?.averageCost);
}

test('the costs of an import go into those of its goods, once, and out again', async () => {
  const { service } = await startSignedIn();
  // Must be read before the costs are applied, since both later checks are measured against it.
  const before = await costOf('Döşemelik Kumaş');
  open();
  await press(/İtalya döşemelik kumaş/);
  await press('Masraflar', 'tab');
  type('Tutar (TL, KDV hariç)', '1.125,50');
  // The first POST loses its answer, so the user has to press again. A single card with the amount
  // then shows that the repeat was not booked as a second cost.
  service.fail({ outcome: 'drop-response', on: /^POST .*costs/ });
  await press('Masraf ekle');
  await press('Masraf ekle');
  expect(await screen.findAllByText('₺1.125,50')).toHaveLength(1);
  expect(screen.getByLabelText('Tutar (TL, KDV hariç)')).toHaveDisplayValue('');

  const file = (await tradeFiles.list('IMPORT').fetch()).find(({ status }) => status === 'OPEN');
  // Only the first goods line is taken, so its share is compared with the change of one product.
  const [share] = await tradeFiles.allocation(file?.id ?? '').fetch();
  await press('Maliyet dağıtımı', 'tab');
  await screen.findByText(`+${money(share?.addedCost)}`);
  await press('Maliyeti stoğa yansıt');
  await press('Yansıt');
  await screen.findByText('Maliyet dağıtıldı');
  const added = (await costOf('Döşemelik Kumaş')) - before;
  expect(added).toBeCloseTo(Number(share?.addedCost), 1);

  // Closing and reopening must keep the costs in stock; were the apply button offered again, they
  // could go in twice.
  await press('Dosyayı kapat');
  await press('Yeniden aç');
  await screen.findByText('Maliyet dağıtıldı');
  expect(screen.queryByRole('button', { name: 'Maliyeti stoğa yansıt' })).toBeNull();

  await press('Diğer işlemler');
  await press('Masrafları stoktan çıkar');
  await press('Stoktan çıkar');
  await screen.findByRole('button', { name: 'Maliyeti stoğa yansıt' });
  // Taking the costs out has to bring back the starting value, to within 0.05.
  expect(await costOf('Döşemelik Kumaş')).toBeCloseTo(before, 1);
});

test('a file is opened for a shipment, and its invoice linked', async () => {
  await startSignedIn();
  open();
  await press('Yeni dosya');
  type('Dosya adı', 'Çin konteyner');
  await press('Dosyayı aç');
  await press('Fatura: Fatura seçin');
  type('Fatura ara', 'Toros');
  await press(/^AFT.*Toros/);
  await press('Bağla');
  await screen.findByText('Toros Orman Ürünleri');
  await press('Çıkar', 'button');
  await screen.findByText('Fatura bağlanmadı.');
});

test('the sales team sees exports alone, and that the invoices to choose from are missing', async () => {
  const { service } = await startSignedIn({ email: 'satis@ornek.test' });
  // Fails repeatedly so that further requests for invoices fail too, and the picker has to offer a
  // retry instead of claiming that there are none.
  service.fail({ outcome: 500, on: /^GET trade-documents/, times: 9 });
  open();
  await press(/Hamburg mağazası/);
  await screen.findByText('Dosya kârı');
  await press('Fatura: Fatura seçin');
  await screen.findByRole('button', { name: 'Tekrar dene' });
  expect(screen.queryByText('Maliyet dağıtımı')).toBeNull();
  expect(screen.queryByText('İthalat')).toBeNull();
});
