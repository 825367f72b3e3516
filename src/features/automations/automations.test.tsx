/*
 * Drives the rule screens through the router, from a ready rule to a stored one and then to an
 * edit, and reads the stored rule back through `automations` to compare it with what was entered.
 */
import { waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { automations } from './automations-api';

test('a ready rule is given another occasion, and keeps only what suits it', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/settings/automations' });
  await press(/^Hazır/, 'tab');
  type('Hazır otomasyonlarda ara', 'VADESİNE 2 GÜN KALA MÜŞTERİYE');
  await press(/^Çek vadesine 2 gün kala müşteriye SMS kur$/);
  type('Kural adı', 'Kasa azaldı');
  await press('Alan: Çek ve Senet');
  await press('Kasa, Banka ve Demirbaş');
  // A till has nobody whom one could write to.
  await screen.findByRole('button', { name: 'Ne yapılsın: Kullanıcılara bildirim gönder' });
  // Three decimals are refused as an amount. Without them the dot groups thousands, so '7.500' is
  // stored as 7500.
  type('Alt sınır', '7.500,005');
  await press('Kur');
  await screen.findByText('Geçerli bir tutar girin.');
  type('Alt sınır', '7.500');
  await press('Kur');
  await screen.findByText(/alt sınır 7\.500/);
  // A function, so that each expectation asks for the rule again after the steps before it.
  const stored = async () => (await automations.list().fetch()).find(({ name }) => name === 'Kasa azaldı');
  expect(await stored()).toMatchObject({ triggerAmount: 7500, triggerDays: 0, action: 'NOTIFY' });
  const actionConfig = (await stored())?.actionConfig;

  await press('Kasa azaldı düzenle');
  await press(/^Ne zaman: /);
  await press('Masraf beyanı onaya geldi');
  await press('Kaydet');
  await waitFor(() => expect(screen.queryByText(/alt sınır/)).toBeNull());
  const trigger = 'EXPENSE_CLAIM_SUBMITTED';
  expect(await stored()).toMatchObject({ trigger, actionConfig });
  // The new trigger has no threshold, so the former 7500 must not stay behind.
  expect(await stored()).not.toHaveProperty('triggerAmount');
});
