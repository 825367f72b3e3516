/*
 * Checks which labels the QR screen asks the service for, and when it asks for none. The device
 * modules are replaced, so the finished PDF can be followed up to the share sheet without touching
 * files. The first test goes through a whole request, the second through the two refusals.
 */
import { act, fireEvent } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { offerFile } from '@/devices/share-sheet';

// Jest hoists these mocks above the imports, so the `offerFile` imported here is the mock itself.
jest.mock('@/devices/share-sheet', () => ({ offerFile: jest.fn() }));
// The returned address carries the file's first four bytes, which lets the test see that a real
// PDF came through: "qr-etiketler-1.pdf %PDF".
jest.mock('@/devices/files', () => ({
  writeTemporaryFile: async (content: ArrayBuffer, name: string) =>
    `${name} ${String.fromCharCode(...new Uint8Array(content.slice(0, 4)))}`,
}));

const submit = () => act(async () => fireEvent.press(screen.getByText('PDF oluştur ve paylaş')));
const toggle = async (name: RegExp | string) =>
  fireEvent.press(await screen.findByRole('checkbox', { name }));

test('labels are for all chosen products, also those of an earlier search', async () => {
  await startSignedIn();
  // Only watches: without a mock implementation the spy still calls the real method.
  const request = jest.spyOn(inventory.productQr, 'labelsPdf');
  renderRouter('./src/app', { initialUrl: '/inventory/qr-labels' });

  await toggle(/Parlak Vernik/);
  fireEvent.changeText(screen.getByLabelText('Ürün ara'), 'KB-CEVIZ');
  fireEvent(screen.getByLabelText('Ürün ara'), 'submitEditing');
  await toggle(/Kenar Bandı 22 mm/);
  await screen.findByText('Ürünler (2 seçili)');
  // Switched off and on again, the product code moves to the end, hence `name`, `qr`, `code`
  // below.
  await toggle('Ürün kodu');
  await toggle('Ürün kodu');
  await submit();

  const { items } = await inventory.products.list({ search: 'KB-CEVIZ' }).fetchPage(1);
  const { variants } = await inventory.products.get(items[0]?.id ?? '').fetch();
  expect(request).toHaveBeenCalledWith({
    size: '40x30',
    fields: ['name', 'qr', 'code'],
    items: [{ productVariantId: expect.any(String) }, { productVariantId: variants[0]?.id }],
  });
  expect(offerFile).toHaveBeenCalledWith(
    expect.stringMatching(/^qr-etiketler-\d+\.pdf %PDF$/),
    'application/pdf',
  );
});

test('nothing is asked for without a product and a field', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/inventory/qr-labels' });
  await toggle(/Parlak Vernik/);
  // All three fields are chosen at the start, so one press on each leaves none.
  for (const field of ['Ürün adı', 'Ürün kodu', 'QR kod']) await toggle(field);
  await submit();
  await screen.findByText(/En az bir etiket alanı seçin\./);
  // Lets go of the product while the fields are still empty; the missing product is then what the
  // message names.
  await toggle(/Parlak Vernik/);
  await submit();
  await screen.findByText(/En az bir ürün seçin\./);
  expect(service.requests.filter(({ path }) => path.includes('qr-labels'))).toEqual([]);
});
