/*
 * Drives the whole app from its root route against a test service and checks the home as a user
 * meets it. Most tests sign in, store preferences, render, and then act through buttons and
 * labels; what was sent or saved is read from the service, the preferences or the device store.
 * The order matters: preferences, rights, failures and paused answers that concern the first load
 * must be set before the app is rendered.
 */
import { act, fireEvent, waitFor, within } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { ScrollView } from 'react-native';
import { apiClient, deviceStore, finance, getOutbox, invalidateQueries, sendOrQueue } from '@/data';
import { pauseResponses, restrict, setConnected, startSignedIn } from '@/data/testing';
import {
  createCurrentAccountRequestSchema,
  DEFAULT_COMPANY_MODULES,
  LATEST_RELEASE,
  reportSpecSchema,
} from '@/domain';
import { date, money } from '@/ui';
import { setMobileLayout } from '../mobile-layout';
import { summaryRead } from './dashboard-summary';
import { greetingAt } from './home-header';
import { WHATS_NEW_SEEN_KEY } from './whats-new-sheet';

/**
 * Reads the stored record directly, past whatever the app holds, so a test sees what was really
 * saved.
 */
const preferences = () =>
  apiClient.get<Record<string, unknown>>('settings/preferences', { skipTenantHeaders: true });
/**
 * Writes to the service without telling the running app. A test that does this after rendering
 * must invalidate 'prefs:' itself.
 */
const prefer = (fields: object) =>
  apiClient.patch('settings/preferences', fields, { skipTenantHeaders: true });

/** Opens the app on the home of a user who has seen it before. */
async function openHome(entry: Parameters<typeof startSignedIn>[0] = {}, fields: object = {}) {
  // The answers are stored before rendering, or the first-run cards would stand on the page. Given
  // fields come last and can replace them. The two waits make sure that the page and its sections
  // are there before the test goes on.
  const app = await startSignedIn(entry);
  await prefer({ workspaceProfile: 'skipped', trainingPrompt: 'dismissed', ...fields });
  renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByText('Ana ekranı düzenle');
  await screen.findByText('Kısayollarım');
  return app;
}

/**
 * Waits until a fitting button exists and takes the first by default. The asynchronous act lets
 * the work that the press starts settle before the next step.
 */
const press = async (name: string | RegExp, place = 0) => {
  const controls = await screen.findAllByRole('button', { name });
  await act(async () => fireEvent.press(controls.at(place)));
};

/**
 * The sections in the order of a home that nobody has edited. The list also serves as the filter
 * in sections, so headings such as the greeting do not get into the comparison.
 */
const untouched = ['Kısayollarım', 'Hızlı işlemler', 'Dikkat gerektirenler', 'Özet', 'Son cari hareketler'];

/** The headings of the sections, from top to bottom. */
const sections = () =>
  screen
    .getAllByRole('heading')
    .map(({ props }) => props['aria-label'] ?? props.children)
    .filter((heading) => untouched.includes(heading));

test('the home comes with the first answers, and follows what the user writes', async () => {
  const { service } = await startSignedIn();
  // The pattern ends with users/me, so the request for the permissions is not held back. With this
  // one answer withheld, the app stands still at a point where its first requests can be counted.
  const answer = pauseResponses(/users.me$/);
  // Counted after signing in, so that the requests of the sign-in itself are left out.
  const before = service.requests.length;
  const asked = () => service.requests.slice(before).map(({ path }) => path);
  // Sorted by name, because the requests are sorted before they are compared; their real order is
  // not tested.
  const first = [
    'customization/appearance',
    'dashboard/summary',
    'settings/preferences',
    'tenant/options',
    'users/me',
    'users/me/permissions',
  ];
  renderRouter('./src/app', { initialUrl: '/' });
  // An exact comparison: a seventh request, or the same path twice, at this stage would fail the
  // test.
  await waitFor(() => expect(asked().sort()).toEqual(first));
  answer();
  await screen.findByLabelText(/^Net Nakit ₺[\d.]+,\d\d\. Kasa ve bankayı açar$/);
  await screen.findByText('Hızlı işlemler');
  // Later requests may follow once the user is known, but none of the first six may be repeated.
  expect(asked().filter((path) => first.includes(path))).toHaveLength(first.length);

  const customers = Number(/\d+/.exec(screen.getByLabelText(/^Toplam Müşteri/).props.accessibilityLabel));
  // The write happens while another page lies over the home. The test names only
  // 'finance:accounts:' as changed; that the count on the home still rises by one shows that
  // useDashboardSummary passes the change on to 'dashboard:'.
  act(() => router.push('/notifications'));
  await act(async () => {
    await apiClient.post('current-accounts', { name: 'Yeni Müşteri' });
    invalidateQueries('finance:accounts:');
  });
  act(() => router.back());
  await screen.findByLabelText(`Toplam Müşteri: ${customers + 1}`);
});

test('slow preferences hold up no figures, and a new user is asked once they are there', async () => {
  await startSignedIn();
  // Holds back only the preferences. The sections must appear without them, and the question must
  // not, since nobody can yet tell whether it was answered.
  const answer = pauseResponses(/settings.preferences$/);
  renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByText('Hızlı işlemler');
  expect(screen.queryByText('Şimdilik geç')).toBeNull();
  answer();
  await screen.findByText('Şimdilik geç');
});

test('the home reads its figures once for all the writes that have waited', async () => {
  const { service } = await openHome();
  // Offline, the three writes go into the outbox instead of to the service. Each names several
  // changed areas, so sending them later gives many reasons to read the summary again.
  await act(async () => {
    setConnected(false);
    for (const name of ['Ada', 'Bal', 'Can'])
      await sendOrQueue({
        label: name,
        path: 'current-accounts',
        body: { name },
        changes: ['finance:', 'inv:', 'ref:'],
        schema: createCurrentAccountRequestSchema,
      });
  });
  const before = service.requests.length;
  await act(async () => setConnected(true));
  await waitFor(() => expect(getOutbox()).toEqual([]));
  // Gives a late second read the chance to start before the requests are counted; without it the
  // test could pass too early.
  await act(async () => {});
  const asked = service.requests.slice(before).map(({ method, path }) => `${method} ${path}`);
  expect(asked.filter((request) => request === 'GET dashboard/summary')).toHaveLength(1);
});

test('a failed load shows itself, in place of the figures only if the user has asked for them', async () => {
  const { service } = await openHome();
  // Two failures for two reads: the first for the invalidation below, the second for the pull to
  // refresh. The retry after that gets through.
  service.fail({ outcome: 400, times: 2, on: /dashboard/ });
  await act(async () => invalidateQueries('finance:'));
  // A pattern, because here the message may be part of a longer text. The old figures must still
  // stand beside it, as nobody asked for this read.
  screen.getByText(/Hizmet şu anda yanıt veremiyor\./);
  screen.getByText('Net Nakit');

  const [page] = screen.UNSAFE_getAllByType(ScrollView);
  // Calls the handler of the refresh control directly, as a user would by pulling the page down.
  // After this the error takes the place of the figures.
  await act(async () => page?.props.refreshControl.props.onRefresh());
  screen.getByText('Hizmet şu anda yanıt veremiyor.');
  expect(screen.queryByText('Net Nakit')).toBeNull();
  await press('Tekrar dene');
  await screen.findByText('Net Nakit');
  // The expected amounts come from the service and not from the test, so other sample data does
  // not break it.
  const { financeSummary } = await summaryRead.fetch();
  screen.getByText(`Kasa ${money(financeSummary?.cashTotal)}`);
  screen.getByText(`Banka ${money(financeSummary?.bankTotal)}`);
});

test('an edited home is kept for one company and not the other', async () => {
  await openHome();
  // One section is hidden for good and another is hidden and shown again, so that both directions
  // of the toggle are covered.
  await press('Ana ekranı düzenle');
  await press('Dikkat gerektirenler: açık');
  await press('Özet göstergeler: açık');
  await press('Özet göstergeler: gizli');
  // Each press builds upon the one before, though no save has ended yet.
  const recentUp = screen.getByLabelText('Son cari hareketler: yukarı taşı');
  fireEvent.press(recentUp);
  fireEvent.press(recentUp);
  // Two reports are added and the second is removed again. Each round has to choose its report
  // anew, because adding empties the picker.
  for (const report of ['Borçlu cariler', 'Aylık satış']) {
    await press(/^Rapor ekle/);
    await press(report);
    await press('Liste');
    await press('Ana ekrana ekle');
  }
  await press('📊 Aylık satış: kaldır');
  await press('Tamam');
  await screen.findAllByText(/^CARI/);
  expect(screen.queryByText('Aylık satış')).toBeNull();
  // The hidden section is missing, the one switched twice is back, and the recent movements have
  // passed the summary.
  const edited = ['Kısayollarım', 'Hızlı işlemler', 'Son cari hareketler', 'Özet'];
  expect(sections()).toEqual(edited);

  // Opens the list of companies through the pill in the header, picks one and waits for the home
  // to appear again.
  const enter = async (from: RegExp, company: RegExp) => {
    await press(from);
    await press(company);
    await screen.findByText('Kısayollarım');
  };
  await enter(/^Şirket: Çınar Mobilya/, /Çınar Tasarım/);
  // The layout is stored in a field that carries the company's id, so the second company still has
  // the default order. Returning to the first must bring the edited one back.
  expect(sections()).toEqual(untouched);
  await enter(/^Şirket: Çınar Tasarım/, /Çınar Mobilya/);
  await waitFor(() => expect(sections()).toEqual(edited));
  await screen.findAllByText(/^CARI/);
});

test('of a report by days the home shows the last ones, in a list the latest first', async () => {
  const { companies } = await openHome();
  const spec = reportSpecSchema.parse({
    source: 'cash_transactions',
    dimensions: [{ field: 'transactionDate', bucket: 'day' }],
    measures: [{ field: 'amountIn', agg: 'sum' }],
  });
  // Runs the same spec directly to learn which days the widgets have to choose from.
  const { columns, rows } = await finance.reportBuilder.run(spec);
  const days = rows.map((row) => date(String(row[columns[0]?.key ?? ''])));
  // Makes sure that there is something to cut. With eight days or fewer the test could pass
  // without showing that the limit of 8 groups is set aside for periods.
  expect(days.length).toBeGreaterThan(8);

  // A limit of 5 sets the chart apart from the list, which has its own limit of 6. Of ten days the
  // list would show the tenth down to the fifth, the chart the sixth up to the tenth.
  const view = { type: 'table' as const, chart: { limit: 5 } };
  const report = { name: 'Günlük giriş', isShared: false, spec, view };
  const { id: reportId } = await finance.reportBuilder.create(report);
  // The same report stands there twice with different ids, once as a list and once as a chart. The
  // stored layout has no order and no hidden keys, so it also relies on sanitizeHomeLayout to fill
  // them in.
  const reports = [
    { id: 'list', reportId, title: 'Son günler', view: 'table' },
    { id: 'chart', reportId, title: 'Gidişat', view: 'bar' },
  ];
  await act(async () => {
    await prefer({ [`mobileHomeLayout:${companies[0]?.companyId}`]: { reports } });
    invalidateQueries('prefs:');
  });
  const list = within(await screen.findByRole('button', { name: 'Son günler raporunu aç' }));
  const shown = await list.findAllByText(/^\d\d\.\d\d\.\d{4}$/);
  expect(shown.map(({ props }) => props.children)).toEqual(days.slice(-6).reverse());
  const chart = screen.getByRole('img', { name: /^Gidişat/ }).props['aria-label'];
  // 'Diğer' is part of the pattern so that a group for the remaining days would show up as an
  // extra match and fail the comparison.
  expect(chart.match(/\d\d\.\d\d\.\d{4}|Diğer/g)).toEqual(days.slice(-5));
});

test('nothing is changed upon preferences or rights that have not arrived', async () => {
  // The key ending in '-' is the one useHomeLayout falls back on when no company is selected. It
  // is stored so that the last check would notice if it were overwritten.
  const stored = { homeShortcuts: ['payment'], 'mobileHomeLayout:-': { order: ['recent'] } };
  const { service } = await startSignedIn();
  await prefer(stored);
  // Collects the functions that end the failures. The high number of times keeps both requests
  // failing, retries included, until the test ends them.
  const restore = [/settings.preferences/, /permissions/].map((on) =>
    service.fail({ outcome: 400, times: 99, on }),
  );
  renderRouter('./src/app', { initialUrl: '/' });

  await press('Ana ekranı düzenle');
  await screen.findByText('Hizmet şu anda yanıt veremiyor.');
  // The sheet shows the error in place of its rows, so there is nothing to press that would save a
  // layout built on nothing.
  expect(screen.queryByText('Bakiye kartı')).toBeNull();
  await press('Tamam');
  await press('+ Kısayol ekle');
  await screen.findByText('Kısayollarınız yüklenemedi');
  expect(screen.queryByText('Kaydet')).toBeNull();

  for (const end of restore) end();
  await press('Tekrar dene');
  // The stored shortcut must be switched on before another is added; this shows that the form was
  // filled from the preferences and not from an empty list.
  expect(await screen.findByRole('switch', { name: 'Ödeme yap' })).toBeChecked();
  fireEvent.press(await screen.findByRole('switch', { name: 'Yeni görev' }));
  await press('Kaydet');
  await waitFor(() => expect(screen.queryByText('Kaydet')).toBeNull());
  // Compares the whole record: the new shortcut is added to the old one and the layout is as it
  // was.
  expect(await preferences()).toEqual({ ...stored, homeShortcuts: ['payment', 'new-task'] });
});

test('first-run cards go with their answer, and the panel is asked about only where there is one', async () => {
  // Set before rendering, since the question about the panel is not asked in the 'app' layout.
  setMobileLayout('panel');
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/' });
  await screen.findByText('Panelinizi seçin');
  fireEvent.press(screen.getByTestId('panel-style-modules'));
  await waitFor(() => expect(screen.queryByText('Panelinizi seçin')).toBeNull());
  await press('Şimdilik geç');
  await waitFor(() => expect(screen.queryByText('Şimdilik geç')).toBeNull());
  await press('Bir daha gösterme');
  await waitFor(() => expect(screen.queryByText('Bir daha gösterme')).toBeNull());
  // An exact match, so the three answers must each be saved without wiping out the others and
  // without anything else being written.
  expect(await preferences()).toEqual({
    panelStyle: 'modules',
    workspaceProfile: 'skipped',
    trainingPrompt: 'dismissed',
  });
  // The layout is kept outside the rendered app, so it is set back for the tests that follow.
  act(() => setMobileLayout('app'));
});

test('the news of a version show after an update, once', async () => {
  const title = `Yeni sürüm: ${LATEST_RELEASE?.title}`;
  // Without a stored date the user counts as new: the latest release is noted as seen and its news
  // are not shown.
  await deviceStore.remove([WHATS_NEW_SEEN_KEY]);
  await openHome();
  await waitFor(async () => expect(await deviceStore.get(WHATS_NEW_SEEN_KEY)).toBe(LATEST_RELEASE?.date));
  expect(screen.queryByText(title)).toBeNull();
  // The app is taken down so that the second openHome starts it afresh and reads the changed date.
  screen.unmount();

  // A date before the latest release stands for a user who has updated since. Closing the sheet
  // must store the new date, or the news would return at the next start.
  await deviceStore.set({ [WHATS_NEW_SEEN_KEY]: '2026-01-01' });
  await openHome();
  await screen.findByText(title);
  await press('Tamam');
  expect(await deviceStore.get(WHATS_NEW_SEEN_KEY)).toBe(LATEST_RELEASE?.date);
});

test('a figure opens what it counts, and none shows of an area that is switched off', async () => {
  await openHome();
  const tile = await screen.findByLabelText(/^Bekleyen Sipariş/);
  // The number is read from the tile's label and then compared with the rows on the page it opens,
  // so the test holds whatever the sample data contains.
  const orders = Number(/\d+/.exec(tile.props.accessibilityLabel));
  await press(/^Bekleyen Sipariş/);
  expect(await screen.findAllByText('Onaylandı')).toHaveLength(orders);
  act(() => router.back());

  await act(async () => {
    // Sales are not among the areas switched off, so the overdue figure must stay while the stock
    // figures go.
    const areas = ['inventory', 'vehicles', 'retail', 'ecommerce', 'production'];
    const off = Object.fromEntries(areas.map((area) => [area, false]));
    await apiClient.put('customization/modules', { ...DEFAULT_COMPANY_MODULES, ...off });
    invalidateQueries('settings:appearance:');
  });
  await waitFor(() => expect(screen.queryByText('Düşük Stok')).toBeNull());
  screen.getByText('Vadesi Geçen');
});

test('who may not see the money sees what the company is owed', async () => {
  await startSignedIn();
  // The rights are cut down before rendering. The finance right is not among them, so the balance
  // of the current accounts has to be shown instead of the cash.
  restrict(['dashboard.view', 'currentAccount.view', 'currentAccount.viewBalance']);
  renderRouter('./src/app', { initialUrl: '/' });
  const { currentAccountSummary } = await summaryRead.fetch();
  const { netBalance = null, totalDebit = null } = currentAccountSummary ?? {};
  await screen.findByLabelText(`Cari Net Bakiye ${money(netBalance)}`);
  screen.getByText(`Borç ${money(totalDebit)}`);
  // The sample data has more than 99 unread notifications, so the badge must show its shortened
  // form.
  screen.getByText('99+');
});

test('who may do little sees what that is', async () => {
  await openHome({ email: 'depo@ornek.test' });
  screen.getByLabelText('Fiyat Sor');
  screen.getByText('Düşük Stok');
  // The text for an empty list of movements is included on purpose: a section that the user may
  // not see must be absent, not shown as empty.
  for (const hidden of [
    'Henüz hareket yok',
    'Tahsilat',
    'Satış faturası',
    'Net Nakit',
    'Cari Net Bakiye',
    'Vadesi Geçen',
  ]) {
    expect(screen.queryByText(hidden)).toBeNull();
  }
});

// Apart from the first, the times lie exactly on the limits. Türkiye is three hours ahead of UTC,
// so 09:00 becomes 12, 15:00 becomes 18, and 21:00 becomes hour 0, which falls under the limit of
// 6.
test.each([
  ['02:59', 'İyi geceler'],
  ['03:00', 'Günaydın'],
  ['09:00', 'İyi günler'],
  ['15:00', 'İyi akşamlar'],
  ['21:00', 'İyi geceler'],
])('greets at %s UTC with %s, by the clock of Türkiye', (time, greeting) => {
  expect(greetingAt(new Date(`2026-05-04T${time}:00Z`))).toBe(greeting);
});

test('the greeting follows the clock while the page stays open', async () => {
  await openHome();
  for (const [time, greeting] of [
    ['2026-05-04T06:00Z', 'Günaydın, Elif'],
    ['2026-05-04T16:00Z', 'İyi akşamlar, Elif'],
  ] as const) {
    // Moving the clock alone fires no timer. The minute that is then let pass triggers the
    // header's interval, which reads the new time.
    jest.setSystemTime(new Date(time));
    await act(() => jest.advanceTimersByTimeAsync(60_000));
    screen.getByText(greeting);
  }
  // Both times fall on the same day in Türkiye, so the day is checked once at the end.
  screen.getByText('4 Mayıs Pazartesi');
});
