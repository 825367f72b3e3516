import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';

async function openAt(initialUrl: string, email?: string) {
  const { service } = await startSignedIn({ email });
  renderRouter('./src/app', { initialUrl });
  return service;
}

describe('an opportunity', () => {
  test('goes from its first call to won, and the figures of the month with it', async () => {
    await openAt('/crm');
    await screen.findByLabelText(/^Bu ay kazanılan: ₺118\.300,00/);
    await press('Yeni fırsat');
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
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Kazanıldı' })).toBeNull());
    act(() => router.back());
    await screen.findByLabelText(/^Bu ay kazanılan: ₺120\.000,50/);
  });

  test('is lost for a reason, and a refusal is told where the user looks', async () => {
    const service = await openAt('/crm');
    await press(/^Restoran masa ve sandalyeleri/);
    await press('Kaybedildi');
    type('Kaybetme nedeni', 'Bütçe yetmedi');
    service.fail({ outcome: 409, on: /move$/ });
    await press('Kaybedildi');
    await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
    screen.getByText('Kaybedildi olarak işaretlensin mi?');
    await press('Kaybedildi');
    await screen.findByLabelText('Kaybetme nedeni: Bütçe yetmedi');
    expect(screen.queryByRole('button', { name: 'Kazanıldı' })).toBeNull();
  });
});
