/*
 * Works through the categories page: following a category to its accounts, deleting one and moving
 * one below another. Each test signs in and waits for a known category before it presses anything.
 * Several buttons can share a name, so they are told apart by their place on the screen.
 */
import { act, fireEvent, waitFor, within } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { type } from '@/ui/testing';
import { accountGroups } from './account-groups-api';

async function openCategories() {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/current-accounts/categories' });
  await screen.findByText('Bireysel müşteriler');
}

/**
 * The place counts from 0, or from the end when negative, so -1 is the last match. A name without
 * a match throws; a place beyond the matches presses the root instead.
 */
const press = async (name: string | RegExp, place = 0) => {
  const control = screen.getAllByRole('button', { name }).at(place);
  await act(async () => fireEvent.press(control ?? screen.root));
};

/** The button that ends the question with this title. */
const confirmationOf = (title: string) =>
  within(screen.getByLabelText(title)).getByRole('button', { name: 'Sil' });

test('a category leads to its accounts and to those of the categories below it', async () => {
  await openCategories();
  // The category has no accounts of its own and 46 in those below it, so the list it opens must
  // count 46.
  screen.getByText('M · 0 cari (46 alt dahil)');
  await press(/^Müşteriler/);
  await screen.findByText('46 kayıt');
});

test('a category with others below it can not be deleted', async () => {
  await openCategories();
  await press(/diğer işlemler$/);
  await press('Sil');
  screen.getByText('Önce alt kategorileri taşıyın veya silin.');
  expect(confirmationOf('Müşteriler silinsin mi?')).toBeDisabled();
});

test('the accounts of a deleted category go where they are sent', async () => {
  await openCategories();
  await press(/diğer işlemler$/, 1);
  await press('Sil');
  await press('6 cari nereye taşınsın?: Kategorisiz bırak');
  // The category being deleted must not be offered as a place for its own accounts.
  expect(screen.queryByRole('button', { name: 'Müşteriler › Bireysel müşteriler' })).toBeNull();
  await press('Müşteriler › Mimarlar');
  // Searched for within the question, because the menu entry pressed before is also called "Sil".
  const confirmation = confirmationOf('Bireysel müşteriler silinsin mi?');
  await act(async () => fireEvent.press(confirmation));
  await screen.findByText(/Bireysel müşteriler silindi\.$/);
  await screen.findByText('M-1 · 13 cari');
  expect(screen.queryByText('Bireysel müşteriler')).toBeNull();
});

test('a category gets a plain code, and none below itself as its parent', async () => {
  await openCategories();
  await press('Düzenle');
  await press('Üst kategori: Ana kategori');
  // Paths starting with "Müşteriler ›" belong to categories below this one; choosing one as the
  // parent would close the tree into a loop.
  expect(screen.queryByRole('button', { name: /^Müşteriler ›/ })).toBeNull();
  await press('Tedarikçiler', -1);
  // Turkish letters become plain capitals, the dash stays, and the dot and the space are dropped:
  // "İTHALAT-şişli. 1" ends as ITHALAT-SISLI1.
  type('Kod', 'İTHALAT-şişli. 1');
  await press('Kaydet');
  await waitFor(async () => {
    const saved = (await accountGroups.stats().fetch()).find(({ name }) => name === 'Müşteriler');
    expect(saved).toMatchObject({ code: 'ITHALAT-SISLI1', path: 'Tedarikçiler › Müşteriler' });
  });
});
