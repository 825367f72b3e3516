/*
 * Checks how a yearly total is divided over twelve months, then drives the budget screens against
 * a fake service. The long test follows one budget: created from last year's figures, changed
 * elsewhere while its editor is open, then saved. Its steps build on each other, so the counts and
 * lines read late depend on what was written earlier.
 */
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { turkishDay } from '@/lib';
import { press, type } from '@/ui/testing';
import { budgets } from './budgets-api';
import { spreadTotal } from './spread-total';

const open = (path: string) => renderRouter('./src/app', { initialUrl: path });
/**
 * Taken from the Turkish day, as in the form, so that both agree on the year around New Year.
 */
const thisYear = Number(turkishDay(new Date()).slice(0, 4));

// 1000 / 12 rounds to 83.33, and twelve of those make 999.96, not 1000. With 100 and 300 before,
// the shares are 1/4 and 3/4; the ten months that are missing from the list count as zero.
test.each([
  ['evenly where there was nothing, each month rounded by itself', 1000, [], Array(12).fill(83.33)],
  ['by the shares of the months', 1000, [100, 300], [250, 750, ...Array(10).fill(0)]],
])('a total is spread %s', (_, total, before, months) => {
  expect(spreadTotal(total, before)).toEqual(months);
});

test('a budget is made from the year before, once, and changed line by line', async () => {
  const { service } = await startSignedIn();
  const count = async () => (await budgets.list().fetch()).length;
  const before = await count();
  open('/finance/budgets');
  await press('Yeni bütçe');
  type('Bütçe yılı', String(thisYear + 1));
  type('Artış oranı (%)', '%10');
  await press(`${thisYear} gerçekleşeninden oluştur`);
  await screen.findByText('Geçerli bir sayı girin.');

  type('Artış oranı (%)', '12,5');
  // The first press loses its answer and the second sends the budget again. The count may still
  // rise by one only.
  service.fail({ outcome: 'drop-response', on: /^POST budgets/ });
  await press(`${thisYear} gerçekleşeninden oluştur`);
  await press(`${thisYear} gerçekleşeninden oluştur`);
  await screen.findByText(/%12,5 artışla oluşturuldu\.$/);
  await screen.findByText('Henüz başlamadı');
  expect(await count()).toBe(before + 1);

  await press('Düzenle');
  const water = 'Gider · Su';
  await screen.findByLabelText(water);
  // Meanwhile a colleague plans the rent, and something that nobody can choose any more.
  const keyOf = async (name: string) =>
    (await budgets.lines().fetch()).find((line) => line.name === name)?.key ?? '';
  const [budget] = await budgets.list().fetch();
  const theirs = [await keyOf('Kira'), 'closed-category'].map((key) => ({ key, months: Array(12).fill(51) }));
  // The old rent line is taken out first, so that its key doesn't stand twice in the update.
  const lines = budget?.lines.filter(({ key }) => key !== theirs[0]?.key) ?? [];
  await budgets.update(budget?.id ?? '', {
    year: thisYear + 1,
    name: 'Yeni yıl',
    lines: [...lines, ...theirs],
  });

  type(water, '1.250.00');
  await press('Kaydet');
  await screen.findByText('Geçerli bir tutar girin.');
  // Dots group thousands here: 1.200.000 over twelve months is 100,000 each, while 1.250.00 above
  // was refused. The save must also keep the colleague's name and lines, which the open editor had
  // not loaded.
  type(water, '1.200.000');
  await press('Kaydet');
  await screen.findByText(/Bütçe kaydedildi\.$/);
  const [saved] = await budgets.list().fetch();
  expect(saved?.name).toBe('Yeni yıl');
  expect(saved?.lines).toEqual(
    expect.arrayContaining([...theirs, { key: await keyOf('Su'), months: Array(12).fill(100_000) }]),
  );

  await press('Yeni bütçe');
  type('Bütçe yılı', String(thisYear + 1));
  await press(`${thisYear} gerçekleşeninden oluştur`);
  await screen.findByText(`${thisYear + 1} için ikinci bütçe oluşturulsun mu?`);
  // Asking is not creating: the count stays until the question is answered.
  expect(await count()).toBe(before + 1);
});
