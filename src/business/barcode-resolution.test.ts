/*
 * Runs scanned codes through `resolveBarcode` and `askForCode` against the service that
 * `startSignedIn` sets up, which therefore comes first in each test. Products are looked up by
 * name, and their ids, SKUs and barcodes are read from the records instead of being written down
 * here. Single answers are replaced where a test needs a certain form of reply or a refusal.
 */
import { apiClient, inventory } from '@/data';
import { startSignedIn } from '@/data/testing';
import { askForCode, resolveBarcode } from './barcode-resolution';

/**
 * The search only supplies the id of its first hit; the record fetched with it has the variants
 * and their barcodes.
 */
const productNamed = async (name: string) => {
  const { items } = await inventory.products.list({ search: name }).fetchPage(1);
  return inventory.products.get(items[0]?.id ?? '').fetch();
};
const barcodeOf = async (name: string) => (await productNamed(name)).variants[0]?.barcodes[0]?.barcode ?? '';

test('a barcode, a lot and a serial number each lead to their product', async () => {
  await startSignedIn();
  const table = await productNamed('Meşe Yemek Masası');
  const barcode = table.variants[0]?.barcodes[0]?.barcode;
  // The blanks around the barcode are trimmed before the service is asked.
  expect(await resolveBarcode(` ${barcode} `)).toMatchObject({
    kind: 'found',
    product: { name: table.name },
    variantId: table.variants[0]?.id,
    passive: false,
  });
  expect(await resolveBarcode('TTK-2611')).toMatchObject({ kind: 'found', lotCode: 'TTK-2611' });
  expect(await resolveBarcode('MMA-26-0118')).toMatchObject({ kind: 'found', serialNumber: 'MMA-26-0118' });
});

test('a code is found as different scanners send it', async () => {
  await startSignedIn();
  expect(await resolveBarcode('TTK*2611')).toMatchObject({ kind: 'found', lotCode: 'TTK-2611' });
  const { baseUnitId } = await productNamed('Meşe Yemek Masası');
  // The first pair is stored with 13 digits and read with 12, so the reading with a zero in front
  // finds it. The second is the reverse: the leading zero of the 13 digits is dropped.
  for (const [stored, read] of [
    ['0012345678905', '012345678905'],
    ['036000291452', '0036000291452'],
  ] as const) {
    const { id } = await inventory.products.create({ name: stored, baseUnitId, primaryBarcode: stored });
    expect(await resolveBarcode(read)).toMatchObject({ kind: 'found', product: { id } });
  }
});

test('an SKU in any case stands for its variant, also where another product has it as its code', async () => {
  await startSignedIn();
  const [edging, oldCard] = [await productNamed('Kenar Bandı 22 mm'), await productNamed('Kenar Bandı Meşe')];
  const variantId = (sku: string) => edging.variants.find((variant) => variant.sku === sku)?.id;
  // A null `matchKind` shows that the product search found the SKU, not the barcode lookup.
  expect(await resolveBarcode('kb-ceviz')).toMatchObject({
    kind: 'found',
    variantId: variantId('KB-CEVIZ'),
    matchKind: null,
  });

  // KB-MESE is an SKU of the first product and the code of the second, which stands for its
  // default variant. Neither wins, so both are offered.
  const resolution = await resolveBarcode('KB-MESE');
  expect(resolution).toMatchObject({ kind: 'multiple', code: 'KB-MESE' });
  const matches = 'matches' in resolution ? resolution.matches : [];
  // Both sides are sorted, because the order of the search hits doesn't matter here.
  expect(matches.map((match) => match.variantId).sort()).toEqual(
    [variantId('KB-MESE'), oldCard.variants[0]?.id].sort(),
  );
});

test('the service tells what a code names of the product or beside it', async () => {
  await startSignedIn();
  const { id, status, variants } = await productNamed('Kenar Bandı 22 mm');
  const variantId = variants[1]?.id;
  const named = { variant: { id: variantId }, lot: { lotCode: 'L1' }, serial: { serialNumber: 'S1' } };
  // The variant, lot and serial stand inside the product in the first answer and next to it in the
  // second. `resolve` spreads both levels into one object, so either place must give the same
  // result.
  for (const answer of [{ product: { id, status, ...named } }, { product: { id, status }, ...named }]) {
    // Only the lookup, being the first call, gets this answer; the product is then loaded from the
    // service as usual.
    jest.spyOn(apiClient, 'get').mockResolvedValueOnce({ outcome: 'FOUND', ...answer });
    expect(await resolveBarcode('869')).toMatchObject({ variantId, lotCode: 'L1', serialNumber: 'S1' });
  }
});

test('the QR code of a product label stands for its variant, whatever form the text has', async () => {
  await startSignedIn();
  const edging = await productNamed('Kenar Bandı 22 mm');
  const variantId = edging.variants[1]?.id;
  // The variant's id is picked out by its pattern, so it may stand in JSON or in the middle of an
  // address.
  for (const label of [
    JSON.stringify({ v: 1, t: 'pv', id: variantId }),
    `https://ornek.test/etiket/${variantId}?surum=1&firma=${'a'.repeat(60)}`,
  ]) {
    expect(await resolveBarcode(label)).toMatchObject({
      kind: 'found',
      product: { id: edging.id },
      variantId,
    });
  }

  // Nothing in this one tells the variant.
  const { id: productId } = edging;
  // The answer names a product with several variants and the text contains no id, so the choice
  // among all of them is left to the user.
  jest.spyOn(inventory.productQr, 'resolve').mockResolvedValueOnce({ outcome: 'FOUND', productId });
  const unclear = await resolveBarcode('PV1.k7Qz');
  expect('matches' in unclear && unclear.matches.map((match) => match.variantId)).toEqual(
    edging.variants.map(({ id }) => id),
  );
});

test('a lookup that knows no labels gets the SKU, but none for the barcode of a box', async () => {
  await startSignedIn();
  const [hinge] = (await productNamed('Frenli Menteşe')).variants;
  const asked: string[] = [];
  // No answer ever counts as known, so each code goes on to the label step after its own readings.
  const ask = (code: string) =>
    askForCode(
      code,
      async (reading) => asked.push(reading),
      () => false,
    );
  const box = hinge?.barcodes.find(({ unitId }) => unitId)?.barcode ?? '';
  await ask(box);
  await ask(`etiket:${hinge?.id}`);
  // The box is asked for once: its readings are all alike and collapse in the set, and a barcode
  // that belongs to a variant isn't replaced by the SKU of a single piece. The label has no such
  // barcode, so its SKU follows.
  expect(asked).toEqual([box, `etiket:${hinge?.id}`, hinge?.sku]);
});

test('products out of use, and codes of none', async () => {
  const { service } = await startSignedIn();
  // A passive product is still found, with a flag, while an archived one yields no product at all.
  expect(await resolveBarcode(await barcodeOf('Sehpa Truva'))).toMatchObject({
    kind: 'found',
    passive: true,
  });
  expect(await resolveBarcode(await barcodeOf('Sehpa Likya'))).toMatchObject({ kind: 'archived' });
  expect(await resolveBarcode('0000')).toEqual({ kind: 'not-found', code: '0000' });

  // The service may take such a text for no label at all.
  service.fail({ outcome: 400, on: /qr\/resolve/ });
  const address = `https://ornek.test/${'a'.repeat(60)}`;
  // The refusal counts as an unknown label, so the lookup ends in 'not-found' instead of throwing.
  expect(await resolveBarcode(address)).toEqual({ kind: 'not-found', code: address });
});
