/*
 * Walks through the set-up guide at its own address as a user would, against the service that
 * `startSignedIn` provides. The tests follow which step opens next, what is stored after a save,
 * and what is shown to someone who lacks a right. They count on a company in which some steps,
 * such as the first warehouse, are done from the start.
 */
import { screen, waitFor, within } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { apiClient, finance, uploadPickedFile } from '@/data';
import { grant, startSignedIn, uploadAs } from '@/data/testing';
import { press, type } from '@/ui/testing';

const open = () => renderRouter('./src/app', { initialUrl: '/setup' });

/**
 * `getByRole` throws unless exactly one button matches, so this also checks that no second step is
 * open.
 */
const expanded = () => screen.getByRole('button', { expanded: true }).props.accessibilityLabel;

test('each finished step leads to the next, and shows what is stored when it is opened again', async () => {
  const { service } = await startSignedIn();
  // The guide's first read fails, so the steps appear only after the retry below.
  service.fail({ outcome: 400, on: /^GET customization.setup/ });
  open();
  await press('Tekrar dene');
  await screen.findByText('5 adım kaldı');
  await screen.findByDisplayValue(/^Çınar Mobilya/);
  // The spaces are dropped on the way: the stored number is looked for as 1234567890 further down.
  type('Vergi / TC kimlik no', '123 456 78 90');
  type('Vergi dairesi', 'Selçuk');
  await press('Kaydet');
  await screen.findByRole('button', { name: 'Logoları kaydet' });
  screen.getByText('4 adım kaldı');

  // A finished step has ", tamamlandı" added to its name, so it has to be pressed by the longer
  // one.
  await press('Şirket bilgileri, tamamlandı');
  await screen.findByDisplayValue('1234567890');
  await press('Logolar');
  // A company may have no logo and no colour.
  await press('Logoları kaydet');
  await screen.findByLabelText('Slogan');
  await press('Kaydet');
  // Of the five steps, the company, the logos and the brand are finished by now.
  await screen.findByText('2 adım kaldı');

  await press('Kullanılacak modüller');
  await press('Tüm modüller açık kalsın');
  // `LinkStep` reports no finish, so the step stays open and only its name changes.
  await waitFor(() => expect(expanded()).toBe('Kullanılacak modüller, tamamlandı'));
});

test('logos, name and colour leave the rest of the brand as it is', async () => {
  await startSignedIn();
  uploadAs('simge.png', 'png', 'image/png');
  const icon = await uploadPickedFile({ uri: 'file:///simge.png', name: 'simge.png', mimeType: 'image/png' });
  const documentFooter = 'Teşekkür ederiz.';
  // One picture serves as logo and icon, so removing the icon must not take the logo with it. The
  // footer has no field in these steps and shows whether a save keeps what it doesn't edit.
  const brand = { logoFileId: icon.id, iconFileId: icon.id, primaryColor: null, documentFooter };
  await apiClient.put('customization/branding', brand);
  const stored = async () => (await finance.appearance().fetch({ fresh: true })).branding;
  open();
  await press('Logolar, tamamlandı');
  await press('Kare simge kaldır');
  await press('Logoları kaydet');
  await screen.findByLabelText('Slogan');
  expect(await stored()).toMatchObject({ documentFooter, logoFileId: icon.id });
  expect(await stored()).not.toHaveProperty('iconFileId');

  type('Slogan', 'Ahşabın ustası');
  type('Renk kodu (#RRGGBB)', '#FFFF00');
  // A well-formed code is not enough: with this yellow the button is off until another colour is
  // chosen.
  expect(screen.getByRole('button', { name: 'Kaydet' })).toBeDisabled();
  await press('Renk #0E6E5C', 'radio');
  await press('Kaydet');
  // Pressed without opening a step first, since the save before has led to the next one.
  await press('Çok büyük');
  expect(await stored()).toMatchObject({
    documentFooter,
    logoFileId: icon.id,
    tagline: 'Ahşabın ustası',
    primaryColor: '#0E6E5C',
  });
  await press('Dar: Yoğun tablolarda daha çok bilgi', 'radio');
  const preview = within(screen.getByLabelText('Yazı önizlemesi'));
  expect(preview.getByText('Satış özeti')).toHaveStyle({ fontFamily: 'sans-serif-condensed' });
});

test('first records are made once, with names that suit them', async () => {
  const { service } = await startSignedIn();
  open();
  await press('İlk depo, tamamlandı');
  await press('Depoyu oluştur');
  // MERKEZ is what the form starts with, and it is taken here, so an unchanged form is refused.
  await screen.findByText(/"MERKEZ" başka bir kayıtta kullanılıyor\./);
  type('Depo kodu', 'şube-1 /a');
  await screen.findByDisplayValue('SUBE-1A');

  await press('Kasa veya banka hesabı, tamamlandı');
  await press('Banka');
  // There are others already, so none gets a namesake by one press.
  expect(screen.getByLabelText('Hesap adı')).toHaveProp('value', '');
  // Typed before switching to "Kasa" and back, which must not lose it: the account is found by
  // this name as a bank account.
  type('Hesap adı', 'Ziraat Konya');
  await press('Kasa');
  await press('Banka');
  // The dot separates thousands in Turkish, so this is stored as 5000.00 and not as 5.
  type('Hesapta şu an bulunan para (₺)', '5.000');
  // The answer to the first press is lost, so it is pressed again. The list at the end must hold
  // one such account, not two.
  service.fail({ outcome: 'drop-response', on: /^POST cash-accounts/ });
  await press('Hesabı oluştur');
  await press('Hesabı oluştur');
  await waitFor(() => expect(expanded()).toBe('Şirket bilgileri'));
  const { accounts } = await finance.cash.summary().fetch({ fresh: true });
  expect(accounts.filter(({ name }) => name === 'Ziraat Konya')).toMatchObject([
    { kind: 'BANK', balance: '5000.00' },
  ]);
});

test('a step says which right it needs, and the whole guide too', async () => {
  await startSignedIn();
  // With this right alone the guide opens, but its steps each name the right they still need.
  grant(['settings.update']);
  open();
  await screen.findByText(/“Şirket düzenleme” yetkisi gerekir\.$/);
  await press('İlk depo, tamamlandı');
  await screen.findByText(/“Depo yönetimi” yetkisi gerekir\.$/);
});

test('whoever may not change the settings is told so', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  open();
  await screen.findByText(/şirket ayarlarını değiştirme yetkisi olan/);
  // The refusal comes without the guide's steps having been asked for.
  expect(service.requests.map(({ path }) => path)).not.toContain('customization/setup');
});
