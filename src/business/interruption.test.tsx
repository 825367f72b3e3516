/*
 * Ends and restarts the whole app at awkward moments and checks that half-filled forms, pending
 * saves and a photo from the camera come back. A restart is played within one process: the app is
 * unmounted, what a new process wouldn't remember is cleared, and the routes are rendered again
 * from the home page. The tests then look at both the screen and the service's data, since a save
 * must be neither lost nor done twice.
 */
import { act, screen } from '@testing-library/react-native';
import { launchCameraAsync } from 'expo-image-picker';
import { type Href, router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { AppState } from 'react-native';
import { apiClient, clearQueryCache, finance, type PagedResult, setOfflineCacheScope } from '@/data';
import { stallRequests, startSignedIn, uploadAs } from '@/data/testing';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';

jest.mock('expo-image-picker', () => ({
  getCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: jest.fn(),
  getPendingResultAsync: async () => null,
}));
jest.mock('@/devices/files', () => ({
  photosSince: () => ['file:///1.jpeg'],
  deleteTemporaryFile: () => {},
}));

/** Tells the app that another one has come to the front, or has gone. */
const changeAppState = (state: 'background' | 'active') =>
  act(async () => {
    // The spy sends no events of its own, so the listeners are taken from the calls that it has
    // recorded.
    for (const [event, listener] of jest.mocked(AppState.addEventListener).mock.calls)
      if (event === 'change') listener(state);
  });

/** Ends the app in the background, and opens it again. */
async function restart(app: { unmount: () => void }, prepare = async () => {}) {
  // This has to come first, while the forms and the scope are still there to be kept.
  await changeAppState('background');
  // Nothing gets the chance to tidy up.
  setOfflineCacheScope(null);
  app.unmount();
  // A new process would start with an empty cache, but here the modules live on.
  clearQueryCache();
  // Runs between the two lives of the app, when no form is mounted that could react to it.
  await act(prepare);
  const restarted = renderRouter('./src/app', { initialUrl: '/' });
  await act(async () => {});
  return restarted;
}

beforeEach(() => jest.spyOn(AppState, 'addEventListener').mockReturnValue({ remove: () => {} }));

test('an invoice is begun before its customer exists, and outlives an app that ends during a call', async () => {
  await startSignedIn();
  const first = renderRouter('./src/app', { initialUrl: '/(tabs)' });
  await screen.findByText('Ana ekranı düzenle');
  // A sales quote is opened first, so the form lies above another trade page. After the restart,
  // the path and the title must be those of the form.
  const [other] = (await finance.trade.list({ kind: 'SALES_QUOTE' }).fetchPage(1)).items;
  act(() => router.push(`/finance/trade/${other?.id}`));
  await screen.findByTestId('trade-document');
  act(() => router.push('/finance/trade/new?kind=PURCHASE_INVOICE'));
  await press('Serbest satır');
  type('Açıklama', 'Nakliye');
  await press(/^Tedarikçi/);
  type('Cari ara', 'Hızır Nakliyat');
  await press('Yeni cari ekle');
  await press('Cariyi oluştur');
  await screen.findByLabelText(/^Tedarikçi.*Hızır Nakliyat/);
  // The new account takes its type from the purchase invoice; the field's default would have made
  // it a customer.
  expect((await finance.accounts('Hızır').fetch()).items).toMatchObject([{ type: 'SUPPLIER' }]);

  const { getPathname } = await restart(first);
  await screen.findByLabelText(/^Tedarikçi.*Hızır Nakliyat/);
  expect(getPathname()).toBe('/finance/trade/new');
  screen.getByText('Yeni alış faturası');
  screen.getByText(/Nakliye/);
});

// Each row holds the page, a button to press before typing, the field and the save button that is
// expected back. The first row switches an expense form to a receipt, so "Tahsilat kaydet" shows
// that the switch came back and not just the address, which still says EXPENSE.
test.each([
  ['/finance/cash/new?type=EXPENSE', 'Tahsilat', 'Açıklama (isteğe bağlı)', 'Tahsilat kaydet'],
  ['/accounting/entries/new', 'Satır ekle', 'Açıklama', 'Kaydet'],
  ['/finance/cash/bulk', 'Ödeme satırı ekle', 'Açıklama', 'Tümünü kaydet'],
])(
  'what is typed at %s after a press on "%s" comes back in the same form',
  async (page, first, field, save) => {
    await startSignedIn();
    const app = renderRouter('./src/app', { initialUrl: '/(tabs)' });
    await screen.findByText('Ana ekranı düzenle');
    act(() => router.push(page as Href));
    await press(first);
    type(field, 'Hasan Usta');
    await restart(app);
    await screen.findByDisplayValue('Hasan Usta');
    screen.getByRole('button', { name: save });
  },
);

// With "before", the request never arrives and the save must still be done; with "after", it is
// done and only the answer is lost, so sending it again must not double it. The tests expect the
// same end in both cases.
describe.each(['before', 'after'])('the app ends %s the service has done a save', (end) => {
  /** Fills in a form, and ends the app while it is saved. */
  async function endOver(page: string, entries: Record<string, string>, save: string) {
    const app = renderRouter('./src/app', { initialUrl: '/(tabs)' });
    await screen.findByText('Ana ekranı düzenle');
    act(() => router.push(page as Href));
    for (const [field, text] of Object.entries(entries)) {
      await screen.findByLabelText(field);
      type(field, text);
    }
    // Stalls writes only, and only from here on, so that the page could load and the form be
    // filled in.
    const breakOff = stallRequests(/^(POST|PATCH) /, { arrive: end === 'after' });
    await press(save);
    // The request breaks off once the app is unmounted, so no form is left to show the failure.
    return restart(app, async () => breakOff());
  }

  test('a new record is there once, and told of', async () => {
    await startSignedIn();
    const { getPathname } = await endOver('/tasks/new', { Başlık: 'Raf sayımı' }, 'Görev oluştur');
    await screen.findByText(/Görev oluşturuldu\.$/);
    const query = { search: 'Raf sayımı' };
    const { items } = await apiClient.get<PagedResult<{ id: string }>>('tasks', { query });
    // One comparison for two things: a single task has that title, and the app has led to its
    // page.
    expect(items.map(({ id }) => `/tasks/${id}`)).toEqual([getPathname()]);
  });

  test('a changed one has the changes', async () => {
    await startSignedIn();
    const [account] = (await finance.accounts('Ada Mimarlık').fetch()).items;
    await endOver(`/current-accounts/${account?.id}/edit`, { 'Ticari Unvan': 'Ada İnşaat' }, 'Kaydet');
    await screen.findByText(/Ada İnşaat kaydedildi\.$/);
    expect((await finance.accounts('Ada İnşaat').fetch()).items).toHaveLength(1);
  });

  test('the user is told of one in a panel that could undo by now what others have entered', async () => {
    await startSignedIn();
    const rate = { 'Alış (1 birim = ? TL)': '41', Satış: '42' };
    await endOver('/finance/currency-rates', rate, 'Kuru kaydet');
    // The text says only that the rate may have been saved, whichever way the app ended.
    await screen.findByText(/^Elle kur girişi: .*kaydedilmiş olabilir/);
  });
});

test('an edited draft comes back as it was left, and asks before it undoes a colleague’s change', async () => {
  await startSignedIn();
  const [account] = (await finance.accounts('Ada Mimarlık').fetch()).items;
  const line = { quantity: '1', unitPrice: '10' };
  const draft = {
    currentAccountId: account?.id ?? '',
    documentDate: '2026-12-30',
    lines: ['Menteşe', 'Ray', 'Kulp'].map((description) => ({ ...line, description })),
  };
  const { id } = await finance.trade.create({ ...draft, kind: 'SALES_QUOTE' });
  const app = renderRouter('./src/app', { initialUrl: '/(tabs)' });
  await screen.findByText('Ana ekranı düzenle');
  act(() => router.push(`/finance/trade/new?id=${id}`));
  await press(/Menteşe/);
  await press('1. satırı sil');
  type('Not (isteğe bağlı)', 'Cuma teslim');
  // The draft is left before the colleague's update below, so it rests on the older state of the
  // record.
  await changeAppState('background');
  await finance.trade.update(id, { ...draft, notes: 'Salı teslim' });

  await restart(app);
  expect(await screen.findByLabelText('Not (isteğe bağlı)')).toHaveProp('value', 'Cuma teslim');
  // Three lines less the deleted one. The service still has all three, so this count comes from
  // the draft.
  screen.getByText('Satırlar (2)');
  await press(/taslağını kaydet$/);
  await screen.findByText('Kayıt bu arada değişti');
  // Fetched afresh, past anything cached: the colleague's note stands, so the press on save has
  // only raised the question.
  expect(await finance.trade.detail(id).fetch({ fresh: true })).toMatchObject({ notes: 'Salı teslim' });
});

test('a form and its photo outlive an app that Android ends while the camera is open', async () => {
  await startSignedIn();
  uploadAs('fis.jpg', 'JPEG');
  const cost = renderRouter('./src/app', { initialUrl: '/finance/cash/new?type=EXPENSE' });
  await screen.findByLabelText('Açıklama');
  type('Açıklama', 'Kargo');
  jest.mocked(launchCameraAsync).mockReturnValue(new Promise(() => {}));
  await press(/Fotoğraf|Kamera/);
  // No move to the background is announced here, so the form must have been kept by the time the
  // camera opened.
  setOfflineCacheScope(null);
  cost.unmount();

  const { getPathname } = renderRouter('./src/app', { initialUrl: '/' });
  expect(await screen.findByLabelText('Açıklama')).toHaveProp('value', 'Kargo');
  await screen.findByText('Eklendi: fis.jpg');
  expect(getPathname()).toBe('/finance/cash/new');
  type('Tutar (KDV dahil)', '120');
  // Saving goes one step further than showing the photo: the stored expense must carry the
  // recovered file as its attachment.
  await press('Gider kaydet');
  const today = { dateFrom: todayIso(), dateTo: todayIso() };
  const { items } = await finance.incomeExpense.transactions(today, 'EXPENSE').fetchPage(1);
  expect(items.find(({ description }) => description === 'Kargo')).toMatchObject({
    attachment: { originalName: 'fis.jpg' },
  });
});
