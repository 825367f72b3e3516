import { createTradeDocumentRequestSchema, type TradeDocumentKind } from '@/domain';
import { addDays, turkishDay } from '@/lib';
import type { Opening } from '../current-accounts/accounts.seed';
import { bookCash } from '../finance/cash';
import { companyAge, exchangeRates, findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { createDocument, type TradeDocument, totalsOf } from './documents';
import { postDocument } from './posting';

export type Deal = {
  daysAgo: number;
  /** The name of the current account. */
  with: string;
  /** What it was bought for. A sale counts towards the project of its customer. */
  project?: string;
  /** Days from the document to its due date. */
  dueIn: number;
  /** Quantities by product, at the prices of the product cards. */
  lines?: Record<string, number>;
  /** Prices by what was made or bought to order, which no product card stands for. */
  toOrder?: Record<string, number>;
  /** When which share of the invoice was paid, and into or from which cash account. */
  paid?: { daysAgo: number; share?: number; by?: string }[];
};

/** Writes a deal down as a draft of this kind. */
export function draftDocument(records: CompanyRecords, kind: TradeDocumentKind, deal: Deal) {
  const isSale = kind.startsWith('SALES');
  const documentDate = turkishDay(now());
  const taxRate = isSale ? '10' : '20';
  const goods = Object.entries(deal.lines ?? {}).map(([name, quantity]) => {
    const product = findByName(records.products, name);
    return {
      productId: product.id,
      unitId: product.baseUnitId,
      description: name,
      quantity: String(quantity),
      unitPrice: (isSale ? product.defaultSalePrice : product.defaultPurchasePrice) ?? '0',
      taxRate,
    };
  });
  const toOrder = Object.entries(deal.toOrder ?? {}).map(([description, price]) => ({
    description,
    quantity: '1',
    unitPrice: String(price),
    taxRate,
  }));
  const account = findByName(records.currentAccounts, deal.with);
  const project = deal.project
    ? findByName(records.projects, deal.project)
    : records.projects.with('currentAccountId', account.id)[0];
  const request = createTradeDocumentRequestSchema.parse({
    kind,
    currentAccountId: account.id,
    projectId: project?.id,
    exchangeRate: exchangeRates[account.currency],
    warehouseId: records.warehouses.all().find(({ isMain }) => isMain)?.id,
    documentDate,
    dueDate: addDays(documentDate, deal.dueIn),
    lines: [...goods, ...toOrder],
  });
  return createDocument(records, request);
}

export function invoices(kind: 'SALES_INVOICE' | 'PURCHASE_INVOICE', deals: Deal[]): HistoryEvent[] {
  const [type, direction, verb] =
    kind === 'SALES_INVOICE'
      ? (['COLLECTION', 'IN', 'tahsilatı'] as const)
      : (['PAYMENT', 'OUT', 'ödemesi'] as const);
  return deals.flatMap((deal) => {
    let invoice: Stored<TradeDocument> | undefined;
    const payments = (deal.paid ?? []).map(({ daysAgo, share = 1, by = 'Ticari Hesap' }) => ({
      daysAgo,
      apply(records: CompanyRecords) {
        if (!invoice) return;
        bookCash(records, {
          cashAccountId: findByName(records.cashAccounts, by).id,
          type,
          direction,
          amount: (share * totalsOf(invoice).grandTotal).toFixed(2),
          transactionDate: turkishDay(now()),
          description: `${invoice.documentNumber} ${verb}`,
          currentAccountId: invoice.currentAccountId,
          tradeDocumentId: invoice.id,
        });
      },
    }));
    const written = {
      daysAgo: deal.daysAgo,
      apply(records: CompanyRecords) {
        invoice = postDocument(records, draftDocument(records, kind, deal));
      },
    };
    return [written, ...payments];
  });
}

const madeToOrder = [
  'Özel ölçü mutfak dolabı',
  'Resepsiyon bankosu',
  'Duvar kaplama paneli',
  'Vestiyer ve portmanto',
  'Kapı ve pervaz takımı',
  'Koltuk yenileme',
  'Banyo dolabı',
  'Raf sistemi',
];
const boughtToOrder = ['Aylık sevkiyat', 'Proje malzemesi', 'Ek sipariş'];

/** What an account has bought or sold by habit in the last year. */
function dealsByHabit({ name, type, currency, habit }: Opening, index: number): Deal[] {
  if (!habit) return [];
  const { amount, every, pays } = habit;
  const what = type === 'SUPPLIER' ? boughtToOrder : madeToOrder;
  const count = Math.floor((companyAge - 1) / every);
  return Array.from({ length: count }, (_, turn) => {
    const daysAgo = every * (count - turn) - ((index * 11) % every);
    // No two deals are alike, yet every start of the service tells the same story.
    const price = 50 * Math.round((amount * (0.7 + ((index * 31 + turn * 17) % 60) / 100)) / 50);
    const description = what[(index + turn) % what.length] ?? '';
    const by = currency ? 'Avro Hesabı' : 'Ticari Hesap';
    return {
      daysAgo,
      with: name,
      dueIn: 30,
      toOrder: { [description]: price },
      paid: daysAgo > pays ? [{ daysAgo: daysAgo - pays, by }] : [],
    };
  }).filter(({ daysAgo }) => daysAgo > 0);
}

/** What all accounts have traded by habit. */
export const habitualTrade = (accounts: readonly Opening[]): HistoryEvent[] =>
  accounts.flatMap((account, index) =>
    invoices(
      account.type === 'SUPPLIER' ? 'PURCHASE_INVOICE' : 'SALES_INVOICE',
      dealsByHabit(account, index),
    ),
  );

export const orders = (deals: Deal[]): HistoryEvent[] =>
  deals.map((deal) => ({
    daysAgo: deal.daysAgo,
    apply(records) {
      const { id } = draftDocument(records, 'SALES_ORDER', deal);
      records.tradeDocuments.update(id, { status: 'CONFIRMED' });
    },
  }));
