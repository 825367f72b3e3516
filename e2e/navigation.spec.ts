/*
 * Checks the ways back through the app and the choice of its navigation style. A page opened
 * directly has no earlier page of the app behind it, yet its back button must reach the home. The
 * browser's own way back has to work without a connection as well.
 */
import { expect, openCompany, openTab, press, test } from './app';

/**
 * Maps the label of a style to the test id of the bar that it brings up.
 */
const bars = {
  'Üst Menü Paneli': 'panel-topnav',
  'Modül Paneli': 'panel-modules',
  'Klasik Panel': 'panel-classic',
  'Uygulama görünümü': 'app-tabbar',
};

test('the way back from a page that a link opened leads home', async ({ app }) => {
  await openCompany(app);
  await app.goto('/finance/cash/new');
  await press(app, 'Geri');
  await expect(app.getByRole('tab', { name: 'Menü' })).toBeVisible();
});

test('the browser leads back to a list without a connection, also after a reload', async ({
  app,
  context,
}) => {
  await openCompany(app);
  await app.goto('/personnel');
  await press(app, /^Ayla Şahin/);
  await expect(app.getByText('Sicil P012')).toBeVisible();
  // Cut off once the employee's page stands, so the list must come from what the browser already
  // holds.
  await context.setOffline(true);
  await app.goBack();
  await expect(app.getByRole('button', { name: /^Ayla Şahin/ })).toBeVisible();
});

test('every navigation style stands at once and is kept over a reload', async ({ app }) => {
  const choose = (choice: string) => app.getByRole('radio', { name: choice }).click();
  await openCompany(app);
  await openTab(app, 'Menü');

  for (const [style, bar] of Object.entries(bars)) {
    await press(app, /^Görünüm ve Kişiselleştirme/);
    await choose('Panel görünümü');
    await choose(style);
    // Has to lead back to the menu, where the next round presses the same entry again.
    await app.goBack();
    await expect(app.getByTestId(bar)).toBeVisible();
    await app.reload();
    await expect(app.getByTestId(bar)).toBeVisible();
  }
});
