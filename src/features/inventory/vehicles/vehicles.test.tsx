/*
 * Drives the vehicle screens through the router as a user would, then reads the outcome back
 * through the data layer. Scans are the main subject: setConnected and service.fail stage lost
 * connections and lost answers, and the final counts show that each scan counted once. The later
 * tests cover labels and boxes, the way from a label to its product, and an edit that meets a
 * colleague's change.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { deviceStore, inventory } from '@/data';
import { setConnected, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

const { vehicles, vehicleStockChecks: checks } = inventory;

/**
 * Found by its code in the list, then fetched by id, so that callers get the current version and
 * texts.
 */
async function findVan() {
  const [van] = (await vehicles.list({ search: 'ARAC-01' }).fetchPage(1)).items;
  return vehicles.get(van?.id ?? '').fetch({ fresh: true });
}

describe('a check of the own van', () => {
  /** Starts a check as the user does who drives the van, and tells the codes of what is on board. */
  async function startCheck() {
    const { service } = await startSignedIn({ email: 'depo@ornek.test' });
    const { getPathname } = renderRouter('./src/app', { initialUrl: '/inventory/vehicle-stock-control' });
    await press('Kontrol başlat');
    await waitFor(() => expect(getPathname()).toMatch(/vehicle-stock-control\/.+/));
    // Waits until the check is on screen with its four lines unscanned, as the path changes before
    // that.
    await screen.findByLabelText('Okunmadı: 4');
    const id = getPathname().split('/').at(-1) ?? '';
    const read = () => checks.get(id).fetch({ fresh: true });
    const { lines } = await read();
    const codeOf = (name: string) => lines.find(({ productName }) => productName === name)?.productCode ?? '';
    // Leaves out lines that stand at '0', so comparing the whole object also catches a product
    // that was counted by mistake.
    const counted = async () =>
      Object.fromEntries(
        (await read()).lines
          .filter(({ countedQuantity }) => countedQuantity !== '0')
          .map(({ productName, countedQuantity }) => [productName, countedQuantity]),
      );
    return { service, read, counted, chair: codeOf('Meşe Sandalye'), varnish: codeOf('Parlak Vernik') };
  }

  async function scan(code: string) {
    type('Manuel barkod / QR', code);
    await press('Ekle');
  }

  test('has every scan once, whatever the connection does, before it is handed in', async () => {
    const { service, read, counted, chair, varnish } = await startCheck();
    // With the device's storage failing, the scan can't be queued and so is never sent. It has to
    // be made again and is no part of the final count.
    const full = jest.spyOn(deviceStore, 'set').mockRejectedValue(new Error('No room is left.'));
    await scan(chair);
    await screen.findByText(/telefona kaydedilemedi\. Yeniden okutun\./);
    full.mockRestore();
    await scan(chair);
    await screen.findByText(/okundu\.$/);

    // Offline, the chair and the varnish wait as two scans. Undo takes back the newest, the
    // varnish, by a third scan of -1, so the number waiting rises to 3 instead of falling to 1.
    act(() => setConnected(false));
    await scan(chair);
    await scan(varnish);
    await screen.findByText(/2 okuma senkron bekliyor/);
    await press('Son okumayı geri al');
    await screen.findByText(/3 okuma senkron bekliyor/);
    // Marking the rest as missing and handing in both need the waiting scans to be sent first, so
    // each stops with the same message while offline.
    await press('Okunmayanları eksik say');
    await press('Onayla');
    await screen.findByText(/Gönderilmeyi bekleyen okumalar var/);
    await press('Vazgeç');
    await press('Gönder');
    await screen.findByText(/Gönderilmeyi bekleyen okumalar var/);

    // One answer gets lost on the way back, so that scan is sent again under the same operation id
    // and must not count twice.
    service.fail({ outcome: 'drop-response', on: /scan$/ });
    act(() => setConnected(true));
    await scan(chair);
    await press('Gönder');
    await screen.findByLabelText('Durum: Gönderildi');
    // One chair before the connection went, one without it and one after make 3. The varnish went
    // up by 1 and down by 1, so it is back at '0' and left out.
    expect(await counted()).toEqual({ 'Meşe Sandalye': '3' });
    expect((await read()).status).toBe('SUBMITTED');

    // Two characters are one too few for a reason, so nothing is rejected and the check can still
    // be approved.
    type('Red nedeni', 'ab');
    await press('Reddet');
    screen.getByText(/Red nedeni en az 3 karakter olmalı/);
    await press('Onayla');
    await screen.findByLabelText('Durum: Onaylandı');
  });

  test('names the code that the service refuses, which holds up no other', async () => {
    const { service, read, counted, chair } = await startCheck();
    act(() => setConnected(false));
    // Queued ahead of the chair, to show that a refused code doesn't block the scan behind it.
    // Only the chair counts as synchronised, hence the 1 below.
    await scan('YOK-1');
    await scan(chair);
    await screen.findByText(/2 okuma senkron bekliyor/);
    act(() => setConnected(true));
    await screen.findByText(/YOK-1 \(1 kez\)/);
    await screen.findByText(/1 çevrimdışı okuma senkronize edildi/);
    await press('Okunmayanları eksik say');
    await press('Onayla');
    // The chair is among the four missing lines although one was counted: a count above 0 alone
    // doesn't make a line present.
    await screen.findByLabelText('Eksik: 4');
    expect(await counted()).toEqual({ 'Meşe Sandalye': '1' });
    await press('Gördüm, listeyi kaldır');
    await waitFor(() => expect(screen.queryByText(/YOK-1/)).toBeNull());

    // A colleague hands the check in while a scan waits.
    const restore = service.fail({ outcome: 'drop', on: /scan$/, times: 9 });
    // This scan stays in the queue because its requests fail. The check is then submitted past the
    // screen, so once the requests get through again, the scan comes too late to count.
    await scan(chair);
    await checks.submit((await read()).id);
    restore();
    await press('Şimdi senkronize et');
    await screen.findByText(/\(1 kez\): Kontrol kapandıktan sonra ulaştı\./);
  });

  test('takes one code after the other while the scanner is open', async () => {
    const { counted, chair, varnish } = await startCheck();
    await press('Kamera ile tara');
    // The chair twice in a row has to give 2, as each scan gets an operation id of its own.
    for (const code of [chair, chair, varnish]) {
      type('Barkodu veya ürün kodunu elle girin', code);
      await press('Kodu ara');
    }
    // Asked repeatedly, since the scanner doesn't wait for one scan to be sent before it takes the
    // next.
    await waitFor(async () =>
      expect(await counted()).toEqual({ 'Meşe Sandalye': '2', 'Parlak Vernik': '1' }),
    );
  });
});

test('a van check reads the labels of the company, and asks how much is in a box', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  const [hinge] = (await inventory.products.list({ search: 'Frenli Menteşe' }).fetchPage(1)).items;
  const { variants } = await inventory.products.get(hinge?.id ?? '').fetch();
  const { id } = await checks.create({ vehicleId: (await findVan()).id });
  renderRouter('./src/app', { initialUrl: `/inventory/vehicle-stock-control/${id}` });
  await screen.findByLabelText('Manuel barkod / QR');
  const scan = async (code: string) => {
    type('Manuel barkod / QR', code);
    await press('Ekle');
  };
  // A label holds a whole JSON text; the message calls it "QR etiketi" instead of quoting it.
  await scan(JSON.stringify({ v: 1, t: 'pv', id: variants[0]?.id }));
  await screen.findByText(/QR etiketi okundu\.$/);
  // A barcode with a unitId belongs to another unit, here a box. It counts as 1 piece, and the
  // notice asks for the real quantity.
  await scan(variants[0]?.barcodes.find(({ unitId }) => unitId)?.barcode ?? '');
  await screen.findAllByText(/koli barkodu 1 adet sayıldı/);
  await press(/Frenli Menteşe.* miktarı yaz$/);
  type('Sayılan miktar', '');
  await press('Kaydet');
  await screen.findByText(/ürün yoksa 0 girin/);
  // The typed quantity replaces what the two scans before it counted: the line reads 25, not 27.
  type('Sayılan miktar', '25');
  await press('Kaydet');
  await screen.findByText(/Sayılan 25/);
});

test('the label on a product leads to its page', async () => {
  await startSignedIn();
  const { getPathname } = renderRouter('./src/app', { initialUrl: '/inventory/vehicle-stock-control' });
  await press('QR ile ürün bul');
  // The scanner is opened only once: a code that leads nowhere leaves it open, so the next can be
  // typed straight away.
  const read = async (code: string) => {
    type('Barkodu veya ürün kodunu elle girin', code);
    await press('Kodu ara');
  };
  await read('https://ornek.test');
  await screen.findByText(/Ürün bulunamadı\.$/);
  await read('KB-MESE');
  await screen.findByText(/Birden fazla ürün eşleşti\. Manuel arama kullanın\.$/);
  const [hinge] = (await inventory.products.list({ search: 'Frenli Menteşe' }).fetchPage(1)).items;
  const { variants } = await inventory.products.get(hinge?.id ?? '').fetch();
  // The label carries the id of a variant, but the page that opens is that of its product.
  await read(`etiket:${variants[0]?.id}`);
  await waitFor(() => expect(getPathname()).toBe(`/inventory/products/${hinge?.id}`));
});

test("a vehicle's emptied texts are cleared, beside what a colleague has changed", async () => {
  await startSignedIn();
  const { id, version } = await findVan();
  renderRouter('./src/app', { initialUrl: '/inventory/vehicles' });
  await press(/^Montaj Aracı/);
  await press('Düzenle');
  await screen.findByDisplayValue('Transit');
  type('Notlar', '');
  // Saved while the form is open, so the form still holds the older version. The first save
  // therefore meets a conflict, and the user has to apply the changes to the current version and
  // save again.
  await vehicles.update(id, { version, model: 'Custom' });
  await press('Kaydet');
  await press('Değişikliklerimi güncel sürüme uygula');
  await press('Kaydet');
  // A cleared text is gone from the vehicle altogether, not kept as an empty one.
  await waitFor(async () => expect(await findVan()).not.toHaveProperty('notes'));
  expect(await findVan()).toMatchObject({ model: 'Custom' });
});
