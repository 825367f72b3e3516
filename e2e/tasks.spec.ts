/*
 * Creates a task on a calendar day, moves it across the board and opens it once it is done. The
 * due date comes from the day chosen in the calendar, and each board move is awaited before the
 * next.
 */
import { expect, openCompany, press, test, type } from './app';

test('a task goes from the calendar over the board to done', async ({ app }) => {
  await openCompany(app);
  await app.goto('/tasks/calendar');
  // Every month has a 28th, so this works whatever month is shown.
  await press(app, /^28/);
  await press(app, 'Bu güne görev ekle');
  await type(app, 'Başlık', 'Rampayı tuzla');
  await press(app, 'Görev oluştur');
  await expect(app.getByLabel(/^Vade: 28\./)).toBeVisible();
  await press(app, 'Geri');
  await expect(app.getByRole('button', { name: /^Rampayı tuzla/ })).toBeVisible();

  await app.goto('/tasks/board');
  const column = (name: string) => app.getByRole('group', { name });
  await press(app, 'Rampayı tuzla: sonraki duruma taşı');
  // The button keeps its name in each column, so a press before the card has moved could still act
  // on the old state.
  await expect(column('Devam ediyor').getByText('Rampayı tuzla')).toBeVisible();
  await press(app, 'Rampayı tuzla: sonraki duruma taşı');
  await column('Tamamlandı').getByText('Rampayı tuzla').click();
  await expect(app.getByRole('button', { name: 'Yeniden aç' })).toBeVisible();
});
