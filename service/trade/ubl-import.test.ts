/*
 * Sends one received invoice through the import routes of a new service and checks the answers.
 * The first test is a single story whose steps build on each other, from preview to import,
 * cancellation and import again. The second spoils the same XML in three ways.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { TradeDocument, UblImportPreview } from '@/data/api/finance/trade';
import { createService } from '../service';
import { client } from '../testing';

const xml = readFileSync(join(__dirname, 'received-invoice.xml'), 'utf8');

test('an invoice becomes a document once, until that is cancelled', async () => {
  const ask = await client(createService());
  const preview = async (text = xml) =>
    (await ask<UblImportPreview>('POST', 'trade-documents/import-ubl/preview', { xml: text })).data;
  const take = (more = {}) => ask<TradeDocument>('POST', 'trade-documents/import-ubl', { xml, ...more });

  const found = await preview();
  expect(found).toMatchObject({ targetKind: 'PURCHASE_INVOICE', computedPayable: '5100.00', warnings: [] });
  expect(found.lines[0]).toMatchObject({
    matchedProduct: { name: 'Frenli Menteşe' },
    discountAmount: '150.00',
  });
  // Just the stated payable changes, not the lines, so 5100.00 computed against 5000.00 stated
  // gives one warning.
  expect((await preview(xml.replace('5100.00', '5000.00'))).warnings).toHaveLength(1);

  // Must come before the first successful import, which opens the issuer's account and so ends the
  // reason for this refusal.
  expect((await take({ createAccount: false })).status).toBe(422);
  const { data: invoice } = await take();
  expect(invoice).toMatchObject({
    status: 'DRAFT',
    currentAccountName: 'Kalıp & Menteşe Sanayi A.Ş.',
    grandTotal: '5100.00',
  });
  expect((await preview()).duplicate).toMatchObject({ documentNumber: invoice.documentNumber });
  expect((await take()).status).toBe(409);
  await ask('POST', `trade-documents/${invoice.id}/cancel`, { reason: 'Yanlış fatura' });
  // The cancelled document no longer counts as a duplicate, but the account opened by the first
  // import is found again.
  expect((await take()).data.currentAccountId).toBe(invoice.currentAccountId);
});

test.each([
  ['a file of the service', '<!DOCTYPE Invoice [<!ENTITY x SYSTEM "file:///etc/passwd">]>', '&x;'],
  ['an entity that grows', '<!DOCTYPE Invoice [<!ENTITY a "aaaa"><!ENTITY x "&a;&a;&a;&a;">]>', '&x;'],
  ['an element without its end', '', '<cbc:Note>'],
])('%s is refused', async (_, definitions, content) => {
  const ask = await client(createService());
  const bad = xml.replace('<Invoice ', `${definitions}<Invoice `).replace('Ambalaj ve sevkiyat', content);
  const { status } = await ask('POST', 'trade-documents/import-ubl/preview', { xml: bad });
  expect(status).toBe(422);
});
