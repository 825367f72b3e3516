import { calcTradeLine } from '@/domain';
import { salesRepOf as findSalesRep } from '../cards/sales-reps';
import { signOf } from '../finance/accruals';
import type { MemberContext } from '../route';
import type { TradeDocument } from '../trade/documents';

/** What reports read: the company's records, and the names of its users. */
export type ReportReader = Pick<MemberContext, 'records' | 'service'>;

/** An account as reports filter and group by it. */
export function accountOf({ records }: ReportReader, id: string | null | undefined) {
  const account = records.currentAccounts.find(id ?? '');
  return { account, accountGroup: records.accountGroups.find(account?.groupId ?? '')?.name ?? null };
}

export function productOf({ records }: ReportReader, id: string | null | undefined) {
  const product = records.products.find(id ?? '');
  return {
    product,
    category: records.productCategories.find(product?.categoryId ?? '')?.name ?? null,
    brand: records.brands.find(product?.brandId ?? '')?.name ?? null,
  };
}

export function salesRepOf({ records }: ReportReader, document: TradeDocument) {
  const rep = findSalesRep(records, document);
  return { salesRepId: rep?.id, salesRep: rep?.name ?? null };
}

/** The lines of a document with their amounts in the company's currency; returns count as less. */
export function lineAmounts(document: TradeDocument) {
  const factor = signOf(document) * Number(document.exchangeRate ?? 1);
  return document.lines.map((line) => {
    const { gross, discount, net, tax, total } = calcTradeLine(line);
    return {
      line,
      quantity: signOf(document) * Number(line.quantity),
      gross: factor * gross,
      discount: factor * discount,
      net: factor * net,
      tax: factor * tax,
      total: factor * total,
    };
  });
}
