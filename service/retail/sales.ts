/*
 * Sells over the counter, cancels receipts and lists a day's receipts and refunds. A sale prices
 * its lines, turns them into a posted sales invoice, books card and cash against it and stores a
 * receipt that points to the invoice. Total, tax and cancellation are read back from that invoice,
 * so the receipt holds no second copy of them. Settings have to name a warehouse and a cash
 * account first. Cancelling goes through the same invoice, its payments and the campaign counts.
 */
import { z } from 'zod';
import {
  calcTradeLine,
  cancelRetailSaleRequestSchema,
  createCurrentAccountRequestSchema,
  createRetailSaleRequestSchema,
  createTradeDocumentRequestSchema,
  type DecimalString,
  goodsName,
  isoDateSchema,
  roundMoney,
} from '@/domain';
import { turkishDay } from '@/lib';
import { openAccount } from '../current-accounts/accounts';
import { settle } from '../finance/cash';
import { paymentsFor, reverseCash } from '../finance/cash-transactions';
import { invalid } from '../http';
import { countUses, evaluateCart } from '../inventory/campaigns';
import { total } from '../money';
import type { CompanyRecords, ServiceRecords } from '../records';
import { get, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { undoingOfDocument } from '../trade/cancelling';
import { createDocument, roundingLine, totalsOf } from '../trade/documents';
import { cancelDocument, postDocument } from '../trade/posting';
import { counterPrice } from './products';

/** A receipt. What it comes to, and whether it still stands, its invoice tells. */
export type RetailSale = {
  /**
   * Leads to everything the receipt doesn't hold itself: number, customer, tax, total and status.
   */
  tradeDocumentId: string;
  lines: {
    productId: string;
    /**
     * The name as it was at the sale, which a later renaming of the product leaves alone.
     */
    description: string;
    quantity: DecimalString;
    unitPriceGross: DecimalString;
    discountRate: DecimalString;
    lineTotal: DecimalString;
  }[];
  cashAmount: DecimalString;
  cardAmount: DecimalString;
  /**
   * What was handed over beyond the total. `cashAmount` less this is what the till gained, which
   * is below zero where the card paid too much.
   */
  changeAmount: DecimalString;
  /** The campaigns that have made it cheaper, and by how much. */
  campaigns: readonly { id: string; discount: number }[];
};

type SaleRequest = z.output<typeof createRetailSaleRequestSchema>;

/** The lines at the service's own prices, with what campaigns or the cashier take off each. */
function priced(records: CompanyRecords, { lines, applyCampaigns, currentAccountId }: SaleRequest) {
  const cart = lines.map((line, index) => {
    const product = records.products.get(line.productId);
    if (product.status !== 'ACTIVE') throw invalid(`${product.name} satışta değil.`);
    const { net, gross, taxRate } = counterPrice(records, product, line.productVariantId);
    // A price sent with the line goes before the listed one, and its net is worked out backwards:
    // 10.06 at 10 % gives 9.1454… A price of 0 counts as not sent.
    const asked = line.unitPriceGross && Number(line.unitPriceGross);
    return {
      ...line,
      product,
      taxRate,
      key: String(index),
      quantity: Number(line.quantity),
      unitPriceGross: asked || gross,
      unitPrice: asked ? asked / (1 + taxRate / 100) : net,
      // What the cashier discounts is no campaign's business.
      excluded: !applyCampaigns || Number(line.discountRate) > 0,
    };
  });
  // The answer is matched to the cart by position, so the order of the lines has to stay the same.
  const evaluation = evaluateCart(records, 'RETAIL', cart, currentAccountId ?? undefined);
  const pricedLines = cart.map((line, index) => {
    const { gross = 0, discount = 0, discountRate = 0 } = evaluation.lines[index] ?? {};
    const own = Number(line.discountRate);
    // The cashier's rate and a campaign's discount don't add up: a rate above zero alone counts.
    // 10 % off 200 gives 180; without a rate, a campaign's 2,156 off 21,560 gives 19,404.
    const lineTotal = roundMoney(gross - (own > 0 ? (gross * own) / 100 : discount));
    return { ...line, lineTotal, discountRate: roundMoney(own || discountRate) };
  });
  // Id and discount are kept on the receipt, so that cancelling can take back the same uses.
  return { lines: pricedLines, campaigns: evaluation.applied.map(({ id, discount }) => ({ id, discount })) };
}

/**
 * What an invoice says of a line that was sold for an amount with tax. Not every such amount is the sum
 * of a net one and its tax: then the line comes to a little less.
 */
function invoiceLine({ product, ...line }: ReturnType<typeof priced>['lines'][number]) {
  const { productVariantId, quantity, unitPrice, taxRate, lineTotal } = line;
  const listed = { quantity: String(quantity), unitPrice: unitPrice.toFixed(4), taxRate: String(taxRate) };
  const { gross } = calcTradeLine(listed);
  // The discount brings the line down to the wanted net. It stops at 0, as the unit price is
  // rounded to four places and the gross may fall just short of that net.
  const discountFor = (net: number) => Math.max(0, gross - net).toFixed(2);
  const net = roundMoney(lineTotal / (1 + taxRate / 100));
  // Tries the rounded net first. For 10.06 at 10 % that is 9.15; if this comes to 10.07 with tax,
  // the net goes down to 9.14 and the line to 10.05. The missing 0.01 is left to `roundingLine`,
  // which is given the sum due.
  const isOver = calcTradeLine({ ...listed, discountAmount: discountFor(net) }).total > lineTotal;
  return {
    ...listed,
    productId: product.id,
    productVariantId,
    unitId: product.baseUnitId,
    description: goodsName(product, productVariantId),
    discountAmount: discountFor(isOver ? net - 0.01 : net),
  };
}

/** Whom the till sells to where no customer is named. */
function usualCustomer(records: CompanyRecords): string {
  // The settings remember the account, so the search by name and the opening of a new one happen
  // only while none is set there.
  const { defaultCustomerId } = records.retailSettings;
  if (defaultCustomerId) return defaultCustomerId;
  const name = 'Perakende Müşteri';
  const { id } =
    records.currentAccounts.with('name', name)[0] ??
    records.currentAccounts.create(
      openAccount(records, createCurrentAccountRequestSchema.parse({ name, type: 'CUSTOMER' })),
    );
  // Replaces the settings with a copy that keeps the chosen warehouse and accounts.
  records.retailSettings = { ...records.retailSettings, defaultCustomerId: id };
  return id;
}

/** Sells over the counter: a posted invoice, paid at once. */
export function sell(records: CompanyRecords, request: SaleRequest): Stored<RetailSale> {
  const { warehouseId, cashAccountId, cardAccountId } = records.retailSettings;
  if (!warehouseId || !cashAccountId) throw invalid('Kasa hazır değil: satış deposu ve nakit kasası seçin.');
  const currentAccountId = request.currentAccountId ?? usualCustomer(records);
  const { lines, campaigns } = priced(records, request);
  // The sum of the rounded line totals is what the customer owes, and the invoice has to come to
  // the same.
  const due = total(lines.map(({ lineTotal }) => lineTotal));
  const [cash, card] = [Number(request.cashAmount), Number(request.cardAmount)];
  // 10,050 in cash and 9,404 by card against 19,404 leave 50. Below zero, too little was paid and
  // nothing is sold.
  const change = total([cash, card, -due]);
  if (change < 0) throw invalid(`Alınan tutar ${due.toFixed(2)} ₺ toplamdan az.`);
  if (card > 0 && !cardAccountId) throw invalid('Kart hesabı seçilmediği için kart kabul edilmiyor.');

  const invoiceLines = lines.map(invoiceLine);
  const transactionDate = turkishDay(now());
  // The invoice is made and posted before any money is booked, because the payments need its id
  // and its number.
  const draft = createDocument(
    records,
    createTradeDocumentRequestSchema.parse({
      kind: 'SALES_INVOICE',
      currentAccountId,
      warehouseId,
      documentDate: transactionDate,
      notes: request.note,
      lines: [...invoiceLines, ...roundingLine(invoiceLines, due)],
    }),
  );
  const { id: tradeDocumentId, documentNumber } = postDocument(records, draft);

  // The sign decides the direction: above zero the shop collects, below zero it pays out, and the
  // amount is booked without its sign. Zero books nothing, so a sale paid in cash alone has no
  // card entry.
  const pay = (accountId: string, amount: number, channel: 'CASH' | 'CREDIT_CARD') => {
    if (amount === 0) return;
    settle(records, {
      type: amount > 0 ? 'COLLECTION' : 'PAYMENT',
      cashAccountId: accountId,
      currentAccountId,
      amount: Math.abs(amount).toFixed(2),
      channel,
      transactionDate,
      tradeDocumentId,
      description: `${documentNumber} perakende satış`,
    });
  };
  // The empty account isn't used for a card amount above zero, since that was refused above when
  // no card account is set.
  pay(cardAccountId ?? '', card, 'CREDIT_CARD');
  // The change comes out of the till, also where the card has paid too much.
  pay(cashAccountId, total([cash, -change]), 'CASH');

  // Counted only once the sale has gone through; `cancelSale` counts the same campaigns back.
  countUses(records, campaigns);
  return records.retailSales.create({
    tradeDocumentId,
    campaigns,
    lines: lines.map((line) => ({
      productId: line.productId,
      description: goodsName(line.product, line.productVariantId),
      quantity: String(line.quantity),
      unitPriceGross: line.unitPriceGross.toFixed(2),
      discountRate: String(line.discountRate),
      lineTotal: line.lineTotal.toFixed(2),
    })),
    cashAmount: cash.toFixed(2),
    cardAmount: card.toFixed(2),
    changeAmount: change.toFixed(2),
  });
}

/** Gives the money back, cancels the invoice and puts the goods back on the shelf. */
export function cancelSale(
  records: CompanyRecords,
  { tradeDocumentId, campaigns }: RetailSale,
  reason: string,
) {
  // There is no check here whether the sale may still be cancelled: a second attempt, or one with
  // a posted return, is refused by the functions called.
  cancelDocument(records, records.tradeDocuments.get(tradeDocumentId), reason);
  // A sale paid partly by card and partly in cash has two payments, and each is reversed by
  // itself.
  for (const payment of paymentsFor(records, tradeDocumentId)) reverseCash(records, payment, reason);
  countUses(records, campaigns, -1);
}

function saleView(service: ServiceRecords, records: CompanyRecords, sale: Stored<RetailSale>) {
  // The status is read from the invoice each time, so a receipt needs no change of its own when it
  // is cancelled.
  const invoice = records.tradeDocuments.get(sale.tradeDocumentId);
  const { grandTotal, taxTotal } = totalsOf(invoice);
  return {
    ...sale,
    documentNumber: invoice.documentNumber,
    customerName: records.currentAccounts.get(invoice.currentAccountId).name,
    cashierName: service.nameOf(sale.createdBy),
    subtotal: (grandTotal - taxTotal).toFixed(2),
    taxTotal: taxTotal.toFixed(2),
    total: grandTotal.toFixed(2),
    cancelled: invoice.status === 'CANCELLED',
    cancelReason: invoice.cancelReason,
    // The receipt's money goes back with it.
    undoing: { ...undoingOfDocument(records, invoice), keptMoney: undefined },
  };
}

/** The receipts of a day in Türkiye, the newest first. */
export const salesOf = (service: ServiceRecords, records: CompanyRecords, date: string) =>
  records.retailSales
    .all()
    .filter(({ createdAt }) => turkishDay(new Date(createdAt)) === date)
    .map((sale) => saleView(service, records, sale))
    .reverse();

/** What customers have brought back of their receipts on a day: receipts below zero. */
export const refundsOf = (service: ServiceRecords, records: CompanyRecords, date: string) =>
  records.tradeDocuments
    .with('documentDate', date)
    .filter(
      ({ kind, status, sourceId = '' }) =>
        kind === 'SALES_RETURN' &&
        status === 'POSTED' &&
        records.retailSales.with('tradeDocumentId', sourceId).length > 0,
    )
    .map((document) => {
      // Named like the members of a receipt's view, so that the daily figures can add both up in
      // one pass. Everything is negative, quantities too, which lets a product's count fall by
      // what came back.
      const { grandTotal, taxTotal } = totalsOf(document);
      const paid = paymentsFor(records, document.id);
      // Whatever wasn't paid in cash counts as card, so the two amounts together cover all
      // payments of the return.
      const paidBy = (isCash: boolean) =>
        total(paid.map(({ channel, amount }) => ((channel === 'CASH') === isCash ? Number(amount) : 0)));
      return {
        createdBy: document.createdBy,
        cashierName: service.nameOf(document.createdBy),
        total: -grandTotal,
        taxTotal: -taxTotal,
        cashAmount: -paidBy(true),
        cardAmount: -paidBy(false),
        changeAmount: 0,
        lines: document.lines.map((line) => ({
          productId: line.productId ?? '',
          description: line.description,
          quantity: -Number(line.quantity),
          lineTotal: -calcTradeLine(line).total,
        })),
      };
    });

/**
 * Selling and listing take `retail.sell`, cancelling takes `retail.manage`. The answer to a sale
 * has the same form as an entry in the day's list.
 */
export const retailSaleRoutes = [
  post('retail/sales', requireMember('retail.sell'), ({ service, records, body }) =>
    saleView(service, records, sell(records, body(createRetailSaleRequestSchema))),
  ),
  get('retail/sales', requireMember('retail.sell'), ({ service, records, query }) =>
    salesOf(service, records, query(z.object({ date: isoDateSchema })).date),
  ),
  post('retail/sales/:id/cancel', requireMember('retail.manage'), ({ records, param, body }) =>
    cancelSale(records, records.retailSales.get(param('id')), body(cancelRetailSaleRequestSchema).reason),
  ),
];
