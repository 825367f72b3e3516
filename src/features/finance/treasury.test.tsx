/*
 * Drives the finance screens through the real routes against a test service, and checks both what
 * the user reads and what was booked. Each test signs in first, then usually opens a path, types
 * and presses as a user would, and reads the accounts again to compare balances. Several tests
 * disturb the service on purpose, by holding back, dropping or refusing answers, to see what a
 * form keeps and what it clears. Names of accounts and parties come from the data the service
 * starts with.
 */
import { act } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import {
  apiClient,
  type CashAccount,
  createQueries,
  finance,
  flushOutbox,
  getOutbox,
  removeOutboxOperation,
} from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import { addDays } from '@/lib';
import { date, money, todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { sendCashEntry } from './cash-entry';

/**
 * Fetches afresh, so a balance read after a booking isn't the one from before it. A wrong name
 * fails here with a clear message instead of later as undefined.
 */
const accountNamed = async (name: string): Promise<CashAccount> => {
  const { accounts } = await finance.cash.summary().fetch({ fresh: true });
  const account = accounts.find((one) => one.name === name);
  if (!account) throw new Error(`There is no account "${name}".`);
  return account;
};
/**
 * Relies on the first page starting with the newest transaction.
 */
const latestOf = async ({ id }: CashAccount) => (await finance.cash.transactions(id).fetchPage(1)).items[0];

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/finance/${path}` });

test('a row of many collections goes through an account of its currency, and is named when it lacks something', async () => {
  await startSignedIn();
  const euros = await accountNamed('Avro Hesabı');
  open('cash/bulk');
  await press('Tümünü kaydet');
  await screen.findByText(/En az bir satır girin\./);

  // The first row stays blank on purpose. Blank rows are left out of the request, yet the message
  // below still counts by position on the screen, hence "2. satır".
  await press(/^2\. satır cari: /);
  type('Cari ara', 'Nordheim');
  await press(/^Nordheim/);
  await press('Tümünü kaydet');
  await screen.findByText('2. satır eksik: cari, hesap ve tutar zorunludur.');
  // The usual till takes no euros.
  await press('Kasa / banka: Hesap seçin');
  await press(/^Avro Hesabı/);
  type('Tutar (EUR)', '100,5');
  type('Açıklama', 'Kapora');
  const yesterday = addDays(todayIso(), -1);
  type('İşlem tarihi', yesterday);
  screen.getByText('Giriş €100,50 · Çıkış €0,00');
  // Holds the answer back so that a third row can be added while the save is still running.
  const answer = pauseResponses(/bulk/);
  await press('Tümünü kaydet');
  await press('Ödeme satırı ekle');
  await press(/^3\. satır cari: /);
  type('Cari ara', 'Ada Mimarlık');
  await press(/^Ada Mimarlık/);
  await act(async () => answer());
  await screen.findByText(/1 hareket kaydedildi: /);
  // Compared with a tolerance, as balances become floating-point numbers here.
  expect(Number((await accountNamed('Avro Hesabı')).balance)).toBeCloseTo(Number(euros.balance) + 100.5, 6);
  const booked = (await finance.cash.transactions(euros.id, { search: 'Kapora' }).fetchPage(1)).items;
  expect(booked).toMatchObject([{ type: 'COLLECTION', transactionDate: yesterday }]);
  expect(screen.getByLabelText('İşlem tarihi')).toHaveProp('value', yesterday);
  // What was entered meanwhile stays, and nothing else.
  await press('Tümünü kaydet');
  // The blank first row and the saved second one are gone, so the row added during the save moves
  // from position 3 to 1. It has no amount yet, which makes it incomplete.
  await screen.findByText('1. satır eksik: cari, hesap ve tutar zorunludur.');
});

test('a payment that waits for an approval keeps no other row from being booked', async () => {
  await startSignedIn();
  open('cash/bulk');
  const fill = async (position: number, name: string, amount: string) => {
    await press(new RegExp(`^${position}\\. satır cari: `));
    type('Cari ara', name);
    await press(new RegExp(`^${name}`));
    type('Tutar', amount);
  };
  await fill(2, 'Ada Mimarlık', '150');
  await press('Ödeme satırı ekle');
  await fill(3, 'Usta Hırdavat', '300000');
  // What comes into the till with the other row is there by then.
  const missing = money(300_000 - 150 - Number((await accountNamed('Merkez Kasa')).balance));
  // Collections are set against payments of the same till: with a balance of 1,000 it would lack
  // 300,000 − 150 − 1,000 = 298,850.
  screen.getByText(new RegExp(`Bu tutarla ${missing} eksiye düşer`));
  await press('Tümünü kaydet');
  await screen.findByText(/1 hareket kaydedildi: .* · 1 ödeme onaya gönderildi; onaylanınca yapılır\./);
  // The held payment has left the form as well, so a second press can't send it twice.
  await press('Tümünü kaydet');
  await screen.findByText(/En az bir satır girin\./);
});

test('a till is counted only once something has been counted', async () => {
  const { service } = await startSignedIn();
  const till = await accountNamed('Merkez Kasa');
  open('cash/handover');
  await press('Sayımı kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  type('10 kr adet', '3');
  // Three coins of 10 kuruş make 30 kuruş, shown as ₺0,30.
  screen.getByLabelText('Sayılan: ₺0,30');
  // `slice(1)` drops the currency sign that `money` puts in front. A typed total takes precedence
  // over the pieces.
  type('veya toplam sayılan tutar', money(Number(till.balance) + 4.5).slice(1));
  screen.getByLabelText('Fark: ₺4,50 fazla');
  // Whoever goes on to count the notes means those.
  type('10 kr adet', '4');
  // Typing a number of pieces empties the total, so 4 × 10 kuruş counts again.
  screen.getByLabelText('Sayılan: ₺0,40');
  type('veya toplam sayılan tutar', money(Number(till.balance) + 4.5).slice(1));
  await press('Sayımı kaydet');
  await screen.findByText(/^Başarılı: Sayım kaydedildi\. .*, fark ₺4,50\. Kalan/);
  // The surplus is booked as an income of its own, which brings the till up to what was counted.
  expect(await latestOf(till)).toMatchObject({ type: 'INCOME', amount: '4.50' });
  // A successful save clears the form, so pressing again finds nothing counted and books no second
  // surplus.
  await press('Sayımı kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  expect(Number((await accountNamed('Merkez Kasa')).balance)).toBeCloseTo(Number(till.balance) + 4.5, 6);

  // What has been handed over by then is no surplus.
  type('veya toplam sayılan tutar', money(Number(till.balance) + 4.5).slice(1));
  await press(/^Devredilecek hesap/);
  await press(/^Mağaza Kasası/);
  // The handover is carried out but its answer gets lost, so the form can't know the outcome.
  service.fail({ outcome: 'drop-response', on: /handover/ });
  await press('Sayımı kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  await screen.findByLabelText('Defter bakiyesi: ₺0,00');
  // The typed total is still there while the book balance is now zero. Subtracting the two would
  // show the whole sum as a surplus, so no difference is shown while the form is locked.
  expect(screen.queryByText(/₺.* fazla/)).toBeNull();
});

test('of a till in another currency the total is counted, as the notes are those of lira', async () => {
  await startSignedIn();
  const { id } = await accountNamed('Avro Hesabı');
  open(`cash/handover?account=${id}`);
  await screen.findByLabelText('Toplam sayılan tutar (EUR)');
  expect(screen.queryByText('Küpür sayımı')).toBeNull();
});

test('a till is not counted while an entry of it stands on the device, which would make it a surplus', async () => {
  const { service } = await startSignedIn();
  const till = await accountNamed('Merkez Kasa');
  setConnected(false);
  // The refusal keeps the entry in the outbox when it is flushed after the connection returns.
  service.fail({ outcome: 422, on: /cash-transactions/ });
  const entry = { amount: '40.00', transactionDate: todayIso(), description: 'Çay' };
  const body = { ...entry, type: 'EXPENSE', cashAccountId: till.id };
  await sendCashEntry('EXPENSE', { label: 'Gider', body });
  setConnected(true);
  await flushOutbox();

  open('cash/handover');
  await screen.findByText('Küpür sayımı');
  type('veya toplam sayılan tutar', money(till.balance).slice(1));
  await press('Sayımı kaydet');
  // Entries are found by the account id among the values of their body, here `cashAccountId`.
  await screen.findByText(/^Bu kasanın 1 kaydı henüz gönderilmedi/);
  for (const { id } of getOutbox()) await act(() => removeOutboxOperation(id));
  await press(/^Devredilecek hesap/);
  await press(/^Mağaza Kasası/);
  type(/^Devir tutarı/, '100,5');
  await press('Sayımı kaydet');
  // The backreference demands that the counted sum equals the book balance, so no difference is
  // reported.
  await screen.findByText(/^Başarılı: Sayım kaydedildi\. Defter (\S+), sayılan \1\. Kalan/);
  expect(Number((await accountNamed('Merkez Kasa')).balance)).toBeCloseTo(Number(till.balance) - 100.5, 6);
});

test('no money goes through a closed till', async () => {
  const { service } = await startSignedIn();
  // Changes the service's own records, so the screens opened afterwards read the till as inactive.
  for (const record of service.records())
    if (Reflect.get(record, 'name') === 'Merkez Kasa') Object.assign(record, { isActive: false });
  open('cash');
  await press(/^Merkez Kasa \(pasif\)/);
  await screen.findAllByText(/^Bakiye ₺/);
  expect(screen.queryByText('Ödeme / Gider')).toBeNull();
  for (const path of ['cash/new', 'cash/bulk', 'cash/handover']) {
    open(path);
    // With the closed till filtered out, each form falls back to another account, whose name
    // starts with "Mağaza".
    await screen.findAllByRole('button', {
      name: /^(Paranın çıktığı hesap|Kasa \/ banka|Sayılan kasa): Mağaza/,
    });
  }
});

test('a bank line is matched, once the accounts could be read', async () => {
  const { service } = await startSignedIn();
  const recover = service.fail({ outcome: 500, on: /cash-accounts/, times: 9 });
  open('bank-reconciliation');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
  recover();
  await press('Tekrar dene');
  await press(/^Banka hesabı: /);
  await press(/^Ticari Hesap/);
  const lines = await screen.findByLabelText(/^Eşleşmemiş satır: /);
  // Kept as text before the match, since the label is expected to change with it.
  const before = lines.props['aria-label'];
  await press(/^KB\d+ · /);
  await screen.findByText(/Satır eşleştirildi\./);
  expect(screen.queryByLabelText(before)).toBeNull();
});

test('a rate that somebody enters shows at once, and never in place of the published one', async () => {
  await startSignedIn();
  const [published] = await finance.rates({ currency: 'USD' }).fetch();
  // Prices in dollars follow the rate: nothing that was read may stay outdated.
  await createQueries('inv:detailed-stock:').get('inventory-detailed-stock').fetch();
  // A till in a currency without a rate makes the position name that currency as missing.
  const till = { kind: 'CASH', name: 'Kron Kasası', currency: 'SEK', openingBalance: '500' };
  await apiClient.post('cash-accounts', till);
  open('currency-position');
  await screen.findByText(/SEK için kur yok; TL toplamına dahil edilmedi\./);
  await press('Kur girin');
  await screen.findByText('Elle kur girişi');
  const enter = async (day: string) => {
    type('Tarih', day);
    type('Alış (1 birim = ? TL)', '44,5678');
    type('Satış', '44,6');
    await press('Kuru kaydet');
  };
  // The day of the published rate is tried first and must be refused.
  await enter(published?.rateDate ?? '');
  await screen.findByText(/TCMB kuru var/);
  type('Tarih', addDays(todayIso(), 1));
  screen.getByText('Bu kur o gün gelince geçerli olur.');
  // Moving the date from tomorrow to today must also take away the hint about a future rate.
  await enter(todayIso());
  expect(screen.queryByText('Bu kur o gün gelince geçerli olur.')).toBeNull();
  await screen.findByText(/USD kuru kaydedildi\./);
  await screen.findByText(`${date(todayIso())} · elle`);
  expect(screen.getAllByText('44,5678')).toHaveLength(2);
});

test('the day is told as far as the user may know of it', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  open('daily-activity');
  // Waits for a section this user does see; otherwise the check below would also pass on a screen
  // that is still loading.
  await screen.findByText('Stok hareketleri');
  expect(screen.queryByText('Kasa ve banka')).toBeNull();
});
