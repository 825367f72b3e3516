/*
 * Checks two rules derived from the tables in trade-documents: which kinds a document can be made
 * from, and which kinds carry withholding.
 */
import { allowedSourceKinds, supportsWithholding, TRADE_DOCUMENT_KINDS } from './trade-documents';

test.each([
  ['SALES_INVOICE', ['SALES_QUOTE', 'SALES_ORDER', 'SALES_DELIVERY']],
  ['SALES_DELIVERY_RETURN', ['SALES_DELIVERY']],
  ['PURCHASE_INVOICE', ['PURCHASE_QUOTE', 'PURCHASE_ORDER', 'PURCHASE_DELIVERY']],
  ['PURCHASE_RETURN', ['PURCHASE_INVOICE']],
  ['SALES_QUOTE', []],
] as const)('%s can be made from %j', (kind, sources) => {
  // The order matters too: sources come back in the order of TRADE_DOCUMENT_KINDS.
  expect(allowedSourceKinds(kind)).toEqual(sources);
});

test('only invoices that are no returns carry a withholding rate', () => {
  expect(TRADE_DOCUMENT_KINDS.filter(supportsWithholding)).toEqual(['SALES_INVOICE', 'PURCHASE_INVOICE']);
});
