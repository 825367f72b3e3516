/*
 * Fills in the pages for new and edited accounts as a user does, by visible labels, and then
 * compares what the service holds. A test signs in first, opens its page above the list and
 * presses "Kaydet" to save. Failures are set on the service before the press whose requests they
 * should hit. The `version` of an account serves as a count of the changes that were really
 * stored.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, flushOutbox } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { accounts } from './accounts-api';
import { findAccount, readAccount } from './testing';

const shown = (label: string) => screen.getByLabelText(label).props.value;

/** Opens a page above the list, as a user would come to it. */
async function open(page: '/current-accounts/new' | `/current-accounts/${string}`) {
  // The list is awaited before the page is pushed, so there is a loaded page to go back to. The
  // returned function is called later and gives the path of that moment.
  const { getPathname } = renderRouter('./src/app', { initialUrl: '/current-accounts' });
  await screen.findByText(/^\d+ kayıt$/);
  act(() => router.push(page));
  return getPathname;
}

async function openEdit(search: string) {
  // The id comes from the service, so the test must have signed in before. The heading awaited at
  // the end shows that the form is ready for typing.
  const id = await findAccount(search);
  const pathname = await open(`/current-accounts/${id}`);
  await press('Düzenle');
  await screen.findByText('Genel Bilgiler');
  return { id, pathname };
}

describe('a new account', () => {
  test('gets what was chosen and opens its card, though the choices had to be read twice', async () => {
    const { service } = await startSignedIn();
    // Set before the page opens, because the payment terms are read on opening; the failure is
    // what brings up "Tekrar dene".
    service.fail({ outcome: 400, on: /^GET payment-terms/ });
    const pathname = await open('/current-accounts/new');
    await press('Tekrar dene');
    await press('Ödeme Vadesi: Seçilmedi');
    await press('60 gün');
    await press('Bayi', 'checkbox');
    // The first save is refused for the missing name. The term and the tag chosen before it must
    // survive both this and the change of kind, as the record is checked for them at the end.
    await press('Kaydet');
    screen.getByText('Ticari Unvan zorunludur.');

    await press('Bireysel');
    type('Ad Soyad', 'Ayşe Kara');
    // Typed with a Turkish thousands dot and decimal comma; the record has to hold 12500.50.
    type('Risk Limiti', '12.500,50');
    await press('Kaydet');
    await waitFor(async () => expect(pathname()).toBe(`/current-accounts/${await findAccount('Ayşe Kara')}`));
    expect(await readAccount('Ayşe Kara')).toMatchObject({
      kind: 'INDIVIDUAL',
      paymentTermName: '60 gün',
      riskLimit: '12500.50',
      tags: [{ name: 'Bayi' }],
    });
  });

  test('is checked before it is kept for later, and made once there is a connection', async () => {
    await startSignedIn();
    const pathname = await open('/current-accounts/new');
    // The connection goes only after the page has opened, so the form is there to be checked
    // without one.
    act(() => setConnected(false));
    type('Ticari Unvan', 'Köşe Kafe');
    // Ten digits is the right length for a Turkish tax number, so this one is refused for more
    // than its length.
    type('Vergi No', '1234567891');
    type('E-posta', 'kafe@');
    await press('Kaydet');
    screen.getByText('Geçerli bir vergi numarası veya T.C. kimlik numarası giriniz.');
    screen.getByText('Biçim geçersiz.');

    type('Vergi No', '');
    type('E-posta', 'kafe@ornek.test');
    await press('Kaydet');
    // Without a connection the save leads to the list; with one, the test above expects the card
    // of the new account.
    await waitFor(() => expect(pathname()).toBe('/current-accounts'));
    await act(async () => {
      setConnected(true);
      await flushOutbox();
    });
    expect(await readAccount('Köşe Kafe')).toMatchObject({ email: 'kafe@ornek.test' });
  });
});

describe('an edited account', () => {
  test('is saved step by step: a failed one is repeated alone, and the card shows the new name', async () => {
    const { service } = await startSignedIn();
    const { id, pathname } = await openEdit('Ada Mimarlık');
    const { version } = await accounts.get(id).fetch();
    type('Ticari Unvan', 'Ada Mimarlık ve Tasarım');
    type('Vergi Dairesi', '');
    await press('Bloke');
    service.fail({ outcome: 500, times: 3, on: /^POST current-accounts\/bulk\/status/ });
    await press('Kaydet');
    await screen.findByText(/Yanıt alınamadı/);
    // One version more means that the changed fields were stored, while the status that failed is
    // still ACTIVE.
    expect(await accounts.get(id).fetch()).toMatchObject({ status: 'ACTIVE', version: version + 1 });

    await press('Kaydet');
    await screen.findByLabelText('Durum: Bloke');
    screen.getByText('Ada Mimarlık ve Tasarım');
    // Only one more version after the second save: the status was set and the fields were not sent
    // again, which would have led to `version + 3`. The emptied tax office is stored as an empty
    // string.
    expect(await accounts.get(id).fetch()).toMatchObject({ taxOffice: '', version: version + 2 });
    // A single step back from the card reaches the list, so the edit page must not remain between
    // them.
    act(() => router.back());
    expect(pathname()).toBe('/current-accounts');
  });

  test('keeps its tax number and e-mail, and takes a save whose answer was lost for its own', async () => {
    const { service } = await startSignedIn();
    const { pathname, id } = await openEdit('Akasya');
    // An e-mail that the account already has can be replaced but not emptied, unlike the tax
    // office in the test above.
    type('E-posta', '');
    type('Telefon', '0555 000 00 00');
    await press('Kaydet');
    screen.getByText('Bu alan boşaltılamaz.');

    type('E-posta', 'yeni@ornek.test');
    // The change is stored and only its answer is lost. The second save therefore meets a record
    // that is newer than the form, and must recognise the change as its own instead of reporting a
    // conflict.
    service.fail({ outcome: 'drop-response', on: /^PATCH current-accounts/ });
    await press('Kaydet');
    await screen.findByText(/Yanıt alınamadı/);
    await press('Kaydet');
    await waitFor(() => expect(pathname()).toBe(`/current-accounts/${id}`));
    expect(await accounts.get(id).fetch()).toMatchObject({
      email: 'yeni@ornek.test',
      phone: '0555 000 00 00',
    });
  });

  test('with a bad date in one of the own fields stores nothing', async () => {
    await startSignedIn();
    const { id } = await openEdit('Akasya');
    const { version } = await readAccount('Akasya');
    type('Telefon', '0555 000 00 00');
    // The shape is right but February has no 31st day, so the date has to be checked against the
    // calendar.
    type('Sözleşme bitişi', '31.02.2027');
    await press('Kaydet');
    screen.getByText('Tarihi YYYY-AA-GG biçiminde girin.');
    // The unchanged version proves that the valid phone number was held back too, not just the bad
    // date.
    expect(await accounts.get(id).fetch()).toMatchObject({ version });

    type('Sözleşme bitişi', '28.02.2027');
    await press('Kaydet');
    await waitFor(async () =>
      expect((await accounts.get(id).fetch()).customFields).toContainEqual(
        expect.objectContaining({ value: '2027-02-28' }),
      ),
    );
  });

  test('can be loaded anew after a colleague has saved it, with the own fields that the user filled', async () => {
    await startSignedIn();
    const { id } = await openEdit('Akasya');
    const fields = await apiClient.get<{ id: string; label: string }[]>('custom-fields');
    const idOf = (label: string) => fields.find((field) => field.label === label)?.id ?? '';
    type('Telefon', '0555 000 00 00');
    type('Bayi kodu', 'B-7');

    // These changes arrive while the form is open: one to a field the user has also filled, and
    // one to a field the user left alone.
    await accounts.setCustomFields(id, [
      { fieldDefinitionId: idOf('Bayi kodu'), value: 'A-1' },
      { fieldDefinitionId: idOf('Yıllık ciro hedefi'), value: 900 },
    ]);
    // Read after the own fields were set, so that the update carries the version that they left
    // behind.
    const { version, phone } = await accounts.get(id).fetch();
    await accounts.update(id, { name: 'Akasya Turizm', version });

    await press('Kaydet');
    await press('Güncel Kaydı Yükle');
    await waitFor(() => expect(shown('Ticari Unvan')).toBe('Akasya Turizm'));
    // Loading anew replaces the typed phone with the stored one, keeps the user's B-7 over the
    // colleague's A-1, and takes over 900 where the user had typed nothing.
    expect(['Telefon', 'Bayi kodu', 'Yıllık ciro hedefi'].map(shown)).toEqual([phone, 'B-7', '900']);
  });
});
