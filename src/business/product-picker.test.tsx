/*
 * Runs the picker in a small host against a test service and checks which SKUs reach `onPick`.
 * Each test calls `open` first, which signs in, empties the shared list of picks and renders the
 * host. Where timing matters, the answer for a product is held back, so that another press or the
 * closing falls before it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { pauseResponses, startSignedIn } from '@/data/testing';
import type * as Domain from '@/domain';
import { press, type } from '@/ui/testing';
import { ProductPicker } from './product-picker';
import type { ProductPick } from './use-barcode-lookup';

// Makes the camera the active device. Jest lifts this call above the imports, so the constant is
// fetched inside the factory and not taken from an import.
jest.mock('@/devices/scanner-store', () => ({
  useScannerDevices: () => ({ active: jest.requireActual<typeof Domain>('@/domain').CAMERA_DEVICE }),
}));

/**
 * Holds the SKU of each pick in order, or '' where the picked variant isn't among those of the
 * product.
 */
const picks: string[] = [];

function Host({ many = false }) {
  const [visible, setVisible] = useState(true);
  const add = ({ product, variantId }: ProductPick) =>
    picks.push(product.variants.find(({ id }) => id === variantId)?.sku ?? '');
  return (
    <ProductPicker visible={visible} stockedOnly many={many} onClose={() => setVisible(false)} onPick={add} />
  );
}

async function open(many = false) {
  const { service } = await startSignedIn();
  // Emptied in place, as the host adds to this very array.
  picks.length = 0;
  render(<Host many={many} />);
  return service;
}

test('the search waits for a pause in typing and asks for active products alone', async () => {
  const service = await open();
  await screen.findAllByText(/^Kullanılabilir/);
  // These changes follow each other without a pause, so only the last is searched for, and
  // trimmed: 'cev ' is sent as 'cev'. The other request expected below is the list for the empty
  // search.
  for (const text of ['c', 'ce', 'cev ']) type('Ürün ara', text);
  await screen.findByText('URN000002 — Ceviz Yemek Masası 220 cm');
  const searches = service.requests.map(({ path }) => path).filter((path) => path.startsWith('products?'));
  expect(searches).toEqual([
    'products?pageSize=30&status=ACTIVE&type=STOCKED&page=1',
    'products?search=cev&pageSize=30&status=ACTIVE&type=STOCKED&page=1',
  ]);
});

test('a product that is pressed again while it loads is picked once', async () => {
  await open();
  type('Ürün ara', 'levha');
  const row = await screen.findByText('URN000014 — MDF Levha 18 mm');
  // Matches the request for a single product, whose path ends in its id, but not the searches,
  // which go on with `?` after `products`.
  const answer = pauseResponses(/products\/[\w-]+$/);
  // Another row is pressed first. Its answer arrives as well, but must not be picked, because a
  // later press has replaced it.
  fireEvent.press(screen.getByText('URN000015 — Suntalam Levha 18 mm'));
  fireEvent.press(row);
  fireEvent.press(row);
  await act(async () => answer());
  // Gives a wrong further pick the time to show up before the list is compared.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(picks).toEqual(['URN000014']);
});

test('a product that is still loading as the picker closes is not picked', async () => {
  await open();
  const [row] = await screen.findAllByText(/^URN0/);
  const answer = pauseResponses(/products\/[\w-]+$/);
  fireEvent.press(row);
  await press('Kapat');
  await act(async () => answer());
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  expect(picks).toEqual([]);
});

test('a product with variants asks for one', async () => {
  await open();
  type('Ürün ara', 'kenar');
  fireEvent.press(await screen.findByText('URN000022 — Kenar Bandı 22 mm'));
  await screen.findByText('Renk: Beyaz, Yüzey: Parlak');
  const variant = screen.getByLabelText('Varyant KB-BEYAZ');
  // Both presses share one `act`, so the variant is still on screen for the second. It has to be
  // ignored without the help of a new render.
  act(() => {
    fireEvent.press(variant);
    fireEvent.press(variant);
  });
  expect(picks).toEqual(['KB-BEYAZ']);
});

test('a scanned service is no choice where stock is asked for', async () => {
  await open();
  fireEvent.press(screen.getByLabelText('Barkod tara'));
  type('Barkodu veya ürün kodunu elle girin', 'URN000020');
  fireEvent.press(screen.getByText('Kodu ara'));
  await screen.findByText(/URN000020 stokta tutulan bir ürün değil/);
  expect(picks).toEqual([]);
});

test('whole codes are added one after the other, and Enter takes nothing else', async () => {
  await open(true);
  const field = () => screen.getByLabelText('Ürün ara');
  const enter = (text: string) => {
    type('Ürün ara', text);
    fireEvent(field(), 'submitEditing');
  };
  const pass = (ms: number) => act(() => new Promise((resolve) => setTimeout(resolve, ms)));
  // The same code twice counts as two picks, the unknown code is reported as missed, and the
  // service URN000020 isn't picked, as only stock is offered.
  for (const code of ['URN000004', 'YOK-12345', 'URN000004', 'URN000020']) enter(code);
  // The phone stalls while the scanner types.
  type('Ürün ara', 'U');
  await pass(250);
  for (const text of ['URN0', 'URN00', 'URN000', 'URN0000', 'URN00000']) type('Ürün ara', text);
  enter('URN000005');
  await screen.findByText(/Eklenmeyenler: YOK-12345, /);
  await screen.findByText(/Berjer.* eklendi\.$/);
  // An Enter that comes sooner is the scanner's second end key.
  await pass(150);
  enter('kitap');
  await screen.findByText('URN000007 — Kitaplık 5 Raflı');
  await pass(150);
  // 'kitap' isn't a whole code, so Enter leaves it in the field as a search and adds no pick.
  expect(field()).toHaveProp('value', 'kitap');
  expect(picks).toEqual(['URN000004', 'URN000004', 'URN000005']);
});
