/*
 * Tests imports and exports from end to end, through the same requests that a client sends. Each
 * test opens a service of its own and gets helpers that upload and import a table, find a product
 * and read a download back as rows. An import takes an upload, a preview and a start, in that
 * order, since each step needs an id from the one before.
 */
import type { InventoryImportJob, InventoryImportPreview } from '@/data/api/inventory/import-export';
import { createService } from '../service';
import { readSheet } from '../sheet';
import { client, enter } from '../testing';

async function open() {
  const service = createService();
  const headers = await enter(service);
  const ask = await client(service);
  /** Imports a table, whose cells stand apart by semicolons, with the mapping that the service suggests. */
  async function importFile(importType: string, rows: readonly string[], duplicateStrategy = 'SKIP') {
    const form = new FormData();
    form.append('file', new File([rows.join('\n')], 'stok.csv'));
    const upload = new Request('https://api.kelvora.example/api/v1/files', {
      method: 'POST',
      headers,
      body: form,
    });
    const { data: file } = await (await service.fetch(upload)).json();
    const preview = await ask<InventoryImportPreview>('POST', 'inventory-imports/preview', {
      fileAssetId: file.id,
      importType,
    });
    // The suggested mapping goes back unchanged, so the tests also depend on headings such as
    // "Kod" and "Ürün kodu" being recognised.
    const { jobId, suggestedMapping: columnMapping } = preview.data;
    const started = await ask('POST', `inventory-imports/${jobId}/start`, {
      columnMapping,
      duplicateStrategy,
    });
    // Refused rows don't fail the request; they show up in the counts of the job.
    expect(started.status).toBe(200);
    // Takes the first job of the list for the one just started, so the newest has to come first.
    const [job] = (await ask<InventoryImportJob[]>('GET', 'inventory-imports')).data;
    return job;
  }
  const find = async (search: string) =>
    (await ask<Record<string, unknown>[]>('GET', `products?search=${encodeURIComponent(search)}`)).data[0];
  // The answer holds only an address, which the same service then serves.
  const download = async (path: string) => {
    const { data } = await ask<{ url: string }>('GET', path);
    const answer = await service.fetch(new Request(data.url));
    return readSheet({ name: 'stok.csv', mimeType: '', bytes: new Uint8Array(await answer.arrayBuffer()) });
  };
  return { ask, importFile, find, download };
}

/**
 * The first row writes its price the Turkish way, to be stored as 1250.50. The second names a unit
 * that doesn't exist and is the bad row.
 */
const cards = [
  'Ürün kodu;Ürün adı;Birim;Satış fiyatı',
  'RAF-1;Duvar Rafı;ADET;1.250,50',
  'RAF-2;Köşe Rafı;KUTU;900',
];

test('a bad row stands in the report, the others are written, and what is known follows the choice', async () => {
  const { importFile, find, download } = await open();
  const job = await importFile('PRODUCTS', cards);
  expect(job).toMatchObject({ successCount: 1, errorCount: 1, skippedCount: 0 });
  expect(await download(`inventory-imports/${job?.id}/error-report-url`)).toEqual([
    ['Ürün kodu', 'Ürün adı', 'Birim', 'Satış fiyatı', 'Hata'],
    ['RAF-2', 'Köşe Rafı', 'KUTU', '900', '"KUTU" kodlu kayıt yok.'],
  ]);
  expect(await find('RAF-1')).toMatchObject({ defaultSalePrice: '1250.50' });

  // No field takes what stands in a column without a name.
  const dearer = ['Kod;Fiyat;', 'RAF-1;1.400;eski', 'RAF-9;10;'];
  // RAF-1 is known and skipped. RAF-9 is new, but a code and a price don't make a product, so it
  // fails under either strategy.
  expect(await importFile('PRODUCTS', dearer)).toMatchObject({ skippedCount: 1, errorCount: 1 });
  expect(await importFile('PRODUCTS', dearer, 'UPDATE')).toMatchObject({ successCount: 1, errorCount: 1 });
  // The file has no column for the name, so the update leaves it alone; "1.400" is read as 1400.
  expect(await find('RAF-1')).toMatchObject({ name: 'Duvar Rafı', defaultSalePrice: '1400' });
  const more = ['Kod;Ad;Birim', 'RAF-1;Duvar Rafı;ADET', 'RAF-3;Mutfak Rafı;ADET'];
  // The known RAF-1 stops the file, and RAF-3 after it counts as an error too, though nothing is
  // wrong with it.
  expect(await importFile('PRODUCTS', more, 'FAIL')).toMatchObject({ successCount: 0, errorCount: 2 });
  expect(await find('RAF-3')).toBeUndefined();
});

test('goods, batches, serial numbers, barcodes and prices go to the product that their row names', async () => {
  const { importFile, find } = await open();
  await importFile('PRODUCTS', cards);
  const product = await find('RAF-1');
  const one = { successCount: 1, errorCount: 0 };
  const goods = ['Kod;Depo;Miktar;Maliyet', 'RAF-1;MERKEZ;12,5;800'];
  expect(await importFile('OPENING_STOCK', goods)).toMatchObject(one);
  expect(await importFile('LOTS', ['Kod;Depo;Lot;Miktar', 'RAF-1;MERKEZ;L-7;3'])).toMatchObject(one);
  // The same lot in the same warehouse is known, so its 3 pieces aren't booked again.
  expect(await importFile('LOTS', ['Kod;Depo;Lot;Miktar', 'RAF-1;MERKEZ;L-7;3'])).toMatchObject({
    skippedCount: 1,
  });
  // Has no quantity column, as a serial number stands for one piece.
  expect(await importFile('SERIALS', ['Kod;Depo;Seri no', 'RAF-1;MAGAZA;S-1'])).toMatchObject(one);
  expect(await importFile('BARCODES', ['Kod;Barkod', 'RAF-1;8690000000012'])).toMatchObject(one);
  expect(await importFile('PRICE_LIST_ITEMS', ['Kod;Fiyat', 'RAF-1;990'])).toMatchObject(one);
  // 12.5 from the opening stock, 3 from the lot and 1 from the serial number make 16.5, over both
  // warehouses.
  expect(await find('8690000000012')).toMatchObject({ id: product?.id, stockOnHand: '16.5' });
});

test('the products are exported as they are imported', async () => {
  const { ask, download } = await open();
  await ask('POST', 'inventory-exports', { exportType: 'PRODUCTS', format: 'CSV' });
  const [job] = (await ask<{ id: string; status: string }[]>('GET', 'inventory-exports')).data;
  expect(job?.status).toBe('PROCESSING');
  // Sets the clock 1500 ms ahead, beyond the 1000 ms that a file takes, so the test needn't wait.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 1500);
  const [fields, ...rows] = await download(`inventory-exports/${job?.id}/download-url`);
  expect(fields?.slice(0, 3)).toEqual(['code', 'name', 'type']);
  expect(rows[0]?.slice(0, 3)).toEqual(['URN000001', 'Meşe Yemek Masası 180 cm', 'STOCKED']);
  // Gives the real clock back to whatever runs next.
  jest.restoreAllMocks();
});
