/*
 * Uses the account list as a user would: filtering, favourites, picking out several accounts, and
 * returning to it after changes elsewhere. Each test signs in and opens the list, which counts as
 * ready once its number of records shows. Effects are then read from the page or from the service,
 * and answers are held back or lost on purpose to see how the page copes.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, invalidateQueries } from '@/data';
import { pauseResponses, startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { accounts } from './accounts-api';
import { readAccount } from './testing';

async function openList(query = '') {
  renderRouter('./src/app', { initialUrl: `/current-accounts${query}` });
  await screen.findByText(/^\d+ kayıt$/);
}

/** Picks out the first two accounts, and opens what can be done with them. */
async function selectTwo() {
  // A long press starts the picking and plain presses then add to it. The third account is added
  // and taken out again, found the second time by the tick before its name, so two of three
  // remain.
  fireEvent(screen.getByRole('button', { name: /^Ada Mimarlık/ }), 'longPress');
  await press(/^Akasya/);
  await press(/^Anka Yazılım/);
  await press(/^✓ Anka Yazılım/);
  screen.getByText('2 seçili');
  await press('Toplu işlem');
  screen.getByText('2 cari için toplu işlem');
}

test('opens on one group, and shows everybody once the filters are cleared', async () => {
  await startSignedIn();
  const { groupId } = await readAccount('Akasya');
  await openList(`?groupId=${groupId}`);
  screen.getByText('7 kayıt');
  screen.getByRole('button', { name: 'Filtreler, 1 aktif' });
  await press('Temizle');
  // Accepts 60 to 69, so that the test does not depend on the exact number of accounts.
  await screen.findByText(/^6\d kayıt$/);
  expect(screen.queryByText('Temizle')).toBeNull();

  // As the home page leads there.
  act(() => router.push('/current-accounts?riskStatus=RISKY'));
  await screen.findByText('3 kayıt');
  screen.getByRole('button', { name: 'Filtreler, 1 aktif' });
});

test('finds those opened last beside the search, and everybody again', async () => {
  await startSignedIn();
  await openList();
  // Opening the card is what puts the account among those opened last, which the test looks for
  // after coming back.
  await press(/^Akasya/);
  await screen.findByText('Genel Bakış');
  await press('Diğer işlemler');
  await press('☆ Favorilere ekle');
  act(() => router.back());
  await press('★ Favoriler (1)');
  await screen.findByRole('button', { name: /^★ Akasya/ });
  await press('Son açılanlar (1)');
  await screen.findByText('1 kayıt');
  await press('Tümü');
  await screen.findByText(/^6\d kayıt$/);
});

test('a payment term waits for the list of terms, and goes to all who were picked out', async () => {
  await startSignedIn();
  await openList();
  // Held back before the dialog opens, so that the button can be seen disabled while the terms are
  // unknown.
  const release = pauseResponses(/payment-terms$/);
  await selectTwo();
  expect(screen.getByRole('button', { name: 'Vadeyi ata' })).toBeDisabled();
  release();
  await screen.findByText(/ödeme vadesi kaldırılır\.$/);
  // With "Vade yok" the same button takes the term away from the accounts, as the text above says,
  // so a term is chosen first.
  await press('Vade: Vade yok');
  await press('60 gün');
  await press('Vadeyi ata');
  await screen.findByText(/Ödeme vadesi atandı/);
  expect(screen.queryByText('2 seçili')).toBeNull();
  expect((await readAccount('Ada Mimarlık')).paymentTermName).toBe('60 gün');
  expect((await readAccount('Akasya')).paymentTermName).toBe('60 gün');
});

test('a message goes out once, though its first answer was lost', async () => {
  const { service } = await startSignedIn();
  const { id, version } = await readAccount('Ada Mimarlık');
  // Without a phone number this account can't get an SMS: one recipient and one skipped. By e-mail
  // both can be reached, which is why the count later becomes two.
  await accounts.update(id, { phone: '', version });
  await openList();
  await selectTwo();
  await press('İşlem: Vade ata');
  await press('SMS / e-posta gönder');
  await screen.findByText(/· 1 alıcı, 1 atlanacak$/);
  await press('Kanal: SMS');
  await press('E-posta');
  await screen.findByText(/· 2 alıcı$/);
  type('Konu', 'Bayram');
  type('Mesaj', 'Sayın {{cari}}, iyi bayramlar.');
  // The campaign is taken on but its answer is lost, so the page can only say that it may have
  // been done.
  service.fail({ outcome: 'drop-response', on: /^POST message-campaigns$/ });
  await press('Gönder');
  await screen.findByText(/işlem yapılmış olabilir/);
  await press('Gönder');
  await screen.findByText(/Mesajlar gönderime alındı/);
  const events = await accounts.timeline((await readAccount('Akasya')).id).fetch();
  expect(service.records()).toContainEqual(expect.objectContaining({ channel: 'EMAIL', subject: 'Bayram' }));
  // The array must match in length too, so a second message from the repeated press would fail
  // here. The placeholder has been replaced by the name of the account.
  expect(events.filter(({ kind }) => kind === 'MESSAGE')).toMatchObject([
    { detail: 'Sayın Akasya Otelcilik A.Ş., iyi bayramlar.' },
  ]);
});

test('what was collected meanwhile shows on return', async () => {
  await startSignedIn();
  await openList();
  screen.getByText('₺48.250,50');
  act(() => router.push('/notifications'));
  await screen.findByTestId('notifications');
  const [cashAccount] = (await apiClient.get<{ accounts: { id: string }[] }>('cash-accounts')).accounts;
  // Posted directly and not through a page, so the finance queries are marked outdated by hand
  // afterwards.
  await apiClient.post('cash-transactions/counterparty', {
    type: 'COLLECTION',
    cashAccountId: cashAccount?.id,
    currentAccountId: (await readAccount('Ada Mimarlık')).id,
    amount: '8250.50',
    transactionDate: turkishDay(new Date()),
  });
  invalidateQueries('finance:');
  act(() => router.back());
  // 48.250,50 less the 8.250,50 collected leaves 40.000,00.
  await screen.findByText('₺40.000,00');
});

test('another company shows its own accounts', async () => {
  await startSignedIn();
  await openList();
  act(() => router.push('/select-company'));
  await press(/^Çınar Tasarım/);
  act(() => router.push('/current-accounts'));
  // Awaited before the check below, as the other company's account could also be absent merely
  // because nothing had loaded yet.
  await screen.findByText('Liman Kafe');
  expect(screen.queryByText('Ada Mimarlık Ltd. Şti.')).toBeNull();
});
