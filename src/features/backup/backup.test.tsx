/*
 * Tests the backup and migration pages as a signed-in user sees them, against the test service
 * that `startSignedIn` provides. `open` signs in, shows a page and hands back the service, so that
 * a test can make chosen requests fail. Sharing and file writing are replaced, which leaves the
 * calls and file names to check.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { shareAsync } from 'expo-sharing';
import { invalidateQueries } from '@/data';
import { startSignedIn, useFakeTime } from '@/data/testing';
import { Linking } from '@/design-system';
import { press, type } from '@/ui/testing';
import { dataBackups } from './backup-api';

// The mock function records its calls; the last journal test reads the file name from them.
jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: jest.fn() }));
jest.mock('@/devices/files', () => ({
  writeTemporaryFile: async ({ byteLength }: ArrayBuffer, name: string) =>
    `file:///${byteLength > 0 && name}`,
}));

/**
 * Without an address, `startSignedIn` picks its own user.
 */
async function open(page: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl: `/settings/${page}` });
  return service;
}

// Time is faked, so the test moves the clock itself to let a backup get ready.
test('a backup whose answer was lost is followed until it is ready, and the next press takes another', async () => {
  useFakeTime();
  // Replaced so that nothing is opened; the address it was given is fetched at the end.
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const service = await open('backup');
  // Throws if there is no download button at all, so it never returns 0.
  const countOffered = () => screen.getAllByRole('button', { name: / indir \(\.xlsx\)$/ }).length;
  await screen.findByText(/^Elif Çınar · .* MB$/);
  screen.getByText(/^Elif Çınar · Dosya hazırlanırken/);
  const before = countOffered();

  // The backup is started though its answer gets lost, so the count must still rise by one.
  service.fail({ outcome: 'drop-response', on: /^POST data-backups/ });
  await press('Şimdi yedekle');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Yedek hazırlanıyor…' })).toBeDisabled());
  // A backup under way must not be offered for download yet.
  expect(countOffered()).toBe(before);
  await act(() => jest.advanceTimersByTimeAsync(9000));
  await waitFor(() => expect(countOffered()).toBe(before + 1));
  await press('Şimdi yedekle');
  // It is followed also where it has been seen under way.
  await act(() => jest.advanceTimersByTimeAsync(1500));
  // Forces a fresh read halfway, so that the page holds the backup as unfinished before it is
  // ready.
  await act(async () => invalidateQueries('settings:data-backups:'));
  await screen.findByLabelText('Durum: Hazırlanıyor');
  await act(() => jest.advanceTimersByTimeAsync(9000));
  await waitFor(() => expect(countOffered()).toBe(before + 2));

  await press(/ indir \(\.xlsx\)$/);
  await waitFor(() => expect(openURL).toHaveBeenCalled());
  // The address must really serve the file, not just be passed on.
  expect(await fetch(String(openURL.mock.lastCall))).toMatchObject({ status: 200 });
});

test('the schedule shows only as it is stored, and keeps what is typed while it is read again', async () => {
  const service = await open('backup');
  // The first read fails, so the form is reached only by trying again.
  service.fail({ outcome: 400, on: /^GET data-backups.schedule/ });
  await press('Tekrar dene');
  // Six addresses, one above the limit.
  type(/^Alıcılar/, 'sahip@ornek.test '.repeat(6));
  await press('Kaydet');
  screen.getByText('En fazla 5 alıcı girin.');
  // Mixes semicolon, comma, line break and blank between three addresses. The last one lacks its
  // ending and is refused.
  type(/^Alıcılar/, 'sahip@ornek.test; muhasebe@ornek.test,\n ;yedek@ornek');
  await press('Kaydet');
  screen.getByText('Geçerli e-posta girin.');
  await act(async () => invalidateQueries('settings:data-backups:'));
  // Builds on the text found in the field, so the save succeeds only if the fresh read left the
  // typing alone.
  type(/^Alıcılar/, `${screen.getByLabelText(/^Alıcılar/).props.value}.test`);
  // The switch says paused, so turning it on stores `isActive` as false.
  await press('Geçici olarak duraklat', 'switch');
  await press('Kaydet');
  await screen.findByText(/Otomatik yedek kaydedildi\./);
  expect(await dataBackups.schedule().fetch({ fresh: true })).toMatchObject({
    schedule: {
      frequency: 'WEEKLY',
      recipients: ['sahip@ornek.test', 'muhasebe@ornek.test', 'yedek@ornek.test'],
      isActive: false,
    },
  });
});

test('the journal is shared in the columns of the chosen package, for whoever may see it', async () => {
  await open('migration', 'muhasebe@ornek.test');
  await press('Mikro');
  screen.getByText(/^Sütunlar: Fiş Tarihi · Fiş Sıra No · /);
  type('Başlangıç', '2026-01-01');
  // A month without a day is refused by format; the next value is well formed but lies before the
  // start.
  type('Bitiş', '2026-12');
  await press('Excel’i paylaş');
  screen.getByText('Tarihi YYYY-AA-GG biçiminde girin.');
  type('Bitiş', '2025-12-31');
  await press('Excel’i paylaş');
  screen.getByText('Bitiş başlangıçtan önce olamaz.');
  type('Bitiş', '2026-12-31');
  await press('Excel’i paylaş');
  await waitFor(() =>
    expect(shareAsync).toHaveBeenCalledWith(
      'file:///yevmiye-mikro-2026-01-01_2026-12-31.xlsx',
      expect.anything(),
    ),
  );
});

test('whoever moves here is shown the ways that they may go', async () => {
  await open('migration', 'satis@ornek.test');
  await screen.findByText(/^Eski programınızdan/);
  // This user may open the page but isn't offered the journal.
  expect(screen.queryByText('Muhasebeciye yevmiye aktarımı')).toBeNull();

  await open('migration', 'sahip@ornek.test');
  await screen.findByRole('button', { name: 'Cari İçe Aktarma' });
});
