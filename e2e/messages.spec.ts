/*
 * Sends a template to three chosen accounts and follows the campaign until it is finished, then
 * answers a conversation in the inbox. The second flow checks the order of the messages within a
 * thread. Both run on a narrow phone screen, where the newest message has to be in view without
 * scrolling by hand.
 */
import { expect, openCompany, press, test, type } from './app';

test.use({ viewport: { width: 360, height: 740 } });

test('a message reaches the three who were chosen, and a conversation is answered', async ({ app }) => {
  await openCompany(app);
  await app.goto('/crm/mail');
  await press(app, 'Cari seç');
  for (const name of ['Ada Mimarlık', 'Beyaz Ev Mobilya', 'Çağdaş Dekorasyon']) {
    // The field is back at "seçilmedi" after a choice, so the same label opens it for the next
    // account.
    await press(app, 'Cari ekle: seçilmedi');
    // A name may match several buttons, which a click refuses; the one furthest down the document
    // is taken.
    await app.getByRole('button', { name }).last().click();
  }
  await press(app, 'Alıcıları hesapla');
  // With their names; the send button has the figure alone beside it.
  await expect(app.getByText(/3 alıcı \(/)).toBeVisible();
  await press(app, 'Şablondan doldur: Şablon seçin');
  await press(app, 'Bakiye hatırlatma');
  await press(app, 'e-posta gönderimini başlat');
  const campaign = app.getByRole('button', { name: /^Hesap bakiyeniz hakkında/ });
  await expect(campaign).toContainText('Tamamlandı');
  await expect(campaign).toContainText('3 / 3');
  await campaign.click();
  await expect(app.getByText('Gönderildi')).toHaveCount(3);

  await app.goto('/crm/inbox');
  await app.getByRole('button', { name: /^Beyaz Ev Mobilya \(2\)/ }).click();
  await type(app, 'Yanıt', 'Tabii, ekliyoruz.');
  await press(app, 'Gönder');
  await expect(app.getByText('Tabii, ekliyoruz.')).toBeInViewport();
  await press(app, 'Geri');
  // The pattern ends with the answer, so the row must show it as the latest message.
  await expect(app.getByRole('button', { name: /^Beyaz Ev Mobilya.*Tabii, ekliyoruz\.$/ })).toBeVisible();
});

test('a conversation reads downwards, to its newest message', async ({ app }) => {
  await openCompany(app);
  await app.goto('/crm/inbox');
  await press(app, /^Beyaz Ev Mobilya/);
  const message = (text: string) => app.getByTestId('thread').getByText(text);
  await message('Meşe olanlardan').waitFor();
  // A message without a box gives NaN, which fails the comparison instead of passing as 0.
  const topOf = async (text: string) => (await message(text).boundingBox())?.y ?? Number.NaN;
  // The distance is measured from the top, so the newer message must have the greater one.
  expect(await topOf('Meşe olanlardan')).toBeGreaterThan(await topOf('perşembe sabahı yola'));
});
