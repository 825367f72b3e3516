/*
 * Types three payment keys into a form, with the app hidden and shown again before each. Every
 * return makes the page ask for the gateway settings anew, and that answer must not wipe what is
 * typed but not yet saved. After saving, the payment links have to be on offer.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

/** Leaves the app for a while, as for the browser in which a key is copied. */
async function leaveAndReturn(app: Page) {
  const show = (state: 'hidden' | 'visible') =>
    app.evaluate((value) => {
      // The browser's own property is read-only, so one on the document itself hides it. It has to
      // be configurable, as the second call defines it again.
      Object.defineProperty(document, 'visibilityState', { configurable: true, value });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  await show('hidden');
  // Two minutes pass at once. This needs the fake clock, which the test installs before it opens
  // the page.
  await app.clock.fastForward('02:00');
  // Awaited from before the return, since the request goes out as soon as the page is visible.
  const answer = app.waitForResponse(/payment-gateway/);
  await show('visible');
  await answer;
}

test('card payments open with keys that are copied one by one', async ({ app }) => {
  await openCompany(app);
  await app.clock.install();
  await app.goto('/settings/payments');
  await press(app, 'PayTR');
  const keys = {
    'Mağaza no (merchant_id)': '123456',
    'Mağaza parola (merchant_key)': 'parola',
    'Mağaza gizli anahtar (merchant_salt)': 'tuz',
  };
  for (const [field, key] of Object.entries(keys)) {
    await leaveAndReturn(app);
    await type(app, field, key);
  }
  // Checked after the last return, so that the first key has outlived two more answers.
  for (const [field, key] of Object.entries(keys)) {
    await expect(app.getByLabel(field)).toHaveValue(key);
  }
  await app.getByRole('switch', { name: 'Test modu' }).click();
  await press(app, 'Kaydet');
  await expect(app.getByText('Kaydedildi.')).toBeVisible();
  await expect(app.getByPlaceholder(/^Kayıtlı/)).toHaveCount(3);

  await app.goto('/finance/payment-links');
  await expect(app.getByRole('button', { name: 'Ödeme linki oluştur' })).toBeVisible();
  await expect(app.getByText(/Test modu açık/)).toBeHidden();
});
