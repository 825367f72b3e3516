import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { extras } from '@/data';
import { enterApp } from '@/data/testing';

const press = async (name: string | RegExp, place = 0) => {
  const controls = await screen.findAllByRole('button', { name });
  await act(async () => fireEvent.press(controls.at(place) ?? screen.root));
};

const openCategories = async (email?: string) => {
  const { service } = await enterApp({ email });
  renderRouter('./src/app', { initialUrl: '/current-accounts/categories' });
  return service;
};

const groupNamed = async (name: string) => (await extras.groups.stats()).find((group) => group.name === name);

test('a category with others below it stays, and so do its accounts', async () => {
  await openCategories();
  await press('Sil');
  screen.getByText('Müşteriler silinsin mi?');
  screen.getByText('Önce alt kategorileri taşıyın veya silin.');
  expect(screen.getAllByRole('button', { name: 'Sil' }).at(-1)).toBeDisabled();
});

test('the accounts of a deleted category go where they are sent', async () => {
  await openCategories();
  await screen.findByText('M-6 · 6 cari');
  await press('Sil', 1);
  await press('6 cari nereye taşınsın?: Kategorisiz bırak');
  expect(screen.queryByRole('button', { name: 'Müşteriler › Bireysel müşteriler' })).toBeNull();
  await press('Müşteriler › Mimarlar');
  await press('Sil', -1);
  await screen.findByText(/Bireysel müşteriler silindi\.$/);
  await screen.findByText('M-1 · 13 cari');
  expect(screen.queryByText('Bireysel müşteriler')).toBeNull();
});

test('a category gets a plain code, and none below itself as its parent', async () => {
  await openCategories();
  await press('Düzenle');
  await press('Üst kategori: Ana kategori');
  screen.getByRole('button', { name: 'Tedarikçiler' });
  expect(screen.queryByRole('button', { name: /^Müşteriler/ })).toBeNull();
  await press('Tedarikçiler');
  fireEvent.changeText(screen.getByLabelText('Kod'), 'çarşı_i-1');
  await press('Kaydet');
  await waitFor(async () =>
    expect(await groupNamed('Müşteriler')).toMatchObject({ code: 'ARI_I-1', depth: 1 }),
  );
});
