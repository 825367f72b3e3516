/*
 * Fetches the journal export through the service as a signed-in member and reads the answered
 * workbook back as rows of text. It checks the first headings, that debit and credit agree, and
 * that an empty period still answers the headings.
 */
import { createService } from '../service';
import { readSheet } from '../sheet';
import { enter } from '../testing';

test('the journal export holds both sides of every posted entry in the columns of the package', async () => {
  const service = createService();
  const headers = await enter(service, 'muhasebe@ornek.test');
  const read = async (range: string) => {
    const address = `https://api.kelvora.example/api/v1/accounting/export/journal?format=LOGO&${range}`;
    const bytes = await (await service.fetch(new Request(address, { headers }))).bytes();
    return readSheet({ name: 'yevmiye.xlsx', mimeType: '', bytes });
  };
  const [headings = [], ...rows] = await read('dateFrom=2000-01-01&dateTo=2099-12-31');
  expect(headings.slice(0, 4)).toEqual(['Fiş No', 'Tarih', 'Hesap Kodu', 'Hesap Açıklaması']);
  // Turns "12,50" into 1250 before adding, so the sums compare as whole numbers; a heading that
  // isn't found gives NaN and fails the checks.
  const totalOf = (heading: string) =>
    rows.reduce(
      (total, row) => total + Math.round(Number(row[headings.indexOf(heading)]?.replace(',', '.')) * 100),
      0,
    );
  // Without this, an export of no rows would pass the next check with 0 on both sides.
  expect(totalOf('Borç')).toBeGreaterThan(0);
  expect(totalOf('Alacak')).toBe(totalOf('Borç'));
  expect(await read('dateFrom=2000-01-01&dateTo=2000-12-31')).toEqual([headings]);
});
