/*
 * Drives the tabs of an account through the screen, from signing in and finding the account by
 * name to opening a tab, pressing and typing. What was stored is then read back through the same
 * record queries that the tabs use, so a test can tell the service's answer from what is drawn.
 * Each test signs in first, because the account lookup and the direct reads need that session.
 */
import { screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { Alert } from '@/design-system';
import { press, type } from '@/ui/testing';
import { addresses, contacts, notes } from './account-records-api';
import { findAccount, openTab } from './testing';

test('a contact may lose the phone, but not the e-mail', async () => {
  await startSignedIn();
  const id = await findAccount('Akasya');
  const contact = (await contacts.list(id).fetch()).at(-1);
  // A body with the e-mail alone is enough for a record that has an id.
  await contacts.save(id, contact?.id, { email: 'satin.alma@ornek.test' });
  await openTab(id, 'İletişim Kişileri');
  await screen.findByText(/satin.alma@ornek.test/);
  await press('Düzenle');
  type('Telefon', '');
  type('E-posta', '');
  await press('Kaydet');
  screen.getByText('Bu alan boşaltılamaz.');

  type('E-posta', 'yeni@ornek.test');
  await press('Kaydet');
  await screen.findByText(/— · yeni@ornek.test/);
  // The emptied phone is stored as '' and not left out, and the row above writes it as a dash.
  expect((await contacts.list(id).fetch()).at(-1)).toMatchObject({ phone: '', email: 'yeni@ornek.test' });
});

test('only the first address of an account becomes its default, also when the others could not be read', async () => {
  const { service } = await startSignedIn();
  const id = await findAccount('Akasya');
  const [known] = await addresses.list(id).fetch();
  const add = async (label: string) => {
    await press('Yeni Adres Ekle');
    type('Etiket (ör. Merkez, Depo)', label);
    type('Adres satırı', 'Liman Yolu 4');
    type('İl', 'Antalya');
    await press('Kaydet');
  };
  // The tab fails to read its addresses, yet adding one still works, because the add fetches the
  // list itself.
  service.fail({ outcome: 400, on: /^GET .*addresses/ });
  await openTab(id, 'Adresler');
  await screen.findByText('Tekrar dene');
  await add('Depo');
  await screen.findByText('Depo');
  // The account already had an address, so the count is not zero and "Depo" gets neither default.
  expect((await addresses.list(id).fetch()).filter(({ isDefaultBilling }) => isDefaultBilling)).toMatchObject(
    [{ id: known?.id }],
  );

  // Both addresses have to go, so that the next one is added to an empty list.
  await press('Depo diğer işlemler');
  await press('Pasife Al');
  await press('Pasife Al');
  await screen.findByText('Henüz adres yok');
  // The list now has length 0, so "Şube" gets both defaults.
  await add('Şube');
  await screen.findByText('Varsayılan Fatura');
  screen.getByText('Varsayılan Sevkiyat');
});

test('a new note leaves room for the next, and a pinned one comes first', async () => {
  await startSignedIn();
  const id = await findAccount('Güneş Koleji');
  await openTab(id, 'Notlar');
  await press('Özel (yalnızca ben)');
  type('Not', 'Pazartesi aranacak.');
  await press('Ekle');
  await screen.findByText(/· Özel$/);
  expect(screen.getByLabelText('Not')).toHaveProp('value', '');
  await press('Sabitle');
  await screen.findByText(/^📌 Fatura, okul/);
  expect(screen.getAllByText(/^📌|aranacak/)[0]).toHaveTextContent(/^📌/);
  // The fetched list still has the new private note before the pinned one, so the order seen above
  // is made for the screen.
  expect(await notes.list(id).fetch()).toMatchObject([{ privacyLevel: 'PRIVATE' }, { isPinned: true }]);
});

test('a half-written note is asked about before it gives way to another tab', async () => {
  // The mocked alert never calls a button, which stands for a question left unanswered: the tab
  // must not change.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  await startSignedIn();
  await openTab(await findAccount('Güneş Koleji'), 'Notlar');
  type('Not', 'Pazartesi');
  await press('Adresler', 'tab');
  expect(screen.getByLabelText('Not')).toHaveProp('value', 'Pazartesi');

  type('Not', 'Pazartesi aranacak.');
  await press('Ekle');
  await press('Adresler', 'tab');
  await screen.findByText('Yeni Adres Ekle');
  // The count is still 1 after the second change of tab, so a saved note raises no question.
  expect(alert).toHaveBeenCalledTimes(1);
});

test('a balance is drafted for its period, and withdrawn while nobody has been asked', async () => {
  await startSignedIn();
  await openTab(await findAccount('Ada Mimarlık'), 'Mutabakat');
  await press('Yeni Mutabakat Taslağı');
  type(/^Dönem Başlangıcı/, '2026-02-01');
  type(/^Dönem Bitişi/, '2026-01-31');
  await press('Taslak Oluştur');
  screen.getByText('Bitiş başlangıçtan önce olamaz.');
  // Start and end may be the same day; only an earlier end is refused.
  type(/^Dönem Bitişi/, '2026-02-01');
  await press('Taslak Oluştur');
  await press('2026-02-01 — 2026-02-01 iptal et');
  await screen.findByLabelText('Durum: İptal');
  expect(screen.queryByRole('button', { name: /(iptal et|diğer işlemler)$/ })).toBeNull();
});
