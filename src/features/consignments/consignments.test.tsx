/*
 * Follows consignment files through the app's screens, from the first shipment to invoices and
 * returns, and then reads the stored file to compare its documents and positions. One test covers
 * sales in lira, with a lost answer, partial quantities and a closed period; one covers prices in
 * euros and variants; one covers goods taken in from a supplier. The steps within a test build on
 * each other, as each remaining quantity results from those before.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, createQueries, finance, inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { consignments } from './consignments-api';

test('goods on consignment are invoiced as they are sold, and the rest comes back', async () => {
  const { service } = await startSignedIn();
  // The sales count for a representative as well: nothing that was read may stay outdated.
  await createQueries('finance:sales-reps:').get('sales-reps').fetch();
  renderRouter('./src/app', { initialUrl: '/consignments' });
  await press('Yeni konsinye dosyası');
  await press(/^Müşteri/);
  type('Cari ara', 'Ada');
  await press(/^Ada Mimarlık/);
  await press('Dosyayı aç');
  await press('Mal gönder');
  await press('Ürün ekle');
  type('Ürün ara', 'Çalışma');
  await press(/Çalışma Masası/);
  type('Miktar', '5');
  type('Fiyat (KDV hariç)', '10.000');
  await press('Ürün ekle');
  type('Ürün ara', 'Kitaplık');
  await press(/Kitaplık 5 Raflı/);
  type('Fiyat (KDV hariç)', '0');
  // The first press ships the goods but loses its answer, and the second must not ship them again.
  service.fail({ outcome: 'drop-response', on: /^POST .*shipments/ });
  await press('İrsaliyeyi kes');
  await press('İrsaliyeyi kes');
  // Five desks at 10.000 and one bookcase at 0 make 6 pieces worth 50.000. A second shipment would
  // have doubled both.
  await screen.findByLabelText('Kalan: 6 · ₺50.000,00');

  await press('Satış bildirimi → fatura');
  // One more than remains, so the form must refuse it before an invoice is made.
  type(/Çalışma Masası.*kalan 5/, '6');
  await press('Faturayı oluştur');
  await screen.findByText(/kalan 5, 6 girilemez/);
  // Quantities may be fractions: 1,5 desks at 10.000 are 15.000, or the 16500.00 with VAT that is
  // expected at the end.
  type(/Çalışma Masası.*kalan 5/, '1,5');
  await press('Faturayı oluştur');
  await screen.findByText(/faturası kesildi\.$/);
  screen.getByRole('button', { name: 'Faturayı aç' });
  await press('İade al');
  type(/Çalışma Masası.*kalan 3,5/, '3');
  await press('İade irsaliyesini kes');
  // Of 6 pieces, 1,5 were invoiced and 3 came back. The 1,5 left are half a desk, worth 5.000, and
  // the bookcase, worth nothing.
  await screen.findByLabelText('Kalan: 1,5 · ₺5.000,00');
  await press('Satış bildirimi → fatura');
  type(/Çalışma Masası.*kalan 0,5/, '0,3');
  // Turns immediate posting off, so the invoice is opened as a draft. Its 0,3 still counts as
  // invoiced, which leaves 0,2 for the next step.
  await press('Faturayı hemen kesinleştir', 'switch');
  await press('Faturayı oluştur');
  await screen.findByText(/taslak fatura açıldı\.$/);
  // A closed day takes no invoice.
  const periods = await apiClient.get<{ startDate: string; status: string }[]>('fiscal-periods');
  await press('Satış bildirimi → fatura');
  type('Tarih', periods.find(({ status }) => status === 'CLOSED')?.startDate ?? '');
  type(/Çalışma Masası.*kalan 0,2/, '0,2');
  // Turns posting back on. The closed period then prevents it, and the message says that the
  // invoice stayed a draft, not that one was opened.
  await press('Faturayı hemen kesinleştir', 'switch');
  await press('Faturayı oluştur');
  await screen.findByText(/ taslak kaldı: .* mali dönemi kapalı\.$/);

  const [file] = await consignments.list('OUT').fetch();
  const { documents } = await consignments.get(file?.id ?? '').fetch();
  // `toMatchObject` compares arrays by length too, so these five documents, in this order, are all
  // there are. A single delivery proves that the repeated press shipped nothing twice.
  expect(documents).toMatchObject([
    { kind: 'SALES_DELIVERY' },
    { kind: 'SALES_INVOICE', status: 'POSTED', grandTotal: '16500.00' },
    { kind: 'SALES_DELIVERY_RETURN' },
    { kind: 'SALES_INVOICE', status: 'DRAFT' },
    { kind: 'SALES_INVOICE', status: 'DRAFT' },
  ]);
});

test('goods for a customer in euros ask for their price in euros, and have their own VAT and variant', async () => {
  await startSignedIn();
  const [account] = (await finance.accounts('Nordheim').fetch()).items;
  const [warehouse] = await inventory.warehouses.list().fetch();
  // Creates the file directly, since the first test already goes through the form for it.
  const { id } = await consignments.create({
    direction: 'OUT',
    currentAccountId: account?.id ?? '',
    warehouseId: warehouse?.id ?? '',
  });
  renderRouter('./src/app', { initialUrl: `/consignments/${id}` });
  await press('Mal gönder');
  await press('Ürün ekle');
  type('Ürün ara', 'Ihlara');
  await press(/Bar Taburesi Ihlara/);
  await press('Varyant BTI-75-SIYAH');
  // The price on the product card is in lira, so it appears as a hint and the euro field stays
  // empty. Pressing on must therefore ask for a price, with 0 allowed for free goods.
  await screen.findByText(/Ürün kartında ₺/);
  await press('İrsaliyeyi kes');
  await screen.findByText('Fiyatı girin; bedelsizse 0 yazın.');
  type('Fiyat (EUR, KDV hariç)', '95');
  await press('Ürün ekle');
  type('Ürün ara', 'Ihlara');
  await press(/Bar Taburesi Ihlara/);
  await press('Varyant BTI-65-MESE');
  type('Fiyat (EUR, KDV hariç)', '90');
  await press('İrsaliyeyi kes');
  await screen.findByText(/Bar Taburesi Ihlara.* · .*Siyah/);
  await press('Satış bildirimi → fatura');
  // The pattern includes the variant's name, because both positions carry the same product name.
  type(/Meşe \(kalan 1/, '1');
  await press('Faturayı oluştur');
  await screen.findByText(/faturası kesildi\.$/);
  // The delivery is 95 + 90 = 185, with 10% VAT 203.50; the invoice for the second variant alone
  // is 90, with VAT 99.00. The first variant keeps its 1, so the two were counted apart.
  expect(await consignments.get(id).fetch()).toMatchObject({
    positions: [{ remaining: '1' }, { remaining: '0' }],
    documents: [
      { currency: 'EUR', grandTotal: '203.50' },
      { currency: 'EUR', grandTotal: '99.00' },
    ],
  });
});

test('goods of a supplier come in at what the company pays for them', async () => {
  await startSignedIn();
  // Uses a supplier file that exists after sign-in; the test creates none.
  const [file] = await consignments.list('IN').fetch();
  renderRouter('./src/app', { initialUrl: `/consignments/${file?.id}` });
  await press('Mal kabul et');
  await press('Ürün ekle');
  type('Ürün ara', 'Berjer');
  await press(/Berjer Göreme/);
  // Nothing was typed into this field: choosing the product filled it in, unlike for the customer
  // in euros.
  expect(await screen.findByLabelText('Fiyat (KDV hariç)')).toHaveDisplayValue('8.200,00');
});
