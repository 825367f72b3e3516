import {
  type ReportColumn,
  type ReportLink,
  TRADE_DOCUMENT_KIND_META,
  TRADE_SIDES,
  type TradeSide,
} from '@/domain';
import { compareTexts, sum, turkishDay } from '@/lib';
import { costsOfLines, invoicesOf, isReturn, signOf } from '../../finance/accruals';
import { groupedBy } from '../../grouped-by';
import { stockOf } from '../../inventory/stock';
import { now, type Stored } from '../../store';
import type { TradeDocument } from '../../trade/documents';
import { linesOf } from '../../trade/taken-over';
import { accountOf, lineAmounts, productOf, salesRepOf } from '../subjects';
import {
  type BusinessReport,
  isAsked,
  isFound,
  money,
  percentOf,
  quantity,
  type ReportContext,
  single,
  subtitle,
  title,
} from './report';

const costRights = ['stock.viewCost', 'product.viewCost'] as const;

/** What a line of a document is about, as the filters and the groups of the reports know it. */
function subjectOf(context: ReportContext, document: Stored<TradeDocument>, productId?: string | null) {
  const { currentAccounts, accountAddresses } = context.records;
  const account = currentAccounts.get(document.currentAccountId);
  const addresses = accountAddresses.with('currentAccountId', account.id);
  const address = addresses.find(({ isDefaultBilling }) => isDefaultBilling) ?? addresses[0];
  return {
    ...accountOf(context, account.id),
    ...productOf(context, productId),
    ...salesRepOf(context, document),
    account,
    city: address?.city ?? null,
  };
}

function isWanted(
  { query }: ReportContext,
  document: TradeDocument,
  { account, product, salesRepId }: ReturnType<typeof subjectOf>,
) {
  return (
    isAsked(query.warehouseId, document.warehouseId) &&
    isAsked(query.projectId, document.projectId) &&
    isAsked(query.groupId, account.groupId) &&
    isAsked(query.branchId, account.branchId) &&
    isAsked(query.salesRepId, salesRepId) &&
    isAsked(query.categoryId, product?.categoryId) &&
    isAsked(query.brandId, product?.brandId)
  );
}

const sidesOf = (side = 'SALES'): readonly TradeSide[] =>
  TRADE_SIDES.filter((one) => side === 'ALL' || side === one);

/** The lines of posted invoices and returns in lira; returns count as less. */
function invoiceLines(context: ReportContext, side?: string) {
  const { records, query } = context;
  return sidesOf(side).flatMap((one) =>
    invoicesOf(records, one, query).flatMap((document) => {
      const costs = costsOfLines(records, document);
      return lineAmounts(document).flatMap(({ line, ...amounts }, index) => {
        const subject = subjectOf(context, document, line.productId);
        if (!isWanted(context, document, subject)) return [];
        if (query.excludeServices && (!subject.product || subject.product.type === 'SERVICE')) return [];
        return [{ document, line, ...subject, ...amounts, cost: signOf(document) * (costs[index] ?? 0) }];
      });
    }),
  );
}

type InvoiceLine = ReturnType<typeof invoiceLines>[number];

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
  const grouping = groupings[groupBy] ?? { label: 'Cari', nameOf: ({ account }) => account.name };
  const { label, link, nameOf, idOf } = grouping;
  const groups = groupedBy(lines, (line) => idOf?.(line) ?? nameOf(line)).flatMap(([, members]) => {
    const [first] = members;
    if (!first) return [];
    const total = (name: 'net' | 'tax' | 'cost' | 'quantity' | 'discount') =>
      sum(members.map((line) => line[name]));
    const returned = members.filter(({ document }) => isReturn(document));
    const returns = -sum(returned.map(({ net }) => net));
    const [net, cost] = [total('net'), total('cost')];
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
  const net = sum(groups.map((group) => group.net));
  const profit = sum(groups.map((group) => group.profit));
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

/** The lines of orders that stand, with what is left of each. */
function orderLines(context: ReportContext, sides: readonly TradeSide[]) {
  const { records } = context;
  return records.tradeDocuments
    .all()
    .filter(({ kind, status }) => {
      const { side, category } = TRADE_DOCUMENT_KIND_META[kind];
      return category === 'ORDER' && sides.includes(side) && (status === 'CONFIRMED' || status === 'CLOSED');
    })
    .flatMap((document) => {
      const amounts = lineAmounts(document);
      return linesOf(records, document).flatMap(({ line, processed, remaining }, index) => {
        const subject = subjectOf(context, document, line.productId);
        if (!isWanted(context, document, subject)) return [];
        const ordered = Number(line.quantity);
        const open = ((amounts[index]?.net ?? 0) * remaining) / ordered;
        return [{ document, line, ...subject, ordered, processed, remaining, open }];
      });
    });
}

export const orderLineReport: BusinessReport = (context) => {
  const { side, status = 'OPEN', search, dateFrom, dateTo } = context.query;
  const today = turkishDay(now());
  const rows = orderLines(context, sidesOf(side))
    .filter(
      ({ document, line, account }) =>
        document.documentDate >= dateFrom &&
        document.documentDate <= dateTo &&
        isFound(search, line.description, account.name, document.documentNumber),
    )
    .map(({ document, line, account, ordered, processed, remaining, open }) => {
      const isLate = remaining > 0 && Boolean(document.dueDate) && String(document.dueDate) < today;
      return {
        id: document.id,
        name: line.description,
        documentNumber: document.documentNumber,
        account: account.name,
        date: document.documentDate,
        dueDate: document.dueDate,
        state: isLate ? 'Gecikti' : remaining > 0 ? 'Açık' : 'Tamamlandı',
        stateTone: isLate ? 'error' : remaining > 0 ? 'warning' : 'success',
        ordered,
        processed,
        remaining,
        open,
      };
    });
  const shown = {
    OPEN: rows.filter(({ remaining }) => remaining > 0),
    LATE: rows.filter(({ stateTone }) => stateTone === 'error'),
    COMPLETED: rows.filter(({ remaining }) => remaining === 0),
  };
  return {
    columns: [
      title('name', 'Ürün', 'tradeDocument'),
      subtitle('documentNumber', 'Sipariş no'),
      subtitle('account', 'Cari'),
      subtitle('date', 'Tarih', 'date'),
      { key: 'dueDate', label: 'Teslim tarihi', type: 'date' },
      { key: 'state', label: 'Durum', type: 'badge' },
      quantity('ordered', 'Sipariş edilen'),
      quantity('processed', 'Sevk / fatura'),
      quantity('remaining', 'Kalan'),
      money('open', 'Kalan tutar'),
    ],
    rows: status === 'OPEN' || status === 'LATE' || status === 'COMPLETED' ? shown[status] : rows,
    summary: [
      { label: 'Kalan tutar', value: sum(rows.map(({ open }) => open)), type: 'money' },
      {
        label: 'Geciken satır',
        value: shown.LATE.length,
        type: 'number',
        tone: shown.LATE.length > 0 ? 'error' : undefined,
      },
    ],
  };
};

export const orderStock: BusinessReport = (context) => {
  const { records, query } = context;
  const openOf = (side: TradeSide) => {
    const open = new Map<string, number>();
    for (const { product, remaining } of orderLines(context, [side])) {
      if (product) open.set(product.id, (open.get(product.id) ?? 0) + remaining);
    }
    return open;
  };
  const [sold, bought] = [openOf('SALES'), openOf('PURCHASE')];
  const rows = [...new Set([...sold.keys(), ...bought.keys()])].flatMap((id) => {
    const { name, code, type } = records.products.get(id);
    if (type !== 'STOCKED' || !isFound(query.search, code, name)) return [];
    const { onHand } = stockOf(records, id, { warehouseId: query.warehouseId });
    const [toDeliver, toCome] = [sold.get(id) ?? 0, bought.get(id) ?? 0];
    const after = onHand - toDeliver + toCome;
    const shortage = Math.max(0, -after);
    return [
      {
        id,
        name,
        code,
        onHand,
        toDeliver,
        toCome,
        after,
        shortage,
        shortageTone: shortage > 0 ? 'error' : undefined,
      },
    ];
  });
  return {
    columns: [
      title('name', 'Ürün', 'product'),
      subtitle('code', 'Ürün kodu'),
      quantity('onHand', 'Mevcut stok'),
      quantity('toDeliver', 'Açık satış siparişi'),
      quantity('toCome', 'Açık alış siparişi'),
      quantity('after', 'Siparişler sonrası'),
      quantity('shortage', 'Eksik'),
    ],
    rows: rows.filter(({ shortage }) => shortage > 0 || !query.onlyShortage),
  };
};
