/*
 * Checks the tracking links of carriers and the cleaning and refusal of shipment requests. The
 * shipment tests start from one valid shipment and change single fields of it.
 */
import { shipmentRequestSchema, shipmentStatusRequestSchema, trackingUrlOf } from './shipments';

// No link comes from a carrier without one, an empty number or an unknown carrier. Numbers are
// URL-encoded, so the slash in 'A 1/2' can't split the path.
test.each([
  ['OTHER', '123', null],
  ['MNG', '', null],
  ['BILINMEYEN', '123', null],
  ['HEPSIJET', 'A 1/2', expect.stringMatching(/^https:.*\/gonderi-takibi\/A%201%2F2$/)],
  ['PTT', '123', expect.stringMatching(/^https:.*\/Track\/Verify\?q=123$/)],
])('the tracking link of %s for "%s"', (carrier, number, link) => {
  expect(trackingUrlOf(carrier, number)).toEqual(link);
});

describe('a shipment', () => {
  const shipment = {
    carrier: 'ARAS',
    receiverName: 'Ayşe Demir',
    receiverAddress: 'Çınar Sk. 4',
    receiverCity: 'Bursa',
    senderName: 'Örnek Ltd.',
  };

  test('may leave optional fields blank, as the form and the draft do', () => {
    const blanks = { tradeDocumentId: '', receiverPhone: ' ', senderCity: null, desi: null, codAmount: '' };
    const cleaned = shipmentRequestSchema.parse({ ...shipment, ...blanks });
    // The JSON round trip drops keys that hold undefined but keeps null, so a blank left as null
    // or '' would show up here.
    expect(JSON.parse(JSON.stringify(cleaned))).toEqual({ ...shipment, packageCount: 1, payer: 'SENDER' });
    expect(shipmentRequestSchema.safeParse(shipment).success).toBe(true);
    expect(shipmentStatusRequestSchema.parse({ status: 'SHIPPED', trackingNumber: ' ' }).trackingNumber).toBe(
      undefined,
    );
  });

  test('takes measures with a comma', () => {
    expect(shipmentRequestSchema.parse({ ...shipment, desi: ' 12,5 ' }).desi).toBe('12.5');
  });

  test.each([
    ['desi', '1,234', 'Geçerli bir sayı girin.'],
    ['receiverAddress', 'Sk 4', 'Adres zorunlu.'],
    ['senderName', '', 'Gönderen adı zorunlu.'],
  ])('%s "%s" is refused', (field, value, message) => {
    // toMatchObject also compares the length of an array, so each row must raise exactly one
    // issue.
    expect(shipmentRequestSchema.safeParse({ ...shipment, [field]: value }).error?.issues).toMatchObject([
      { path: [field], message },
    ]);
  });
});
