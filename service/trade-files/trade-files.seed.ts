/*
 * Replays three sample trade files: an import with its costs in the stock, an import still open,
 * and an export. Each event gets hold of an invoice, opens a file, links the invoice and adds the
 * costs, through the same functions that the routes call.
 */
import { type TradeFileCost, tradeFileCostSchema, tradeFileUpsertSchema } from '@/domain';
import { findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { draftDocument } from '../trade/deals.seed';
import { postDocument } from '../trade/posting';
import { addCost, applyCosts, linkDocument, openFile } from './trade-files';

/** Buys the goods of an import. */
const buy = (records: CompanyRecords, name: string, lines: Record<string, number>) =>
  postDocument(
    records,
    draftDocument(records, 'PURCHASE_INVOICE', { daysAgo: 0, with: name, dueIn: 45, lines }),
  );

/** The latest invoice that an account has sent or received. */
function latestInvoice({ currentAccounts, tradeDocuments }: CompanyRecords, name: string) {
  const { id } = findByName(currentAccounts, name);
  // The last one is taken by the order of the collection; the document dates aren't compared.
  const posted = tradeDocuments.with('currentAccountId', id).filter(({ status }) => status === 'POSTED');
  return posted.at(-1)?.id ?? '';
}

function keepFile(
  records: CompanyRecords,
  request: object,
  documentId: string,
  costs: readonly TradeFileCost[],
) {
  const opened = openFile(records, tradeFileUpsertSchema.parse(request));
  // Each step goes on from the file that the step before returned, because addCost appends to the
  // costs of the file it is given.
  let file = linkDocument(records, opened, documentId);
  for (const cost of costs) file = addCost(records, file, tradeFileCostSchema.parse(cost));
  return file;
}

export const tradeFileHistory: HistoryEvent[] = [
  {
    daysAgo: 96,
    apply(records) {
      const { id } = buy(records, 'Parlak Vernik ve Boya', { 'Parlak Vernik': 10 });
      const request = { type: 'IMPORT', title: 'Almanya vernik partisi', incoterm: 'EXW' };
      // Costs go in while the goods are fresh: 640 over 10 units makes each 64 dearer.
      applyCosts(records, keepFile(records, request, id, [{ kind: 'FREIGHT', amount: '640' }]));
    },
  },
  {
    daysAgo: 12,
    apply(records) {
      // This one never reaches applyCosts, so its 2634.60 of costs stay out of the stock.
      const { id } = buy(records, 'Dokuma Kumaş Sanayi', { 'Döşemelik Kumaş': 40, 'Frenli Menteşe': 30 });
      const request = {
        type: 'IMPORT',
        title: 'İtalya döşemelik kumaş ve donanım konteyneri – sonbahar koleksiyonu',
        currentAccountId: findByName(records.currentAccounts, 'Dokuma Kumaş Sanayi').id,
        incoterm: 'FOB',
      };
      keepFile(records, request, id, [
        { kind: 'CUSTOMS_DUTY', amount: '1184.6', description: 'Gümrük beyannamesi' },
        { kind: 'FREIGHT', amount: '1450' },
      ]);
    },
  },
  {
    daysAgo: 8,
    apply(records) {
      const account = 'Nordheim Interiors GmbH';
      const request = {
        type: 'EXPORT',
        title: 'Hamburg mağazası',
        currentAccountId: findByName(records.currentAccounts, account).id,
        incoterm: 'DAP',
      };
      // The freight has no amount, so addCost takes the net total of the carrier's invoice. Both
      // invoices must have been posted by earlier events.
      keepFile(records, request, latestInvoice(records, account), [
        { kind: 'FREIGHT', documentId: latestInvoice(records, 'Konya Hızlı Nakliyat') },
      ]);
    },
  },
];
