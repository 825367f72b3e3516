/*
 * Runs the e-document schemas on whole inputs and compares the outcome with the parsed series, a
 * pass or fail flag, or the exact list of error messages. Because the full list is compared, a
 * request case fails on an additional issue as well as on a missing one.
 */
import { createEDocumentRequestSchema, eDefterQuerySchema, eDocumentSettingsSchema } from './e-documents';

describe('settings', () => {
  const series = {
    EFATURA: 'eft',
    EARSIV: ' ear ',
    EIHRACAT: 'eih',
    EIRSALIYE: 'E1R',
    ESMM: 'SMM',
    EMUSTAHSIL: 'MUS',
  };

  test('start with a series for each type', () => {
    expect(eDocumentSettingsSchema.parse({}).series).toMatchObject({ EARSIV: 'EAR', EMUSTAHSIL: 'MUS' });
  });

  // Turkish casing rules would turn "eih" into "EİH", which the A-Z pattern refuses, so this holds
  // the schema to casing that ignores the locale. The padded " ear " shows that trimming comes
  // before the length check.
  test('write series in capitals, with a plain I', () => {
    expect(eDocumentSettingsSchema.parse({ series }).series).toMatchObject({
      EARSIV: 'EAR',
      EIHRACAT: 'EIH',
    });
  });

  // The undefined case overwrites one key of a series object that is present. The default stands
  // in only for a missing object, so it doesn't fill that gap.
  test.each(['EA', 'E-A', 'EAŞ', undefined])('refuse the series %p', (EARSIV) => {
    expect(eDocumentSettingsSchema.safeParse({ series: { ...series, EARSIV } }).success).toBe(false);
  });
});

describe('a new e-document', () => {
  const request = { tradeDocumentId: '0b5f5a52-7c1e-4c39-9a55-2f1a6f1c9d10' };
  const shipment = { despatchDate: '2025-03-01', despatchTime: '09:30' };
  const driver = { driverFirstName: 'Ali', driverFamilyName: 'Kaya', driverTckn: '12345678901' };
  const goods = {
    incoterms: 'FOB',
    transportMode: '1',
    gtip: '123456789012',
    buyerName: 'Acme',
    buyerCountry: 'Almanya',
    buyerCity: 'Bonn',
  };
  const noDriver = 'Şoför (ad, soyad, TCKN) veya taşıyıcı firma (ad, VKN) girilmelidir.';

  // Each row gives the fields added to the request and the one message expected, or undefined when
  // it must pass. Ten digits are enough for a carrier's number but not for a driver's, hence the
  // two outcomes for "1234567890".
  test.each([
    [{ type: 'EFATURA' }, undefined],
    [{ type: 'EIHRACAT' }, 'İhracat bilgileri (teslim şekli, GTİP, alıcı) zorunludur.'],
    [{ type: 'EIHRACAT', export: goods }, undefined],
    [{ type: 'EIHRACAT', export: { ...goods, gtip: '12345678901' } }, 'GTİP 12 haneli olmalıdır.'],
    [{ type: 'EIRSALIYE' }, 'Sevk tarihi ve taşıma bilgileri zorunludur.'],
    [{ type: 'EIRSALIYE', despatch: shipment }, noDriver],
    [{ type: 'EIRSALIYE', despatch: { ...shipment, ...driver } }, undefined],
    [{ type: 'EIRSALIYE', despatch: { ...shipment, ...driver, driverTckn: '1234567890' } }, noDriver],
    [
      { type: 'EIRSALIYE', despatch: { ...shipment, carrierName: 'Hız', carrierTaxId: '1234567890' } },
      undefined,
    ],
    [{ type: 'EFATURA', despatch: shipment }, undefined],
  ])('%j: %s', (fields, message) => {
    const issues = createEDocumentRequestSchema.safeParse({ ...request, ...fields }).error?.issues ?? [];
    expect(issues.map((issue) => issue.message)).toEqual(message ? [message] : []);
  });
});

test('the e-ledger is asked for by a month of this century', () => {
  const accepts = (year: string, month: string) =>
    eDefterQuerySchema.safeParse({ year, month, kind: 'YEVMIYE' }).success;
  expect([accepts('2025', '12'), accepts('2025', '13'), accepts('1999', '1')]).toEqual([true, false, false]);
});
