/*
 * Tests the work at the end of a month or year: turning records into entries, mapping the main
 * accounts, closing a year, and sharing the Ba and Bs forms and the e-ledger. Sharing is replaced
 * by a mock, so the tests can see which file name and text would leave the app, and can make it
 * fail. Several tests repeat an action on purpose, to show that a second run adds nothing or is
 * refused.
 */
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { shareFile } from '@/devices/share';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { toCsv } from './ba-bs-file';
import { previousMonth } from './months';

// Replaces the sharing of the device for the whole file. Calls add up across tests, which is why
// the assertions look at the last call or clear the mock first.
jest.mock('@/devices/share', () => ({ shareFile: jest.fn(async () => {}) }));

const open = (path: string) => renderRouter('./src/app', { initialUrl: `/accounting/${path}` });

test('a month becomes entries once, also when the answer was lost', async () => {
  const { service } = await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('integration');
  await press('Geçen ay');
  // The answer to the first run is lost, and the second press repeats the request. It must still
  // report the entries as created and 0 as skipped, as if it were the first.
  service.fail({ outcome: 'drop-response', on: /^POST accounting\/integrate/ });
  await press('Muhasebeleştir');
  await press('Muhasebeleştir');
  const first = await screen.findByText(/[1-9]\d* fiş oluşturuldu, 0 kayıt atlandı/);
  // The number is taken from the message, as it depends on the sample records. The list of entries
  // and the later run are then held against it.
  const [count] = /\d+/.exec(String(first.props.children[1])) ?? [];
  await press('Fişleri gör');
  await screen.findByText(`${count} kayıt`);
  expect(screen.getAllByText(/ · Entegrasyon$/).length).toBeGreaterThan(1);
  act(() => router.back());
  // A new run over the same month finds everything integrated: what was created before is now the
  // number skipped, and there are no entries to go to.
  await press('Muhasebeleştir');
  await screen.findByText(new RegExp(` 0 fiş oluşturuldu, ${count} kayıt atlandı`));
  expect(screen.queryByRole('button', { name: 'Fişleri gör' })).toBeNull();
  // Switches off each source in turn; with none left there is nothing to integrate.
  for (const source of [/^Satış/, /^Alış/, /^Kasa ve banka/, /^Çek/]) await press(source, 'switch');
  expect(screen.getByRole('button', { name: 'Muhasebeleştir' })).toBeDisabled();
});

test('the accounts that are posted to are saved as the service takes them, and shown so from then on', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const { unmount } = open('integration');
  await press(/^Ana hesaplar/);
  type('Kasalar — Kasa', '10x');
  await press('Eşlemeyi kaydet');
  await screen.findByText('Ana hesap kodu 3 haneli olmalıdır.');
  screen.getByText(/^.*Kasalar: Ana hesap kodu/);
  // The field keeps three characters, so "1089" becomes "108". That code is what the reopened
  // screen must show, together with the name of its account.
  type('Kasalar', '1089');
  await press('Eşlemeyi kaydet');
  await screen.findByText(/Hesap eşlemesi kaydedildi\./);
  unmount();
  open('integration');
  await press(/^Ana hesaplar/);
  expect(screen.getByLabelText('Kasalar — Diğer Hazır Değerler').props.value).toBe('108');
});

test('a year is closed once, with its result', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  const year = new Date().getFullYear();
  // The earlier books end first, if there are any.
  for (const earlier of [year - 2, year - 1]) {
    // A failure is ignored here, since an earlier year may be closed already or have nothing to
    // close.
    await apiClient.post('accounting/close-year', { year: earlier }).catch(() => undefined);
  }
  open('integration');
  await screen.findByRole('button', { name: 'Yılı kapat' });
  // Three digits are not a year yet and keep the button disabled. In the next step the fifth digit
  // is dropped, which leaves the current year.
  type('Yıl', '203');
  expect(screen.getByRole('button', { name: 'Yılı kapat' })).toBeDisabled();
  type('Yıl', `${year}5`);
  await press('Yılı kapat');
  screen.getByText(`${year} yılı kapatılsın mı?`);
  screen.getByText(/bugünün satış, tahsilat ve giderleri de girilemez olur\.$/);
  await press('Yılı kapat');
  await screen.findByText(/Dönem net (kârı|zararı): ₺/);
  screen.getByRole('button', { name: /bilanço hesaplarının kapanışı$/ });
  // Asks and confirms once more. The year is closed by now, so the service refuses and names the
  // entries to cancel first.
  await press('Yılı kapat');
  await press('Yılı kapat');
  await screen.findByText(new RegExp(`${year} yılını kapatmak için önce şu fişleri iptal edin`));
});

test('parties without a tax number stand out, and what is shown can be shared', async () => {
  await startSignedIn();
  const { year, month } = previousMonth(todayIso());
  const { items } = await apiClient.get<{ items: { id: string }[] }>('current-accounts', {
    query: { search: 'Perakende Müşteri' },
  });
  // Creates a sale of 9,000,000 before tax to a customer without a tax number, large enough to
  // pass the limit of 5.000.000 typed below. The month is padded because previousMonth gives "2"
  // and a date needs "02".
  const { id } = await apiClient.post<{ id: string }>('trade-documents', {
    kind: 'SALES_INVOICE',
    currentAccountId: items[0]?.id,
    documentDate: `${year}-${month.padStart(2, '0')}-01`,
    lines: [{ description: 'Montaj', quantity: '1', unitPrice: '9000000', taxRate: '20' }],
  });
  await apiClient.post(`trade-documents/${id}/post`, {});
  open('ba-bs');
  await screen.findByText('Form Ba — mal ve hizmet alımları');
  type(/^Bildirim sınırı/, '5.000.000');
  await screen.findByText('Perakende Müşteri');
  screen.getByText(/^VKN\/TCKN eksik/);
  // No party reaches this limit, so the message appears twice, once for each form.
  type(/^Bildirim sınırı/, '999.999.999');
  expect(await screen.findAllByText('Bildirim sınırını aşan cari yok.')).toHaveLength(2);
  type(/^Bildirim sınırı/, '');
  await screen.findAllByText(/^VKN\/TCKN \d+/);

  // An unfinished year does not replace the report on the screen. What is shared is still that
  // report, with its four-digit year in the file name.
  type('Yıl', '20');
  // Fails a single time, so the second press shows that sharing can be tried again after an error.
  jest.mocked(shareFile).mockRejectedValueOnce(new Error('No space left on device'));
  await press('CSV paylaş');
  await screen.findByText(/Dosya paylaşılamadı\./);
  await press('CSV paylaş');
  expect(shareFile).toHaveBeenLastCalledWith(
    expect.stringMatching(/^ba-bs-\d{4}-\d\d\.csv$/),
    expect.stringMatching(/^\uFEFF"Form";"Cari kodu".*\n"B[as]";/),
  );
});

// Covers the cells that are easily spoilt: quotes inside a name are doubled, a missing tax number
// becomes an empty cell, a leading zero stays, and a negative amount keeps its minus sign.
test('the shared forms hold every cell as the service gave it', () => {
  const row = { currentAccountId: '1', code: 'C1', documentCount: 2, amount: '1250.50' };
  const csv = toCsv({
    ba: [{ ...row, name: 'Ahşap "Usta" Ltd.' }],
    bs: [{ ...row, name: 'Işık Tekstil', taxIdentifier: '0123456789', amount: '-3.125' }],
  });
  expect(csv.split('\n')).toEqual([
    '\uFEFF"Form";"Cari kodu";"Unvan";"VKN/TCKN";"Belge sayısı";"Tutar (KDV hariç, TL)"',
    '"Ba";"C1";"Ahşap ""Usta"" Ltd.";"";"2";"1250.50"',
    '"Bs";"C1";"Işık Tekstil";"0123456789";"2";"-3.125"',
  ]);
});

test('a month of the books is made afresh each time, and never shared from an earlier answer', async () => {
  await startSignedIn({ email: 'muhasebe@ornek.test' });
  open('e-defter');
  await press('Yevmiye defteri (XML)');
  await screen.findByLabelText(/^Yevmiye maddesi: [1-9]/);
  expect(shareFile).toHaveBeenLastCalledWith(expect.stringMatching(/-Y-000000\.xml$/), expect.any(String));
  // Clears the earlier call, so that the check below speaks for the attempt without a connection
  // alone. The result of the first run stays on the screen, but its file must not be shared again.
  jest.mocked(shareFile).mockClear();
  act(() => setConnected(false));
  await press('Yevmiye defteri (XML)');
  await screen.findByText(/İnternet bağlantısı yok/);
  expect(shareFile).not.toHaveBeenCalled();
  screen.getByLabelText(/^Yevmiye maddesi: [1-9]/);
});
