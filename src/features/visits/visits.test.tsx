/*
 * Runs the visits, reminders and automations screens against a test service, with connections that
 * break, answers that get lost and buttons pressed twice. The tests act through the screen or the
 * `visits` calls, then compare what the outbox holds with what the service has stored. The
 * recurring question is whether a step is recorded exactly once and in the right order.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient, flushOutbox, getOutbox } from '@/data';
import { pauseResponses, setConnected, startSignedIn } from '@/data/testing';
import { readPosition } from '@/devices/position';
import { addMonths } from '@/lib';
import { actionsOf, press, type } from '@/ui/testing';
import { visits, waitingSteps } from './visits-api';

// Only the reading of the position is replaced; the rest comes from the actual position record
// module. Single tests override the fixed place for one call.
jest.mock('@/devices/position', () => ({
  ...jest.requireActual('@/devices/position-record'),
  readPosition: jest.fn(async () => ({ lat: 37.87, lng: 32.49 })),
}));

/**
 * Asks for fresh data, so that the checks see what the service holds now.
 */
const today = () => visits.ofDay(new Date().toISOString().slice(0, 10)).fetch({ fresh: true });
const labels = () => getOutbox().map(({ label }) => label);

test('a visit without a connection is entered once, and ends with its result', async () => {
  await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/crm/visits' });
  // The first press finds no position: it must show the message and leave the visit open for the
  // second press.
  jest.mocked(readPosition).mockResolvedValueOnce(null);
  await press('Ada Mimarlık Ltd. Şti. müşterideyim');
  await screen.findByText(/Konum izni verilmedi; Ayarlar’dan Kelvora için konumu açın\./);

  act(() => setConnected(false));
  await press('Ada Mimarlık Ltd. Şti. müşterideyim');
  await screen.findByText('Gönderilmeyi bekliyor');
  // With the entry waiting on the device, only completing is left.
  expect(actionsOf('Ada Mimarlık Ltd. Şti.')).toEqual(['tamamla']);
  await press('Ada Mimarlık Ltd. Şti. tamamla');
  await press('Tahsilat yapıldı');
  // The spaces around the note are there to show that it is trimmed.
  type('Ziyaret notu', ' Çek alındı ');
  await press('Tamamla');
  await screen.findByText('Tahsilat yapıldı — Çek alındı');
  expect(actionsOf('Ada Mimarlık Ltd. Şti.')).toEqual([]);
  expect(labels()).toEqual(
    ['Ziyaret girişi', 'Ziyaret sonucu'].map((step) => `${step} · Ada Mimarlık Ltd. Şti.`),
  );

  // Keeps the position pending until `find` is called, so the visit can be completed while its
  // entry still searches for the place.
  let find = (_: { lat: number; lng: number }) => {};
  jest.mocked(readPosition).mockReturnValueOnce(new Promise((resolve) => (find = resolve)));
  await press('Güneş Koleji müşterideyim');
  await press('Güneş Koleji tamamla');
  await press('Tamamla');
  await act(async () => find({ lat: 37.87, lng: 32.49 }));
  // The first two labels belong to the visit before. Only the result has been added: the entry
  // whose position came too late must not be queued behind it.
  expect(labels().slice(2)).toEqual(['Ziyaret sonucu · Güneş Koleji']);
  expect(screen.getAllByText('Gönderilmeyi bekliyor')).toHaveLength(2);

  // With the connection back, the queue empties and the waiting notes disappear from both cards.
  act(() => setConnected(true));
  await act(() => flushOutbox());
  await waitFor(() => expect(screen.queryByText('Gönderilmeyi bekliyor')).toBeNull());
  expect((await today())[0]).toMatchObject({ status: 'COMPLETED', outcome: 'COLLECTION' });
  expect(actionsOf('Ada Mimarlık Ltd. Şti.')).toEqual([]);
  const onTheWay = ['yol tarifi', 'ara', 'müşterideyim', 'tamamla'];
  expect(actionsOf('Hasan Yıldırım')).toEqual([...onTheWay, 'gidilemedi']);
  await press('Hasan Yıldırım gidilemedi');
  type('Ziyaret notu', 'Dükkân kapalıydı');
  await press('Gidilemedi');
  await screen.findByText('Dükkân kapalıydı');
  // Marking a visit as missed removes only that action; it can still be entered or completed.
  expect(actionsOf('Hasan Yıldırım')).toEqual(onTheWay);
});

test('the result of a visit waits for its entry', async () => {
  const { service } = await startSignedIn();
  const [visit] = await today();
  if (!visit) throw new Error('Nobody is visited today.');
  // The entry fails with 503 while the result is given straight after it. The result has to wait
  // until the entry has gone through, otherwise the service would refuse the entry; that both
  // arrived shows in `checkedInAt` beside the completed status.
  service.fail({ outcome: 503, on: /check-in$/ });
  await visits.checkIn(visit, { lat: 37.87, lng: 32.49 });
  await visits.complete(visit, { outcome: 'COLLECTION' });
  await flushOutbox();
  expect((await today())[0]).toMatchObject({ status: 'COMPLETED', checkedInAt: expect.any(String) });

  // What the service has refused can be done again.
  setConnected(false);
  await visits.checkIn(visit, { lat: 37.87, lng: 32.49 });
  // `toEqual` ignores properties that are undefined, so this also states that no result is
  // waiting.
  expect(waitingSteps(visit)).toEqual({ hasCheckedIn: true });
  // Unlike the 503, a 422 is a refusal: the step stays in the outbox as failed and no longer
  // counts as waiting, so the entry can be made again.
  service.fail({ outcome: 422, on: /check-in$/ });
  setConnected(true);
  await flushOutbox();
  expect(getOutbox()).toMatchObject([{ status: 'failed' }]);
  expect(waitingSteps(visit)).toEqual({ hasCheckedIn: false });
});

test('a customer joins the route of the day shown, though another one is searched for by then', async () => {
  const { service } = await startSignedIn();
  renderRouter('./src/app', { initialUrl: '/crm/visits' });
  // Going a day ahead and back means that the day shown has been chosen by hand before the
  // customer is added.
  await press('Sonraki gün');
  await press('Önceki gün');
  type('Rotaya müşteri ekle — ara', 'Nar İç');
  await press(/^Müşteri: /);
  await press('Nar İç Mimarlık');
  // Searching for someone else must not change the customer already chosen.
  type('Rotaya müşteri ekle — ara', 'Umut');
  await screen.findByRole('button', { name: 'Müşteri: Nar İç Mimarlık' });
  // The answer to the first request gets lost, so the user presses again. The customer must still
  // be on the route only once.
  service.fail({ outcome: 'drop-response', on: /^POST field-visits/ });
  await press('Rotaya ekle');
  await press('Rotaya ekle');
  await screen.findByText(/^\d\. Nar İç Mimarlık$/);
  expect((await today()).filter(({ currentAccountName: name }) => name === 'Nar İç Mimarlık')).toHaveLength(
    1,
  );
});

test('a repeating reminder that is pressed twice ends one turn, and a new one is set up once', async () => {
  const { service } = await startSignedIn();
  const read = () => apiClient.get<{ title: string; remindAt: string }[]>('reminders?status=upcoming');
  const rentDay = async () =>
    (await read()).find(({ title }) => title === 'Atölye kirasını öde')?.remindAt ?? '';
  const before = await rentDay();
  renderRouter('./src/app', { initialUrl: '/crm/reminders' });
  await screen.findByText('Atölye kirasını öde');
  // Holds back the list's reload, so the second press meets the reminder as it was before the
  // first.
  const answer = pauseResponses(/^GET .*reminders/);
  await press('Atölye kirasını öde tamamlandı');
  await press('Atölye kirasını öde tamamlandı');
  await act(async () => answer());
  // One month further, not two: the second press must not end the next turn as well.
  expect((await rentDay()).slice(0, 10)).toBe(addMonths(before, 1));

  await press('Hatırlatıcı ekle');
  type('Ne hatırlatılsın?', 'Numuneleri gönder');
  await press('Yarın 09:00');
  await press('Her hafta');
  // Saving is pressed again after a lost answer; the empty `others` below shows that only one
  // reminder was made.
  service.fail({ outcome: 'drop-response', on: /^POST reminders/ });
  await press('Kaydet');
  await press('Kaydet');
  await screen.findByText(/ · Her hafta$/);
  const [samples, ...others] = (await read()).filter(({ title }) => title === 'Numuneleri gönder');
  // Tomorrow at nine is worked out in the device's time zone and then compared as an ISO text in
  // UTC.
  const tomorrow = new Date(Date.now() + 24 * 3_600_000);
  expect([samples?.remindAt, others]).toEqual([new Date(tomorrow.setHours(9, 0, 0, 0)).toISOString(), []]);
  expect(actionsOf('Numuneleri gönder')).toEqual(['1 saat ertele', 'tamamlandı']);
  await press('Numuneleri gönder tamamlandı');
});

test('a rule is made once from a ready-made one, with its amount as meant, and switched off as it stands by then', async () => {
  const { service } = await startSignedIn();
  type Rule = {
    id: string;
    name: string;
    triggerAmount: number | null;
    isActive: boolean;
    actionConfig: object;
  };
  // Returns all rules with the name, so that a duplicate would show up in the checks.
  const named = async (name: string) =>
    (await apiClient.get<Rule[]>('automations', { fresh: true })).filter((rule) => rule.name === name);
  renderRouter('./src/app', { initialUrl: '/settings/automations' });
  await press(/^Hazır \(140\)$/, 'tab');
  type('Hazır otomasyonlarda ara', 'BÜYÜK TAHSİLAT');
  await press(/ kur$/);
  type('Kural adı', 'Büyük tahsilat');
  // Refused are a text without a number and an amount with three decimals, the comma being the
  // decimal sign.
  for (const refused of ['çok', '10,123']) {
    type('En az tutar (0 = hepsi)', refused);
    await press('Kur');
    await screen.findByText('Geçerli bir tutar girin.');
  }
  // Here the dot separates thousands: the rule must store 50,000, not 50.
  type('En az tutar (0 = hepsi)', '50.000');
  service.fail({ outcome: 'drop-response', on: /^POST automations/ });
  await press('Kur');
  await press('Kur');
  await screen.findByText(/en az tutar 50\.000$/);
  const [rule, ...others] = await named('Büyük tahsilat');
  expect([rule?.triggerAmount, others]).toEqual([50_000, []]);

  // Renames the rule behind the screen, which still shows the old name. Switching it off must
  // change only its state; sending the screen's copy back whole would undo the new name.
  await apiClient.put(`automations/${rule?.id}`, { ...rule, name: 'Yüklü tahsilat' });
  await press('Büyük tahsilat kapat');
  await screen.findByText('Yüklü tahsilat');
  expect(await named('Yüklü tahsilat')).toMatchObject([{ isActive: false }]);
  await press('Şimdi çalıştır');
  await screen.findByText(/\d kural tarandı: \d+ işlem yapıldı\.$/);
});
