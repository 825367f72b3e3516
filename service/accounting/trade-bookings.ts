/*
 * Turns sales and purchase documents into bookables for the integration. An invoice yields lines
 * for its goods and services, VAT, withholding and the party's account; sales documents add the
 * cost of their goods if the company keeps perpetual inventory. Amounts are signed, debit above 0
 * and credit below 0. Lines that come to 0 are left in here, since transfer drops them before
 * booking.
 */
import { calcTradeLine, TRADE_DOCUMENT_KIND_META, type TradeSide } from '@/domain';
import { sum, turkishDay } from '@/lib';
import { moverOf } from '../finance/accruals';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import type { Stored } from '../store';
import { type TradeDocument, totalsOf, wasPosted } from '../trade/documents';
import { shareInStock } from '../trade-files/trade-files';
import type { Booking } from './entries';
import type { Bookable } from './integration';
import { mappedAccount, partyAccount, settingsOf } from './settings';

/** What the goods cost that a document has moved out of the warehouses; below 0 for those that came in. */
const costOfGoods = (records: CompanyRecords, document: Stored<TradeDocument>) =>
  total(
    records.stockMovements
      .with('referenceId', moverOf(records, document))
      .filter(({ reversalOfId }) => !reversalOfId)
      .flatMap(({ lines }) => lines)
      .map(
        ({ direction, quantity, unitCost }) =>
          (direction === 'OUT' ? 1 : -1) * Number(quantity) * Number(unitCost ?? 0),
      ),
  );

/** The goods and services of an invoice, its VAT, and what is owed for them, in lira. */
function invoiceLines(records: CompanyRecords, document: Stored<TradeDocument>): Booking['lines'] {
  const { kind, currentAccountId, exchangeRate } = document;
  const { side, isReturn, accountDirection } = TRADE_DOCUMENT_KIND_META[kind];
  const isSale = side === 'SALES';
  // Debits of the account stand against credits of the revenue, and the other way round.
  const sign = accountDirection === 'DEBIT' ? -1 : 1;
  // The sign is already in the result, so callers pass plain amounts. A document without an
  // exchange rate is taken at 1.
  const inLira = (amount: number) => total([sign * amount * Number(exchangeRate ?? 1)]);
  const merchandise = mappedAccount(records, 'merchandise');
  const accountOf = (productId?: string | null) => {
    // A line without a product counts as a service. On the sales side a return is recognised
    // first, whatever was sold, while a purchase return uses the same accounts as a purchase with
    // the sign turned.
    const isStocked = productId && records.products.get(productId).type === 'STOCKED';
    if (isSale && isReturn) return mappedAccount(records, 'salesReturns');
    if (isSale) return mappedAccount(records, isStocked ? 'salesRevenue' : 'serviceRevenue');
    return isStocked ? merchandise : mappedAccount(records, 'purchaseServices');
  };

  const { taxTotal, withholdingTotal } = totalsOf(document);
  // What the buyer withholds of the VAT is the buyer's to pay.
  const ownTax = isSale ? taxTotal - withholdingTotal : taxTotal;
  // For purchases, the part of service costs that belongs to the goods in stock. With a share of
  // 0.25, a service line of 200 puts 50 on merchandise and 150 on purchase services.
  const inStock = isSale ? 0 : shareInStock(records, document.id);
  const lines = [
    ...document.lines.flatMap((line) => {
      const account = accountOf(line.productId);
      const amount = inLira(calcTradeLine(line).net);
      // A line that is already on merchandise goes there whole, so nothing is split off.
      const added = account === merchandise ? 0 : total([amount * inStock]);
      const description = line.description ?? '';
      return [
        { account, amount: total([amount, -added]), description },
        { account: merchandise, amount: added, description },
      ];
    }),
    { account: mappedAccount(records, sign < 0 ? 'outputVat' : 'inputVat'), amount: inLira(ownTax) },
    {
      account: mappedAccount(records, 'withholdingPayable'),
      amount: isSale ? 0 : inLira(-withholdingTotal),
    },
  ];
  // The party's amount is whatever balances the other lines, not a conversion of its own, so
  // separate conversions can't leave the entry uneven. A sale of 100 with VAT of 20, of which 4 is
  // withheld, gives -100 and -16, so the customer owes 116. The same purchase gives +100, +20 and
  // -4, and the supplier is owed 116.
  const owed = total([-sum(lines.map(({ amount }) => amount))]);
  return [{ account: partyAccount(records, currentAccountId), amount: owed }, ...lines];
}

function linesOf(records: CompanyRecords, document: Stored<TradeDocument>): Booking['lines'] {
  const { category, side } = TRADE_DOCUMENT_KIND_META[document.kind];
  const { documentNumber, documentDate } = document;
  const invoiced = category === 'INVOICE' ? invoiceLines(records, document) : [];
  // Goods that went out make a cost above 0, which debits cost of sales and credits merchandise;
  // returned goods do the opposite. Movements that reverse another are not counted, and a missing
  // unit cost counts as 0.
  const cost =
    side === 'SALES' && settingsOf(records).perpetualInventory ? costOfGoods(records, document) : 0;
  return [
    ...invoiced,
    { account: mappedAccount(records, 'costOfSales'), amount: cost },
    { account: mappedAccount(records, 'merchandise'), amount: -cost },
  ].map((line) => ({
    ...line,
    documentType: category === 'INVOICE' ? 'invoice' : 'other',
    documentNumber,
    documentDate,
  }));
}

/** What was sold or bought. A waybill counts for its goods alone, where each sale books their cost. */
export const tradeBookables = (records: CompanyRecords, tradeSide: TradeSide): Bookable[] =>
  records.tradeDocuments
    .all()
    .filter((document) => {
      // Purchase waybills are left out, because a purchase books its goods from the invoice.
      const { category, side, posts } = TRADE_DOCUMENT_KIND_META[document.kind];
      return side === tradeSide && posts && (category === 'INVOICE' || side === 'SALES');
    })
    .filter((document) => wasPosted(document) || document.status === 'CANCELLED')
    .map((document) => ({
      id: document.id,
      reference: document.documentNumber,
      entryDate: document.documentDate,
      description: `${TRADE_DOCUMENT_KIND_META[document.kind].label} ${document.documentNumber} · ${records.currentAccounts.get(document.currentAccountId).name}`,
      cancelledOn: document.status === 'CANCELLED' ? turkishDay(new Date(document.updatedAt)) : undefined,
      // Called only for a document that is neither booked nor cancelled. A cancellation turns
      // round the lines of the existing entry instead, so later changes to settings or stock don't
      // alter what is taken back.
      lines: () => linesOf(records, document),
    }));
