/*
 * Runs the customer pages of the app against a test service, from the screen the user sees down to
 * the requests. Each test signs in through openAt, which also hands back the service so that a
 * test can make a request fail or look at stored records. Amounts and names in the expectations
 * rest on the service's sample data, so a change there shows up here.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { invalidateQueries } from '@/data';
import { pauseResponses, restrict, startSignedIn } from '@/data/testing';
import { actionsOf, press, type } from '@/ui/testing';
import { crmApi } from './crm-api';

/**
 * Signs in before rendering, so that the first screen already has a session. Without an email the
 * default user of startSignedIn is taken.
 */
async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

describe('an opportunity', () => {
  test('goes from its first call to won, and the figures of the month with it', async () => {
    await openAt('/crm');
    // The starting figure matters at the end: 118.300,00 plus the 1.700,50 won below makes the
    // 120.000,50 expected after going back.
    await screen.findByLabelText(/^Bu ay kazanılan: ₺118\.300,00/);
    await press('Yeni fırsat');
    // Two characters are required after trimming, so this single letter between spaces must be
    // refused.
    type('Fırsat başlığı', ' K ');
    await press('Fırsat oluştur');
    await screen.findByText('Başlık en az 2 karakter olmalıdır.');
    type('Fırsat başlığı', 'Kütüphane rafları');
    await press('Fırsat oluştur');
    await screen.findByText('Cari seçin veya aday firma/kişi adını yazın.');
    type('Aday firma / kişi', 'Meram Halk Kütüphanesi');
    type('Tutar', '1.700,50');
    await press('Fırsat oluştur');
    await screen.findByText('Meram Halk Kütüphanesi (aday)');

    await press('Görüşme ekle');
    await press('🚗 Ziyaret');
    type('Konu', 'Duvarlar ölçüldü');
    await press('Kaydet');
    await screen.findByText('🚗 Duvarlar ölçüldü');
    await press('Kazanıldı');
    // Waits until the win has been taken in before leaving; going back earlier could show the old
    // figure.
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Kazanıldı' })).toBeNull());
    act(() => router.back());
    await screen.findByLabelText(/^Bu ay kazanılan: ₺120\.000,50/);
  });

  test('is lost for a reason, and a refusal is told where the user looks', async () => {
    const service = await openAt('/crm');
    await press(/^Restoran masa ve sandalyeleri/);
    await press('Kaybedildi');
    type('Kaybetme nedeni', 'Bütçe yetmedi');
    // The failure is used up by one request, as the second press below goes through without a
    // reset.
    service.fail({ outcome: 409, on: /move$/ });
    await press('Kaybedildi');
    await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
    // The question is still open after the refusal, and the reason typed before is sent again
    // without being retyped.
    screen.getByText('Kaybedildi olarak işaretlensin mi?');
    await press('Kaybedildi');
    await screen.findByLabelText('Kaybetme nedeni: Bütçe yetmedi');
    expect(screen.queryByRole('button', { name: 'Kazanıldı' })).toBeNull();
  });

  test('with a customer has the customer’s currency, and is moved on by nobody who may only look', async () => {
    await openAt('/crm/new');
    await screen.findByLabelText('Fırsat başlığı');
    type('Fırsat başlığı', 'Bremen fuarı');
    type('Aday firma / kişi', 'Bir mağaza');
    // Picking an account after naming a prospect makes the account count: the page shows its name,
    // and the amount's label changes to EUR.
    await press('Cari (varsa): seçilmedi');
    type('Cari ara', 'Nordheim');
    await press(/^Nordheim/);
    type('Tutar (EUR)', '2.500');
    await press('Fırsat oluştur');
    await screen.findByText(/^€2\.500,00 · /);
    screen.getByText('Nordheim Interiors GmbH');
    screen.getByRole('button', { name: 'Kazanıldı' });
    // The button depends on what the service said about this user, so the cached answer has to be
    // read again before it can disappear. giveBack then restores the permissions for the tests
    // that follow.
    const giveBack = restrict(['crm.view', 'crm.viewAll']);
    await act(async () => invalidateQueries('crm:'));
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Kazanıldı' })).toBeNull());
    giveBack();
  });
});

test('an activity without an opportunity leads to its account, or nowhere', async () => {
  await openAt('/crm/activities');
  await press('Görüşme ekle');
  type('Konu', 'Bayram kutlaması');
  await press('Kaydet');
  await screen.findByText('📝 Fuar için davetli listesi hazırlanacak');
  // With neither an opportunity nor an account there is nowhere to go, so the entry must not be a
  // button.
  expect(screen.queryByRole('button', { name: /Bayram kutlaması/ })).toBeNull();
  // Narrows the log to the user's own entries, which drops the colleague's note awaited above.
  await press('Ben', 'tab');
  await waitFor(() => expect(screen.queryByText(/Fuar için davetli/)).toBeNull());
  await press('Ziyaret');
  await press(/Odalarda ölçü alındı/);
  await screen.findByText('Palmiye Sahil Oteli');
});

test('contracts warn of their end, and goals tell who is behind', async () => {
  await openAt('/crm/contracts');
  await screen.findByLabelText('Durum: Yürürlükte · 30 gün');
  await press('Bitişi yaklaşan');
  await waitFor(() => expect(screen.queryByText(/Sevkiyat hizmeti/)).toBeNull());
  await press('Süresi dolan');
  await screen.findByLabelText('Durum: Süresi doldu');
  act(() => router.replace('/crm/goals'));
  // A goal that is behind shows both its progress and the percentage expected by now.
  await screen.findByText(/^%\S+ · Geride \(beklenen %\d+\)$/);
  await screen.findByText('%100 · Hedefe ulaşıldı');
});

test('a business becomes an account with an opportunity, and further results belong to its search', async () => {
  const service = await openAt('/crm/business-search');
  await screen.findByLabelText('Ne arıyorsunuz?');
  type('Ne arıyorsunuz?', 'mobilya');
  await press('Ara');
  await screen.findByLabelText('Durum: Zaten cari');
  expect(actionsOf('Selçuklu Mobilya Center')).toEqual(['cari kartı aç', 'ara', 'diğer işlemler']);
  // Changes the text without searching again. The next page must still continue the search for
  // 'mobilya', so a furniture shop is expected and no hotel.
  type('Ne arıyorsunuz?', 'otel');
  await press('Daha fazla sonuç');
  await screen.findByText('Zafer Mobilya Outlet');

  // Holds back the answers so that two imports are under way at once; both buttons have to show as
  // busy, not just the last one pressed.
  const release = pauseResponses(/import$/);
  await press('Mevlana Mobilya ve Dekorasyon cari olarak ekle');
  await press('Zafer Mobilya Outlet cari olarak ekle');
  expect(screen.getAllByRole('button', { name: /cari olarak ekle$/, busy: true })).toHaveLength(2);
  release();
  await screen.findByRole('button', { name: 'Zafer Mobilya Outlet cari kartı aç' });
  const imported = { name: 'Mevlana Mobilya ve Dekorasyon', phone: '0332 555 04 02' };
  expect(service.records()).toContainEqual(expect.objectContaining(imported));

  // The service does the work but its answer gets lost. Pressing again must lead to the
  // opportunity already made, which is why the list at the end holds exactly one.
  service.fail({ outcome: 'drop-response', on: /import$/ });
  await press('Bosna Mobilya Dünyası cari + fırsat');
  await screen.findByText(/Yanıt alınamadı/);
  await press('Bosna Mobilya Dünyası cari + fırsat');
  await press('Bosna Mobilya Dünyası fırsatı aç');
  await screen.findByText('Görüşmeler (0)');
  const { items } = await crmApi.list({ search: 'Bosna' }).fetchPage(1);
  expect(items).toHaveLength(1);
});
