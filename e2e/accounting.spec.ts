/*
 * Follows one entry from its form into the books. It is first saved with sides that differ, then
 * corrected and posted, and the pages after that look for the same ₺12.500,00. They depend on the
 * posting, and on account 108 having a balance of nothing before it.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, press, test, type } from './app';

/**
 * Positions count from one, as the button's label does, while `nth` counts from zero. The amount
 * fields of a side share one name, so position 2 means the second of them. The line must be there
 * already, as nothing here adds one.
 */
async function addLine(
  app: Page,
  position: number,
  account: RegExp,
  side: 'Borç' | 'Alacak',
  amount: string,
) {
  await press(app, new RegExp(`^${position}\\. satır hesap`));
  await press(app, account);
  await app
    .getByRole('textbox', { name: side, exact: true })
    .nth(position - 1)
    .fill(amount);
}

test('an entry that balances is posted, and stands in every book', async ({ app }) => {
  await openCompany(app, 'muhasebe@ornek.test');
  await app.goto('/accounting/entries');
  await press(app, 'Yeni fiş');
  await app.getByRole('textbox', { name: 'Açıklama' }).first().fill('Ortağın nakit sermaye katkısı');
  await addLine(app, 1, /^108 /, 'Borç', '12.500');
  // 12.500 against 12.050 leaves the 450 that the refusal has to name.
  await addLine(app, 2, /^331 /, 'Alacak', '12.050');
  await press(app, 'Kaydet');
  await expect(app.getByText(/eşit değil \(fark ₺450,00\)/).first()).toBeVisible();
  await app.getByRole('textbox', { name: 'Alacak', exact: true }).nth(1).fill('12.500');
  await press(app, 'Kaydet');
  await press(app, 'Kesinleştir');
  // The button that opened the dialog has the same name, so the search stays within the dialog.
  await app.getByRole('dialog').getByRole('button', { name: 'Kesinleştir' }).click();
  await expect(app.getByText(/^Madde no \d+$/)).toBeVisible();

  await app.goto('/accounting/accounts');
  await type(app, 'Ara', '108');
  await press(app, /^108 /);
  await press(app, 'Hesap dökümü');
  await expect(app.getByLabel('Kapanış bakiyesi: ₺12.500,00 B')).toBeVisible();
  await app.getByRole('link', { name: /YVM/ }).click();
  await expect(app.getByLabel('Açıklama: Ortağın nakit sermaye katkısı')).toBeVisible();
  await app.goto('/accounting/trial-balance');
  await expect(app.getByText(/Mizan dengede: /)).toBeVisible();
  await expect(app.getByText('₺12.500,00 B')).toBeVisible();
  await app.goto('/accounting/balance-sheet');
  await expect(app.getByText(/aktif ve pasif toplamları eşit\.$/)).toBeVisible();
  await app.getByRole('switch', { name: 'Hesap ayrıntısı' }).click();
  await expect(app.getByText('108 Diğer Hazır Değerler')).toBeVisible();
});
