/*
 * Checks how balances are worded, and follows the path from the summary of all accounts to the
 * statement of one. The requests recorded by the test service show what the filters really asked
 * for. The last test reshapes the service's answer before the screen opens, to prove that the
 * statement reads both forms.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { changeAnswers, startSignedIn } from '@/data/testing';
import { balanceText } from '@/ui';
import { press, type } from '@/ui/testing';
import type { AccountStatementData } from './summaries-api';

// An amount that rounds to zero, such as -0.004, loses both its sign and its side. Otherwise the
// side replaces the minus: -125.5 becomes ₺125,50 (A).
test.each([
  [null, '₺0,00'],
  [-0.004, '₺0,00'],
  ['125.5', '₺125,50 (B)'],
  ['-125.5', '₺125,50 (A)'],
])('a balance of %s reads %s', (balance, text) => expect(balanceText(balance, 'TRY')).toBe(text));

test('the summary lists every account, and leads to its statement of the same period', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/current-accounts/summary' });
  await press('Tümü');
  await screen.findByText(/^6\d kayıt$/);
  // Counted before typing, so that the unfinished date below can be shown to send nothing.
  const asked = service.requests.length;
  await press(/^Dönem/);
  type('Başlangıç', '2026-0');
  await screen.findByText('Tarihi YYYY-AA-GG biçiminde girin.');
  expect(service.requests).toHaveLength(asked);
  // The start date carries over to the statement, whose opening line is dated 01.01.2020.
  type('Başlangıç', '2020-01-01');
  await press(/^Akasya/);
  await screen.findByText('Devir (01.01.2020)');
  screen.getByText(/Açılış \(Borç\)$/);
  expect(screen.getAllByText(/^−₺/)).not.toHaveLength(0);

  await press(/^Dönem/);
  await press('Ters kayıtları gizle', 'switch');
  await screen.findByText('Devir (01.01.2020)');
  expect(service.requests.at(-1)?.path).toContain('hideReversed=true');
});

test('a statement opens whether its balances come with the period or beside it', async () => {
  await startSignedIn();
  // The pattern needs something after "summary/", so it changes the statement of one account and
  // not the list.
  changeAnswers(/^GET .*summary\/./, ({ period, ...rest }: AccountStatementData) => {
    // Whatever is not a date moves from the period up to the top level.
    const { from, to, ...figures } = period;
    return { ...rest, ...figures, period: { from, to } };
  });
  renderRouter('./src/app', { initialUrl: '/current-accounts/summary' });
  await press(/^Akasya/);
  await screen.findByText(/^Devir /);
  // A dash in one of these labels would mean that a figure was not found in its new place.
  expect(screen.queryAllByLabelText(/^(Devir|Bakiye|Dönem) .*: —/)).toHaveLength(0);
});
