/*
 * Builds a report from an empty form, with a grouping, a total and a chart, and finds it again in
 * the list after saving. Then a ready-made report is saved under a name of its own, with regular
 * mailing switched on. The first half also checks that a long list of choices scrolls inside its
 * sheet.
 */
import { expect, openCompany, press, test, type } from './app';

test('a report is built from nothing, charted and saved; another one is mailed every week', async ({
  app,
}) => {
  await openCompany(app);
  await app.goto('/reports/builder');
  await press(app, 'Yeni rapor');
  await type(app, 'Rapor adı', 'Ürünlere göre satış');
  await press(app, 'Son 30 gün');
  await press(app, /^Gruplama ekle/);
  // The sheet stands within the list of the report, and its own list scrolls all the same.
  const option = app.getByRole('dialog').getByRole('button', { name: 'Ürün', exact: true });
  // The choice has to start out of view, or the scrolling below would prove nothing.
  await expect(option).not.toBeInViewport();
  // The wheel acts on whatever is under the mouse, so the pointer goes over the sheet first.
  await app.getByRole('dialog').hover();
  await app.mouse.wheel(0, 2000);
  await expect(option).toBeInViewport();
  await type(app, 'Gruplama ekle içinde ara', 'ürün');
  await press(app, 'Ürün');
  await press(app, /^Toplam ekle/);
  await type(app, 'Toplam ekle içinde ara', 'net');
  await press(app, 'Net tutar');
  await press(app, 'Yatay çubuk');
  // The chart's label must contain an amount, so an empty chart would not do.
  await expect(app.getByRole('img', { name: /^Ürünlere göre satış: .* ₺/ })).toBeVisible();
  await press(app, 'Kaydet');
  await press(app, 'Raporu düzenle');
  await app.goBack();
  await expect(app.getByRole('button', { name: /^Ürünlere göre satış/ })).toBeVisible();

  await app.goto('/reports/stock-inventory');
  await press(app, 'Kaydet / e-postayla gönder');
  await type(app, 'Kayıt adı', 'Pazartesi envanteri');
  await app.getByRole('switch', { name: 'E-postayla düzenli gönder' }).click();
  await type(app, 'Alıcılar', 'depo@ornek.test');
  await press(app, 'Kaydet');
  await expect(app.getByText(/"Pazartesi envanteri" kaydedildi; e-posta gönderimi açık/)).toBeVisible();
  // Once saved, it must be on offer by its name on the report's own page.
  await expect(app.getByRole('button', { name: '★ Pazartesi envanteri' })).toBeVisible();
});
