import { waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { colleague, startSignedIn } from '@/data/testing';
import { readPosition } from '@/devices/position';
import { todayIso } from '@/ui';
import { press, type } from '@/ui/testing';
import { attendance } from './attendance-api';
import { readPositionWithin } from './read-position-within';
import { timeClock } from './time-clock-api';

jest.mock('@/devices/position', () => ({
  ...jest.requireActual('@/devices/position-record'),
  readPosition: jest.fn(async () => null),
}));

const today = async () => (await timeClock.status().fetch({ fresh: true })).today;

test('a position that the device never finds is given up', async () => {
  jest.useFakeTimers();
  jest.mocked(readPosition).mockReturnValueOnce(new Promise(() => {}));
  const reading = expect(readPositionWithin(10_000)).rejects.toThrow();
  await jest.advanceTimersByTimeAsync(10_000);
  await reading;
  jest.useRealTimers();
});

test('a code punches without the position where that fails, and once though its answer got lost', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  const owner = await colleague(service);
  const scan = async () => {
    const { data } = await owner<{ code: string }>('GET', 'time-clock/code');
    await press(/^QR okutarak/);
    type('Barkodu veya ürün kodunu elle girin', `https://ornek.test/mesai?k=${data.code}`);
    await press('Kodu ara');
  };
  renderRouter('./src/app', { initialUrl: '/hr/time-clock' });
  await screen.findByText('Dışarıdasınız');
  jest.mocked(readPosition).mockRejectedValueOnce(new Error('No satellite'));
  await scan();
  await screen.findByText(/Giriş kaydedildi \(\d\d:\d\d\)\.$/);

  await press('Konumla çıkış');
  await screen.findByText(/Konum izni verilmedi; Ayarlar’dan Kelvora için konumu açın\./);
  // No answer arrives, so that the user tries again, from elsewhere by then.
  const restore = service.fail({ outcome: 'drop-response', on: /time-clock\/(punch|me)/, times: 99 });
  jest.mocked(readPosition).mockResolvedValueOnce({ lat: 37.9254, lng: 32.5426 });
  await scan();
  await screen.findByText(/Yanıt alınamadı/);
  restore();
  await scan();
  await screen.findByText(/Çıkış kaydedildi/);
  expect(await today()).toMatchObject([{ type: 'IN' }, { type: 'OUT' }]);
});

test('a request for leave is sent once, and decided by whoever may', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter('./src/app', { initialUrl: '/hr/leaves' });
  await screen.findByLabelText('Kalan yıllık izin: 14 gün, Hak 14 · kullanılan 0 · bekleyen 2');
  expect(screen.queryByRole('tab')).toBeNull();
  await press('İzin talebi');
  await press('Mazeret izni');
  type('Başlangıç (YYYY-AA-GG)', '2027-03-08');
  type('Bitiş (boşsa tek gün)', '2027-03-05');
  await press('Talep oluştur');
  await screen.findByText('Bitiş başlangıçtan önce olamaz.');
  type('Bitiş (boşsa tek gün)', '');
  const restore = service.fail({ outcome: 'drop-response', on: /^POST hr/, times: 99 });
  await press('Talep oluştur');
  await screen.findByText(/Yanıt alınamadı/);
  restore();
  await press('Talep oluştur');
  await screen.findByText('08.03.2027 – 08.03.2027 · 1 iş günü');
  await press('Mazeret izni talebi geri çek');
  await screen.findByText('İptal');
});

test('a user without a card learns so, and rejects a request with a reason', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/hr/leaves' });
  await screen.findByText(/Hesabınız bir çalışan kaydına bağlı değil; izin talebi için İK/);
  await press('Onay bekleyenler', 'tab');
  await press('Recep Uslu reddet');
  type(/^Neden/, 'Sayım haftası');
  await press('Reddet');
  await waitFor(() => expect(screen.queryByText('Recep Uslu')).toBeNull());
  await press('Murat Aydın onayla');
  await waitFor(() => expect(screen.queryByText('Murat Aydın')).toBeNull());
});

test('a change of a day leaves alone what a colleague has entered for it meanwhile', async () => {
  const { service } = await startSignedIn();
  const call = await colleague(service);
  const date = `${todayIso().slice(0, 7)}-15`;
  const read = async () => {
    const [row] = (await attendance.month({ month: date.slice(0, 7) }).fetch({ fresh: true })).slice(-1);
    return { row, day: row?.days.find((day) => day.date === date) };
  };
  const { row } = await read();
  renderRouter('./src/app', { initialUrl: '/hr/attendance' });
  await press(/^Departman/);
  await press(row?.employee.department ?? '');
  await press(new RegExp(`^${row?.employee.fullName} ${date}`));
  await call('PUT', 'hr/attendance', { employeeId: row?.id, date, status: 'WORKED', overtimeHours: '2.5' });
  await press(/^Durum/);
  await press('Resmî tatil');
  await press('Kaydet');
  await screen.findByRole('button', { name: `${row?.employee.fullName} ${date}: Resmî tatil` });
  expect((await read()).day).toMatchObject({ status: 'HOLIDAY', overtimeHours: '2.5' });
});

test('a payroll run whose answers get lost is there once, and no longer asks for its approval', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/hr/payroll' });
  service.fail({ outcome: 'drop-response', on: /^POST payroll/, times: 99 });
  await press('Bordroyu hesapla');
  await screen.findByText(/Yanıt alınamadı/);
  await waitFor(() => expect(screen.getAllByText('Taslak')).toHaveLength(2));
  await press(`${new Date().toISOString().slice(0, 7)} ayrıntı`);
  await press('Bordroyu onayla');
  await waitFor(() => expect(screen.getAllByText('Taslak')).toHaveLength(1));
  await waitFor(() => expect(screen.queryByText('Bordroyu onayla')).toBeNull());
});
