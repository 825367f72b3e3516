/*
 * Drives two production screens as a user would. The first test records a sheet-metal cut, checks
 * the waste and its scrap value, and cancels the slip; the second shortens a machine's day, looks
 * for work that no longer fits and starts an operation. Both open a company first and find
 * everything by its Turkish label, so a changed label breaks them.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, openTab, press, test, type } from './app';

/**
 * Chooses a product in the search dialog that the button opens. The name becomes a regular
 * expression, as the result's button may say more than the name. Waiting for the dialog to close
 * keeps the next step from typing into it.
 */
async function pick(app: Page, button: string, name: string) {
  await press(app, button);
  await type(app, 'Ürün ara', name);
  await press(app, new RegExp(name));
  await expect(app.getByRole('dialog')).toBeHidden();
}

test('parts are cut from as many sheets as they need, and the cut is taken back', async ({ app }) => {
  await openCompany(app);
  await app.goto('/production/sheet');
  await press(app, 'Yeni sac üretim');
  await pick(app, 'Levha seç', 'DKP Sac');
  await pick(app, 'Parça ekle', 'Masa Ayağı Flanşı');
  await type(app, 'En', '500');
  await type(app, 'Boy', '400');
  await type(app, 'Adet', '11');
  await press(app, 'Önerilen levha: 2 — uygula');
  await pick(app, 'Hurda seç', 'Hurda Sac');
  await type(app, 'Hurda kg değeri', '9,50');
  await press(app, 'Sac üretimi kaydet');
  // 28,26 kg are 45% of 62,8 kg of sheet. At the 9,50 typed as the scrap's value per kg they give
  // 28,26 × 9,50 = 268,47, which the next line expects as a deduction.
  await expect(app.getByText(/fire 28,26\skg \(%45\)/)).toBeVisible();
  await expect(app.getByLabel('Hurda değeri: −₺268,47')).toBeVisible();
  await press(app, 'Fişi iptal et');
  await type(app, 'İptal nedeni', 'Yanlış sac');
  await press(app, 'İptal et');
  await expect(app.getByText('İptal nedeni: Yanlış sac')).toBeVisible();
});

test('a machine that works less moves the plan, and the next operation begins', async ({ app }) => {
  await openCompany(app);
  await app.goto('/production/capacity');
  await press(app, 'İş istasyonları');
  await press(app, 'KESIM · Ebatlama ve Kesim düzenle');
  await type(app, 'Günlük çalışma saati', '0,5');
  await press(app, 'Kaydet');
  await press(app, 'Geri');
  // Half an hour a day leaves too little room for the queue. Only the wording is checked, with any
  // whole number of hours, so the test doesn't hang on the exact plan.
  await expect(app.getByText(/2 haftaya sığmayan iş: \d+ sa/).first()).toBeVisible();
  await openTab(app, 'Kuyruk');
  await press(app, 'IE000004 Kesim ve rende başlat');
  // The same button turns from "başlat" to "bitir", which shows that the operation has begun.
  await expect(app.getByRole('button', { name: 'IE000004 Kesim ve rende bitir' })).toBeVisible();
});
