/*
 * Runs the settings screens of payments, maps, calendar, webhooks, messaging and custom fields
 * through the real routes, against a service that the tests can make fail. Each test signs in
 * through `openAt`, then works as a user would with labels and texts. Many change data behind the
 * screen or lose an answer, to see that the screen and the stored data agree afterwards. The
 * `getBy` queries are assertions too, since they throw when nothing or more than one thing
 * matches.
 */
import { router } from 'expo-router';
import { act, renderRouter, screen, waitFor } from 'expo-router/testing-library';
import { apiClient, clearQueryCache, finance, invalidateQueries } from '@/data';
import { grant, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { calendarFeed, webhooks } from './integrations-api';

/**
 * Permissions are replaced after signing in but before the first render, so the screen never shows
 * with the wider ones. Without the argument those of the signed-in user stay. The service is
 * returned for tests that need failures.
 */
async function openAt(initialUrl: string, permissions?: string[]) {
  const { service } = await startSignedIn();
  if (permissions) grant(permissions);
  renderRouter('./src/app', { initialUrl });
  return service;
}

describe('online payment', () => {
  test('the keys of a gateway are copied one by one, while a colleague changes another setting', async () => {
    await openAt('/settings/payments');
    await press('PayTR');
    type('Mağaza no (merchant_id)', '123456');
    // The colleague's change goes through the data layer, not the form. The provider is taken out
    // because it may be missing, while the update is given one.
    const { provider, ...stored } = await finance.paymentLinks.setting().fetch();
    await finance.paymentLinks.updateSetting({
      ...stored,
      provider: provider ?? 'IYZICO',
      cashAccountId: stored.cashAccountId ?? null,
      maxInstallment: 12,
      credentials: {},
    });
    // Makes the open screen read the setting again; the merchant number typed before must survive
    // that, as the check for 123456 shows.
    await act(async () => invalidateQueries('finance:payment-links:'));
    type('Mağaza parola (merchant_key)', 'parola');
    screen.getByDisplayValue('123456');
    screen.getByText(/“Bildirim URL” alanına/);
    await press('Test modu', 'switch');
    await press('Kaydet');
    // Two of the three keys are in, so the save is held up until the third is typed.
    await screen.findByText(/Online ödemeyi açmak için girin: /);
    type('Mağaza gizli anahtar (merchant_salt)', 'gizli');
    await press('Kaydet');

    await screen.findByText(/Kaydedildi\./);
    // Once saved, the typed key is gone from the screen, and three placeholders say that a key is
    // stored.
    expect(screen.queryByDisplayValue('123456')).toBeNull();
    expect(screen.getAllByPlaceholderText(/^Kayıtlı/)).toHaveLength(3);
    act(() => router.push('/finance/payment-links'));
    await screen.findByRole('button', { name: 'Ödeme linki oluştur' });
    expect(screen.queryByText(/Test modu açık/)).toBeNull();
    act(() => router.back());
    await screen.findByRole('button', { name: 'En fazla taksit: 12 taksit' });
    // Both changes must hold: 12 instalments from the colleague, provider and test mode from this
    // form.
    expect(await finance.paymentLinks.setting().fetch()).toMatchObject({
      provider: 'PAYTR',
      maxInstallment: 12,
      testMode: false,
      storedCredentialKeys: ['merchantId', 'merchantKey', 'merchantSalt'],
    });
  });

  test('other screens follow a save whose answer was lost', async () => {
    const service = await openAt('/settings/payments');
    // The service carries out the write but its answer is lost; 99 times also covers repeated
    // attempts. The payment links screen must then show the new state, although the save looked
    // failed.
    service.fail({ outcome: 'drop-response', on: /^PUT/, times: 99 });
    await press('Online ödeme açık', 'switch');
    await press('Kaydet');
    await screen.findByText(/Yanıt alınamadı/);
    act(() => router.push('/finance/payment-links'));
    await screen.findByText(/Online ödeme henüz açık değil/);
  });

  test('who may only look sees the settings', async () => {
    await openAt('/settings/payments', ['settings.view', 'cash.view']);
    await screen.findByText('Ticari Hesap');
    // Neither the save button nor a field for a key may appear.
    expect(screen.queryByText('Kaydet')).toBeNull();
    expect(screen.queryByText('API anahtarı')).toBeNull();
  });
});

test('the business search follows the settings of the maps, also after an answer to a save was lost', async () => {
  const service = await openAt('/settings/google-maps');
  await screen.findByDisplayValue('Konya');
  type('API anahtarı (değiştirmek için girin)', 'AIzaSy');
  type('Varsayılan bölge', 'Karaman');
  // The first save loses its answer, and the form is then changed further and saved again. The
  // search screen at the end has to follow the second save.
  service.fail({ outcome: 'drop-response', on: /^PUT/ });
  await press('Kaydet');
  await screen.findByText(/Yanıt alınamadı/);
  type('Varsayılan bölge', '');
  await press('İşletme Ara açık', 'switch');
  await press('Kaydet');
  await screen.findByText(/Kaydedildi\./);
  await press('Bağlantıyı dene');
  await screen.findByText(/Google Maps bağlantısı çalışıyor\./);

  act(() => router.push('/crm/business-search'));
  await screen.findByLabelText('Ne arıyorsunuz?');
  type('Ne arıyorsunuz?', 'mobilya');
  await press('Ara');
  await screen.findByText(/Google Maps anahtarı tanımlı değil/);
});

describe('calendar and webhooks', () => {
  test('a first link is offered once there is known to be none, and a new one replaces the old', async () => {
    const service = await openAt('/settings/integrations');
    await press('Takvim bağlantısı oluştur');
    await screen.findByText(/\.ics$/);
    // Starting over with an empty cache means that the second render knows nothing of the link
    // created above.
    screen.unmount();
    clearQueryCache();
    const link = await calendarFeed.get().fetch();
    const stop = service.fail({ outcome: 503, on: /^GET calendar-feed/, times: 99 });
    // Without any permission the calendar part still shows, but the webhooks don't.
    grant([]);
    renderRouter('./src/app', { initialUrl: '/settings/integrations' });
    await screen.findByText(/Hizmet şu anda yanıt veremiyor/);
    // While the read fails nobody knows whether a link exists, and creating one would replace it,
    // so the button must be missing.
    expect(screen.queryByText('Takvim bağlantısı oluştur')).toBeNull();
    expect(screen.queryByText('Webhook’lar')).toBeNull();
    stop();
    await press('Tekrar dene');
    await screen.findByText(link?.url ?? '');
    await press('Yeni bağlantı');
    await waitFor(() => expect(screen.queryByText(link?.url ?? '')).toBeNull());
    screen.getByText(/^https:.*\.ics$/);
  });

  test('an endpoint is switched off as it stands by then, and each test tells how it is by then', async () => {
    const service = await openAt('/settings/integrations');
    await screen.findByText(/^https:\/\/entegrasyon/);
    // The default only satisfies the types, as the list could be empty.
    const [{ id, url } = { id: '', url: '' }] = await webhooks.list().fetch();
    const byColleague = { url, description: 'Yeni muhasebe', events: ['cash.payment'] };
    // Sent past `webhooks`, so the screen still holds the old description and events when the
    // endpoint is switched off. `setActive` has to read the endpoint afresh, or it would write the
    // old ones back.
    await apiClient.put(`webhooks/endpoints/${id}`, byColleague);
    await press(/^https:\/\/entegrasyon.* kapat$/);
    await waitFor(() => expect(screen.getAllByLabelText('Durum: Kapalı')).toHaveLength(2));
    expect((await webhooks.list().fetch())[0]).toMatchObject({ ...byColleague, isActive: false });
    const tryOther = () => press(/^https:\/\/kargo.* deneme gönder$/);
    await tryOther();
    await screen.findByText(/ancak adrese ulaşmadı/);

    service.fail({ outcome: 'drop-response', on: /test$/ });
    await tryOther();
    await screen.findByText(/Yanıt alınamadı/);
    const [, other] = await webhooks.list().fetch();
    // The address changes after a test whose answer was lost. The next test must report the new
    // delivery and not repeat the earlier result.
    const mended = { url: 'https://kargo.ornek.test', events: ['shipment.status_changed'] };
    await apiClient.put(`webhooks/endpoints/${other?.id}`, mended);
    await tryOther();
    // The end anchor matters: the message about a failed delivery goes on after these words.
    await screen.findByText(/Deneme gönderildi\.$/);
  });
});

test('an account that the channel refuses is kept, mended and removed, and its messages stay', async () => {
  await openAt('/settings/messaging');
  await press('Facebook Messenger', 'tab');
  await screen.findByText(/Henüz bağlı Facebook Messenger hesabı yok\./);
  await press('Facebook Messenger bağla');
  type('Hesap adı', 'Mağaza sayfası');
  // The form turns down "99" before anything is saved; "998877" passes.
  type('Facebook Sayfa kimliği (Page ID)', '99');
  await press('Bağla ve doğrula');
  await screen.findByText('Kimlik yalnız rakamlardan oluşur.');
  type('Facebook Sayfa kimliği (Page ID)', '998877');
  await press('Bağla ve doğrula');
  // No access token was entered, so the account is stored with an error, and the next step edits
  // it instead of connecting another.
  await screen.findByText(/Hesap kaydedildi ancak doğrulanamadı: Erişim anahtarı eksik\./);

  await press('Mağaza sayfası düzenle');
  type('Erişim anahtarı (Access token)', 'EAAB');
  await press('Kaydet ve doğrula');
  await screen.findByText(/1 hesap mesaj alıp gönderebilir\./);
  await press('Mağaza sayfası düzenle');
  // Only the name changes here. The token field stays empty, and the account must remain connected
  // with the stored one.
  type('Hesap adı', 'Konya mağazası');
  await press('Kaydet ve doğrula');
  await screen.findByText('Konya mağazası');
  screen.getByLabelText('Durum: Bağlı');

  await press('Instagram Direct ✓', 'tab');
  await press('cinarmobilya diğer işlemler');
  await press('Bağlantıyı kaldır');
  await press('Kaldır');
  await screen.findByText('Bağlı hesaplar (0)');
  act(() => router.push('/crm/inbox'));
  // The conversation came through the removed account and must still be in the inbox.
  await screen.findByText(/evdekorasyonfikirleri/);
});

test('a field gets its key from its name until somebody changes it, and is added once', async () => {
  const service = await openAt('/settings/custom-fields');
  await press('Sözleşmeler');
  await screen.findByText('10. Sözleşme kanalı *');
  await press('Alan ekle');
  // The key made from this name is "sozlesme_kanali", which the existing field already has, so the
  // save further down is refused.
  type('Alan adı', 'Sözleşme kanalı');
  await press('Tür: Metin');
  await press('Seçim listesi');
  await press('Kaydet');
  await screen.findByText('En az bir seçenek girin.');
  // Lines are trimmed and blank ones dropped, so this is saved as "Fuar" and "Bayi".
  type('Seçenekler (her satıra bir)', ' Fuar \n\nBayi');
  await press('Kaydet');
  await screen.findByText(/"sozlesme_kanali" başka bir alanda kullanılıyor\./);
  // Typed before the name changes, so the key no longer matches the one made from the name and
  // stays "kanal".
  type('Anahtar (dışa aktarma ve API’de)', 'kanal');
  type('Alan adı', 'Satış kanalı');
  const restore = service.fail({ outcome: 'drop-response', on: /^POST custom-fields/, times: 99 });
  await press('Kaydet');
  // The field was added although the answer was lost, so it is in the list while the sheet is
  // still open.
  await screen.findByText('30. Satış kanalı');
  restore();
  await press('Kaydet');
  await waitFor(() => expect(screen.queryByLabelText('Alan adı')).toBeNull());
  // Saving again must not add a second field: `getByText` would throw on two matches.
  screen.getByText('Seçim listesi · kanal · Fuar, Bayi');

  await press('Satış kanalı sil');
  await press('Sil');
  await waitFor(() => expect(screen.queryByText('30. Satış kanalı')).toBeNull());

  // What records hold lies under its key.
  await press('Sözleşme kanalı düzenle');
  // The key of an existing field doesn't follow a new name, so it is still "sozlesme_kanali"
  // below.
  type('Alan adı', 'Satış kanalı');
  await press('Kaydet');
  await screen.findByText('10. Satış kanalı *');
  screen.getByText(/ · sozlesme_kanali/);
});
