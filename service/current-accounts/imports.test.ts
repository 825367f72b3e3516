/*
 * Imports one small file under each strategy for duplicates and checks the counts and the accounts
 * that result. A helper goes the way a client does: it uploads the file, asks for a preview,
 * starts the import with the suggested mapping, and reads the job. Each case has a service of its
 * own, so no account carries over from one to the next.
 */
import { createService } from '../service';
import { client, enter } from '../testing';

type Account = { id: string; name: string; code: string; phone?: string; balance: string };

/** Imports a file with one account that exists already, one new one and one that is wrong. */
async function importAccounts(duplicateStrategy: string) {
  const service = createService();
  const ask = await client(service);
  const known = await ask<Account>('POST', 'current-accounts', { name: 'Kuzey Yapı', phone: '1' });
  const { code } = known.data;

  const form = new FormData();
  // The first row carries the code of the known account, a new name and no phone. The second has
  // an amount in Turkish style, quoted. The third lacks a name and must be refused.
  const rows = ['Kod;Ad;Tel;Alacak', `${code};Kuzey Yapı A.Ş.;;`, 'K-7;Işık Tekstil;2;"1.250,50"', ';X;3;'];
  form.append('file', new File([rows.join('\n')], 'cariler.csv'));
  const upload = { method: 'POST', headers: await enter(service), body: form };
  const stored = await service.fetch(new Request('https://api.kelvora.example/api/v1/files', upload));
  const fileAssetId = (await stored.json()).data.id;

  const preview = await ask<{ jobId: string; suggestedMapping: object }>(
    'POST',
    'current-accounts/import/preview',
    { fileAssetId },
  );
  // The suggestion is sent back unchanged, so the test also fails if one of the short headings
  // "Kod", "Ad", "Tel" or "Alacak" is no longer recognised.
  const { jobId, suggestedMapping: columnMapping } = preview.data;
  const path = `current-accounts/import/${jobId}`;
  const start = () => ask('POST', `${path}/start`, { columnMapping, duplicateStrategy });
  expect((await start()).status).toBe(200);
  // A job can be started once; the second call must not import the rows again.
  expect((await start()).status).toBe(409);
  const find = async (search: string) =>
    (await ask<Account[]>('GET', `current-accounts?search=${encodeURIComponent(search)}`)).data;
  // The job is read at once, while it may still report that it is in progress; its counts are
  // there from the start, so there is no need to wait.
  return { job: (await ask('GET', path)).data, code, find };
}

test.each([
  ['SKIP', { successCount: 1, updatedCount: 0, skippedCount: 1 }, ['Kuzey Yapı']],
  ['UPDATE', { successCount: 1, updatedCount: 1, skippedCount: 0 }, ['Kuzey Yapı A.Ş.']],
  ['CREATE_NEW', { successCount: 2, updatedCount: 0, skippedCount: 0 }, ['Kuzey Yapı', 'Kuzey Yapı A.Ş.']],
])('accounts that exist already: %s', async (strategy, counts, names) => {
  const { job, code, find } = await importAccounts(strategy);
  // The row without a name fails under every strategy and is listed in the report.
  expect(job).toMatchObject({ ...counts, errorCount: 1, errorReportFileId: expect.any(String) });
  const found = await find('Kuzey Yapı');
  expect(found.map(({ name }) => name).sort()).toEqual(names);
  // Holds in all three cases: the blank phone does not wipe the old one on an update, and a copy
  // gets a code of its own, so this code still finds the first account.
  expect(found.find((account) => account.code === code)).toMatchObject({ phone: '1' });
  // The opening credit of 1.250,50 shows as a negative balance, and the new account keeps the code
  // from the file.
  expect(await find('Işık')).toMatchObject([{ code: 'K-7', balance: '-1250.50' }]);
});
