/*
 * Plays three errands through the app's own routes: a parcel that gets its tracking number and is
 * delivered, a shipment made from a trade document and then cancelled, and an e-invoice imported
 * as a purchase invoice. Each test signs in before it renders, then works the screen by label and
 * text. The shipment tests also call the shipments API directly, to act beside the screen and to
 * read what was stored. The picker and file reader are mocks, so the import test has to queue a
 * file before each press that picks one.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fireEvent, waitFor } from '@testing-library/react-native';
import { renderRouter, screen } from 'expo-router/testing-library';
import { finance } from '@/data';
import { startSignedIn } from '@/data/testing';
import { readFileBytes, readTextFile } from '@/devices/files';
import { pickDocuments } from '@/devices/pick-files';
import { press, type } from '@/ui/testing';
import { shipments } from './shipments-api';

jest.mock('@/devices/pick-files', () => ({ pickDocuments: jest.fn() }));
jest.mock('@/devices/files', () => ({
  readFileBytes: jest.fn(),
  readTextFile: jest.fn(),
  deleteTemporaryFile: () => {},
}));

/**
 * Takes the first hit, so the search text has to fit the wanted shipment alone. Without a hit it
 * throws with that text, which tells more than a later failure on undefined.
 */
const find = async (search: string) => {
  const [shipment] = await shipments.list({ search }).fetch({ fresh: true });
  if (!shipment) throw new Error(`There is no shipment of "${search}".`);
  return shipment;
};

test('a parcel goes out with the number that the carrier gives it, and keeps a newer one', async () => {
  await startSignedIn();
  const { id, shipmentNumber } = await find('Gülşen');
  renderRouter('./src/app', { initialUrl: '/finance/shipments' });
  await screen.findByText(/Çağdaş/);
  type('Ara', 'Gülşen');
  // The list has to be narrowed before typing: other cards in preparation can carry a field with
  // the same label.
  await waitFor(() => expect(screen.queryByText(/Çağdaş/)).toBeNull());
  await screen.findByText(/Gülşen/);
  // The blanks around the number must be gone by the time the card shows 'Takip: 123'.
  type('Takip numarası', ' 123 ');
  await press(`${shipmentNumber}: Kargoya verildi`);
  await screen.findByText(new RegExp(`${shipmentNumber}: Kargoya verildi`));
  await screen.findByText('Takip: 123');

  // Writes past the card, as a colleague would on another device. The card has no typed number at
  // this point, so its own later step must leave 456 alone.
  await shipments.setStatus(id, { status: 'IN_TRANSIT', trackingNumber: '456' });
  await press(`${shipmentNumber}: Teslim edildi`);
  await screen.findByText('Takip: 456');
  await press(`${shipmentNumber}: Teslim edildi`);
  await screen.findByText(new RegExp(`${shipmentNumber}: Teslim edildi`));
  expect(await find('Gülşen')).toMatchObject({ status: 'DELIVERED', trackingNumber: '456' });
  // The search for Gülşen still holds, and her parcel is delivered by now, so the filter for
  // parcels in preparation leaves nothing.
  await press('Hazırlanıyor');
  await screen.findByText('Sonuç bulunamadı');
});

test('a shipment begins with what its document says, and is made once', async () => {
  const { service } = await startSignedIn();
  const { items } = await finance.trade.list({ search: 'Beyaz Ev Mobilya' }).fetchPage(1);
  renderRouter('./src/app', { initialUrl: `/finance/shipments/new?documentId=${items[0]?.id}` });
  await screen.findByDisplayValue('Beyaz Ev Mobilya');
  // An emptied count is not refused: the stored shipment is expected to have packageCount 1.
  type('Koli adedi', '');
  type('Kapıda ödeme tutarı (TL)', '1.250,50');
  const [address] = screen.getAllByLabelText('Adres');
  fireEvent.changeText(address, '');
  await press('Gönderiyi kaydet');
  await screen.findByText('Adres zorunlu.');
  fireEvent.changeText(address, 'Gazi Caddesi No: 4');
  // The answer to the first save is lost, so the form cannot know whether the shipment exists, and
  // saving again must still lead to it in the list. The anchored pattern matches the creation
  // alone, not the later status call.
  service.fail({ outcome: 'drop-response', on: /^POST shipments$/ });
  await press('Gönderiyi kaydet');
  await screen.findByText(/Yanıt alınamadı/);
  await press('Gönderiyi kaydet');
  await screen.findByText(/Kapıda ödeme ₺1\.250,50/);
  const { shipmentNumber, ...shipment } = await find('Beyaz Ev');
  expect(shipment).toMatchObject({ packageCount: 1, documentNumber: items[0]?.documentNumber });

  // Cancelling takes three presses: the card's menu, the entry in it, and the confirmation, which
  // is what calls setStatus.
  await press(`${shipmentNumber} diğer işlemler`);
  await press(`${shipmentNumber} iptal et`);
  await press('İptal et');
  await screen.findByText(new RegExp(`${shipmentNumber}: İptal`));
  expect(await find('Beyaz Ev')).toMatchObject({ status: 'CANCELLED' });
});

test("a supplier's e-invoice with a large attachment becomes a purchase invoice once", async () => {
  await startSignedIn();
  const xml = readFileSync(join(__dirname, '../../../service/trade/received-invoice.xml'), 'utf8');
  // Queues one answer for the picker and one for each reader, so it serves a single choice of
  // file.
  const pick = (text: string) => {
    jest
      .mocked(pickDocuments)
      .mockResolvedValueOnce([{ uri: 'file:///1', name: 'fatura.xml', mimeType: '' }]);
    jest.mocked(readFileBytes).mockResolvedValueOnce(new TextEncoder().encode(text));
    jest.mocked(readTextFile).mockResolvedValueOnce(text);
  };
  renderRouter('./src/app', { initialUrl: '/finance/trade/import-ubl' });
  // The 95,000 blanks swell the document itself, which is refused as too large. Further down, an
  // attachment of four million characters (4 × 1,000,000) is accepted, so size is not judged by
  // the whole file.
  pick(xml.replace('<cac:Price>', `${' '.repeat(95_000)}<cac:Price>`));
  await press('XML dosyası seç');
  await screen.findByText(/XML dosyası çok büyük/);
  pick('%PDF-1.7 <</Type/Catalog>>');
  await press('Başka XML seç (fatura.xml)');
  await screen.findByText(/Bu dosya XML değil/);
  // Throws away queued text. If the refused PDF was never read as text, its answer would otherwise
  // be served to the next file.
  jest.mocked(readTextFile).mockReset();
  pick(xml.replace('PHhzbD48L3hzbD4=', 'PHhz'.repeat(1_000_000)));
  await press('Başka XML seç (fatura.xml)');
  await screen.findByText('Alış faturası olarak aktarılacak');

  const save = 'Taslak alış faturası oluştur';
  // The first press turns the switch over and blocks saving; the second, two lines on, turns it
  // back so that the draft can be made.
  await press(/^Cari bulunamadı/, 'switch');
  expect(screen.getByRole('button', { name: save })).toBeDisabled();
  await press(/^Cari bulunamadı/, 'switch');
  await press(save);
  await screen.findByLabelText('Cari: Kalıp & Menteşe Sanayi A.Ş.');

  renderRouter('./src/app', { initialUrl: '/finance/trade/import-ubl' });
  // The attachment differs from that of the imported file, yet the invoice must be recognised as
  // the same one.
  pick(xml);
  await press('XML dosyası seç');
  await screen.findByText(/Bu fatura daha önce aktarılmış/);
  expect(screen.getByRole('button', { name: save })).toBeDisabled();
});
