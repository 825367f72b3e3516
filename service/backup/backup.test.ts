/*
 * Fetches the first finished backup in the list by its download link and searches the raw file for
 * what must and must not be in it.
 */
import { createService } from '../service';
import { client } from '../testing';

type Backup = { id: string; status: string; sizeBytes: number | null };

test('a backup holds the company as a sheet for each table, and no keys or passwords', async () => {
  const service = createService();
  const call = await client(service);
  const { data: backups } = await call<Backup[]>('GET', 'data-backups');
  const [last] = backups.filter(({ status }) => status === 'COMPLETED');
  const { data } = await call<{ url: string }>('GET', `data-backups/${last?.id}/download-url`);
  const bytes = await (await service.fetch(new Request(data.url))).bytes();
  // The size in the list must be that of the very file that is sent.
  expect(bytes).toHaveLength(last?.sizeBytes ?? 0);

  // Names can be found in the bytes only as long as the workbook stores its sheets uncompressed.
  const file = new TextDecoder().decode(bytes);
  for (const kept of ['<sheet name="currentAccounts"', 'Ada Mimarlık', '<sheet name="ecommerceChannels"'])
    expect(file).toContain(kept);
  for (const secret of ['ornek-anahtar', 'ornek-sifre', 'credentials']) expect(file).not.toContain(secret);
});
