/*
 * Plays through the report screens as a user would, against a simulated service that records
 * requests and can fail or hold back its answers. Most tests sign in first, open a page through
 * the router, press and type by visible label, and then read what was stored with a fresh fetch
 * instead of relying on the screen. The chart, the table and the hook that runs reports are also
 * rendered alone, where row counts, scrolling or timing have to be exact.
 */
import { act, fireEvent, render, renderHook, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import type { PropsWithChildren } from 'react';
import { AuthProvider, finance, TenantProvider } from '@/data';
import { pauseResponses, startSignedIn, useFakeTime } from '@/data/testing';
import { ScrollView, StyleSheet } from '@/design-system';
import type { ReportColumn, ReportSpec } from '@/domain';
import { press, type } from '@/ui/testing';
import { emptySpec } from './editor-values';
import { ReportChart } from './report-chart';
import { ReportTable } from './report-table';
import { savedReports } from './reports-api';
import { useReportRun } from './use-report-run';

const open = (page: string) => renderRouter('./src/app', { initialUrl: `/reports/${page}` });

/**
 * Fetches afresh, since a cached list could hide what the last write did. It gives undefined if no
 * report has the name.
 */
const savedNamed = async (name: string) =>
  (await savedReports.list().fetch({ fresh: true })).find((report) => report.name === name);

test('a report follows its filters, keeps them under a name, and opens with them again', async () => {
  const { service } = await startSignedIn();
  // Looks at the latest request for this report and turns its query string into an object, so the
  // filters can be compared without regard to their order.
  const lastQuery = () => {
    const asked = service.requests.filter(({ path }) => path.startsWith('business-reports/customer-sales'));
    return Object.fromEntries(new URLSearchParams(asked.at(-1)?.path.split('?')[1]));
  };
  open('customer-sales');
  await press('Son 30 gün');
  await press(/^Filtreler/);
  await press('Kırılım: Cari');
  await press('Şehir');
  await press('Plasiyer: Tümü');
  await press('Elif Çınar');
  await screen.findByText('Konya');
  // The days depend on when the test runs, so they are set apart here and only compared with
  // themselves later on.
  const { dateFrom, dateTo, ...query } = lastQuery();
  expect(query).toEqual({ groupBy: 'CITY', salesRepId: expect.any(String) });

  await press('Kaydet / e-postayla gönder');
  type('Kayıt adı', 'Şehirler');
  // Switching the mail on makes a recipient compulsory, so the first attempt to save has to be
  // refused.
  await press('E-postayla düzenli gönder', 'switch');
  await press('Kaydet');
  await screen.findByText('En az bir alıcı girin.');
  // Semicolon, comma and line break all separate recipients. One entry that is no address is
  // enough to refuse the whole list.
  type('Alıcılar', 'Bir@ornek.test; iki@ornek.test,\nüç');
  await press('Kaydet');
  await screen.findByText('Geçerli bir e-posta girin.');
  // The separators left over at the end don't count as an empty recipient, and the capital letter
  // is stored as a small one.
  type('Alıcılar', 'Bir@ornek.test; iki@ornek.test,\n');
  await press('Kaydet');
  await screen.findByText(/"Şehirler" kaydedildi; e-posta gönderimi açık\./);
  await screen.findByRole('button', { name: 'Kaydı güncelle' });
  const saved = await savedNamed('Şehirler');
  // Nothing but the recipients was filled in, so the weekly rhythm, the weekday, the hour and the
  // range are what the form starts with.
  expect(saved).toMatchObject({
    query: { ...query, dateFrom, dateTo },
    schedule: {
      frequency: 'WEEKLY',
      weekday: 1,
      hour: 8,
      rangeMode: 'PREVIOUS',
      recipients: ['bir@ornek.test', 'iki@ornek.test'],
    },
  });

  // Opening by id alone shows that the filters come from the stored report and not from what the
  // screen still remembered.
  screen.unmount();
  open(`customer-sales?saved=${saved?.id}`);
  await screen.findByText('Konya');
  expect(lastQuery()).toEqual({ ...query, dateFrom, dateTo });
});

test('a chart leaves out what stands in another currency, and says so', async () => {
  await startSignedIn();
  open('bank-balances');
  await screen.findByText('Avro Hesabı');
  // In the list the mixed column shows its note in place of a sum; the chart below has to drop the
  // odd row instead.
  expect(screen.getAllByText('Karışık PB').length).toBeGreaterThan(0);
  await press('Yatay çubuk');
  await screen.findByText('Başka para birimindeki 1 satır katılmadı.');
  expect(screen.queryByText('Avro Hesabı')).toBeNull();
  screen.getByText('Ticari Hesap');
});

test('a chart adds up the amounts of an account, and not its balance after each of them', async () => {
  await startSignedIn();
  open('current-account-movements');
  await press('Geçen yıl');
  await press('Sütun');
  // The credit column is drawn while the running balance isn't: adding up balances would count the
  // same money repeatedly.
  await screen.findByText('Alacak');
  expect(screen.queryByText('Bakiye')).toBeNull();
});

test('what a chart has no room for is told beside it, once its bar would flatten the others', async () => {
  await startSignedIn();
  const columns: ReportColumn[] = [
    { key: 'name', label: 'Ürün', type: 'text' },
    { key: 'sales', label: 'Satış', type: 'money', total: true },
  ];
  // Every row is worth 10, so the sum of what is left over shows directly how many rows it covers.
  const chartOf = (count: number) => {
    const rows = Array.from({ length: count }, (_, place) => ({ name: `Ürün ${place}`, sales: '10' }));
    const result = { columns, rows, currency: 'TRY', notes: [] };
    return <ReportChart result={result} title="Satış" view="bar" settings={null} onChange={() => {}} />;
  };
  const wrapper = ({ children }: PropsWithChildren) => (
    <AuthProvider>
      <TenantProvider>{children}</TenantProvider>
    </AuthProvider>
  );
  // Eleven bars are drawn either way. Of 15 rows 4 remain, worth 40 together, and still fit as one
  // bar; of 16 there remain 5, worth 50, which is five times any other bar, so they are told in
  // words.
  const { rerender } = render(chartOf(15), { wrapper });
  await screen.findByText('Kalan 4 kalem “Diğer” altında toplandı.');
  rerender(chartOf(16));
  await screen.findByText('Çizilmeyen 5 kalem: ₺50,00');
  expect(screen.queryByText(/“Diğer”/)).toBeNull();
});

test('pausing the mails leaves alone what was changed elsewhere meanwhile', async () => {
  await startSignedIn();
  open('saved');
  await screen.findByText('Haftalık bayi satışları');
  expect(screen.queryByRole('button', { name: /^Alış faturaları.* sil$/i })).toBeNull();
  const saved = await savedNamed('Haftalık bayi satışları');
  // Stops with a clear message if the sample data no longer has this schedule, and tells the type
  // checker that it is there below.
  if (!saved?.schedule) throw new Error('The first reports have changed.');
  const recipients = ['yeni@ornek.test'];
  // Written past the screen, this plays the part of a change made elsewhere while the list is
  // open.
  await savedReports.update(saved.id, { ...saved, schedule: { ...saved.schedule, recipients } });

  await press('Haftalık bayi satışları durdur');
  await screen.findByLabelText('Durum: Durduruldu');
  const paused = await savedNamed('Haftalık bayi satışları');
  // Pausing may turn off only the switch: the new recipients and the outcome of the last mail both
  // have to be there still.
  expect(paused?.schedule).toMatchObject({ isActive: false, recipients, lastStatus: 'SENT' });

  // Renaming through the form must likewise hand back the query and the schedule untouched.
  const monthly = await savedNamed('Ay sonu envanteri');
  await press('Ay sonu envanteri düzenle');
  type('Kayıt adı', 'Envanter');
  await press('Kaydet');
  await screen.findByText('Envanter');
  expect(await savedNamed('Envanter')).toMatchObject({ query: monthly?.query, schedule: monthly?.schedule });
});

test('a report is built from nothing, saved and found again', async () => {
  const { service } = await startSignedIn();
  // The list of sources fails to load at first, so the page has to offer another try before
  // anything can be built.
  service.fail({ outcome: 400, on: /^GET report-builder.sources/ });
  const { getPathname } = open('builder/new');
  expect(screen.queryByText('Yetki yok')).toBeNull();
  await press('Tekrar dene');
  await press(/^Veri kaynağı/);
  await press('Kasa ve banka hareketleri');
  // A source alone makes no report yet, and the preview says so instead of running it.
  screen.getByText(/En az bir sütun, gruplama ya da toplam seçin\.$/);
  await press('Son 30 gün');
  await press(/^Gruplama ekle/);
  await press('Hareket türü');
  await press(/^Toplam ekle/);
  type('Toplam ekle içinde ara', 'giriş');
  await press('Giriş');
  await press(/^Sıralama: /);
  await press('Giriş · toplam (azalan)');
  // Going from sum to average replaces the result column, so the order chosen just before has
  // nothing left to refer to.
  await press('Ortalama');
  // The column that it was sorted by is gone.
  screen.getByRole('button', { name: 'Sıralama: Varsayılan' });

  await press('Özel aralık');
  // The custom range takes over the days of the last 30, and this first day has to turn up in the
  // stored spec.
  const from = screen.getByLabelText('Başlangıç').props.value;
  await screen.findByText('Tahsilat');
  await press('Kaydet');
  expect(await screen.findAllByText(/Rapora bir ad verin\.$/)).toHaveLength(2);
  type('Rapor adı', 'Giriş ortalaması');
  // The report is saved but its answer gets lost. Saving again must find that same report, which
  // is why exactly one is expected under the name below.
  service.fail({ outcome: 'drop-response', on: /^POST report-builder.reports/ });
  await press('Kaydet');
  await screen.findByText(/Yanıt alınamadı/);
  await press('Kaydet');
  await screen.findByRole('button', { name: 'Raporu düzenle' });

  const stored = await finance.reportBuilder.list().fetch({ fresh: true });
  const mine = stored.filter(({ name }) => name === 'Giriş ortalaması');
  expect(mine).toEqual([
    expect.objectContaining({
      spec: expect.objectContaining({
        dateFrom: from,
        measures: [{ field: 'amountIn', agg: 'avg' }],
      }),
      view: { type: 'cards', range: 'custom' },
    }),
  ]);
  // The dropped order must not have been stored either.
  expect(mine[0]?.spec.sort).toBeUndefined();
  // The address has moved on from the page for a new report to the one for the stored report.
  expect(getPathname()).toBe(`/reports/builder/${mine[0]?.id}`);
});

// Signs in as another user, for whom the shared report can be opened but not overwritten.
test('somebody else’s report is kept as a copy, and stays as it is', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const named = async (wanted: string) =>
    (await finance.reportBuilder.list().fetch({ fresh: true })).filter(({ name }) => name === wanted);
  const [shared] = await named('Aylık satış');
  open(`builder/${shared?.id}`);
  await press('Raporu düzenle');
  type('Rapor adı', 'Benim satışlarım');
  await press('Kopyasını kaydet');
  await screen.findByText(/"Benim satışlarım" kaydedildi\./);
  // Compares the complete record from before, so any change to the original would show. The copy
  // belongs to the new user and has the same spec.
  expect(await named('Aylık satış')).toEqual([shared]);
  expect(await named('Benim satışlarım')).toMatchObject([{ isOwner: true, spec: shared?.spec }]);
});

test('a filter that is no number is stored by no way of saving', async () => {
  await startSignedIn();
  const reports = async () => (await finance.reportBuilder.list().fetch({ fresh: true })).length;
  const own = (await finance.reportBuilder.list().fetch()).find(({ name }) => name === 'Aylık satış');
  // Tells the two ways of saving apart: overwriting leaves this count alone, and saving as a new
  // report raises it by one.
  const before = await reports();
  open(`builder/${own?.id}`);
  await press('Raporu düzenle');
  await press(/^Filtre ekle/);
  type('Filtre ekle içinde ara', 'miktar');
  await press('Miktar');
  type('Değer', '12x');
  // Both buttons have to run the same check, and neither may leave anything behind in the store.
  for (const save of ['Farklı kaydet', 'Kaydet']) {
    await press(save);
    await screen.findAllByText(/Filtreye geçerli bir sayı girin\.$/);
  }
  expect(await reports()).toBe(before);

  // Asks the service again until the filter is there, as the write finishes some time after the
  // press.
  const save = async (filter: object) => {
    await press('Kaydet');
    await waitFor(async () => {
      const { spec } = await finance.reportBuilder.report(own?.id ?? '').fetch({ fresh: true });
      expect(spec.filters).toContainEqual(filter);
    });
  };
  // The decimal comma that was typed is stored as a point, and the number stays text.
  type('Değer', '-12,5');
  await save(expect.objectContaining({ field: 'quantity', value: '-12.5' }));
  await press(/^Koşul: /);
  await press('boş');
  // Asking for empty fields needs no value, so the −12.5 from before must be gone from the filter
  // and not just ignored.
  await save({ field: 'quantity', op: 'empty' });
  expect(await reports()).toBe(before);
  await press('Farklı kaydet');
  await waitFor(async () => expect(await reports()).toBe(before + 1));
});

// Changing the view isn't an edit of the report: going back has to reach the list at once, without
// a question in between.
test('nobody is asked about changes who has only looked at a report in another view', async () => {
  await startSignedIn();
  const { getPathname } = open('builder');
  await press(/^Borçlu cariler, Cari hesaplar · paylaşıldı/);
  await press('Liste');
  act(() => router.back());
  expect(getPathname()).toBe('/reports/builder');
});

test('a table of many rows draws those in sight, wherever it is scrolled to', () => {
  const name: ReportColumn = { key: 'name', label: 'Ürün', type: 'text' };
  const rows = Array.from({ length: 400 }, (_, place) => ({ name: `Ürün ${place}` }));
  render(<ReportTable result={{ columns: [name], rows, currency: 'TRY', notes: [] }} />);
  // The first scroll view moves the table sideways, and the second is the one that holds the rows.
  const [, table] = screen.UNSAFE_getAllByType(ScrollView);
  const { height } = StyleSheet.flatten(table?.props.style);
  // The height of a row at a font scale of 1.
  const rowHeight = 40;
  // Top, middle and very end. At 5000 the first row in sight is 125, as 5000 / 40 = 125; the last
  // offset ends at row 399.
  for (const y of [0, 5000, 400 * rowHeight - height]) {
    fireEvent.scroll(table ?? screen.root, { nativeEvent: { contentOffset: { y } } });
    // Checks the rows at the upper and lower edge of what is in sight, where a gap in drawing
    // would show first.
    for (const seen of [y, y + height - 1]) screen.getByText(`Ürün ${Math.floor(seen / rowHeight)}`);
    expect(screen.getAllByText(/^Ürün \d/).length).toBeLessThan(100);
  }
});

// Uses fake time, because the hook waits a little before it runs a spec and the order of events
// matters here.
test('only the answer to the report as it stands is shown', async () => {
  useFakeTime();
  const { service } = await startSignedIn();
  // The row limit makes the answers distinguishable: the number of rows tells which spec was run.
  const products: ReportSpec = { ...emptySpec('products'), columns: ['productName'], limit: 1 };
  const accounts: ReportSpec = { ...emptySpec('current_accounts'), columns: ['accountName'], limit: 1 };
  const runs = () => service.requests.filter(({ path }) => path === 'report-builder/run').length;
  const pause = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

  type Shown = { spec: ReportSpec; isSound: boolean };
  const { result, rerender } = await renderHook(
    ({ spec, isSound }: Shown) => useReportRun(spec.source, isSound ? spec : null),
    { initialProps: { spec: products, isSound: true } },
  );
  // The second spec follows before the first has gone out, so only one run is made, and its two
  // rows belong to the later spec.
  await rerender({ spec: { ...products, limit: 2 }, isSound: true });
  await pause(800);
  expect([runs(), result.current.result?.rows.length]).toEqual([1, 2]);

  // From here on the answer is held back, which keeps the next run under way for as long as the
  // test needs.
  const release = pauseResponses(/report-builder.run/);
  await rerender({ spec: products, isSound: true });
  await pause(600);
  expect(result.current.running).toBe(true);
  // What is under way no longer counts once the report can't be run, or is about something else.
  await rerender({ spec: products, isSound: false });
  expect(result.current.running).toBe(false);
  // With another source the earlier result has to go, and the late answer for products must not
  // bring it back once it is released.
  await rerender({ spec: accounts, isSound: false });
  release();
  await pause(50);
  expect(result.current.result).toBeUndefined();
});
