/*
 * Covers the parts around an account that load on their own: its figures, its timeline and the
 * warning about duplicates. The first two are reached through the account's tabs, while the
 * warning is mounted in a small form of its own. Failures and requests are steered and counted at
 * the test service.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { useState } from 'react';
import { startSignedIn } from '@/data/testing';
import { TextInput } from '@/design-system';
import { press, type } from '@/ui/testing';
import { DuplicateWarning } from './duplicate-warning';
import { findAccount, openTab } from './testing';

/**
 * The buttons are collected once, before the first press, so one that disappears while loading
 * does not upset the loop.
 */
const retry = async () => {
  for (const button of await screen.findAllByRole('button', { name: 'Tekrar dene' })) {
    await act(async () => fireEvent.press(button));
  }
};

test('figures and events that failed to load say so, and come with a retry', async () => {
  const { service } = await startSignedIn();
  const accountId = await findAccount('Şahin İnşaat');
  // Two failures, as the figures and the timeline each send a request that matches.
  service.fail({ outcome: 400, times: 2, on: /account-tools/ });
  await openTab(accountId, 'Zaman Tüneli');
  await retry();
  await screen.findByLabelText('Bakiye: ₺62.400,00, Bize borçlu');
  // 62.400 of 50.000 is 124,8 percent, shown rounded as 125.
  screen.getByLabelText('Risk limiti: %125, Limit ₺50.000,00');
  await screen.findByText('Limit aşıldığı için sevkiyat durduruldu.');
  expect(screen.queryByText('Henüz hareket yok')).toBeNull();
});

test('the timeline shows one kind of events alone', async () => {
  await startSignedIn();
  await openTab(await findAccount('Güneş Koleji'), 'Zaman Tüneli');
  await screen.findByText(/^Fatura, okul/);
  await press('Tahsilat / ödeme');
  expect(screen.queryByText(/^Fatura, okul/)).toBeNull();
  // The event is a note, so it was hidden among the payments and comes back here.
  await press('Notlar');
  screen.getByText(/^Fatura, okul/);
});

/**
 * Holds the typed name in state, as the warning only receives values. The blank phone and empty
 * fields must not cause a check by themselves.
 */
function Form() {
  const [name, setName] = useState('');
  return (
    <>
      <TextInput aria-label="Ad" value={name} onChangeText={setName} />
      <DuplicateWarning taxIdentifier="" name={name} phone=" " email="" />
    </>
  );
}

test('one check for each pause in typing looks for the same account', async () => {
  const { service } = await startSignedIn();
  renderRouter({ index: Form });
  const before = service.requests.length;
  // The entries follow 400 ms apart and must end in one request. The lone space counts as no name,
  // and the space at the end does not prevent the match.
  for (const text of [' ', 'güneş', 'güneş koleji ']) {
    type('Ad', text);
    await act(() => jest.advanceTimersByTimeAsync(400));
  }
  await screen.findByText(/zaten kayıtlı olabilir: CARI\d+ · Güneş Koleji \(aynı ad\)$/);
  expect(service.requests.slice(before)).toHaveLength(1);
  // No time passes before the next line, so the warning has to go at once with the name.
  type('Ad', '');
  expect(screen.queryByText(/zaten kayıtlı/)).toBeNull();
});
