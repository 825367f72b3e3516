/*
 * Follows a typed code from the scan screen to the product it opens, including no hit, two hits
 * and an answer that comes too late. `open` starts the scanner and returns the path reader, and
 * `search` enters a code by hand, so no camera is needed.
 */
import { act, fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { pauseResponses, startSignedIn } from '@/data/testing';

async function open() {
  const { getPathname } = renderRouter('./src/app', { initialUrl: '/scan' });
  fireEvent.press(await screen.findByLabelText('Barkod tara'));
  return getPathname;
}

async function search(code: string) {
  fireEvent.changeText(await screen.findByLabelText('Barkodu veya ürün kodunu elle girin'), code);
  fireEvent.press(screen.getByText('Kodu ara'));
}

test('a code of two products lets the user choose whose page opens', async () => {
  await startSignedIn();
  const pathname = await open();
  // A code without a hit leaves the scanner open, so the next search can follow at once.
  await search('0000');
  await screen.findByText(/"0000" için ürün bulunamadı\./);
  await search('KB-MESE');
  fireEvent.press(await screen.findByLabelText('KB-MESE Kenar Bandı Meşe'));
  await waitFor(() => expect(pathname()).toMatch(/^\/inventory\/products\/.+/));
});

test('a code that is found only after the user has closed the scanner opens nothing', async () => {
  await startSignedIn();
  const pathname = await open();
  // Holds back the lookup's answer until `answer()` is called, which places the closing of the
  // scanner between request and answer.
  const answer = pauseResponses(/products\/barcode-lookup/);
  await search('TTK-2611');
  fireEvent.press(screen.getAllByLabelText('Kapat')[0]);
  answer();
  // Gives a late navigation a second of fake time to happen; without it the path would be
  // unchanged merely because it was checked too soon.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(pathname()).toBe('/scan');
});

test('only what the user may do is offered', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 400, on: /^GET users\/me\/permissions/ });
  await open();
  await screen.findByText('Okuyucu cihazlar');
  expect(screen.queryByText('Depo sayımı')).toBeNull();
});
