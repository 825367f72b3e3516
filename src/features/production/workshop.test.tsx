/*
 * Covers general and sheet production, the capacity screens and the load of a day. Most tests
 * operate the whole app, then compare stock or stored records read directly from the service.
 * Failing and paused answers create the moments that are hard to reach by hand: a lost response,
 * units that haven't arrived, a queue still reloading. In the sheet tests, each figure follows
 * from the sizes typed before it, so changing one input shifts the expectations after it.
 */
import { render, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { pauseResponses, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { capacityApi } from './capacity-api';
import { DayLoad } from './day-load';
import { productionVouchers } from './vouchers/vouchers-api';

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/production/${path}` });

/**
 * Takes the first match of the search, so the name has to be specific enough; without a match the
 * result is NaN.
 */
async function stockOf(name: string) {
  const { items } = await inventory.products.list({ search: name }).fetchPage(1);
  return Number(items[0]?.stockOnHand);
}

/**
 * The name is both typed into the search and matched against the results, so a part of the
 * product's name will do.
 */
async function pick(button: string, name: string) {
  await press(button);
  type('Ürün ara', name);
  await press(new RegExp(name));
}

async function choose(field: RegExp, option: string | RegExp) {
  await press(field);
  await press(option);
}

test('goods are made of others once, share their cost by hand, and are taken back', async () => {
  const { service } = await startSignedIn();
  // Measured before anything is made, fabric first and armchair second; the checks below compare
  // with these positions.
  const before = [await stockOf('Döşemelik Kumaş'), await stockOf('Berjer Göreme')];
  open('general');
  await press('Yeni üretim fişi');
  await pick('Girdi ekle', 'Döşemelik Kumaş');
  type('Girdi miktarı', '4,5');
  await pick('Çıktı ekle', 'Berjer Göreme');
  await choose(/^Maliyet dağıtımı/, 'Elle yüzde');
  // With a single output, its share has to be the full 100 %, so 60 is refused.
  type('Maliyet payı %', '60');
  await press('Üretimi kaydet');
  await screen.findByText(/Elle dağıtımda çıktı payları toplamı %100 olmalıdır\./);
  type('Maliyet payı %', '100');

  // The answer is lost and the user saves again. The fabric may fall by 4.5 only once, which the
  // stock check below confirms.
  service.fail({ outcome: 'drop-response', on: /^POST production/ });
  await press('Üretimi kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Üretimi kaydet');
  await press('Fişi iptal et');
  expect(await stockOf('Döşemelik Kumaş')).toBe((before[0] ?? 0) - 4.5);
  // Spaces around the reason don't count: two letters remain, which is too short to allow the
  // cancellation.
  type('İptal nedeni', ' ab ');
  expect(screen.getByRole('button', { name: 'İptal et' })).toBeDisabled();
  type('İptal nedeni', 'Yanlış kumaş');
  await press('İptal et');
  await screen.findByText('İptal nedeni: Yanlış kumaş');
  expect(screen.queryByRole('button', { name: 'Fişi iptal et' })).toBeNull();
  expect([await stockOf('Döşemelik Kumaş'), await stockOf('Berjer Göreme')]).toEqual(before);
  await press('Geri');
  await screen.findByText('1 × Berjer Göreme');
});

test('sheets are cut to the last piece, and leave the stock in their own unit', async () => {
  await startSignedIn();
  const before = await stockOf('DKP Sac 2 mm');
  // Holds back the units, so that the form is first used while nobody knows in which unit the
  // sheet leaves the stock.
  const release = pauseResponses(/\/units/);
  open('sheet-new');
  await pick('Levha seç', 'DKP Sac');
  await pick('Parça ekle', 'Masa Ayağı Flanşı');
  await screen.findByText(/Bazı parçalar levhaya sığmıyor\./);
  type('En', '500');
  type('Boy', '400');
  // A part of 500 × 400 × 2 mm weighs 3.14 kg, so eleven weigh 34.54 kg, more than the 31.4 kg of
  // one sheet.
  type('Adet', '11');
  await screen.findByText(/Parçaların ağırlığı levhadan fazla/);
  // Two sheets weigh 62.8 kg; less the 34.54 kg of parts, that leaves 28.26 kg, or 45 %.
  await press('Önerilen levha: 2 — uygula');
  expect(screen.getByLabelText('Fire: 28,26 kg · %45')).toBeVisible();
  await press('Sac üretimi kaydet');
  await screen.findByText('Stoktan düşüm birimini seçin.');
  release();
  await screen.findByLabelText('Toplam sarf: 62,8 kg (stoktan 62,8)');

  // Rounded, these two weigh a little more than the sheet that they use up.
  type('Kalınlık mm', '0,5');
  // At 0.5 mm the sheet weighs 7.85 kg. The parts weigh 2.94375 and 4.90625 kg, exactly as much
  // together, but 7.8501 kg once each is rounded to four decimals.
  type('Levha adedi', '1');
  type('En', '1000');
  type('Boy', '750');
  type('Adet', '1');
  await pick('Parça ekle', 'Raf Konsolu');
  type('En', '1000');
  type('Boy', '1250');
  await press('Sac üretimi kaydet');
  await screen.findByText(/fire 0 kg/);
  expect(await stockOf('DKP Sac 2 mm')).toBeCloseTo(before - 7.85);
  const [newest] = (await productionVouchers.list({ kind: 'SHEET' }).fetchPage(1)).items;
  expect(newest).toMatchObject({ outputSummary: '1 × Masa Ayağı Flanşı, 1 × Raf Konsolu 300 mm' });
});

test('what is left of a sheet goes into the stock at its value', async () => {
  await startSignedIn();
  open('sheet-new');
  await pick('Levha seç', 'DKP Sac');
  await pick('Parça ekle', 'Masa Ayağı Flanşı');
  type('En', '1000');
  // The part covers three quarters of the sheet, so a quarter of its 31.4 kg is left: 7.85 kg.
  type('Boy', '1500');
  await pick('Hurda seç', 'Hurda Sac');
  screen.getByText('Hurda Sac · 7,85 kg stoğa girer');
  // Another material changes the density, and with it the scrap: a quarter of 10.8 kg is 2.7 kg.
  await choose(/^Malzeme/, /^Alüminyum/);
  screen.getByText('Hurda Sac · 2,7 kg stoğa girer');
  type('Hurda kg değeri', '10,5');
  await press('Sac üretimi kaydet');
  // 2.7 kg at 10.50 lira make 28.35, shown as negative because it is taken off the cost.
  await screen.findByLabelText('Hurda değeri: −₺28,35');
});

test('who may only look is offered neither a new voucher nor a cancellation', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  open('sheet');
  await press(/Raf Konsolu/);
  await screen.findByText('Galvaniz');
  expect(screen.queryByRole('button', { name: /Yeni sac üretim|Fişi iptal et/ })).toBeNull();
});

test('a new machine costs what was typed, and takes a step of a recipe', async () => {
  await startSignedIn();
  open('capacity');
  await press('İş istasyonları');
  await press('Yeni istasyon');
  type('Kod', 'LAZER');
  type('Ad', 'Lazer Kesim');
  type('Günlük çalışma saati', '7,5');
  // The whole-number field is expected to keep just the 2: the capacity below is 2 × 7.5 = 15
  // hours. The amount with a stray letter is refused instead of being cut short.
  type('Paralel birim (makine/ekip)', '2x');
  type('Saat maliyeti (₺)', '1.250,5a');
  await press('Kaydet');
  await screen.findByText('Geçerli bir sayı girin.');
  type('Saat maliyeti (₺)', '1.250,50');
  // Friday is ticked by default, so this press removes it and leaves Monday to Thursday.
  await press(/^Cum/, 'checkbox');
  await press('Kaydet');
  await screen.findByText('Günlük kapasite 15 sa · Pzt Sal Çar Per');
  screen.getByText('Saat maliyeti ₺1.250,50');

  await press('Geri');
  // Ten working days of each of the four stations, and all of the new one's, which rests on Fridays too.
  await waitFor(() => expect(screen.getAllByLabelText(/^\S+ \d\d\.\d\d: /)).toHaveLength(48));
  await press('Rotalar');
  await press('Kitaplık 5 Raflı reçetesi düzenle');
  await press('Adım ekle');
  type('Operasyon', 'Lazer kesim');
  await press(/^İstasyon/);
  await press('LAZER · Lazer Kesim');
  type('Birim süre (dk)', '1,5');
  // Adds a step that stays blank; the routing must still end up with three steps, not four.
  await press('Adım ekle');
  await press('Kaydet');
  await screen.findByText('Ebatlama → Montaj → Lazer kesim');
  const routing = (await capacityApi.routings().fetch()).find(({ steps }) => steps.length === 3);
  expect(routing?.steps[2]).toMatchObject({ setupMinutes: 0, runMinutes: 1.5 });
  expect(routing?.unitMinutes).toBe(14 + 35 + 1.5);
});

test('the queue says when it can’t be read, and work in it is started and finished', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /capacity\/queue/ });
  open('capacity');
  await press(/^İş emirleri/, 'tab');
  await screen.findAllByText('Gecikecek');
  await press('Kuyruk', 'tab');
  await press('Tekrar dene');
  // Pausing the reload keeps the moment between the tap and the new queue open long enough to see
  // the button busy.
  const release = pauseResponses(/capacity\/queue/);
  await press(/^IE000004 Kesim ve rende başlat$/);
  // A second tap would otherwise be refused, or finish at once what the first has started.
  expect(screen.getByRole('button', { name: /^IE000004 Kesim ve rende başlat$/ })).toBeBusy();
  release();
  await press(/^IE000004 Kesim ve rende bitir$/);
  // A finished operation leaves the queue.
  await waitFor(() => expect(screen.queryByText('IE000004 · Kesim ve rende')).toBeNull());
});

// 507 of 600 is 84.5 % and is rounded up to 85; a load above the capacity isn't capped at 100; and
// without capacity there is no percentage, only a dash.
test.each([
  [507, 600, 'Pzt 05.01: %85'],
  [1010, 1000, 'Pzt 05.01: %101'],
  [30, 0, 'Pzt 05.01: —'],
])('%s minutes of %s read "%s"', (loadMinutes, capacityMinutes, label) => {
  render(<DayLoad day={{ date: '2026-01-05', loadMinutes, capacityMinutes }} />);
  screen.getByLabelText(label);
});
