/*
 * Runs the HR screens through the router, signed in against a test service, with the reading of
 * the position mocked. The tests sign in before they open a route, then press and type as a user
 * does. Many make the service drop its answers or change a record behind the screen's back, and
 * then check that the record is there once and that the screen tells the truth about it.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { startSignedIn } from '@/data/testing';
import { readPosition } from '@/devices/position';
import { turkishDay } from '@/lib';
import { longDay, todayIso } from '@/ui';
import { actionsOf, press, type } from '@/ui/testing';
import { attendance } from './attendance-api';
import { leaves } from './leaves-api';
import { payroll } from './payroll-api';
import { timeClock } from './time-clock-api';

// Only readPosition is replaced; what position-record exports stays real. Unless a test says
// otherwise it gives null, which the screen reports as a permission that wasn't given.
jest.mock('@/devices/position', () => ({
  ...jest.requireActual('@/devices/position-record'),
  readPosition: jest.fn(async () => null),
}));

/**
 * Asks for the punches themselves, so that a test doesn't rely on what the screen claims.
 */
const today = async () => (await timeClock.status().fetch({ fresh: true })).today;

test('a code punches without the position where that fails or takes long, and once though its answer got lost', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  // Fetches a code for every scan and types it as the whole address that a QR code holds, not as
  // the bare code.
  const scan = async () => {
    const { code } = await apiClient.get<{ code: string }>('time-clock/code');
    await press(/^QR okutarak/);
    type('Barkodu veya ürün kodunu elle girin', `https://ornek.test/mesai?k=${code}`);
    await press('Kodu ara');
  };
  renderRouter('./src/app', { initialUrl: '/hr/time-clock' });
  await screen.findByText('Dışarıdasınız');
  jest.mocked(readPosition).mockRejectedValueOnce(new Error('No satellite'));
  await scan();
  await screen.findByText(/Giriş kaydedildi \(\d\d:\d\d\)\.$/);

  // This promise never settles, so the punch can only go out once the screen stops waiting for a
  // position. The ten seconds pass on the fake clock.
  jest.mocked(readPosition).mockReturnValueOnce(new Promise(() => {}));
  await scan();
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  await screen.findByText(/Çıkış kaydedildi/);

  // The mock is back to null here. Without a code the position is required, so this press must not
  // add a punch.
  await press('Konumla giriş');
  await screen.findByText(/Konum izni verilmedi; Ayarlar’dan Kelvora için konumu açın\./);
  // No answer arrives, so that the user tries again, from elsewhere by then.
  const restore = service.fail({ outcome: 'drop-response', on: /time-clock\/(punch|me)/, times: 99 });
  // Only the first try gets this position; the next scan reads null. The two tries thus differ in
  // what they know, and still have to count as one punch.
  jest.mocked(readPosition).mockResolvedValueOnce({ lat: 37.9254, lng: 32.5426 });
  await scan();
  await screen.findByText(/Yanıt alınamadı/);
  restore();
  await scan();
  await screen.findByText(/Giriş kaydedildi/);
  // The list has to match in length too: the failed reading, the endless one and the repeated scan
  // left one punch each.
  expect(await today()).toMatchObject([{ type: 'IN' }, { type: 'OUT' }, { type: 'IN' }]);
});

test('a second press while the line is slow is no second punch', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  // Holds for every reading, so a second press wouldn't fail for want of a position.
  jest.mocked(readPosition).mockResolvedValue({ lat: 37.9254, lng: 32.5426 });
  renderRouter('./src/app', { initialUrl: '/hr/time-clock' });
  await screen.findByText('Dışarıdasınız');
  // The punch itself gets through, but the screen can't read the new state after it.
  service.fail({ outcome: 'hang', on: /^GET time-clock/ });
  await press('Konumla giriş');
  await act(() => jest.advanceTimersByTimeAsync(3000));
  // Matches the button whatever direction it names by now. A second punch would show up as an OUT
  // below.
  await press(/^Konumla/);
  await act(() => jest.advanceTimersByTimeAsync(3000));
  expect(await today()).toMatchObject([{ type: 'IN' }]);
});

test('the time at work reads in hours and minutes', async () => {
  await startSignedIn({ email: 'depo@ornek.test' });
  const send = global.fetch;
  // Rewrites the answer of time-clock/me alone and passes the others through. 460 minutes are 7 ×
  // 60 + 40.
  global.fetch = async (input, init) => {
    const answer = await send(input, init);
    if (!`${input}`.endsWith('time-clock/me')) return answer;
    const { data, ...body } = await answer.json();
    return Response.json({ ...body, data: { ...data, workedMinutesToday: 460 } });
  };
  renderRouter('./src/app', { initialUrl: '/hr/time-clock' });
  await screen.findByText('Bugün: 7 sa 40 dk');
});

test('a request for leave whose answer got lost is there once, and can be withdrawn', async () => {
  const { service } = await startSignedIn({ email: 'depo@ornek.test' });
  renderRouter('./src/app', { initialUrl: '/hr/leaves' });
  // The two days that are pending aren't taken off yet: 14 less 0 used leaves 14.
  await screen.findByLabelText('Kalan yıllık izin: 14 gün, Hak 14 · kullanılan 0 · bekleyen 2');
  expect(screen.queryByRole('tab')).toBeNull();
  await press('İzin talebi');
  await press('Mazeret izni');
  type('Başlangıç (YYYY-AA-GG)', '2027-03-08');
  // Three days before the start, so the form has to refuse it.
  type('Bitiş (boşsa tek gün)', '2027-03-05');
  await press('Talep oluştur');
  await screen.findByText('Bitiş başlangıçtan önce olamaz.');
  // Closed by mistake, it still holds what was typed.
  await press('Kapat');
  await press('İzin talebi');
  type('Bitiş (boşsa tek gün)', '');
  // Loses the answers often enough that repeats by the app itself can't succeed before the user
  // presses again.
  const restore = service.fail({ outcome: 'drop-response', on: /^POST hr/, times: 99 });
  await press('Talep oluştur');
  await screen.findByText(/Yanıt alınamadı/);
  restore();
  await press('Talep oluştur');
  // findByText fails on two matches, so this also proves that the repeated request made one
  // record. The empty end became the start day.
  await screen.findByText('08.03.2027 – 08.03.2027 · 1 iş günü');
  await press('İzin talebi');
  // Once sent, the draft is gone, unlike after the mere closing above.
  expect(screen.getByLabelText('Başlangıç (YYYY-AA-GG)')).toHaveDisplayValue('');
  await press('Kapat');
  expect(actionsOf('Mazeret izni')).toEqual(['talebi geri çek']);
  await press('Mazeret izni talebi geri çek');
  await screen.findByText('İptal');
  expect(actionsOf('Mazeret izni')).toEqual([]);
});

test('a user without a card learns so, and decides each request once', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/hr/leaves' });
  await screen.findByText(/Hesabınız bir çalışan kaydına bağlı değil; izin talebi için İK/);
  await press('Onay bekleyenler', 'tab');
  await screen.findByText('Recep Uslu');
  expect(actionsOf('Recep Uslu')).toEqual(['onayla', 'reddet']);
  await press('Recep Uslu reddet');
  type(/^Neden/, 'Sayım haftası');
  await press('Reddet');
  await waitFor(() => expect(screen.queryByText('Recep Uslu')).toBeNull());
  await press('Murat Aydın onayla');
  screen.getByText(/Kalan yıllık izin \d+ gün\. Günler puantaja işlenir; onay geri alınamaz\.$/);
  await press('Onayla');
  await waitFor(() => expect(screen.queryByText('Murat Aydın')).toBeNull());

  await press(/^Melike .* onayla/);
  // The approval arrives though its answer doesn't; Melike has to leave the list without another
  // press.
  service.fail({ outcome: 'drop-response', on: /^PATCH hr.leaves/ });
  await press('Onayla');
  await waitFor(() => expect(screen.queryByText(/^Melike/)).toBeNull());
});

test('who rejects a leave that a colleague has just approved is told so', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/hr/leaves' });
  await press('Onay bekleyenler', 'tab');
  await press('Recep Uslu reddet');
  // The order matters: the dialog is open before the colleague approves, so the screen still takes
  // the leave for a pending one.
  const { items } = await leaves.list('pending').fetchPage(1);
  const leave = items.find(({ employee }) => employee.fullName === 'Recep Uslu');
  await leaves.decide(leave?.id ?? '', { decision: 'APPROVED' });
  type(/^Neden/, 'Sayım haftası');
  await press('Reddet');
  await waitFor(() => expect(screen.queryByText('Recep Uslu')).toBeNull());
  screen.getByText(/Bu kayıt bu arada değişti/);
});

test('a change of a day leaves alone what a colleague has entered for it meanwhile', async () => {
  await startSignedIn();
  // The 15th exists in every month.
  const date = `${todayIso().slice(0, 7)}-15`;
  const read = async () => {
    const [row] = (await attendance.month({ month: date.slice(0, 7) }).fetch({ fresh: true })).slice(-1);
    return { row, day: row?.days.find((day) => day.date === date) };
  };
  const { row, day } = await read();
  renderRouter('./src/app', { initialUrl: '/hr/attendance' });
  await press(/^Departman/);
  await press(row?.employee.department ?? '');
  await press(new RegExp(`^${row?.employee.fullName} ${longDay(date)}`));
  // Sent past the screen while the sheet is open, so the form still holds the day without these
  // 2.5 hours.
  await apiClient.put('hr/attendance', { ...day, employeeId: row?.id, overtimeHours: '2.5' });
  await press(/^Durum/);
  await press('Devamsız');
  await press('Kaydet');
  await screen.findByRole('button', { name: `${row?.employee.fullName} ${longDay(date)}: Devamsız` });
  // An absence is saved with '0' hours, so the colleague's 2.5 go with the status they belonged
  // to.
  expect((await read()).day).toMatchObject({ status: 'ABSENT', overtimeHours: '0' });

  const name = row?.employee.fullName ?? '';
  // One button for each day of the month, as the labels of the cells begin with the name.
  expect(actionsOf(name)).toHaveLength(row?.days.length ?? 0);
  await press(`${name} ${longDay(date)}: Devamsız`);
  await press(/^Durum/);
  await press('Çalıştı');
  type('Fazla mesai (saat)', '1,5');
  await press('Kaydet');
  await press(`${name} ${longDay(date)}: Çalıştı`);
  // The comma typed went out as '1.5' and has to come back as a comma.
  expect(screen.getByLabelText('Fazla mesai (saat)')).toHaveDisplayValue('1,5');
  expect((await read()).day).toMatchObject({ status: 'WORKED', overtimeHours: '1.5' });
});

test('a payroll run whose answers get lost is there once, and approved with the amounts in sight', async () => {
  const { service } = await startSignedIn();
  const month = turkishDay(new Date()).slice(0, 7);
  renderRouter('./src/app', { initialUrl: '/hr/payroll' });
  const restore = service.fail({ outcome: 'drop-response', on: /^POST payroll/, times: 99 });
  await screen.findByText('Dönemler');
  // Typed without the hyphen, which the form puts in: 202605 becomes 2026-05.
  type('Dönem (YYYY-AA)', month.replace('-', ''));
  await press('Bordroyu hesapla');
  await screen.findByText(/Yanıt alınamadı/);
  // The run shows up as a draft although no answer to its calculation came through.
  await waitFor(() => expect(screen.getAllByText('Taslak')).toHaveLength(2));
  restore();
  const [employee] = (await apiClient.get<{ items: { id: string }[] }>('personnel/employees?search=Zeynep'))
    .items;
  // Dated within the period, so that the next calculation counts it: 96.000 and 1.000,50 make the
  // 97.000,50 expected below.
  const bonus = { type: 'BONUS', amount: '1000.50', date: `${month}-01` };
  await apiClient.post(`personnel/employees/${employee?.id}/transactions`, bonus);
  // Has no gross pay, so the run has to name her as left out.
  await apiClient.post('personnel/employees', {
    firstName: 'Ada',
    lastName: 'Arı',
    startDate: `${month}-01`,
  });
  await press('Bordroyu hesapla');
  await screen.findByText(/Brüt ₺97\.000,50/);
  screen.getByText(/Brüt ücreti girilmediği için bordroda yok: Ada Arı$/);

  // A colleague does the same, so that the amounts in sight aren't those that would be approved.
  await apiClient.post(`personnel/employees/${employee?.id}/transactions`, { ...bonus, amount: '500' });
  // Calculated past the screen, which goes on showing 97.000,50 while the run has 97.500,50. The
  // approval must be refused and the new sum shown.
  await payroll.calculate({ period: month });
  await press('Bordroyu onayla');
  await press('Yine de onayla');
  await screen.findByText(/Bu kayıt bu arada değişti/);
  await screen.findByText(/Brüt ₺97\.500,50/);

  // Now the amounts agree, and only the answer is lost. The screen has to find out by itself that
  // the run is approved: one draft fewer, and no button to approve it again.
  service.fail({ outcome: 'drop-response', on: /^POST payroll/, times: 99 });
  await press('Bordroyu onayla');
  await press('Yine de onayla');
  await waitFor(() => expect(screen.getAllByText('Taslak')).toHaveLength(1));
  await waitFor(() => expect(screen.queryByText('Bordroyu onayla')).toBeNull());
});
