/*
 * Takes CSV files through the import page, from picking the file and matching its columns to the
 * result of the run. The device's file picker is mocked, and `uploadAs` supplies the text that the
 * picked file stands for, so both must be prepared before "Dosya Seç…" is pressed. Results are
 * checked on the page and, where accounts are made or changed, through the account list of the
 * service.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn, uploadAs } from '@/data/testing';
import { pickDocuments } from '@/devices/pick-files';
import { press } from '@/ui/testing';
import { accounts } from './accounts-api';

// Jest moves these mocks above the imports, so the page already gets them when it loads.
jest.mock('@/devices/pick-files', () => ({ pickDocuments: jest.fn() }));
jest.mock('@/devices/files', () => ({ deleteTemporaryFile: () => {} }));

/**
 * Three rows for three cases: an opening balance in Turkish notation, a name alone, and a tax
 * number that is too short. Two accounts and one error should come of them.
 */
const file = `Firma;Vergi No;Açılış Borç
Kayın Ağacı Mobilya;;"12.500,50"
Zeytin Ofis;;
Bozuk Satır;123;`;

/** Opens the import of the file, which waits for its columns to be confirmed. */
async function openImport(text = file) {
  const { service } = await startSignedIn();
  uploadAs('cariler.csv', text);
  renderRouter('./src/app', { initialUrl: '/current-accounts/import' });
  // Answers one press only, so another pick needs its own answer.
  jest.mocked(pickDocuments).mockResolvedValueOnce([{ uri: 'file:///1', name: 'cariler.csv', mimeType: '' }]);
  await press('Dosya Seç…');
  await screen.findByText(/satır tespit edildi/);
  return service;
}

test('a file without content or rows is refused, and one with its headings in other letters is read', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/current-accounts/import' });
  // A refused file leaves the button in place, which lets the three files be tried one after
  // another on the same page.
  const pick = (text: string) => {
    uploadAs('cariler.csv', text);
    const file = { uri: 'file:///1', name: 'cariler.csv', mimeType: '' };
    jest.mocked(pickDocuments).mockResolvedValueOnce([file]);
    return press('Dosya Seç…');
  };
  await pick('');
  await screen.findByText(/Dosya boş/);
  await pick('ÜNVAN;Telefon\n');
  await screen.findByText(/başlıktan başka satır yok/);
  await pick('ÜNVAN;Telefon\nKayın Ağacı Mobilya;');
  await screen.findByText('ÜNVAN');
});

const named = async (search: string) => (await accounts.list({ search }).fetchPage(1)).items;

test('a bad row only counts as an error, and the list shows the rest', async () => {
  await openImport();
  await press('İçe Aktarmayı Başlat');
  await screen.findByText('Tamamlandı');
  screen.getByLabelText('Oluşturulan: 2');
  screen.getByLabelText('Hatalı: 1');
  screen.getByText('Hata Raporunu İndir');
  screen.getByText('Düzeltilen Raporu Yükle');
  await press('Listeye Dön');
  await screen.findByText('64 kayıt');
  // The opening debit 12.500,50 becomes a positive balance of 12500.50.
  expect(await named('Kayın')).toMatchObject([{ balance: '12500.50' }]);
});

test('a file of which no row can be taken says so, and makes room for another', async () => {
  await openImport('Firma;Vergi No\nBozuk Satır;123');
  await press('İçe Aktarmayı Başlat');
  await screen.findByText('Başarısız');
  screen.getByText(/hiçbir satır aktarılamadı/);
  await press('Tekrar Dene');
  await screen.findByText('Dosya Seç…');
});

test('lost answers neither end the import nor repeat it', async () => {
  const service = await openImport();
  // The start reaches the service but its answer does not come back, so the page has to go on and
  // ask for the state of the job.
  service.fail({ outcome: 'drop-response', on: /^POST .*start$/ });
  await press('İçe Aktarmayı Başlat');
  await screen.findByText(/lütfen bekleyin/);
  // Now a question about that state fails as well. The page must report it and keep asking until
  // the job is done.
  service.fail({ outcome: 'drop', on: /^GET current-accounts\/import/ });
  await screen.findByText(/İş durumu sorgulanamadı/);
  await screen.findByText('Tamamlandı');
  // Exactly one account shows that the lost answer did not lead to a second run.
  expect(await named('Zeytin Ofis')).toHaveLength(1);
});

test('a known account takes over what a row says of it, once that is chosen', async () => {
  // Both rows have the same tax number: the first creates the account and the second finds it and
  // renames it, hence one update and a single account named "Zeytin Büro".
  await openImport('Firma;Vergi No\nZeytin Ofis;1234567890\nZeytin Büro;1234567890');
  await press('Güncelle');
  await press('İçe Aktarmayı Başlat');
  await screen.findByLabelText('Güncellenen: 1');
  expect(await named('Zeytin')).toMatchObject([{ name: 'Zeytin Büro' }]);
});

test('the name needs a column before anything is imported', async () => {
  // "Kişi" is not recognised as the name and the second column has no heading, so nothing is
  // matched by itself.
  const service = await openImport('Kişi;\nKayın Ağacı Mobilya;');
  screen.getByText(/Bazı sütunların adı yok/);
  screen.getByText(/kayıtlı cariler tanınmaz/);
  // Without a tax number column known accounts can't be recognised, so the choice of what to do
  // with them is not offered.
  expect(screen.queryByText('Atla')).toBeNull();
  await press('İçe Aktarmayı Başlat');
  await screen.findByText(/"Ad \/ Unvan" alanı için bir sütun eşleştirmelisiniz\.$/);
  // The refusal has to come before the request: no start may have reached the service.
  expect(service.requests.filter(({ path }) => path.endsWith('/start'))).toEqual([]);
  await press(/^Ad \/ Unvan/);
  await press('Kişi');
  await press('İçe Aktarmayı Başlat');
  await screen.findByText('Tamamlandı');
});
