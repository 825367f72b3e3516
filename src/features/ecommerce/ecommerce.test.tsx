/*
 * Runs the shop screens from order entry to report against a test service, with the file picker
 * and file reading replaced by mocks. The tests act through the visible labels and then check the
 * outcome on screen or by asking the API again. Some make the service refuse a request, lose its
 * answer or hold it back, to show that repeating a step does no harm. The last one needs no app
 * and checks the text of the product export directly.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory, Permission } from '@/data';
import { pauseResponses, restrict, runTimers, startSignedIn, useFakeTime } from '@/data/testing';
import { Alert } from '@/design-system';
import { pickDocuments } from '@/devices/pick-files';
import { press, type } from '@/ui/testing';
import { ecommerceApi } from './ecommerce-api';
import { feedToCsv } from './product-feed';

jest.mock('@/devices/pick-files', () => ({ pickDocuments: jest.fn() }));
// The picker's mock supplies name and size, and this one the content, so a test can claim any size
// without a large file. The content has two orders: 77-1 is complete, while 77-2 lacks a product
// name.
jest.mock('@/devices/files', () => ({
  deleteTemporaryFile: () => {},
  readFileBase64: async () =>
    btoa('Order ID;Product Name;Quantity;Item-Price\n77-1;Raf;2;240,50\n77-2;;1;10'),
}));

const open = (page = '') => renderRouter('./src/app', { initialUrl: `/ecommerce${page}` });

/**
 * Falls back to an empty product so that callers can read code and stock without a check. A failed
 * search then shows up as a failed expectation.
 */
const product = async (search: string) =>
  (await inventory.products.list({ search }).fetchPage(1)).items[0] ?? { code: '', stockAvailable: '0' };

/**
 * Asks for a fresh answer, so that the test sees what the service holds after a save.
 */
const channelNamed = async (name: string) =>
  (await ecommerceApi.channels().fetch({ fresh: true })).find((channel) => channel.name === name);

test('an order is taken in once, shipped and invoiced, and each step shows at once', async () => {
  const { service } = await startSignedIn();
  const before = await product('Kitaplık');
  const { getPathname } = open();
  await press('Sipariş gir');
  await press(/^Kanal: /);
  await press('Hepsiburada');
  type('Sipariş no', 'HB-1');
  type('Müşteri', 'Ece Arıkan');
  type('Telefon', '0555 555 09 09');
  type('SKU / barkod', before.code);
  type('Adet', '2');
  type('Birim fiyat (KDV dahil)', '1.250,50');
  // Pressed too early on purpose: the line has no product name yet, and the message must say so.
  await press('Siparişi kaydet');
  screen.getByText('Ürün adı zorunludur.');
  type('Ürün', 'Kitaplık 5 Raflı');
  await press('Satır ekle');
  // 1.250,50 is read as 1250.50, and two of them make 2501.00.
  screen.getByLabelText('Toplam (KDV dahil): ₺2.501,00');

  // The service carries out the request but its answer is lost. The user can't know that and saves
  // again.
  service.fail({ outcome: 'drop-response', on: /^POST ecommerce\/orders/ });
  await press('Siparişi kaydet');
  await screen.findByText(/Yanıt alınamadı/);
  await press('Siparişi kaydet');
  await screen.findByText('Hepsiburada · HB-1');
  screen.getByText('Kitaplık 5 Raflı × 2');
  // Two saves were sent but the stock fell by 2, not 4, so the repeated request made no second
  // order.
  expect(Number((await product('Kitaplık')).stockAvailable)).toBe(Number(before.stockAvailable) - 2);

  await press('Hazırlamaya al');
  await screen.findByLabelText('Durum: Hazırlanıyor');
  await press('Kargoya ver');
  // The blanks around the number must be gone when the order page shows it.
  type('Takip numarası', ' 7788 ');
  service.fail({ outcome: 409, on: /^PATCH ecommerce/ });
  await press('Kargoya verildi');
  screen.getByText(/Hizmet şu anda yanıt veremiyor\./);
  // Here the change does reach the service. The page has to show the shipment all the same, and
  // stop offering the step.
  service.fail({ outcome: 'drop-response', on: /^PATCH ecommerce/ });
  await press('Kargoya verildi');
  await screen.findByText('Yurtiçi Kargo · 7788');
  expect(screen.queryByText('Kargoya verildi')).toBeNull();

  await press('Faturaya dönüştür');
  await screen.findByText('Belge Detayı');
  expect(getPathname()).toMatch(/^\/finance\/trade\//);

  act(() => router.back());
  await press('İade alındı');
  await screen.findByText(/Birlikte iptal edilir: Belge SFT\d+/);
  // The first press only opened the confirmation, which names the invoice to be cancelled along
  // with the order. This one carries it out.
  await press('İade alındı');
  await screen.findByLabelText('Durum: İade');
  // The return gives the two pieces back, so the stock equals what it was before the order.
  expect(await product('Kitaplık')).toMatchObject({ stockAvailable: before.stockAvailable });
});

test.each([
  ['a cancelled order', '4471820936', Object.values(Permission)],
  ['an order that one may only look at', 'WEB-2058', [Permission.ECOMMERCE_VIEW]],
])('%s is invoiced by nobody', async (_, number, rights) => {
  // Narrows the user's rights before signing in, and returns the function that restores them for
  // the tests that follow.
  const giveBack = restrict(rights);
  await startSignedIn();
  const [order] = (await ecommerceApi.list({ search: number }).fetchPage(1)).items;
  open(`/${order?.id}`);
  // Waits for the loaded order, since the button would also be absent from a page that is still
  // empty.
  await screen.findByText(/^Ürünler/);
  expect(screen.queryByText('Faturaya dönüştür')).toBeNull();
  giveBack();
});

test('a channel takes the name of its platform, and keeps its connection’s secret when others change', async () => {
  await startSignedIn();
  open('/channels');
  await press('Kanal ekle');
  await press('Çiçeksepeti');
  type('Komisyon %', '12,5');
  await press('Kanal ekle');
  await press(/^Çiçeksepeti api bağla$/i);
  await press('Kaydet');
  await screen.findByText(/zorunlu alanları doldurun/);
  // Nothing has been saved yet, so there is no connection to test.
  expect(screen.getByRole('button', { name: 'Bağlantıyı test et' })).toBeDisabled();

  type('API Key', 'cok-gizli');
  await press('Kaydet');
  await screen.findByText(/Bağlantı ayarları kaydedildi\./);
  // The saved key isn't shown again: the field is empty, and only its placeholder tells that one
  // is stored.
  expect(screen.getByLabelText('API Key')).toHaveProp('value', '');
  screen.getByPlaceholderText('•••••• (kayıtlı)');
  type('API adresi (isteğe bağlı)', 'https://deneme.ornek.test');
  await press('Bağlantı açık', 'switch');
  // Saved with the key field left empty. The stored key must survive that, which configured: true
  // shows below.
  await press('Kaydet');
  await screen.findByText(/Bağlantı ayarları kaydedildi\./);
  expect(await channelNamed('Çiçeksepeti')).toMatchObject({
    commissionRate: '12.5',
    integration: { configured: true, enabled: false, autoSync: true },
  });

  await press('Bağlantı açık', 'switch');
  type('API adresi (isteğe bağlı)', '');
  await press('Kaydet');
  await press('Siparişleri şimdi çek');
  await screen.findByText(/^Başarılı: 1 sipariş okundu, 1 yeni, 0 güncellendi\.$/);
  // An address that was removed has to stay removed after saving and syncing.
  expect(screen.getByLabelText('API adresi (isteğe bağlı)')).toHaveProp('value', '');
  await press('Kapat');

  // The mocked alert does nothing, so the question stays unanswered and the platform must not
  // change.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  await press(/^Çiçeksepeti düzenle$/);
  await press('Trendyol');
  expect(alert).toHaveBeenCalledWith(
    'Platform değişsin mi?',
    expect.anything(),
    expect.anything(),
    undefined,
  );
  screen.getByText('✓ Çiçeksepeti');
});

test('a file of orders is refused above 5 MB, and tells what became of each', async () => {
  await startSignedIn();
  open('/import');
  const file = { uri: 'file:///1', name: 'amazon.csv', mimeType: 'text/csv' };
  // One byte above the limit: 5 × 1024² is 5,242,880, and a file of exactly that size is accepted
  // further down.
  jest.mocked(pickDocuments).mockResolvedValueOnce([{ ...file, size: 5 * 1024 ** 2 + 1 }]);
  await press('Sipariş dosyası seç ve aktar');
  await screen.findByText(/Dosya 5 MB’tan büyük olamaz\./);
  await press(/^Kanal: /);
  await press('Hepsiburada');
  jest.mocked(pickDocuments).mockResolvedValueOnce([{ ...file, size: 5 * 1024 ** 2 }]);
  await press('Sipariş dosyası seç ve aktar');
  // Both rows are read, but only 77-1 becomes an order. 77-2 isn't counted as skipped, which means
  // already there, but is listed with its error.
  await screen.findByText(/2 satır, 2 sipariş okundu: 1 yeni sipariş eklendi, 0 kayıtlı sipariş atlandı\.$/);
  screen.getByText(/77-2: Ürün adı zorunludur\.$/);
  const { items } = await ecommerceApi.list({ search: '77-1' }).fetchPage(1);
  expect(items).toMatchObject([{ channel: { name: 'Hepsiburada' } }]);
});

test('the report reads whole dates alone, and shows the period that it is about', async () => {
  const { service } = await startSignedIn();
  open('/report');
  await screen.findByText('Trendyol · Trendyol');
  // Remembers how many requests were sent, to prove that the incomplete date below adds none.
  const asked = service.requests.length;
  await act(async () => type('Başlangıç', '2020-01-0'));
  expect(service.requests).toHaveLength(asked);
  await act(async () => type('Başlangıç', '2020-01-01'));
  await screen.findByText('1 / 0');
  expect(service.requests.at(-1)?.path).toContain('from=2020-01-01');

  // An emptied day is the service's to choose again.
  await act(async () => type('Başlangıç', ''));
  // With the field empty, the placeholder shows the day that the service chose: the first of a
  // month.
  expect(screen.getByLabelText('Başlangıç').props.placeholder).toMatch(/^\d{4}-\d\d-01$/);
  // The figures of the long period have to go too, or they would stand under the wrong dates.
  await waitFor(() => expect(screen.queryByText('1 / 0')).toBeNull());
});

test('a marketplace and a large file may take their time', async () => {
  await startSignedIn();
  const channelId = (await channelNamed('Trendyol'))?.id ?? '';
  const order = { channelId, fileName: 'a.csv', contentBase64: btoa('SKU;Order ID;Product Name;Quantity') };
  // Starts after the channel has been looked up, so only the two slow requests run on fake time.
  useFakeTime();
  // pauseResponses runs right away and holds the answers back; what it returns is called after 60
  // seconds to let them go. That lies within the 120 seconds these two requests are allowed.
  setTimeout(pauseResponses(/sync$|import$/), 60_000);
  const answers = Promise.allSettled([ecommerceApi.sync(channelId), ecommerceApi.importOrders(order)]);
  // Both must be fulfilled, as a rejected promise would have no value here. The file has a header
  // alone, hence 0 rows.
  expect(await runTimers(answers)).toMatchObject([{ value: { created: 1 } }, { value: { rows: 0 } }]);
});

test('a product list quotes what holds a sign of its own, and lets no name run as a formula', () => {
  const row = {
    code: 'A',
    name: 'Raf "Ege"; 2’li',
    stock: '12.5',
    salePrice: '1234.50',
    channelPrice: '9',
    taxRate: '10',
  };
  // Two values that begin with a sign a spreadsheet may act on: the code is a plain negative
  // number, the name a real formula.
  const formula = { ...row, code: '-1', name: '=HYPERLINK("http://x")' };
  // The first name is quoted for its semicolon and quotes, which are doubled. The formula gets an
  // apostrophe in front, while -1 passes unchanged. Prices swap the point for a comma, so 1234.50
  // becomes 1234,50.
  expect(feedToCsv([row, formula]).split('\n')).toEqual([
    '\uFEFFStok Kodu;Barkod;Ürün Adı;Stok;Satış Fiyatı (KDV dahil);Kanal Fiyatı (KDV dahil);KDV %',
    'A;;"Raf ""Ege""; 2’li";12.5;1234,50;9;10',
    `-1;;"'=HYPERLINK(""http://x"")";12.5;1234,50;9;10`,
  ]);
});
