/*
 * Signs in two phones at once, and lets what the owner changes on one decide which page the other
 * may open.
 */
import { expect, openCompany, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

test('what the owner allows a role is there for its holder after a reload', async ({
  app,
  colleague: shop,
}) => {
  await openCompany(shop, 'magaza@ornek.test');
  await shop.goto('/finance/cash');
  await expect(shop.getByText('Bu ekrana erişim yetkiniz yok')).toBeVisible();

  await openCompany(app);
  await app.goto('/settings/roles');
  await press(app, 'Mağaza Sorumlusu');
  await type(app, 'Yetki ara', 'cash');
  await app.getByRole('switch', { name: 'cash.view' }).click();
  // The colleague's reload waits for this count, so that it doesn't run ahead of the owner's
  // change.
  await expect(app.getByText('10 yetki')).toBeVisible();

  await shop.reload();
  await expect(shop.getByText('Merkez Kasa').first()).toBeVisible();
});
