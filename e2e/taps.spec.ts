/*
 * Approves a device and taps the same spot again, where another button has appeared meanwhile. The
 * page's pause attribute decides whether that second tap counts: with 450 it does nothing, with
 * 650 it works.
 */
import type { Page } from '@playwright/test';
import { expect, openCompany, test } from './app';

const setPause = (app: Page, ms: number) =>
  app.evaluate((pause) => document.documentElement.setAttribute('data-pause', pause), String(ms));

test('the second of two quick taps hits nothing that has come up under the finger', async ({ app }) => {
  await openCompany(app);
  await app.goto('/settings/access-control');
  const control = (action: string) =>
    app.getByRole('button', { name: `Murat Aydın · El terminali · Zebra TC22 ${action}`, exact: true });
  // The box is measured relative to the window, so scrolling has to come first.
  await control('onayla').scrollIntoViewIfNeeded();
  const { x, y, height } = (await control('onayla').boundingBox()) ?? { x: 0, y: 0, height: 0 };
  // Clicks a point, not a button, so it hits whatever lies there at that moment, as a finger
  // would.
  const tap = () => app.mouse.click(x + 20, y + height / 2);

  await tap();
  await expect(control('onayla')).toBeHidden();
  // The new button is ready to be pressed, so a tap without effect is not due to a disabled
  // button.
  await expect(control('erişimi kaldır')).toBeEnabled();
  await setPause(app, 450);
  await tap();
  await expect(control('erişimi kaldır')).toBeEnabled();
  await setPause(app, 650);
  await tap();
  await expect(control('onayla')).toBeVisible();
});
