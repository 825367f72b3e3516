/*
 * Covers money that comes in by cheque and by payment link. The cheque goes from the portfolio to
 * the bank and is collected while the answer gets lost, and the cash page then shows whether it
 * was booked once. The link is made for part of an invoice and cancelled from the list.
 */
import type { Page } from '@playwright/test';
import { chooseAccount, expect, loseAnswer, openCompany, press, test, type } from './app';

const confirm = (app: Page) => app.getByRole('dialog').getByRole('button', { name: 'Onayla' }).click();

test('a cheque is given to the bank and collected, and the money is there', async ({ app }) => {
  await openCompany(app);
  await app.goto('/finance/cheques');
  await press(app, /Bosfor Ofis Sistemleri/);
  await press(app, 'Bankaya tahsile ver');
  await press(app, /^Tahsile verilen banka/);
  await press(app, /^Ticari Hesap/);
  await confirm(app);
  await expect(app.getByText('Tahsilde (bankada) · ₺85.000,00')).toBeVisible();

  // The line drops on the way: the cheque itself tells that it was collected, and offers it no more.
  await press(app, 'Tahsil et');
  // This has to stand before the confirmation, as it catches the next request to `actions`. The
  // service collects the cheque, but the app sees a failed request.
  await loseAnswer(app, 'actions');
  await confirm(app);
  await expect(app.getByLabel('Durum: Tahsil edildi')).toBeVisible();

  await app.goto('/finance/cash');
  await press(app, /^Ticari Hesap/);
  // A second booking after the lost answer would show the amount twice.
  await expect(app.getByText('+₺85.000,00')).toHaveCount(1);
});

test('a link asks for a part of an invoice, and can be taken back', async ({ app }) => {
  await openCompany(app);
  await app.goto('/finance/payment-links');
  await press(app, 'Ödeme linki oluştur');
  await press(app, /^Cari:/);
  await chooseAccount(app, 'Ege Yapı');
  await press(app, /^Fatura/);
  await press(app, /^SFT000148/);
  // Typed without a thousands dot and with one decimal, it must still be read as ₺1.250,50.
  await type(app, 'Tutar (TRY)', '1250,5');
  await press(app, 'Link oluştur ve paylaş');
  await press(app, 'Tamam');
  await expect(app.getByText(/Ödeme linki oluşturuldu · ₺1.250,50/)).toBeVisible();
  await press(app, /^Ege Yapı Market diğer işlemler/);
  await press(app, /^Ege Yapı Market iptal et/);
  await app.getByRole('dialog').getByRole('button', { name: 'İptal et' }).click();
  await expect(app.getByText('Link iptal edildi.')).toBeVisible();
});
