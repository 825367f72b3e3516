/** Stands for the marketplaces themselves: each has sold something new whenever it is asked. */
import {
  AppError,
  createEcommerceOrderRequestSchema,
  ECOMMERCE_PLATFORM_LABELS,
  MARKETPLACE_API_SPECS,
  syncEcommerceChannelRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { checked, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { type MemberContext, post, requireMember } from '../route';
import { atomically, now, type Stored } from '../store';
import { type Channel, feedOf, isConfigured } from './channels';
import { changeStatus, placeOrder } from './orders';

const buyers = ['Sevgi Aksoy', 'Burak Tekin', 'Nazlı Güneş', 'Onur Erdem', 'Derya Polat'];

/** What the marketplace has sold since it was asked last. */
function soldSince(
  records: CompanyRecords,
  { id: channelId }: Stored<Channel>,
  feed: ReturnType<typeof feedOf>,
) {
  // The number of orders so far picks the product, the order number and the buyer, so the same
  // records lead to the same sale. With 7 orders and 3 products in stock, it takes the product at
  // index 1, the buyer at index 2 and the number 10482355433.
  const count = records.ecommerceOrders.with('channelId', channelId).length;
  const inStock = feed.filter(({ stock }) => Number(stock) > 0);
  // With nothing in stock the index is NaN and the product undefined, so nothing is sold.
  const product = inStock[count % inStock.length];
  if (!product) return [];
  const request = checked(createEcommerceOrderRequestSchema, {
    channelId,
    externalOrderNo: String(10_482_300_000 + 7919 * count),
    orderDate: turkishDay(now()),
    customerName: buyers[count % buyers.length],
    lines: [
      { sku: product.code, description: product.name, quantity: '1', unitPriceGross: product.channelPrice },
    ],
  });
  return [request];
}

/**
 * Two days, counted from the order's last change, which stands for the moment it was shipped.
 */
const deliveryMs = 2 * 24 * 60 * 60 * 1000;

/** The orders that have reached their buyers meanwhile. */
const deliveredBy = ({ ecommerceOrders }: CompanyRecords, { id }: Stored<Channel>) =>
  ecommerceOrders
    .with('channelId', id)
    .filter(
      ({ status, updatedAt }) => status === 'SHIPPED' && Date.parse(updatedAt) + deliveryMs < now().getTime(),
    );

function sync({ records, param, body }: MemberContext) {
  // Called only to check the request; its result isn't needed.
  body(syncEcommerceChannelRequestSchema);
  const channel = records.ecommerceChannels.get(param('id'));
  const { id, platform, enabled, pushStock } = channel;
  if (!enabled) throw invalid('Önce API bağlantısını açıp kaydedin.');

  const feed = feedOf(records, channel);
  const sold = soldSince(records, channel, feed);
  const delivered = deliveredBy(records, channel);
  const errors: string[] = [];
  for (const request of sold) {
    try {
      // Each order is placed wholly or not at all, so a refused one leaves nothing half done and
      // doesn't stop those after it.
      atomically([records], () => placeOrder(records, request));
    } catch (error) {
      // Only the application's own refusals are reported as failed orders. Any other error is
      // passed on and ends the sync.
      if (!(error instanceof AppError)) throw error;
      errors.push(`${request.externalOrderNo}: ${error.message}`);
    }
  }
  for (const order of delivered) changeStatus(records, order, { status: 'DELIVERED' });

  // Holds because each failed order adds exactly one error.
  const created = sold.length - errors.length;
  // Also saved when orders failed, so that the channel shows the first error.
  records.ecommerceChannels.update(id, {
    lastSyncAt: now().toISOString(),
    lastSyncStatus: errors.length > 0 ? 'ERROR' : 'OK',
    lastSyncMessage: errors[0] ?? `${created} yeni sipariş`,
  });
  // One new order and two deliveries count as 3 fetched. stockPushed is null, not 0, when the
  // channel or its platform doesn't push stock; otherwise it counts the whole feed, products that
  // are out of stock included.
  return {
    fetched: sold.length + delivered.length,
    created,
    updated: delivered.length,
    stockPushed: pushStock && MARKETPLACE_API_SPECS[platform]?.pushStock ? feed.length : null,
    errors,
  };
}

function test({ records, param }: MemberContext) {
  const channel = records.ecommerceChannels.get(param('id'));
  // Complete credentials are all it takes to pass. The connection needn't be enabled, so it can be
  // tested before it is opened.
  if (!isConfigured(channel)) throw invalid('Önce bağlantı bilgilerini kaydedin.');
  return { message: `${ECOMMERCE_PLATFORM_LABELS[channel.platform]} bağlantısı çalışıyor.` };
}

const mayManage = requireMember('ecommerce.manage');

export const marketplaceRoutes = [
  post('ecommerce/channels/:id/test', mayManage, test),
  post('ecommerce/channels/:id/sync', mayManage, sync),
];
