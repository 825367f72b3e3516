/*
 * Runs the expense screens and calls against the test service: claiming offline, attaching
 * receipts, deciding and paying. The tests sign in before they draw the app or call the service.
 * Most results are checked twice, on the screen and by reading the claim or till again, so that a
 * screen that merely looks right does not pass.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance, flushOutbox, getOutbox } from '@/data';
import { pauseResponses, setConnected, signIn, startSignedIn, uploadAs } from '@/data/testing';
import { captureFromCamera } from '@/devices/pick-files';
import { press, type } from '@/ui/testing';
import { expenseClaims } from './expenses-api';

// Only the camera is replaced; the rest of the module stays real. A test sets what the camera
// returns before it presses the button.
jest.mock('@/devices/pick-files', () => ({
  ...jest.requireActual('@/devices/pick-files'),
  captureFromCamera: jest.fn(),
}));

const photo = (name: string) => ({ uri: `file:///${name}`, name, mimeType: 'image/jpeg' });
/**
 * Relies on the list putting the latest claim first, and reads it afresh so that a list read
 * earlier cannot answer.
 */
const newest = async () => (await expenseClaims.list('mine').fetch({ fresh: true }))[0];

test('an expense of 1.250,50 is claimed without a connection, once the service can take it', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter('./src/app', { initialUrl: '/expenses' });
  await screen.findByText('Koli bandı ve etiket');
  // This user gets no tab for everybody's claims.
  expect(screen.queryByRole('tab', { name: 'Tüm beyanlar' })).toBeNull();
  await press(/^Kategori/);
  await press('Akaryakıt');

  // The category was picked while still connected; the rest is filled in offline.
  act(() => setConnected(false));
  type('Tarih', '2026-03-05');
  type('Tutar (KDV dahil)', '1.250,50');
  // In Turkish notation this is two thousand, more than the total of 1.250,50, so the form has to
  // refuse it.
  type('KDV tutarı (varsa)', '2.000');
  type('Açıklama', 'Konya yolu');
  await press('Onaya gönder');
  await screen.findByText('KDV tutarı toplamdan küçük olmalı.');
  // The refused claim must not have been queued, or it would be sent later.
  expect(getOutbox()).toEqual([]);
  type('KDV tutarı (varsa)', '');
  await press('Onaya gönder');
  await screen.findByText(/Masraf kaydedildi; internet yoksa bağlantı gelince onaya gönderilir\.$/);
  expect(getOutbox()).toMatchObject([{ label: 'Masraf · Konya yolu · ₺1.250,50' }]);
  // The description is emptied for the next claim while the date stays.
  expect(screen.getByLabelText('Açıklama')).toHaveDisplayValue('');
  expect(screen.getByLabelText('Tarih')).toHaveDisplayValue('2026-03-05');

  act(() => setConnected(true));
  await act(() => flushOutbox());
  await screen.findByText('Konya yolu');
  // The typed 1.250,50 arrives as the decimal string 1250.50.
  expect(await newest()).toMatchObject({ amount: '1250.50', categoryName: 'Akaryakıt', hasReceipt: false });
  await screen.findByRole('button', { name: 'Kategori: Akaryakıt' });
});

test('a receipt that is stored while its claim is still sent lets nobody send the claim again', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/expenses' });
  jest.mocked(captureFromCamera).mockResolvedValue(photo('fis.jpg'));
  uploadAs('fis.jpg', 'JPEG', 'image/jpeg');
  await press('Fişin fotoğrafını çek');
  await screen.findByText('Fiş eklendi: fis.jpg');
  type('Tutar (KDV dahil)', '90');
  type('Açıklama', 'Otopark');
  // Holds back the answer to the claim so that the next steps happen while it is still being sent.
  // The pattern ends at expense-claims, so calls on a single claim are not held.
  const answer = pauseResponses(/^POST .*expense-claims$/);
  await press('Onaya gönder');
  jest.mocked(captureFromCamera).mockResolvedValue(photo('sonraki.jpg'));
  uploadAs('sonraki.jpg', 'JPEG', 'image/jpeg');
  await press('Fişi yeniden çek');
  await screen.findByText('Fiş eklendi: sonraki.jpg');
  // Amount and description are still filled in and the upload is over, so it is the running send
  // that disables the button.
  expect(screen.getByRole('button', { name: /^Onaya gönder/ })).toBeDisabled();
  await act(async () => answer());
  await screen.findByText('Otopark');
  // The second photo is of the next claim.
  await screen.findByText('Fiş eklendi: sonraki.jpg');
  // The first photo went with this claim.
  expect(await newest()).toMatchObject({ description: 'Otopark', hasReceipt: true });
});

test('nobody decides on a claim of their own but the owner', async () => {
  const { selectCompany } = await startSignedIn({ email: 'muhasebe@ornek.test' });
  const own = async (description: string) => {
    // Submits directly, without the form; newest then reads the list of whoever is signed in.
    await expenseClaims.submit({ expenseDate: '2026-03-05', amount: '90', description });
    return newest();
  };
  const claim = await own('Otopark');
  expect(claim).toMatchObject({ description: 'Otopark', canDecide: false });
  // Beyond the missing flag, the call itself must be refused too.
  await expect(expenseClaims.decide(claim?.id ?? '', 'approve', {})).rejects.toThrow(/^Kendi masrafınıza/);
  await signIn('sahip@ornek.test');
  // The company is selected again after the change of user, before the owner's claim is made.
  await selectCompany(0);
  expect(await own('Yakıt')).toMatchObject({ description: 'Yakıt', canDecide: true });
});

test('a claim is approved with a note, and paid once though the answer got lost', async () => {
  const { service } = await startSignedIn();
  const till = async () => (await finance.cash.summary().fetch({ fresh: true })).accounts[0];
  // Taken before the payment. One payment lowers it by 3180; a second would make that 6360.
  const before = Number((await till())?.balance);
  renderRouter('./src/app', { initialUrl: '/expenses' });
  await press('Tüm beyanlar', 'tab');
  await screen.findByText('Koli bandı ve etiket');
  // The card puts the note in quotes after the decider's name, so the search below matches part of
  // the text. The spaces typed around the note are not part of it.
  type('Not (isteğe bağlı)', ' Fişi getir ');
  await press('Onayla');
  await screen.findByText('Fişi getir', { exact: false });
  // The service carries out the payment but its answer is dropped, so the app cannot know whether
  // it went through.
  service.fail({ outcome: 'drop-response', on: /^POST expense-claims/ });
  await press('Öde ve gidere işle');
  // A single pay button is left once the paid claim no longer offers one, although its answer
  // never came.
  await waitFor(() => expect(screen.getAllByText('Öde ve gidere işle')).toHaveLength(1));
  screen.getByText(/işlem yapılmış olabilir/);
  // The lunch, which was claimed first.
  expect(Number((await till())?.balance)).toBeCloseTo(before - 3180, 2);
});
