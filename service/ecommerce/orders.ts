/*
 * Takes channel orders in, moves them through their statuses, invoices them and shows them.
 * placeOrder books the goods out under the order's id, and changeStatus later reverses the
 * movements it finds by that id. invoiceOrder draws a sales invoice and writes its id on the
 * order, where invoiceOf looks it up. undoingOfOrder works out whether an order can be taken back,
 * both for changeStatus, which acts on the answer, and for orderCard, which shows it.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  changeEcommerceOrderStatusRequestSchema,
  createEcommerceOrderRequestSchema,
  createTradeDocumentRequestSchema,
  ECOMMERCE_ORDER_TRANSITIONS,
  type EcommerceOrderStatus,
  ecommerceOrderListQuerySchema,
  roundMoney,
  type Undoing,
} from '@/domain';
import { turkishDay } from '@/lib';
import { checked, conflict, invalid } from '../http';
import { salesTaxOf } from '../inventory/price-lists';
import { moveStock, reverseMovementsOf } from '../inventory/stock';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, patch, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { asRecord, undoingOfDocument } from '../trade/cancelling';
import { createDocument, priceFor } from '../trade/documents';
import { cancelDocument, postDocument } from '../trade/posting';
import { derivedFrom, linesOf } from '../trade/taken-over';
import { undoingOf } from '../undoing';
import { isOpen } from './channels';

export type OrderRequest = z.output<typeof createEcommerceOrderRequestSchema>;
type OrderLine = OrderRequest['lines'][number] & { id: string; productVariantId?: string };

/**
 * What is kept of an order: the request with an id on each line, the status, and the id of its
 * invoice once there is one. Totals are not kept but worked out from the lines.
 */
export type ChannelOrder = Omit<OrderRequest, 'lines'> & {
  lines: readonly OrderLine[];
  status: EcommerceOrderStatus;
  cargoCompany?: string | null;
  trackingNumber?: string | null;
  tradeDocumentId?: string;
};

/**
 * Each line is rounded on its own before the lines are added, so the total of an order agrees with
 * the line totals that orderCard shows.
 */
const lineTotal = ({ quantity, unitPriceGross }: OrderRequest['lines'][number]) =>
  roundMoney(Number(quantity) * Number(unitPriceGross));

export const totalOf = ({ lines }: Pick<ChannelOrder, 'lines'>) => total(lines.map(lineTotal));

/**
 * The rate is a percentage: a rate of 12 on a gross of 1250 gives 150.
 */
export const commissionOf = (gross: number, commissionRate: string) =>
  roundMoney((gross * Number(commissionRate)) / 100);

/** What a seller's code stands for: a product, or one of its variants. */
function findBySku({ products }: CompanyRecords, sku: string | null | undefined) {
  // The result is spread over an order line, so an empty one leaves the productId that came with
  // the request in place.
  if (!sku) return {};
  for (const { id: productId, code, variants } of products.all()) {
    const variant = variants.find(
      (one) => one.sku === sku || one.barcodes.some((code) => code.barcode === sku),
    );
    // The first product that matches wins. A match on one of its variants gives both ids; a match
    // on the product's own code alone leaves productVariantId undefined.
    if (variant || code === sku) return { productId, productVariantId: variant?.id };
  }
  return {};
}

export const isKnown = ({ ecommerceOrders }: CompanyRecords, channelId: string, externalOrderNo: string) =>
  ecommerceOrders.with('externalOrderNo', externalOrderNo).some((order) => order.channelId === channelId);

/** Takes an order in. What it sells of the company's own goods leaves the stock at once. */
export function placeOrder(records: CompanyRecords, request: OrderRequest) {
  const { channelId, externalOrderNo, orderDate } = request;
  const channel = records.ecommerceChannels.get(channelId);
  const earlier = records.ecommerceOrders.with('externalOrderNo', externalOrderNo);
  // A cancelled order frees its number within the channel. The same number in another channel is a
  // different order.
  if (earlier.some((order) => order.channelId === channelId && order.status !== 'CANCELLED')) {
    throw conflict(`${channel.name} kanalında ${externalOrderNo} numaralı sipariş zaten kayıtlı.`);
  }
  const lines = request.lines.map((line) => ({ ...line, ...findBySku(records, line.sku), id: randomUUID() }));
  // Stored before the stock moves, because the movement has to refer to the order's id.
  const order = records.ecommerceOrders.create({ ...request, lines, status: 'NEW' });

  // The channel's own warehouse goes first, then the company's main one. With neither, the order
  // is still taken in but no stock moves.
  const warehouseId = channel.warehouseId ?? records.warehouses.all().find(({ isMain }) => isMain)?.id;
  // Lines without a known product, and products that are not of the type STOCKED, stay on the
  // order but take nothing out of the warehouse.
  const goods = lines.flatMap(({ productId, productVariantId, quantity }) =>
    productId && warehouseId && records.products.get(productId).type === 'STOCKED'
      ? [{ productId, productVariantId, quantity, warehouseId, direction: 'OUT' as const }]
      : [],
  );
  if (goods.length > 0) {
    moveStock(records, {
      type: 'SALES_INVOICE_OUT',
      documentDate: orderDate,
      description: `${channel.name} siparişi ${externalOrderNo}`,
      referenceType: 'ECOMMERCE_ORDER',
      referenceId: order.id,
      lines: goods,
    });
  }
  return order;
}

type StatusChange = z.output<typeof changeEcommerceOrderStatusRequestSchema>;

/** Moves an order on. A cancelled or returned one gives its goods back, and is no longer owed. */
export function changeStatus(
  records: CompanyRecords,
  order: Stored<ChannelOrder>,
  { status, cargoCompany, trackingNumber }: StatusChange,
) {
  const { id, status: current, externalOrderNo } = order;
  // Checked against the status the order has now, so a step that the table does not list for it is
  // refused before anything else happens.
  if (!ECOMMERCE_ORDER_TRANSITIONS[current].includes(status)) {
    throw conflict('Sipariş bu duruma geçirilemez.');
  }
  if (status === 'CANCELLED' || status === 'RETURNED') {
    // Asked before anything is reversed. An obstacle ends the change with nothing touched; kept
    // means that return invoices have already brought everything back, so only the status changes
    // and the goods are not returned a second time.
    const { obstacle, kept } = undoingOfOrder(records, order);
    if (obstacle) throw conflict(obstacle.reason);
    if (!kept) {
      const invoice = invoiceOf(records, order);
      reverseMovementsOf(records, id);
      if (invoice) cancelDocument(records, invoice, `${externalOrderNo} siparişi geri alındı`);
    }
  }
  // The cargo details are written only on the step to SHIPPED; in other steps, any that were sent
  // along are ignored.
  return records.ecommerceOrders.update(id, {
    status,
    ...(status === 'SHIPPED' && { cargoCompany, trackingNumber }),
  });
}

/** The invoice that stands for an order. */
const invoiceOf = ({ tradeDocuments }: CompanyRecords, { tradeDocumentId = '' }: ChannelOrder) => {
  const invoice = tradeDocuments.find(tradeDocumentId);
  // A cancelled invoice counts as none, which lets invoiceOrder draw a new one although the order
  // still holds the old id.
  return invoice?.status === 'CANCELLED' ? undefined : invoice;
};

/**
 * What taking an order back comes to. Where a return invoice has brought goods and money back, nothing is left to
 * undo once it covers the whole order.
 */
function undoingOfOrder(records: CompanyRecords, order: Stored<ChannelOrder>): Undoing {
  const invoice = invoiceOf(records, order);
  const returns = invoice ? derivedFrom(records, invoice) : [];
  // Nothing has been returned through the invoice yet, so taking the order back undoes the order
  // itself and, where there is one, its invoice. The effects of both are joined, and the invoice
  // is put at the head of the records that get cancelled.
  if (!invoice || returns.length === 0) {
    const own = undoingOf(records, order);
    if (!invoice) return own;
    const { effects = [], cancelled = [], reopened, keptMoney } = undoingOfDocument(records, invoice);
    return {
      ...own,
      effects: [...(own.effects ?? []), ...effects],
      cancelled: [asRecord(invoice), ...cancelled],
      reopened,
      keptMoney,
    };
  }
  // A draft return is looked for first, since whether the order is fully returned cannot be
  // settled until that draft is posted or deleted.
  const draft = returns.find(({ status }) => status === 'DRAFT');
  if (draft) {
    const reason = `Önce ${draft.documentNumber} iade faturası kesinleştirilmeli ya da silinmelidir.`;
    return { obstacle: { reason, record: asRecord(draft) } };
  }
  // One line with something remaining is enough to refuse: if 3 of 5 pieces came back, the other 2
  // need a return invoice too, not a change of status.
  if (linesOf(records, invoice).some(({ remaining }) => remaining > 0)) {
    const reason = `Siparişin bir kısmı iade edildi. Kalanı için de ${invoice.documentNumber} faturasından iade oluşturun.`;
    return { obstacle: { reason, record: asRecord(invoice) } };
  }
  // The whole order is covered, so the answer names the returns and holds neither effects nor an
  // obstacle.
  return { kept: returns.map(asRecord) };
}

/** Invoices an order to the account of its channel. */
export function invoiceOrder(records: CompanyRecords, order: Stored<ChannelOrder>) {
  const { name, currentAccountId } = records.ecommerceChannels.get(order.channelId);
  if (order.status === 'CANCELLED') throw conflict('İptal edilen sipariş faturalanamaz.');
  // Stops a second invoice while one stands. The account is asked for after this, since the
  // invoice is drawn on the channel's account and not on the buyer's.
  if (invoiceOf(records, order)) throw conflict('Bu sipariş zaten faturalandı.');
  if (!currentAccountId) throw invalid(`Önce "${name}" kanalı için faturalanacak cariyi seçin.`);

  // Used for lines with no product of the company behind them; without a default rate it is 0,
  // which leaves their price as it is.
  const usualRate = records.taxRates.all().find(({ isDefault }) => isDefault)?.rate ?? 0;
  const request = checked(createTradeDocumentRequestSchema, {
    kind: 'SALES_INVOICE',
    currentAccountId,
    documentDate: turkishDay(now()),
    externalNumber: order.externalOrderNo.slice(0, 60),
    notes: `${name} siparişi ${order.externalOrderNo} · ${order.customerName}`,
    lines: order.lines.map(({ productId, productVariantId, description, quantity, unitPriceGross }) => {
      // Channel prices include tax while the invoice takes them without it: 120 at a rate of 20
      // becomes 120 / 1.2 = 100 before priceFor turns it into the account's price.
      const product = productId ? records.products.get(productId) : undefined;
      const taxRate = product ? salesTaxOf(records, product) : usualRate;
      return {
        productId,
        productVariantId,
        unitId: product?.baseUnitId,
        description,
        quantity,
        unitPrice: priceFor(records, currentAccountId, Number(unitPriceGross) / (1 + taxRate / 100)),
        taxRate: String(taxRate),
      };
    }),
  });
  // The order matters: the document is created, loses its warehouse and is only then posted.
  const { id } = createDocument(records, request);
  // The goods left with the order: an invoice without a warehouse moves none.
  postDocument(records, records.tradeDocuments.update(id, { warehouseId: undefined }));
  // Written last, so the order points to its invoice only once that has been posted.
  records.ecommerceOrders.update(order.id, { tradeDocumentId: id });
  return { tradeDocumentId: id };
}

function orderRow(order: Stored<ChannelOrder>, { records }: Pick<MemberContext, 'records'>) {
  const { id, channelId, externalOrderNo, customerName, status, orderDate } = order;
  const { name } = records.ecommerceChannels.get(channelId);
  // This total is a string with two decimals and hides the imported function of the same name
  // within orderRow.
  const total = totalOf(order).toFixed(2);
  return {
    id,
    channelId,
    channel: { id: channelId, name },
    externalOrderNo,
    customerName,
    status,
    total,
    orderDate,
  };
}

function orderCard(order: Stored<ChannelOrder>, context: Pick<MemberContext, 'records'>) {
  const { customerPhone, shippingAddress, cargoCompany, trackingNumber, status, lines } = order;
  // The commission is worked out at the rate the channel has now, not one kept with the order, so
  // a changed rate also changes the net of older orders. A gross of 1250 at 12 shows 1100.00.
  const { commissionRate } = context.records.ecommerceChannels.get(order.channelId);
  const gross = totalOf(order);
  const invoice = invoiceOf(context.records, order);
  return {
    ...orderRow(order, context),
    customerPhone,
    shippingAddress,
    cargoCompany,
    trackingNumber,
    net: (gross - commissionOf(gross, commissionRate)).toFixed(2),
    availableTransitions: ECOMMERCE_ORDER_TRANSITIONS[status],
    tradeDocument: invoice ? { id: invoice.id, documentNumber: invoice.documentNumber } : null,
    undoing: undoingOfOrder(context.records, order),
    lines: lines.map((line) => ({
      id: line.id,
      description: line.description,
      quantity: line.quantity,
      productId: line.productId,
      lineTotal: lineTotal(line).toFixed(2),
    })),
  };
}

const mayManage = requireMember('ecommerce.manage');

export const orderRoutes = [
  ...resource('ecommerce/orders', {
    collection: ({ ecommerceOrders }) => ecommerceOrders,
    view: orderRow,
    card: orderCard,
    can: { read: 'ecommerce.view' },
    query: ecommerceOrderListQuerySchema,
    search: ({ externalOrderNo, customerName }) => [externalOrderNo, customerName],
    filters: {
      // OPEN is not compared with the status itself but stands for the statuses that isOpen
      // accepts.
      status: (order, status) => (status === 'OPEN' ? isOpen(order.status) : order.status === status),
    },
  }),
  post('ecommerce/orders', mayManage, (context) =>
    orderCard(placeOrder(context.records, context.body(createEcommerceOrderRequestSchema)), context),
  ),
  patch('ecommerce/orders/:id/status', mayManage, ({ records, param, body }) => {
    // The updated order is not returned, so the caller has to read it again to see its new state.
    changeStatus(
      records,
      records.ecommerceOrders.get(param('id')),
      body(changeEcommerceOrderStatusRequestSchema),
    );
  }),
  post('ecommerce/orders/:id/invoice', mayManage, ({ records, param }) =>
    invoiceOrder(records, records.ecommerceOrders.get(param('id'))),
  ),
];
