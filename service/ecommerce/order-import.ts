/*
 * Turns an uploaded order list into stored orders. The first row of the sheet gives the columns,
 * the other rows are grouped by order number, and each group is checked and handed to placeOrder.
 * An order that is refused becomes a message in the answer while the rest go on. A missing order
 * number, product or quantity column stops the import before anything is stored.
 */
import { AppError, createEcommerceOrderRequestSchema, importEcommerceOrdersRequestSchema } from '@/domain';
import { readTypedDay, readTypedNumber, turkishDay } from '@/lib';
import { columnCalled } from '../file-import';
import { checked, invalid } from '../http';
import { type MemberContext, post, requireMember } from '../route';
import { readSheet } from '../sheet';
import { atomically, now } from '../store';
import { isKnown, placeOrder } from './orders';

/** What the marketplaces call the columns of their order lists, the surest names first. */
const headings = {
  orderNo: ['sipariş numarası', 'sipariş no', 'siparişno', 'order id', 'order-id'],
  product: ['ürün adı', 'ürün', 'ürün ismi', 'product name', 'product-name'],
  quantity: ['adet', 'miktar', 'quantity', 'quantity-purchased'],
  unitPrice: ['birim fiyatı', 'birim fiyat', 'satış fiyatı'],
  amount: ['faturalanacak tutar', 'satış tutarı', 'toplam tutar', 'tutar', 'item-price'],
  sku: ['barkod', 'stok kodu', 'satıcı stok kodu', 'merchant sku', 'sku'],
  customer: ['alıcı', 'müşteri', 'müşteri adı', 'alıcı adı', 'buyer-name'],
  phone: ['telefon', 'alıcı telefonu'],
  address: ['teslimat adresi', 'adres'],
  date: ['sipariş tarihi', 'tarih', 'purchase-date'],
};

/** Reads the rows of a seller panel's list; those with one order number are the lines of one order. */
function importOrders({ records, body }: MemberContext) {
  const { channelId, fileName, contentBase64 } = body(importEcommerceOrdersRequestSchema);
  const bytes = new Uint8Array(Buffer.from(contentBase64, 'base64'));
  const [columns = [], ...rows] = readSheet({ name: fileName, mimeType: '', bytes });
  const columnOf = (name: keyof typeof headings) => columnCalled(columns, headings[name]);
  for (const name of ['orderNo', 'product', 'quantity'] as const) {
    if (columnOf(name) < 0) throw invalid(`Dosyada "${headings[name][0]}" sütunu bulunamadı.`);
  }
  // A column the sheet lacks has a negative index, so its cells read as undefined and come back as
  // an empty string, as do those of a row that is too short.
  const cell = (row: readonly string[], name: keyof typeof headings) => row[columnOf(name)]?.trim() ?? '';

  // Rows of one order need not stand together. The Map keeps the order in which numbers first
  // appear, and rows without a number share one group.
  const orders = new Map<string, string[][]>();
  for (const row of rows) {
    const orderNo = cell(row, 'orderNo');
    orders.set(orderNo, [...(orders.get(orderNo) ?? []), row]);
  }

  const lineOf = (row: readonly string[]) => {
    const quantity = readTypedNumber(cell(row, 'quantity'));
    const unitPrice = readTypedNumber(cell(row, 'unitPrice'), { isAmount: true });
    const amount = readTypedNumber(cell(row, 'amount'), { isAmount: true });
    // Without a unit price, the amount of the line is divided by its quantity: 100 for 3 pieces
    // gives 33.3333.
    return {
      sku: cell(row, 'sku'),
      description: cell(row, 'product'),
      quantity,
      unitPriceGross: unitPrice ?? (Number(amount) / Number(quantity)).toFixed(4),
    };
  };
  let created = 0;
  let skipped = 0;
  const errors: string[] = [];
  for (const [externalOrderNo, lines] of orders) {
    // Cancelled orders count as known here, though placeOrder would accept their number again, so
    // importing the same list twice does not bring them back.
    if (isKnown(records, channelId, externalOrderNo)) {
      skipped += 1;
      continue;
    }
    const [first = []] = lines;
    try {
      // Cuts off a time that follows the day after a space or a T. The date and the customer's
      // details are taken from the first row of the group only.
      const [day = ''] = cell(first, 'date').split(/[ T]/);
      const request = checked(createEcommerceOrderRequestSchema, {
        channelId,
        externalOrderNo,
        orderDate: readTypedDay(day) ?? turkishDay(now()),
        customerName: cell(first, 'customer') || 'Pazaryeri müşterisi',
        customerPhone: cell(first, 'phone'),
        shippingAddress: cell(first, 'address'),
        lines: lines.map(lineOf),
      });
      atomically([records], () => placeOrder(records, request));
      created += 1;
    } catch (error) {
      // Only an AppError is put down to the single order; any other error ends the import.
      if (!(error instanceof AppError)) throw error;
      errors.push(
        `${externalOrderNo || 'Numarasız sipariş'}: ${error.fieldErrors?.[0]?.message ?? error.message}`,
      );
    }
  }
  // Every order ends up in exactly one of created, skipped and errors, so the three add up to
  // orders, while rows counts the lines.
  return { rows: rows.length, orders: orders.size, created, skipped, errors };
}

export const orderImportRoutes = [
  post('ecommerce/orders/import', requireMember('ecommerce.manage'), importOrders),
];
