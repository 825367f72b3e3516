/*
 * Drives the settings screens for branches, fiscal periods and the company through the app's
 * routes, against the service that `startSignedIn` provides. Each test opens an address, presses
 * and types by the Turkish labels, and waits for a text before it goes on. They count on records
 * that are there from the start, such as the branch MRK and a period named after the current year.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { finance } from '@/data';
import { startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';

/**
 * The sign-in has to be finished before the routes are rendered, or the screen asked for would be
 * drawn with nobody signed in.
 */
async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

describe('branches', () => {
  test('the closed ones show on demand, and one with linked records stays', async () => {
    await openAt('/settings/branches');
    await screen.findByText('MRK · Merkez ve atölye');
    // By now MRK has shown, so the list is loaded and a missing row really means that it is left
    // out.
    expect(screen.queryByText('ANT · Antalya irtibat bürosu')).toBeNull();
    expect(screen.queryByRole('button', { name: 'Merkez ve atölye sil' })).toBeNull();
    await press('Selçuklu mağazası sil');
    await press('Sil');
    await screen.findByText(/Kullanımda olan kayıt silinemez\./);
    // The refused deletion leaves its question on the screen, so it is dismissed before the list
    // is used again.
    await press('Vazgeç');

    await press('Pasif şubeleri de göster', 'switch');
    await press('Antalya irtibat bürosu sil');
    await press('Sil');
    await screen.findByText(/Antalya irtibat bürosu silindi\./);
    // The message can come before the list is drawn anew, so the row's absence is waited for.
    await waitFor(() => expect(screen.queryByText('ANT · Antalya irtibat bürosu')).toBeNull());
  });

  test('a new one is told that its code is taken, and the headquarters stay open', async () => {
    await openAt('/settings/branches');
    await press('Yeni şube');
    type('Şube adı', ' Ereğli deposu ');
    type('Şube kodu', 'MRK');
    await press('Kaydet');
    await screen.findByText(/"MRK" başka bir kayıtta kullanılıyor\./);
    // Only the code is typed again: the sheet has stayed open after the refusal and still holds
    // the name.
    type('Şube kodu', 'ERG');
    await press('Kaydet');
    await screen.findByText(/Ereğli deposu kaydedildi\./);
    await screen.findByText('ERG · Ereğli deposu');

    await press('Merkez ve atölye düzenle');
    await screen.findByLabelText('Notlar');
    // The notes field has been found first, so the sheet is drawn and the switch is missing on
    // purpose.
    expect(screen.queryByRole('switch', { name: 'Aktif' })).toBeNull();
    type('Telefon', '');
    await press('Kaydet');
    await waitFor(() => expect(screen.queryByText(/0332 555 00 10/)).toBeNull());
    screen.getByText('Merkez');
  });
});

test('a fiscal period is added once its dates are sound, and takes no records once it is closed', async () => {
  await openAt('/settings/fiscal-periods');
  // Taken from the Turkish day, so that the year is right around New Year in whatever time zone
  // the test runs.
  const year = Number(turkishDay(new Date()).slice(0, 4));
  await press('Ekle');
  type('Ad', 'İlk çeyrek');
  type('Başlangıç (YYYY-MM-DD)', `${year + 1}-01-01`);
  await press('Ekle');
  await screen.findByText('Ad ve tarihler zorunlu (YYYY-MM-DD).');
  // In 2025, for example, the start typed above is 2026-01-01 and this end 2025-03-31, so the
  // order is wrong though both dates are well formed.
  type('Bitiş (YYYY-MM-DD)', `${year}-03-31`);
  await press('Ekle');
  await screen.findByText('Bitiş başlangıçtan önce olamaz.');
  type('Bitiş (YYYY-MM-DD)', `${year + 1}-03-31`);
  await press('Ekle');
  await screen.findByText(`01.01.${year + 1} – 31.03.${year + 1}`);

  const { accounts } = await finance.cash.summary().fetch();
  const payRent = () =>
    finance.cash.incomeExpense({
      type: 'EXPENSE',
      cashAccountId: accounts[0]?.id ?? '',
      amount: '10.00',
      transactionDate: turkishDay(new Date()),
      description: 'Kira',
    });
  // The same expense passes while the period is open, so its refusal at the end must come from the
  // closing.
  await payRent();
  await press(`${year} kapat`);
  screen.getByText(/Kapatılan dönem yeniden açılamaz\.$/);
  await press('Dönemi kapat');
  await waitFor(() => expect(screen.queryByRole('button', { name: `${year} kapat` })).toBeNull());
  await expect(payRent()).rejects.toMatchObject({ errorCode: 'FISCAL_PERIOD_CLOSED' });
});

test('the company shows what the service holds after a save, and its new name everywhere', async () => {
  await openAt('/settings/company');
  await screen.findByLabelText('Vergi dairesi');
  type('Vergi dairesi', 'Selçuk');
  type('Vergi numarası', '2270563499');
  await press('Kaydet');
  await screen.findByText(/Şirket bilgileri güncellendi\./);
  // Both fields were stored by the first save, so emptying them is refused once for each, which
  // makes two messages.
  for (const field of ['Vergi dairesi', 'Vergi numarası']) type(field, '');
  await press('Kaydet');
  expect(await screen.findAllByText('Bu alan boşaltılamaz.')).toHaveLength(2);
  type('Vergi dairesi', 'Selçuk');
  type('Vergi numarası', '2270563499');

  type('Şirket adı', 'Ada Mobilya ve Dekorasyon');
  await press('Kaydet');
  await screen.findByText(/Şirket bilgileri güncellendi\./);
  await screen.findByDisplayValue('Ada Mobilya ve Dekorasyon');
  // That screen doesn't take the name from this form, so finding the new one there shows that the
  // list of companies was read again too.
  act(() => router.push('/select-company'));
  await screen.findByText('Ada Mobilya ve Dekorasyon');
});
