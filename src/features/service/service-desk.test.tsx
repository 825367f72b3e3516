/*
 * Drives the service desk through the app's real routes, against a service that can be told to
 * fail, hang or lose an answer. Tests sign in first, then render a route, press and type by
 * visible labels, and read the result from the screen. Some also write through the API directly,
 * to play a colleague whose change the open screen has not made itself.
 */
import { act, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { apiClient } from '@/data';
import { grant, startSignedIn } from '@/data/testing';
import { press, type } from '@/ui/testing';
import { serviceApi } from './service-api';

/**
 * Signing in and granting come before the render, so the first screen already works with these
 * permissions. The service is returned for tests that make its requests fail.
 */
async function openAt(initialUrl: string, permissions?: string[]) {
  const { service } = await startSignedIn();
  if (permissions) grant(permissions);
  renderRouter('./src/app', { initialUrl });
  return service;
}

test('a new ticket asks for customer, device and complaint, and is listed at once', async () => {
  await openAt('/service');
  await screen.findByLabelText('Açık kayıt: 4, 1 kayıt gecikti');
  await press('Yeni servis kaydı');
  type('Cihaz / ürün', 'X');
  type('Arıza / müşteri şikâyeti', 'X');
  // February has no 31st, so the date is refused along with the one-letter device and complaint.
  // Emptied further down, it no longer stands in the way.
  type(/^Söz verilen teslim/, '31.02.2027');
  await press('Kaydı aç');
  await screen.findByText('Cari seçin veya müşteri adını yazın.');
  screen.getByText('Cihaz / ürün adı zorunludur.');
  screen.getByText('Arıza tanımı en az 3 karakter olmalıdır.');
  screen.getByText('Teslim tarihi YYYY-AA-GG biçiminde olmalıdır.');
  type('Müşteri adı', 'Sevgi Arslan');
  type('Telefon', '  ');
  type('Cihaz / ürün', 'Çekyat');
  type('Arıza / müşteri şikâyeti', 'Açılmıyor');
  type(/^Söz verilen teslim/, '');
  await press('Kaydı aç');
  await screen.findByText('Parçalar (0)');
  // The phone was typed as two spaces, which must count as no number at all.
  expect(screen.queryByRole('button', { name: 'Ara' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Faturaya dönüştür' })).toBeNull();
  act(() => router.back());
  await screen.findByText(/Çekyat$/);
  // The count was 4 at the start, so the summary has to be read again after the new ticket.
  await screen.findByLabelText('Açık kayıt: 5, 1 kayıt gecikti');
});

test('a ticket takes its parts and becomes an invoice once, even if the answer is lost', async () => {
  const service = await openAt('/service');
  await press(/Efes/);
  await screen.findByText('WhatsApp: hazır');
  await press('Parça ekle');
  type('Parça', 'Ayak motoru');
  type('Miktar', '1,5');
  type('Birim fiyat (KDV hariç)', 'bin');
  await press('Ekle');
  await screen.findByText('Geçerli bir tutar girin.');
  type('Birim fiyat (KDV hariç)', '1.250,50');
  // The first attempt fails, and the sheet must stay open with its values: the second press sends
  // them without any new typing.
  service.fail({ outcome: 409, on: /parts$/ });
  await press('Ekle');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
  screen.getByLabelText('Birim fiyat (KDV hariç)');
  await press('Ekle');
  // `findByText` throws on two matches, so this also proves that the part was added once. Its
  // total is 1.5 × 1,250.50 = 1,875.75.
  await screen.findByText('Ayak motoru × 1.5');
  screen.getByText('₺1.875,75');

  await press('Parça ekle');
  type('Parça', 'Yanlış vida');
  type('Birim fiyat (KDV hariç)', '10');
  // That of a colleague is in nobody's way.
  const [ticket] = (await serviceApi.list({ search: 'Deniz Diş' }).fetchPage(1)).items;
  // This ticket is the one on the screen: “Yay” shows up there below, next to the user's own
  // parts.
  await serviceApi.addPart(ticket?.id ?? '', { description: 'Yay', quantity: '1', unitPrice: '5' });
  await press('Ekle');
  await press('Yanlış vida parçayı çıkar');
  await press('Çıkar');
  await waitFor(() => expect(screen.queryByText('Yanlış vida × 1')).toBeNull());
  screen.getByText('Ayak motoru × 1.5');
  screen.getByText('Yay × 1');

  // The answer to the invoice request is dropped, yet the ticket must end up showing its invoice.
  service.fail({ outcome: 'drop-response', on: /invoice$/ });
  await press('Faturaya dönüştür');
  // The space in the pattern matters: “Faturaya dönüştür” does not match it, so this press can't
  // start a second invoice.
  await press(/^Fatura /);
  await screen.findByText(/^Satış faturası/);
  act(() => router.back());
  await screen.findByRole('button', { name: /^Fatura / });
  expect(screen.queryByRole('button', { name: 'Faturaya dönüştür' })).toBeNull();
  expect(screen.queryByRole('button', { name: /parçayı çıkar$|^Parça ekle$/ })).toBeNull();
  screen.getByText(/^Parçalar faturalandı; değiştirmek için önce .* faturasını iptal edin\.$/);
});

test('a ticket is cancelled for a reason, which stays in the sheet when it is refused', async () => {
  const service = await openAt('/service');
  await press(/Refakatçi/);
  await press('Diğer işlemler');
  await press('İptal et');
  type('İptal nedeni', 'Vazgeçti');
  // The refused change leaves the question open. The second press comes without typing the reason
  // again, and the history must still show it.
  service.fail({ outcome: 400, on: /status$/ });
  await press('İptal et');
  await screen.findByText(/Hizmet şu anda yanıt veremiyor\./);
  screen.getByText('Servis kaydı iptal edilsin mi?');
  await press('İptal et');
  await screen.findByText('Arıza tespiti → İptal');
  screen.getByText('Vazgeçti');
  expect(screen.queryByRole('button', { name: 'Parça ekle' })).toBeNull();
});

test('a ticket moves on once, and takes no second press while the line is slow', async () => {
  const service = await openAt('/service');
  await press(/Nermin Aktaş/);
  await screen.findByText('Kayıt geçmişi');
  // The `\w` after the slash limits this to reads of a single ticket; the list and the status
  // change itself are not held up.
  service.fail({ outcome: 'hang', on: /^GET service.tickets\/\w/, times: 2 });
  await press('Arıza tespiti');
  await act(() => jest.advanceTimersByTimeAsync(3500));
  expect(screen.getByRole('button', { name: 'Arıza tespiti, yükleniyor' })).toBeDisabled();
  // The line brings nothing new, and the app goes on with what it has.
  await act(() => jest.advanceTimersByTimeAsync(20_000));
  // The ticket may still be shown as it was before the move. Pressing again must leave one entry
  // in the history and no message that the move is impossible.
  await press('Arıza tespiti');
  await screen.findByText('Teslim alındı → Arıza tespiti');
  expect(screen.queryByText(/geçirilemez/)).toBeNull();
});

test('who may only look sees the tickets and changes nothing', async () => {
  await openAt('/service', ['service.view']);
  await press(/Efes/);
  // Waiting for the history first makes sure that the buttons are absent from a loaded ticket, not
  // from one that is still on its way.
  await screen.findByText('Kayıt geçmişi');
  for (const name of ['Parça ekle', 'Faturaya dönüştür', 'Teslim edildi']) {
    expect(screen.queryByRole('button', { name })).toBeNull();
  }
  act(() => router.replace('/service/fault-types'));
  await screen.findByText('Boya soyulması · pasif');
  expect(screen.queryByRole('button', { name: /arıza sebebi|düzenle/ })).toBeNull();
});

test('who may invoice a ticket but see no invoices hears that it is done', async () => {
  await openAt('/service', ['service.view', 'service.manage', 'sales.manage']);
  await press(/Deniz Diş/);
  await press('Faturaya dönüştür');
  await screen.findByText(/Fatura kesildi\.$/);
  // Without its first letter the pattern catches “Fatura …” as well as “Faturaya dönüştür”, so
  // neither a link to the invoice nor a second try is offered.
  expect(screen.queryByRole('button', { name: /atura/ })).toBeNull();
});

test('a device is found by its serial number, whatever was asked before', async () => {
  // The address carries `serial` twice, and the screen must still settle on one device.
  await openAt('/service/devices?serial=YOK-1&serial=tvk-25-0418');
  await screen.findByLabelText('Durum: Garanti süresi dolmuş');
  type('Seri numarası', 'T');
  await press('Sorgula');
  await screen.findByText('Seri numarası en az 2 karakter olmalıdır.');
  // A number that is too short starts no search, so the device found before stays in view.
  screen.getByText('Kol döşemesi dikişten açıldı.');
  type('Seri numarası', 'Y1');
  await press('Sorgula');
  await screen.findByText('“Y1” seri numaralı cihaz için servis kaydı bulunamadı.');
  // A colleague takes it in meanwhile.
  const device = { customerName: 'Ece', deviceName: 'Lamba', serialNumber: 'Y1', complaint: 'Yanmıyor' };
  // This goes past `serviceApi` and the screen. The same number is then asked again, and the
  // earlier “not found” must not be given as the answer.
  await apiClient.post('service/tickets', device);
  await press('Sorgula');
  await press('Yanmıyor');
  await screen.findByText('Parçalar (0)');
});

test('a fault type in use is switched off under the name that it has by now, and only an unused one deleted', async () => {
  await openAt('/service/fault-types');
  await screen.findByText('Elektronik kart');
  const card = (await serviceApi.faultTypes().fetch()).find(({ name }) => name === 'Elektronik kart');
  // The button pressed next still carries the old name. Switching off must keep the new one, not
  // write back what the list showed.
  await serviceApi.updateFaultType(card?.id ?? '', { name: 'Kumanda kartı' });
  await press('Elektronik kart pasife al');
  await screen.findByText('Kumanda kartı · pasif');
  expect(screen.queryByRole('button', { name: 'Kumanda kartı sil' })).toBeNull();
  await press('Boya soyulması sil');
  await press('Sil');
  await waitFor(() => expect(screen.queryByText(/Boya soyulması/)).toBeNull());
  await press('Yeni arıza sebebi');
  type('Arıza sebebi adı', ' Kilit ');
  await press('Ekle');
  await screen.findByText('Kilit');
  // Text queries ignore outer spaces, so “Kilit” on the screen proves little. `toContain` compares
  // whole names, which shows that “ Kilit ” was stored trimmed.
  expect((await serviceApi.faultTypes().fetch()).map(({ name }) => name)).toContain('Kilit');
});

test('the report tells how the tickets of a period are shared out', async () => {
  // The design studio has repaired nothing yet.
  await startSignedIn({ company: 1 });
  // Each ticket ends in a different status: one as created, one in diagnosis, one cancelled. The
  // cancelled one is not open, which leaves 2.
  for (const status of [undefined, 'DIAGNOSING', 'CANCELLED'] as const) {
    const { id } = await serviceApi.create({
      customerName: 'Ece',
      deviceName: 'Lamba',
      complaint: 'Yanmıyor',
    });
    if (status) await serviceApi.changeStatus(id, { status });
  }
  renderRouter('./src/app', { initialUrl: '/service/report' });
  await screen.findByLabelText('Açık: 2');
  screen.getByLabelText('Ort. teslim süresi: —');
  // One ticket of three in each status makes 33 percent, three times over.
  expect(screen.getAllByText('%33')).toHaveLength(3);
});
