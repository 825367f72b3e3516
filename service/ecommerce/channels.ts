/*
 * Keeps the sales channels and their connections to marketplaces, and works out what each channel
 * offers. The resource routes handle the channel itself, while a route of its own saves the
 * credentials and switches; both answer through the same view. MARKETPLACE_API_SPECS says which
 * fields a platform has, and with that what is stored, what is shown and what is required before a
 * connection can be opened. The feed adds tax and the channel's markup to the product prices.
 */
import type { z } from 'zod';
import {
  type EcommercePlatform,
  MARKETPLACE_API_SPECS,
  paginationQuerySchema,
  roundMoney,
  updateEcommerceIntegrationRequestSchema,
  upsertEcommerceChannelRequestSchema,
} from '@/domain';
import { invalid } from '../http';
import { salesTaxOf, withTax } from '../inventory/price-lists';
import { stockOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, put, requireMember } from '../route';
import type { Stored } from '../store';

type ChannelRequest = z.output<typeof upsertEcommerceChannelRequestSchema>;

/**
 * Joins what the channel's form sets with the state of its connection. The switches and
 * credentials are saved by saveIntegration, the lastSync fields by a sync.
 */
export type Channel = ChannelRequest & {
  enabled: boolean;
  autoSync: boolean;
  pushStock: boolean;
  /** By the keys of the platform's fields, the secret ones among them. */
  credentials: Readonly<Record<string, string>>;
  lastSyncAt?: string;
  lastSyncStatus?: 'OK' | 'ERROR';
  lastSyncMessage?: string;
};

/**
 * The state of a new channel, and of one that moves to another platform. Spreading it copies only
 * the outer object, so replace the credentials as a whole and don't write into them.
 */
export const notConnected = { enabled: false, autoSync: false, pushStock: false, credentials: {} };

/**
 * Empty for a platform without an API. isConfigured therefore tests the platform as well, since
 * `every` is true for an empty list.
 */
const fieldsOf = (platform: EcommercePlatform) => MARKETPLACE_API_SPECS[platform]?.fields ?? [];

/** Whether the marketplace can be reached: no field is missing that it asks for. */
export const isConfigured = ({ platform, credentials }: Pick<Channel, 'platform' | 'credentials'>) =>
  platform in MARKETPLACE_API_SPECS &&
  fieldsOf(platform).every(({ key, optional }) => optional || credentials[key]);

/** The connection as the app sees it: no secret ever leaves the service. */
function integrationOf(channel: Channel) {
  // The answer is put together field by field, not spread from the channel, so that credentials
  // can't slip in. A secret field is left out with its key, while a public one without a value
  // shows as an empty string.
  const { platform, credentials, enabled, autoSync, pushStock } = channel;
  const { lastSyncAt, lastSyncStatus, lastSyncMessage } = channel;
  return {
    supported: platform in MARKETPLACE_API_SPECS,
    configured: isConfigured(channel),
    enabled,
    autoSync,
    pushStock,
    publicFields: Object.fromEntries(
      fieldsOf(platform).flatMap(({ key, secret }) => (secret ? [] : [[key, credentials[key] ?? '']])),
    ),
    lastSyncAt,
    lastSyncStatus,
    lastSyncMessage,
  };
}

function channelView(channel: Stored<Channel>, { records }: Pick<MemberContext, 'records'>) {
  const { id, name, platform, isActive, commissionRate, priceMarkup, currentAccountId, warehouseId } =
    channel;
  const account = records.currentAccounts.find(currentAccountId ?? '');
  const orders = records.ecommerceOrders.with('channelId', id);
  return {
    id,
    name,
    platform,
    isActive,
    commissionRate,
    priceMarkup,
    currentAccount: account ? { id: account.id, name: account.name } : null,
    warehouse: warehouseId ? { id: warehouseId } : null,
    openOrders: orders.filter(({ status }) => isOpen(status)).length,
    integration: integrationOf(channel),
  };
}

/**
 * SHIPPED still counts as open: an order leaves the count once it is DELIVERED, CANCELLED or
 * RETURNED.
 */
export const isOpen = (status: string) => ['NEW', 'PREPARING', 'SHIPPED'].includes(status);

function readChannel({ records, body }: MemberContext): ChannelRequest {
  const request = body(upsertEcommerceChannelRequestSchema);
  // The results are dropped: these lookups only check that the ids name existing records before
  // the request is stored.
  if (request.currentAccountId) records.currentAccounts.get(request.currentAccountId);
  if (request.warehouseId) records.warehouses.get(request.warehouseId);
  return request;
}

function saveIntegration(context: MemberContext) {
  const { records, param, body } = context;
  const { id, platform, credentials: stored } = records.ecommerceChannels.get(param('id'));
  const { credentials: sent, ...switches } = body(updateEcommerceIntegrationRequestSchema);
  const credentials: Record<string, string> = {};
  for (const { key } of fieldsOf(platform)) {
    // A field left out keeps its stored value, and an empty one clears it. The app never gets the
    // secrets back, so it must be able to save without them. With a stored key and secret, sending
    // just an empty key leaves the secret alone. Keys that the platform doesn't have are dropped,
    // because the loop walks its own fields.
    const value = sent[key] === undefined ? stored[key] : sent[key];
    if (value) credentials[key] = value;
  }
  // Judges the merged credentials, so it is enough to send what has changed. A connection that
  // isn't being opened may be saved half filled.
  if (switches.enabled && !isConfigured({ platform, credentials })) {
    throw invalid('Bağlantıyı açmak için zorunlu alanları doldurun.');
  }
  return channelView(records.ecommerceChannels.update(id, { ...switches, credentials }), context);
}

/** What a channel offers: prices with tax, and the stock that its orders are sent from. */
export const feedOf = (records: CompanyRecords, { priceMarkup, warehouseId }: Channel) =>
  records.products.all().flatMap((product) => {
    const { id, code, name, status, type, currency, variants, defaultSalePrice } = product;
    // The prices of the feed name no currency, so products priced in anything but lira are left
    // out, not converted.
    if (status !== 'ACTIVE' || type !== 'STOCKED' || currency !== 'TRY' || !defaultSalePrice) return [];
    const taxRate = salesTaxOf(records, product);
    // The markup is a percentage on top of the taxed price: a sale price of 1200.00 with a markup
    // of 12 becomes 1200 × 1.12 = 1344.00.
    const salePrice = withTax(defaultSalePrice, taxRate);
    return {
      code,
      barcode: variants.flatMap(({ barcodes }) => barcodes)[0]?.barcode,
      name,
      stock: String(stockOf(records, id, { warehouseId: warehouseId ?? undefined }).available),
      salePrice,
      channelPrice: roundMoney(Number(salePrice) * (1 + Number(priceMarkup) / 100)).toFixed(2),
      taxRate: String(taxRate),
    };
  });

export const channelRoutes = [
  ...resource('ecommerce/channels', {
    collection: ({ ecommerceChannels }) => ecommerceChannels,
    view: channelView,
    can: { read: 'ecommerce.view', write: 'ecommerce.manage' },
    query: paginationQuerySchema,
    paged: false,
    search: ({ name }) => [name],
    sortBy: ({ name }) => name,
    // The unconnected state is spread last, so that no request can create a channel that is
    // already connected.
    create: (context) => ({ ...readChannel(context), ...notConnected }),
    // Another marketplace has other credentials.
    update: (context, { platform }) => {
      const request = readChannel(context);
      // Moving from TRENDYOL to N11, say, also switches the connection off, so it can't stay
      // enabled without the fields that the new platform asks for. On the same platform the
      // connection is left out of the change.
      return request.platform === platform ? request : { ...request, ...notConnected };
    },
    updateMethod: 'PUT',
  }),
  put('ecommerce/channels/:id/integration', requireMember('ecommerce.manage'), saveIntegration),
  get('ecommerce/channels/:id/feed', requireMember('ecommerce.view'), ({ records, param }) =>
    feedOf(records, records.ecommerceChannels.get(param('id'))),
  ),
];
