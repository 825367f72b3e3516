/*
 * Reports on invoices and returns: sales by customer, the single lines, and the profit made. All
 * three start from the same signed lines, narrow them by their own search and, unless single lines
 * are wanted, gather them by customer, product, month or another key. Because returns already
 * count as less in those lines, plain sums give net figures. Rows may carry more than is shown,
 * since the columns decide what `toResult` passes on.
 */
import { type ReportColumn, type ReportLink, TRADE_DOCUMENT_KIND_META } from '@/domain';
import { compareTexts, sum } from '@/lib';
import { costsOfLines, invoicesOf, isReturn, signOf } from '../../finance/accruals';
import { groupedBy } from '../../grouped-by';
import { lineAmounts } from '../subjects';
import {
  type BusinessReport,
  isFound,
  money,
  percentOf,
  quantity,
  type ReportContext,
  single,
  subtitle,
  title,
} from './report';
import { isWanted, sidesOf, subjectOf } from './trade-subjects';

const costRights = ['stock.viewCost', 'product.viewCost'] as const;

/** The lines of posted invoices and returns in lira; returns count as less. */
function invoiceLines(context: ReportContext, side?: string) {
  const { records, query } = context;
  // Without a side, `sidesOf` settles on sales; only the line report passes one on.
  return sidesOf(side).flatMap((one) =>
    invoicesOf(records, one, query).flatMap((document) => {
      // Costs belong to the lines by position, so the index must come from the full list of lines,
      // before any is filtered out. They get their sign here, so that a return also takes its cost
      // back.
      const costs = costsOfLines(records, document);
      return lineAmounts(document).flatMap(({ line, ...amounts }, index) => {
        const subject = subjectOf(context, document, line.productId);
        if (!isWanted(context, document, subject)) return [];
        // A line without a product is treated like a service and goes as well.
        if (query.excludeServices && (!subject.product || subject.product.type === 'SERVICE')) return [];
        return [{ document, line, ...subject, ...amounts, cost: signOf(document) * (costs[index] ?? 0) }];
      });
    }),
  );
}

type InvoiceLine = ReturnType<typeof invoiceLines>[number];

/**
 * With `idOf`, rows are kept apart by id and can open a record; without it the name is both key
 * and label.
 */
type Grouping = {
  label: string;
  link?: ReportLink;
  nameOf: (line: InvoiceLine) => string;
  idOf?: (line: InvoiceLine) => string | undefined;
};

const groupings: Record<string, Grouping> = {
  ACCOUNT: {
    label: 'Cari',
    link: 'currentAccount',
    nameOf: ({ account }) => account.name,
    idOf: ({ account }) => account.id,
  },
  PRODUCT: {
    label: 'Ürün',
    link: 'product',
    nameOf: ({ product, line }) => product?.name ?? line.description,
    idOf: ({ product }) => product?.id,
  },
  INVOICE: {
    label: 'Fatura',
    link: 'tradeDocument',
    nameOf: ({ document }) => document.documentNumber,
    idOf: ({ document }) => document.id,
  },
  GROUP: { label: 'Cari kategorisi', nameOf: ({ accountGroup }) => accountGroup ?? 'Kategorisiz' },
  CATEGORY: { label: 'Kategori', nameOf: ({ category }) => category ?? 'Kategorisiz' },
  SALES_REP: { label: 'Plasiyer', nameOf: ({ salesRep }) => salesRep ?? 'Plasiyer yok' },
  CITY: { label: 'Şehir', nameOf: ({ city }) => city ?? 'Şehir yok' },
  MONTH: { label: 'Ay', nameOf: ({ document }) => document.documentDate.slice(0, 7) },
};

/** One row for each value of the grouping: months by time, the others by what they come to. */
function grouped(lines: readonly InvoiceLine[], groupBy: string) {
  // An unknown grouping falls back to the account's name, without an id or a link.
  const grouping = groupings[groupBy] ?? { label: 'Cari', nameOf: ({ account }) => account.name };
  const { label, link, nameOf, idOf } = grouping;
  // A line whose product has no record yields no id and is gathered by its description instead.
  const groups = groupedBy(lines, (line) => idOf?.(line) ?? nameOf(line)).flatMap(([, members]) => {
    const [first] = members;
    if (!first) return [];
    const total = (name: 'net' | 'tax' | 'cost' | 'quantity' | 'discount') =>
      sum(members.map((line) => line[name]));
    const returned = members.filter(({ document }) => isReturn(document));
    // Returned lines are negative, so the minus shows them as a positive amount. With 1000 sold
    // and 200 returned, `net` is 800, `returns` 200, and `sales` is brought back to 1000 by adding
    // the two.
    const returns = -sum(returned.map(({ net }) => net));
    const [net, cost] = [total('net'), total('cost')];
    // Margin measures the profit against the net amount, markup against the cost: 800 net at a
    // cost of 600 gives 25 and about 33.3 percent. Either is null where its base is 0. Account and
    // date are those of the first line, which suits groups of a single invoice.
    return [
      {
        id: idOf?.(first),
        name: nameOf(first),
        account: first.account.name,
        date: first.document.documentDate,
        sales: net + returns,
        returns,
        net,
        cost,
        profit: net - cost,
        margin: percentOf(net - cost, net),
        markup: percentOf(net - cost, cost),
        discount: total('discount'),
        tax: total('tax'),
        quantity: total('quantity'),
      },
    ];
  });
  // Months are named like 2024-03, so sorting them as text puts them in order of time. Other
  // groups start with the largest net amount.
  const order = groupBy === 'MONTH' ? 'name' : 'net';
  groups.sort((a, b) => (order === 'name' ? compareTexts(a.name, b.name) : b.net - a.net));
  return { column: title('name', label, link), groups };
}

const percent = (key: string, label: string): ReportColumn => ({ key, label, type: 'percent' });

export const customerSales: BusinessReport = (context) => {
  const { query, can } = context;
  const lines = invoiceLines(context).filter(({ account }) =>
    isFound(query.search, account.code, account.name),
  );
  const { column, groups } = grouped(lines, query.groupBy ?? 'ACCOUNT');
  // The base of each share: a group with 300 of 1200 gets 25 percent. If the total is 0, the
  // shares are null.
  const net = sum(groups.map((group) => group.net));
  const profit = sum(groups.map((group) => group.profit));
  // The rows hold cost and profit in any case. Leaving out the columns is what keeps them from the
  // result, so a new cost figure needs the same condition, in the summary too.
  const maySeeCost = can(costRights);
  return {
    columns: [
      column,
      money('sales', 'Satış'),
      money('returns', 'İade'),
      money('net', 'Net satış'),
      money('tax', 'KDV'),
      ...(maySeeCost ? [money('cost', 'Maliyet'), money('profit', 'Kâr')] : []),
      percent('share', 'Ciro payı'),
    ],
    rows: groups.map((group) => ({
      ...group,
      share: percentOf(group.net, net),
    })),
    summary: [
      { label: 'Net satış', value: net, type: 'money' },
      ...(maySeeCost ? [{ label: 'Kâr', value: profit, type: 'money' as const }] : []),
    ],
  };
};

export const invoiceLineReport: BusinessReport = (context) => {
  const { query } = context;
  const { type = 'ALL', groupBy = 'NONE', side } = query;
  // Apart from ALL, only RETURN picks the returns; another type keeps the lines that are not
  // returns.
  const lines = invoiceLines(context, side).filter(
    ({ document, product, account, line }) =>
      (type === 'ALL' || isReturn(document) === (type === 'RETURN')) &&
      isFound(query.search, product?.code, line.description, account.name, document.documentNumber),
  );
  const amounts = [money('discount', 'İskonto'), money('net', 'Net tutar'), money('tax', 'KDV')];
  if (groupBy !== 'NONE') {
    const { column, groups } = grouped(lines, groupBy);
    return { columns: [column, quantity('quantity', 'Miktar'), ...amounts], rows: groups };
  }
  // The heading opens the invoice, hence the id of the document, which several rows may share. A
  // line with quantity 0 has no unit price.
  return {
    columns: [
      title('name', 'Ürün', 'tradeDocument'),
      subtitle('date', 'Tarih', 'date'),
      subtitle('documentNumber', 'Belge no'),
      subtitle('account', 'Cari'),
      { ...subtitle('kind', 'Belge', 'badge'), mobile: undefined },
      quantity('quantity', 'Miktar'),
      single(money('price', 'Birim fiyat')),
      ...amounts,
    ],
    rows: lines
      .map(({ document, line, account, ...amounts }) => ({
        id: document.id,
        name: line.description,
        date: document.documentDate,
        documentNumber: document.documentNumber,
        account: account.name,
        kind: TRADE_DOCUMENT_KIND_META[document.kind].label,
        kindTone: isReturn(document) ? 'warning' : 'neutral',
        quantity: amounts.quantity,
        price: amounts.quantity === 0 ? null : amounts.gross / amounts.quantity,
        discount: amounts.discount,
        net: amounts.net,
        tax: amounts.tax,
      }))
      .sort((a, b) => b.date.localeCompare(a.date)),
  };
};

export const invoiceProfitability: BusinessReport = (context) => {
  const { query } = context;
  const groupBy = query.groupBy ?? 'INVOICE';
  const lines = invoiceLines(context).filter(({ document, account, line }) =>
    isFound(query.search, document.documentNumber, account.name, line.description),
  );
  const { column, groups } = grouped(lines, groupBy);
  // The overall margin comes from the sums, not from the margins of the groups. Groups of 100 net
  // with 50 profit and 900 net with 90 profit make 14 percent, whereas their mean would be 30.
  const [net, cost] = [sum(groups.map((group) => group.net)), sum(groups.map((group) => group.cost))];
  return {
    columns: [
      column,
      ...(groupBy === 'INVOICE' ? [subtitle('account', 'Cari'), subtitle('date', 'Tarih', 'date')] : []),
      money('net', 'Net tutar'),
      money('cost', 'Maliyet'),
      money('profit', 'Brüt kâr'),
      percent('margin', 'Kâr marjı'),
      percent('markup', 'Kâr oranı'),
    ],
    rows: groups.map((group) => ({ ...group, profitTone: group.profit < 0 ? 'error' : undefined })),
    summary: [
      { label: 'Brüt kâr', value: net - cost, type: 'money', tone: net < cost ? 'error' : undefined },
      { label: 'Kâr marjı', value: percentOf(net - cost, net), type: 'percent' },
    ],
  };
};
