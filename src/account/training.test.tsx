/*
 * Goes through the training as a user would and compares the progress on the screen with what the
 * service has stored. The two tests cover progress that failed to load and the difference between
 * a user with few rights and somebody signed out. The expected counts and positions depend on the
 * 22 chapters of the full list.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { endSession } from '@/data/session/session';
import { startService, startSignedIn } from '@/data/testing';

const path = 'settings/preferences';
const options = { skipTenantHeaders: true };
/**
 * Reading inside an async act also lets pending updates of the app settle before the value is
 * compared.
 */
const stored = () => act(async () => apiClient.get(path, options));
const open = () => renderRouter('./src/app', { initialUrl: '/training' });
const press = async (text: string) => {
  const control = await screen.findByText(text);
  await act(async () => fireEvent.press(control));
};

/** Goes through the chapter that is open. */
async function finishChapter() {
  // Ends by itself on the last step, where the button for completing takes the place of "Sonraki".
  while (screen.queryByText('Sonraki')) fireEvent.press(screen.getByText('Sonraki'));
  await act(async () => fireEvent.press(screen.getByTestId('training-complete')));
}

test('a finished chapter joins those of other devices, and replaces none that failed to load', async () => {
  const { service } = await startSignedIn();
  const progress = { trainingCompleted: ['welcome', 'crm'] };
  await apiClient.patch(path, progress, options);
  service.fail({ outcome: 400, on: /^GET settings/ });
  open();
  await screen.findByText('Tekrar dene');
  await press('Eğitime başla');
  await finishChapter();
  // A chapter was finished while the stored progress was unknown. Writing a list with that chapter
  // alone would have wiped out 'crm', so the stored list must be unchanged.
  expect(await stored()).toEqual(progress);

  await press('Bölüm listesi');
  await press('Tekrar dene');
  await screen.findByText('2 / 22 bölüm');
  await press('Kaldığım yerden devam et');
  // 'welcome' and 'crm' are done, so continuing picks the gap between them, at position 2.
  expect(screen.getByText('2/22 · İlk kurulum')).toBeVisible();
  await finishChapter();
  // After finishing, the player moves to the next position, even though 'crm' was already
  // completed.
  await screen.findByText('3/22 · Cariler');
  expect(await stored()).toEqual({ trainingCompleted: ['welcome', 'crm', 'setup'] });
  expect(screen.getByText('Ekranı aç')).toBeVisible();
});

test('the chapters follow the user’s rights, and somebody signed out sees them all', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  open();
  await waitFor(() => expect(screen.queryByText('Cariler')).toBeNull());
  await screen.findByText('Stoklar');
  screen.unmount();

  // The new service must be started after the old session has ended, so that the app opens with
  // nobody signed in.
  await endSession();
  startService();
  open();
  await screen.findByText('0 / 22 bölüm');
  await press('Eğitim tamam: sonraki adımlar');
  expect(screen.queryByText('Ekranı aç')).toBeNull();
  await finishChapter();
  // Without an account the finished chapter still counts on this screen.
  expect(screen.getByText('1 / 22 bölüm')).toBeVisible();
});
