/*
 * Shows what is still open on orders, once line by line and once per product against the stock.
 * Both reports draw on orderLines, which joins an order line with its processed and remaining
 * quantities, its product and account, and the net value of what remains. It applies no period or
 * search text itself: orderLineReport adds both, orderStock the search alone. Lateness and
 * shortage are worked out in the reports, not stored.
 */
import { TRADE_DOCUMENT_KIND_META, type TradeSide } from '@/domain';
import { sum, turkishDay } from '@/lib';
import { stockOf } from '../../inventory/stock-balances';
import { now } from '../../store';
import { linesOf } from '../../trade/taken-over';
import { lineAmounts } from '../subjects';
import { type BusinessReport, isFound, money, quantity, type ReportContext, subtitle, title } from './report';
import { isWanted, sidesOf, subjectOf } from './trade-subjects';

/** The lines of orders that stand, with what is left of each. */
function orderLines(context: ReportContext, sides: readonly TradeSide[]) {
  const { records } = context;
  // Closed orders are taken along with confirmed ones, so finished lines can be listed too; orders
  // in other states are left out.
  return records.tradeDocuments
    .all()
    .filter(({ kind, status }) => {
      const { side, category } = TRADE_DOCUMENT_KIND_META[kind];
      return category === 'ORDER' && sides.includes(side) && (status === 'CONFIRMED' || status === 'CLOSED');
    })
    .flatMap((document) => {
      // Matched to the lines by index below, so lineAmounts and linesOf have to keep the same
      // order of lines.
      const amounts = lineAmounts(document);
      return linesOf(records, document).flatMap(({ line, processed, remaining }, index) => {
        const subject = subjectOf(context, document, line.productId);
        // An empty list makes flatMap drop the line.
        if (!isWanted(context, document, subject)) return [];
        const ordered = Number(line.quantity);
        // Shares the net amount out by quantity: 10 ordered for 2000 with 4 remaining leave 800
        // open.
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
      // A line due today is not late yet, and one without a due date or with nothing remaining is
      // not late at all.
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
  // A status without an entry here falls back to showing every row. OPEN includes the late lines,
  // as they have something remaining too.
  const isShown: Record<string, (row: (typeof rows)[number]) => boolean> = {
    OPEN: ({ remaining }) => remaining > 0,
    LATE: ({ stateTone }) => stateTone === 'error',
    COMPLETED: ({ remaining }) => remaining === 0,
  };
  const shown = rows.filter(isShown[status] ?? (() => true));
  // Counted before the status filter, so the number of late lines stays the same whichever status
  // is chosen, while the open amount is summed over the shown rows.
  const late = rows.filter(({ stateTone }) => stateTone === 'error').length;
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
    rows: shown,
    summary: [
      { label: 'Kalan tutar', value: sum(shown.map(({ open }) => open)), type: 'money' },
      {
        label: 'Geciken satır',
        value: late,
        type: 'number',
        tone: late > 0 ? 'error' : undefined,
      },
    ],
  };
};

export const orderStock: BusinessReport = (context) => {
  const { records, query } = context;
  // Remaining quantities on one side, added up per product, so that several orders for the same
  // product become one figure.
  const openOf = (side: TradeSide) => {
    const open = new Map<string, number>();
    for (const { product, remaining } of orderLines(context, [side])) {
      // A line without a product has no stock to be set against and is passed over.
      if (product) open.set(product.id, (open.get(product.id) ?? 0) + remaining);
    }
    return open;
  };
  const [sold, bought] = [openOf('SALES'), openOf('PURCHASE')];
  // The Set lists a product once even when it is both sold and bought; one with orders on a single
  // side gets 0 for the other.
  const rows = [...new Set([...sold.keys(), ...bought.keys()])].flatMap((id) => {
    const { name, code, type } = records.products.get(id);
    // Products that are not kept in stock cannot run short, so they are left out.
    if (type !== 'STOCKED' || !isFound(query.search, code, name)) return [];
    const { onHand } = stockOf(records, id, { warehouseId: query.warehouseId });
    const [toDeliver, toCome] = [sold.get(id) ?? 0, bought.get(id) ?? 0];
    // With 5 on hand, 12 to deliver and 3 to come, after is -4 and the shortage is 4. At 0 or
    // above the shortage is 0.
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
  // With onlyShortage set, products whose stock covers the orders are hidden; otherwise they are
  // listed as well.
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
