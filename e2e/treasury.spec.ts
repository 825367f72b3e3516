/*
 * Checks three money flows against the balances the service reports: a bulk collection, a till
 * count with a handover, and the matching of bank lines. Balances are read before and after, since
 * the accounts already hold money. The bulk collection is sent twice because its first answer is
 * lost.
 */
import type { Page } from '@playwright/test';
import type { CashAccountsSummary } from '@/data/api/finance/cash';
import type { Service } from '../service/service';
import { client } from '../service/testing';
import { expect, loseAnswer, openCompany, press, test, type } from './app';

async function balancesOf(service: Service) {
  const ask = await client(service);
  const { data } = await ask<CashAccountsSummary>('GET', 'cash-accounts');
  // Keyed by account name, so a test can pick out its account wherever it stands in the list.
  return Object.fromEntries(data.accounts.map(({ name, balance }) => [name, Number(balance)]));
}

async function open(app: Page, screen: string) {
  // The company has to be open before the address is called, as the screen needs its session.
  await openCompany(app);
  await app.goto(`/finance/${screen}`);
}

test('after a day on the road all collections are booked at once, and once after a lost answer', async ({
  app,
  service,
}) => {
  const { 'Merkez Kasa': before = 0 } = await balancesOf(service);
  await open(app, 'cash/bulk');
  for (const [index, customer] of ['Beyaz Ev Mobilya', 'Ege Yapı Market', 'Güneş Koleji'].entries()) {
    // The form starts with two rows, so only the third customer needs a new one.
    if (index > 1) await press(app, 'Tahsilat satırı ekle');
    const field = `${index + 1}. satır cari`;
    await press(app, `${field}: seçilmedi`);
    const sheet = app.getByRole('dialog', { name: field });
    await sheet.getByRole('textbox').fill(customer);
    await sheet.getByRole('button', { name: customer }).click();
    // An open sheet could cover the amount field or take the focus from it.
    await expect(sheet).toBeHidden();
    const amounts = app.getByRole('textbox', { name: 'Tutar', exact: true });
    // Rows are filled from top to bottom, so after the first one the last amount field is the
    // current row's: the second of two, then the third of three.
    await amounts.nth(index === 0 ? 0 : -1).fill('1.250,50');
  }
  await loseAnswer(app, 'counterparty-bulk');
  await press(app, 'Tümünü kaydet');
  await expect(app.getByText(/^Hata: /)).toBeVisible();
  // Sends the same rows again after the error, though the service has already booked them.
  await press(app, 'Tümünü kaydet');
  await expect(app.getByText(/3 hareket kaydedildi: /)).toBeVisible();
  const { 'Merkez Kasa': after = 0 } = await balancesOf(service);
  // 3 × 1.250,50 = 3.751,50; booked twice it would be 7.503,00. The comparison allows for
  // floating-point remainders.
  expect(after - before).toBeCloseTo(3 * 1250.5, 2);
});

test('a till is counted and handed over, and the bank agrees', async ({ app, service }) => {
  const before = await balancesOf(service);
  await open(app, 'cash/handover');
  // 500 notes of 200 make 100.000 counted. With 99.000 handed over, 1.000 stays in the till.
  await type(app, '200 ₺ adet', '500');
  await press(app, /^Devredilecek hesap/);
  await press(app, /^Ticari Hesap/);
  await type(app, 'Devir tutarı (boşsa tamamı)', '99.000');
  await press(app, 'Sayımı kaydet');
  await expect(app.getByText(/Kalan kasa bakiyesi ₺1\.000,00\./)).toBeVisible();
  const after = await balancesOf(service);
  // An exact value, not a difference: the count sets the till's balance, whatever the books said
  // before.
  expect(after['Merkez Kasa']).toBe(1000);
  expect(after['Ticari Hesap']).toBeCloseTo((before['Ticari Hesap'] ?? 0) + 99_000, 2);

  await app.goto('/finance/bank-reconciliation');
  await press(app, /^Banka hesabı/);
  await press(app, /^Ticari Hesap/);
  await press(app, 'Otomatik eşleştir');
  await expect(app.getByText(/\d+ satır eşleştirildi\./)).toBeVisible();
});
