/*
 * Takes one new employee from hiring to an approved payroll through the pages of the app. The
 * steps feed one another: the linked user punches and asks for leave, the approved leave shows up
 * in the attendance, and leave and advance both lower the pay. Their order therefore matters, and
 * the amounts at the end hold for exactly three days of leave and one advance.
 */
import { addDays, turkishDay } from '@/lib';
import { workingDays } from '../service/attendance/attendance';
import { expect, openCompany, openTab, press, test, type } from './app';

test('a new employee’s punch, leave, attendance, advance and first pay agree', async ({ app }) => {
  const month = turkishDay(new Date()).slice(0, 7);
  let leave = `${month}-08`;
  // All three days have to be working days, or the payroll below would not come to 27 days. The
  // start moves on from the 8th, a day at a time, until the span from it to two days later has
  // three of them.
  while (workingDays(leave, addDays(leave, 2)).length < 3) leave = addDays(leave, 1);

  await openCompany(app);
  await app.goto('/personnel');
  await press(app, 'Yeni çalışan');
  await type(app, 'Ad', 'Elif');
  await type(app, 'Soyad', 'Çınar');
  await type(app, 'İşe giriş', '2024-02-01');
  await type(app, 'Aylık brüt ücret', '60.000');
  // The leave below is requested without naming an employee. It becomes hers through the user that
  // is linked here.
  await press(app, /^Sistem kullanıcısı/);
  await press(app, /sahip@ornek\.test/);
  await press(app, 'Kaydet');
  await press(app, 'Ekle');
  await type(app, 'Tutar', '5.000');
  await press(app, 'Kaydet');
  await expect(app.getByText('Avans / prim · bakiye ₺5.000,00')).toBeVisible();

  await app.goto('/hr/time-clock');
  await press(app, 'QR okutarak giriş');
  // The code is read from the service with the cookies of the page, and typed in by hand in place
  // of a camera.
  const { data } = await (await app.request.get('/api/v1/time-clock/code')).json();
  await type(app, 'Barkodu veya ürün kodunu elle girin', data.code);
  await press(app, 'Kodu ara');
  await expect(app.getByText('İçeridesiniz')).toBeVisible();

  await app.goto('/hr/leaves');
  await press(app, 'İzin talebi');
  await press(app, 'Ücretsiz izin');
  await type(app, 'Başlangıç (YYYY-AA-GG)', leave);
  await type(app, 'Bitiş (boşsa tek gün)', addDays(leave, 2));
  await press(app, 'Talep oluştur');
  await openTab(app, 'Onay bekleyenler');
  await press(app, 'Elif Çınar onayla');
  await press(app, 'Onayla');
  await openTab(app, 'Benim izinlerim');
  await expect(app.getByText('Onaylandı')).toBeVisible();

  await app.goto('/hr/attendance');
  // The label has the day without a leading zero, so "08" goes through Number and becomes 8.
  await expect(
    app.getByRole('button', { name: new RegExp(`^Elif Çınar ${Number(leave.slice(-2))} .*: İzinli$`) }),
  ).toBeVisible();

  await app.goto('/hr/payroll');
  // Until three in the night, the first of a month offers the last one.
  await type(app, 'Dönem (YYYY-AA)', month);
  await press(app, 'Bordroyu hesapla');
  await expect(app.getByText(/ çalışanları$/)).toBeInViewport();
  // Three days of unpaid leave are taken off a month of 30: 60.000 / 30 × 27 = 54.000.
  await expect(app.getByText('27 gün · Brüt ₺54.000,00 · Net ₺42.620,96')).toBeVisible();
  // The advance of 5.000 comes off the net pay: 42.620,96 − 5.000 = 37.620,96.
  await expect(app.getByText('Ödenecek ₺37.620,96')).toBeVisible();
  const download = app.waitForEvent('download');
  await press(app, 'Elif Çınar pusulayı paylaş');
  expect((await download).suggestedFilename()).toBe(`bordro-${month}-Elif-Çınar.pdf`);
  await press(app, 'Bordroyu onayla');
  await press(app, 'Yine de onayla');
  await expect(app.getByText('Bordro onaylandı.')).toBeVisible();
  await expect(app.getByRole('button', { name: 'Bordroyu onayla' })).toBeHidden();
});
