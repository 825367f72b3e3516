/*
 * Runs the personnel screens in the real app routes against a test service, from typing in a sheet
 * to what the list or the record shows afterwards. Each test opens the app through openAt, acts by
 * the Turkish labels that a user sees, and checks the screen; cardOf reads the record itself where
 * the screen isn't enough. Only picking a file is mocked, as there is no device to pick from.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { grant, restrict, startSignedIn, uploadAs } from '@/data/testing';
import { pickDocument } from '@/devices/pick-files';
import { press, type } from '@/ui/testing';
import { personnelApi } from './personnel-api';

jest.mock('@/devices/pick-files', () => ({
  ...jest.requireActual('@/devices/pick-files'),
  pickDocument: jest.fn(),
}));

/**
 * The order matters: the session has to exist before permissions are granted, and both come before
 * the first render, so that the screen starts with them. The service is returned for tests that
 * make it fail.
 */
async function openAt(initialUrl: string, permissions?: string[]) {
  const { service } = await startSignedIn();
  if (permissions) grant(permissions);
  renderRouter('./src/app', { initialUrl });
  return service;
}

/**
 * Takes the first hit of the search, so the text must fit one employee only. Both requests ask for
 * fresh data, to check what the service holds and not what a screen has loaded before.
 */
async function cardOf(search: string) {
  const { items } = await personnelApi.list({ search }).fetchPage(1, { fresh: true });
  return personnelApi.detail(items[0]?.id ?? '').fetch({ fresh: true });
}

test('a new employee is opened, and stands in the list with the salary as it was typed', async () => {
  await openAt('/personnel');
  await press('Yeni çalışan');
  type('Ad', 'Ada');
  // Only the first name is there so far, and a surname is required too.
  expect(screen.getByRole('button', { name: 'Kaydet' })).toBeDisabled();
  type('Soyad', 'Arslan');
  type('Aylık brüt ücret', '45.250,50');
  type('IBAN', 'TR33 0006 1005 1978 6457 8413 26');
  type('T.C. kimlik no', '123');
  await press('Kaydet');
  await screen.findByText('T.C. kimlik no 11 haneli olmalıdır.');
  type('T.C. kimlik no', '');
  type('İşe giriş', '2090-03-01');
  type('Çıkış (ayrıldıysa)', '2090-02-28');
  await press('Kaydet');
  await screen.findByText('Bitiş başlangıçtan önce olamaz.');
  // The same day as the start is accepted; the day before was not.
  type('Çıkış (ayrıldıysa)', '2090-03-01');
  await press('Kaydet');
  await screen.findByLabelText('Brüt ücret: ₺45.250,50');
  await screen.findByLabelText('IBAN: TR330006100519786457841326');
  act(() => router.back());
  await screen.findByText('Ada Arslan · P015');
});

test('an advance is booked once after a lost answer, and what is no amount is refused in its sheet', async () => {
  const service = await openAt('/personnel');
  await press(/^Ayla Şahin/);
  await press('Ekle');
  // A word in place of a number must be refused in the sheet, before anything is booked.
  type('Tutar', 'bin');
  await press('Kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  type('Tutar', '1.250,50');
  // Only the answer is lost: the service has booked the advance, but the app can't know that.
  service.fail({ outcome: 'drop-response', on: /^POST .*transactions$/ });
  await press('Kaydet');
  await screen.findByText(/işlem yapılmış olabilir/);
  // The amount is changed before the second try, yet the first one must stand: the balance stays
  // at 1.250,50 and doesn't become 1.300 or the sum of both. toMatchObject also compares the
  // length of an array, so a second booking would fail the check.
  type('Tutar', '1.300');
  await press('Kaydet');
  await screen.findByText('Avans / prim · bakiye ₺1.250,50');
  expect(await cardOf('Ayla')).toMatchObject({ transactions: [{ amount: '1250.50' }] });
});

test('somebody who may not see salaries adds and edits employees, and leaves their pay alone', async () => {
  // Has to come before the app opens, so that the sheet is drawn without the pay fields.
  const release = restrict(['personnel.view', 'personnel.manage']);
  await openAt('/personnel');
  await press('Yeni çalışan');
  expect(screen.queryByLabelText('Aylık brüt ücret')).toBeNull();
  type('Ad', 'Ada');
  type('Soyad', 'Arslan');
  await press('Kaydet');
  await screen.findByText('Sicil P015');
  act(() => router.back());
  await press(/^Cemal Taş/);
  await press('Düzenle');
  type('Pozisyon', 'Usta');
  await press('Kaydet');
  await screen.findByLabelText('Pozisyon: Usta');
  // The limits are lifted before the record is read, because the salary is missing from it for
  // somebody who may not see it. Only then can the check show that editing the position left the
  // pay as it was.
  release();
  expect(await cardOf('Cemal')).toMatchObject({ title: 'Usta', grossSalary: '52000' });
});

test('an employee who moves to another department is gone from the open list of the old one', async () => {
  await openAt('/cards/departments');
  await press(/^SM · .* mağazası$/);
  await press('Çalışanlar (2)', 'tab');
  await press(/^P011 /, 'link');
  await press('Düzenle');
  type('Departman', 'Satış');
  await press('Kaydet');
  await screen.findByLabelText('Departman: Satış');
  // The department's page was opened before the change, so going back shows whether its list was
  // brought up to date. The tab must still be selected and count one employee instead of two.
  act(() => router.back());
  await screen.findByRole('tab', { name: 'Çalışanlar (1)', selected: true });
  screen.getByText(/^P014 /);
  expect(screen.queryByText(/^P011 /)).toBeNull();
});

test('a document bears its title, or the name of its file', async () => {
  await openAt('/personnel');
  await press(/^Ayla Şahin/);
  await press('Özlük dosyası', 'tab');
  // Waits at the end until the sheet is gone, so that the next upload doesn't press buttons in the
  // one before.
  const upload = async (title: string) => {
    await press('Belge yükle');
    await press('Dosya seç');
    await screen.findByText('Dosya: diploma.pdf');
    type('Belge adı', title);
    await press('Yükle');
    await waitFor(() => expect(screen.queryByText('Özlük belgesi yükle')).toBeNull());
  };
  const file = { uri: 'file:///diploma.pdf', name: 'diploma.pdf', mimeType: 'application/pdf' };
  jest.mocked(pickDocument).mockResolvedValue(file);
  uploadAs('diploma.pdf', 'JPEG', 'application/pdf');
  // The spaces around the title must not be saved.
  await upload(' Ustalık belgesi ');
  await screen.findByText('Ustalık belgesi');
  // A title of nothing but spaces counts as none, so the file's name takes its place.
  await upload(' ');
  await screen.findByText('diploma.pdf');
  // The button's name is made of the card's name and the action's label in lower case.
  await press('diploma.pdf belgeyi sil');
  await press('Sil');
  await waitFor(() => expect(screen.queryByText('diploma.pdf')).toBeNull());
});

test('who may only look can open documents, and changes nothing', async () => {
  await openAt('/personnel/assets', ['personnel.view']);
  await press(/^El terminali/);
  // Each section is opened before its buttons are looked for. The names must follow the labels in
  // the sections: a button that has been renamed would be absent as well, and the check would pass
  // without testing anything.
  for (const [section, changes] of [
    ['Avans / prim', ['Düzenle', 'Ekle', 'Avans hareketi sil']],
    ['Zimmetler', ['Zimmet ver', 'El terminali iade al']],
    ['Özlük dosyası', ['Belge yükle', 'İkametgâh belgeyi sil']],
  ] as const) {
    await press(section, 'tab');
    for (const name of changes) expect(screen.queryByRole('button', { name })).toBeNull();
  }
  // The documents are the last section opened, so this looks at their tab. It also shows that a
  // card with actions was drawn, and that only the changing ones are left out.
  screen.getByRole('button', { name: 'İkametgâh aç / paylaş' });
});
