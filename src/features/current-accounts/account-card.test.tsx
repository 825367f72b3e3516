/*
 * Checks the card of a current account through the screen: its ledger, statements, custom fields,
 * files and the limits of a user's permissions. The tests sign in, find an account by name and
 * open one of its tabs, then act as a user would. Some call the API directly, to prepare data, to
 * play a colleague or to read what was stored. Sharing, file picking and downloads are mocked, as
 * they need a device.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { screen } from 'expo-router/testing-library';
import { shareAsync } from 'expo-sharing';
import { customFields, invalidateQueries } from '@/data';
import { grant, startSignedIn, uploadAs } from '@/data/testing';
import { pickDocument } from '@/devices/pick-files';
import { press, type } from '@/ui/testing';
import { accountFiles } from './account-files-api';
import { accounts } from './accounts-api';
import { transactions } from './ledger-api';
import { findAccount, openTab } from './testing';

jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: jest.fn() }));
// By default the picker answers null, as if the user had cancelled; a test that needs a file sets
// it for one call.
jest.mock('@/devices/pick-files', () => ({ pickDocument: jest.fn(async () => null) }));
jest.mock('@/devices/files', () => ({
  // Builds the address from the name alone, which is why the sharing test can expect an exact
  // path.
  downloadToDevice: async (_address: string, name: string) => `file:///cache/${name}`,
  deleteTemporaryFile: () => {},
}));

test('the opening balance shows at once, whatever follows is an adjustment, and once reversed it is entered anew', async () => {
  await startSignedIn();
  await openTab(await findAccount('Organize Sanayi'), 'Cari Hareketler');
  await press('Açılış Bakiyesi Belirle');
  type('Tutar', '1.250,50');
  await press('Kaydet');
  await screen.findByText('+₺1.250,50');
  await screen.findByLabelText('Bakiye: ₺1.250,50, Bize borçlu');

  await press('Manuel Mahsup Ekle');
  // Three decimals are one too many and the description is still missing, so both messages must
  // appear after one press.
  type('Tutar', '250,505');
  await press('Alacak');
  await press('Kaydet');
  screen.getByText('Açıklama zorunludur.');
  screen.getByText('Geçerli bir tutar girin.');
  type('Tutar', '250,5');
  type('Açıklama', 'Kur farkı');
  await press('Kaydet');
  await screen.findByText('-₺250,50');
  // 1.250,50 less the credit of 250,50 leaves 1.000,00.
  await screen.findByLabelText('Bakiye: ₺1.000,00, Bize borçlu');

  await press('Açılış (Borç) ters kayıt');
  await press('Ters Kayıt Oluştur');
  await screen.findByText('Açılış Bakiyesi Belirle');
  // Neither the reversed entry nor its reversal offers further actions, while the opening balance
  // can be entered again.
  for (const entry of ['Açılış (Borç)', 'Ters Kayıt'])
    expect(screen.queryByRole('button', { name: `${entry} diğer işlemler` })).toBeNull();
});

test('what was collected is off the balance on return', async () => {
  await startSignedIn();
  await openTab(await findAccount('Ada Mimarlık'), 'Cari Hareketler');
  await press('Tahsilat al');
  type('Tutar', '8250,50');
  await press('Tahsilat kaydet');
  await screen.findByText('-₺8.250,50');
  // The account starts with 48.250,50 owed; taking off the 8.250,50 collected leaves 40.000,00.
  await screen.findByLabelText('Bakiye: ₺40.000,00, Bize borçlu');
});

test('no second opening balance is offered, however far back the first one lies', async () => {
  await startSignedIn();
  const id = await findAccount('Ada Mimarlık');
  const adjustment = { amount: '1', direction: 'DEBIT', description: 'Yuvarlama' } as const;
  // Pushes the opening entry off the first page, so that its existence can't be told from the
  // newest entries alone.
  for (let count = 0; count < 200; count += 1) await transactions.adjust(id, adjustment);
  await openTab(id, 'Cari Hareketler');
  await screen.findByText('Manuel Mahsup Ekle');
  // The adjustment button has appeared by now, so the missing one isn't just still loading.
  expect(screen.queryByText('Açılış Bakiyesi Belirle')).toBeNull();
  const { totalPages } = (await transactions.list(id).fetchPage(1)).meta;
  // Reaching the last of n pages takes n − 1 presses, hence the start at 1 and the strict
  // comparison: five pages need four.
  for (let page = 1; page < totalPages; page += 1) {
    // The button has to be enabled again before the next press, or the count of presses would no
    // longer match the page reached.
    await waitFor(() => expect(screen.getByRole('button', { name: 'Sonraki' })).toBeEnabled());
    await press('Sonraki');
  }
  await screen.findByText('Açılış (Borç)');
  expect(screen.getByRole('button', { name: 'Sonraki' })).toBeDisabled();
  await press('Önceki');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Sonraki' })).toBeEnabled());
});

test('a statement is shared once it is made, unless the user has left by then', async () => {
  await startSignedIn();
  await openTab(await findAccount('Akasya'), 'Cari Hareketler');
  await press('PDF Olarak Dışa Aktar');
  act(() => router.push('/offline'));
  // Gives the statement time to finish while another screen is in front. The same five seconds are
  // enough for sharing further down, so the silence here comes from having left.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(shareAsync).not.toHaveBeenCalled();

  act(() => router.back());
  await press('PDF Olarak Dışa Aktar');
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(shareAsync).toHaveBeenCalledWith('file:///cache/cari-hesap-ekstre.pdf', {
    mimeType: 'application/pdf',
  });
});

test('a statement goes out for a whole period, and the card tells to whom', async () => {
  await startSignedIn();
  await openTab(await findAccount('Akasya'), 'Notlar');
  await press('Diğer işlemler');
  await press('Ekstre / mutabakat gönder');
  await press('Ne gönderilsin: Hesap ekstresi');
  await press('Mutabakat isteği');
  type(/^Başlangıç/, '2026-02-01');
  // An end one day before the start is refused. The same day for both, as entered next, is a valid
  // period.
  type(/^Bitiş/, '2026-01-31');
  await press('Gönder');
  screen.getByText('Bitiş başlangıçtan önce olamaz.');
  type(/^Bitiş/, '2026-02-01');
  await press('Gönder');
  await screen.findByText(/Mutabakat gönderildi: \S+@\S+$/);
});

test('what failed says so and can be read again, while the rest of the card stays', async () => {
  const { service } = await startSignedIn();
  const id = await findAccount('Akasya');
  // Only reading the field definitions fails, so the error and its retry button belong to this
  // tab.
  service.fail({ outcome: 400, on: /^GET custom-fields/ });
  await openTab(id, 'Özel Alanlar');
  await press('Tekrar dene');
  await screen.findByLabelText('Bayi kodu');
  expect(screen.queryByText('Henüz özel alan tanımlanmamış')).toBeNull();

  // The dot stands for any character, the slash included, and the $ keeps the failure to the
  // account itself, not to its files or entries.
  service.fail({ outcome: 400, on: new RegExp(`^GET current-accounts.${id}$`) });
  act(() => invalidateQueries('finance:accounts:'));
  await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
  // What was already loaded stays on screen beside the error.
  screen.getByLabelText('Bayi kodu');
  await press('Tekrar dene');
  await waitFor(() => expect(screen.queryByText(/Hizmet şu anda/)).toBeNull());
});

test('a field that a colleague deletes meanwhile holds up none of the others', async () => {
  await startSignedIn();
  const id = await findAccount('Akasya');
  await openTab(id, 'Özel Alanlar');
  await screen.findByLabelText('Bayi kodu');
  type('Bayi kodu', 'B-7');
  type('Yıllık ciro hedefi', '900');
  const fields = await customFields.list('CURRENT_ACCOUNT').fetch();
  // Plays the colleague: the field is deleted through the API while the open form still holds
  // 'B-7' for it.
  await customFields.remove(fields.find(({ label }) => label === 'Bayi kodu')?.id ?? '');
  await press('Kaydet');
  await waitFor(() => expect(screen.queryByLabelText('Bayi kodu')).toBeNull());
  // The first save ends with the deleted field gone from the form. The 900 typed into the other
  // field must survive that, so that this second save stores it.
  await press('Kaydet');
  await screen.findByText(/Özel alanlar kaydedildi\./);
  expect((await accounts.get(id).fetch()).customFields).toContainEqual(
    expect.objectContaining({ value: 900 }),
  );
});

test('a picked file is kept with the account once, though the answer got lost, until it is deleted', async () => {
  const { service } = await startSignedIn();
  // Each 'x' takes one byte, so this is 1.5 × 1024² bytes and shows as 1.5 MB.
  uploadAs('kumas.txt', 'x'.repeat(1.5 * 1024 ** 2));
  const id = await findAccount('Ada Mimarlık');
  await openTab(id, 'Dosyalar');
  await screen.findByText('Henüz dosya yok');
  // The picker still answers null here, so nothing may happen; only the second press gets a file.
  await press('Dosya Seç…');
  jest.mocked(pickDocument).mockResolvedValueOnce({ uri: 'file:///1', name: 'kumas.txt', mimeType: '' });
  service.fail({ outcome: 'drop-response', on: /^POST current-accounts.*files$/ });
  await press('Dosya Seç…');
  await screen.findByText(/^1\.5 MB · Elif Çınar/);
  // The file arrived although its answer was dropped. Trying again must end with a single row and
  // not a second copy.
  await press('kumas.txt yeniden dene');
  await waitFor(() => expect(screen.getAllByText('kumas.txt')).toHaveLength(1));
  await press('Arşivle');
  await screen.findByText('kumas.txt (Arşivlendi)');
  await press('kumas.txt sil');
  screen.getByText(/geri getirilemez/);
  await press('Sil');
  await screen.findByText('Henüz dosya yok');
  expect(await accountFiles.list(id).fetch()).toEqual([]);
});

test('a salesperson is offered only what the service lets them do', async () => {
  await startSignedIn({ email: 'satis@ornek.test' });
  await openTab(await findAccount('Ada Mimarlık'), 'Cari Hareketler');
  await screen.findByText('Açılış (Borç)');
  // An entry of the ledger is already visible, so the actions are absent for want of permission
  // and not because the page is still loading.
  expect(screen.queryByRole('button', { name: /Ters Kayıt|Mahsup|PDF/ })).toBeNull();
  await press('Dosyalar', 'tab');
  await screen.findByText('Henüz dosya yok');
  expect(screen.queryByText('Dosya Seç…')).toBeNull();
  await press('Notlar', 'tab');
  await screen.findByRole('button', { name: 'Ekle' });
});

test('the card offers no tab that would refuse the user, and no field to whoever may only look', async () => {
  await startSignedIn();
  const id = await findAccount('Ada Mimarlık');
  const fields = await customFields.list('CURRENT_ACCOUNT').fetch();
  // One value for each field type, to be looked up by fieldType below. The nulls check that an
  // empty field is shown as a dash.
  const values = { DATE: '2027-03-05', NUMBER: 1250.5, BOOLEAN: true, TEXT: null, SELECT: null };
  await accounts.setCustomFields(
    id,
    fields.map(({ id, fieldType }) => ({ fieldDefinitionId: id, value: values[fieldType] })),
  );
  // The permissions are cut down only after the values are stored, since whoever may only view
  // isn't meant to write them.
  grant(['currentAccount.view']);
  await openTab(id, 'Notlar');
  for (const name of ['Cari Hareketler', 'Mutabakat']) expect(screen.queryByRole('tab', { name })).toBeNull();

  await press('Özel Alanlar', 'tab');
  // A reader sees formatted text in place of inputs: the date turns round to 05.03.2027, 1250.5
  // becomes 1.250,5 and true becomes Evet.
  await screen.findByLabelText('Sözleşme bitişi: 05.03.2027');
  for (const value of ['Yıllık ciro hedefi: 1.250,5', 'e-Fatura mükellefi: Evet', 'Bayi kodu: —'])
    screen.getByLabelText(value);
});
