/*
 * Goes through three finance pages in one session: a budget for next year, the cash forecast, and
 * interest for late payers. Each part opens its page by address, which works once `openCompany`
 * has stored the choice of company.
 */
import { turkishDay } from '@/lib';
import { expect, openCompany, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

test('the owner plans a year, sees where the money will be, and charges those who pay late', async ({
  app,
}) => {
  // The year is cut from the front of the Turkish date, so a day in 2031 gives 2032. The button
  // below names the year before it, 2031, whose actual figures the budget is made from.
  const nextYear = Number(turkishDay(new Date()).slice(0, 4)) + 1;
  await openCompany(app);
  await app.goto('/finance/budgets');
  await press(app, 'Yeni bütçe');
  await type(app, 'Bütçe yılı', String(nextYear));
  await type(app, 'Artış oranı (%)', '20');
  await press(app, `${nextYear - 1} gerçekleşeninden oluştur`);
  await expect(app.getByText(/%20 artışla oluşturuldu/)).toBeVisible();
  await press(app, 'Düzenle');
  await type(app, 'Gider · Kira', '600.000');
  await press(app, 'Kaydet');
  await expect(app.getByLabel('Yıllık bütçe: ₺600.000,00')).toBeVisible();

  await app.goto('/finance/cash-forecast');
  const chart = app.getByRole('img', { name: /^Önümüzdeki 30 günün tahmini bakiyesi/ });
  // A point near the left edge is enough to make the chart tell a day's balance.
  await chart.click({ position: { x: 5, y: 100 } });
  await expect(app.getByText(/: bakiye ₺/)).toBeVisible();
  await press(app, '90 gün');
  await expect(app.getByRole('img', { name: /^Önümüzdeki 90 günün/ })).toBeVisible();

  await app.goto('/finance/late-interest');
  await app.getByRole('checkbox', { name: /Gökkuşağı İnşaat/ }).click();
  await press(app, /^Vade farkı faturası kes/);
  await expect(app.getByText(/Taslak vade farkı faturası: SFT/)).toBeInViewport();
  // The count is taken after the invoice is made, when one customer is left to tick.
  await expect(app.getByRole('checkbox')).toHaveCount(1);
  await press(app, /faturayı aç$/);
  await expect(app.getByText('Gökkuşağı İnşaat').last()).toBeVisible();
});
