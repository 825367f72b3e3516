/*
 * Builds the demo history of online selling: channels, then the orders sold through them, then the
 * time of the last sync. Each entry is an event that says how many days ago it happened and
 * changes the records when it is applied. Orders go through the same placing, status and invoicing
 * functions that the orders module exports, instead of being written into the collection. The
 * channels must come first, because each sale looks up its channel by name.
 */
import {
  changeEcommerceOrderStatusRequestSchema,
  createCurrentAccountRequestSchema,
  createEcommerceOrderRequestSchema,
  type EcommerceOrderStatus,
  type UpsertEcommerceChannelRequest,
  upsertEcommerceChannelRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { openAccount } from '../current-accounts/accounts';
import { findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { type Channel, feedOf, notConnected } from './channels';
import { changeStatus, invoiceOrder, placeOrder } from './orders';

/**
 * The sales refer to this channel by name, so both lists have to use the same text.
 */
const webShop = 'Çınar Mobilya Çevrim İçi Mağazası ve Kurumsal Sipariş Sitesi';

/**
 * Requests joined with the state of the connection, which the request type doesn't carry. Whatever
 * a channel leaves out of that state comes from notConnected.
 */
const channels: (UpsertEcommerceChannelRequest & Partial<Channel>)[] = [
  {
    name: 'Trendyol',
    platform: 'TRENDYOL',
    commissionRate: '18.5',
    priceMarkup: '12',
    enabled: true,
    autoSync: true,
    pushStock: true,
    credentials: { sellerId: '204417', apiKey: 'ornek-anahtar', apiSecret: 'ornek-sifre' },
    lastSyncStatus: 'OK',
    lastSyncMessage: '2 yeni sipariş',
  },
  {
    name: 'Hepsiburada',
    platform: 'HEPSIBURADA',
    commissionRate: '16',
    priceMarkup: '10',
    enabled: true,
    credentials: { merchantId: 'ornek-magaza', username: 'cinar_mobilya', secretKey: 'ornek-sifre' },
    lastSyncStatus: 'ERROR',
    lastSyncMessage: 'Servis anahtarı kabul edilmedi (401).',
  },
  { name: 'Amazon', platform: 'AMAZON', commissionRate: '15', priceMarkup: '15' },
  { name: webShop, platform: 'WEBSITE' },
  { name: 'n11', platform: 'N11', commissionRate: '14.25', isActive: false },
];

/**
 * Has to lie further back than the oldest sale, which is 47 days old.
 */
const openChannels: HistoryEvent = {
  daysAgo: 60,
  apply(records) {
    // Parsed like a request, so that the schema's defaults are filled in. This one account stands
    // for the buyers of the marketplaces, whose own names are kept on the orders.
    const buyers = createCurrentAccountRequestSchema.parse({
      name: 'Pazaryeri Müşterileri',
      type: 'CUSTOMER',
    });
    const { id: currentAccountId } = records.currentAccounts.create(openAccount(records, buyers));
    for (const { platform, ...channel } of channels) {
      const request = upsertEcommerceChannelRequestSchema.parse({ ...channel, platform, currentAccountId });
      // Nobody has chosen an account for the last one yet.
      const account = platform === 'N11' ? { currentAccountId: null } : {};
      // Later spreads win. The channel sets its connection over the unconnected state, the parsed
      // request replaces the raw values, and the account comes last so that it can clear the id
      // for N11.
      records.ecommerceChannels.create({ ...notConnected, ...channel, ...request, ...account });
    }
  },
};

/**
 * One order to be replayed. `on` must be the exact name of a channel, and without `became` the
 * order stays as it was placed.
 */
type Sale = {
  daysAgo: number;
  on: string;
  orderNo: string;
  to: string;
  city: string;
  /** Quantities by product or variant, at the prices of the channel. */
  lines: Record<string, number>;
  /** What became of it, step by step. */
  became?: EcommerceOrderStatus[];
  invoiced?: boolean;
};

/**
 * The steps up to shipping, shared by the sales that end there and those that go on.
 */
const sent: EcommerceOrderStatus[] = ['PREPARING', 'SHIPPED'];

/**
 * Runs from the oldest to the newest. A sale's place in the list also makes its phone and house
 * number, so inserting one changes those of the sales after it: the third, with index 2, has a
 * phone ending in 12.
 */
const sales: Sale[] = [
  {
    daysAgo: 47,
    on: 'Trendyol',
    orderNo: '10397716204',
    to: 'Gamze Korkmaz',
    city: 'Kadıköy / İstanbul',
    lines: { 'BTI-75-MESE': 2 },
    became: [...sent, 'DELIVERED'],
    invoiced: true,
  },
  {
    daysAgo: 33,
    on: 'Amazon',
    orderNo: '408-3316094-7712345',
    to: 'Serkan Bulut',
    city: 'Nilüfer / Bursa',
    lines: { 'Kitaplık 5 Raflı': 1 },
    became: [...sent, 'DELIVERED', 'RETURNED'],
  },
  {
    daysAgo: 24,
    on: 'Hepsiburada',
    orderNo: '4471820936',
    to: 'Tuğba Şimşek',
    city: 'Çankaya / Ankara',
    lines: { 'Çalışma Masası 140 cm': 1, 'Duvara Sabitleme Seti': 1 },
    became: ['CANCELLED'],
  },
  {
    daysAgo: 12,
    on: webShop,
    orderNo: 'WEB-2041',
    to: 'Mavi Kapı Eğitim Danışmanlık ve Organizasyon Hizmetleri Limited Şirketi',
    city: 'Meram / Konya',
    lines: { 'BTI-75-SIYAH': 6, 'Yerine Teslim': 1 },
    became: [...sent, 'DELIVERED'],
  },
  {
    daysAgo: 4,
    on: 'Trendyol',
    orderNo: '10461120087',
    to: 'Kerem Yavuz',
    city: 'Bornova / İzmir',
    lines: { 'Çekmece Rayı 45 cm': 20 },
    became: sent,
  },
  {
    daysAgo: 1,
    on: 'Hepsiburada',
    orderNo: '4498813370',
    to: 'Pınar Doğan',
    city: 'Seyhan / Adana',
    lines: { 'BTI-65-SIYAH': 4 },
    became: ['PREPARING'],
  },
  {
    daysAgo: 0,
    on: 'Trendyol',
    orderNo: '10482210419',
    to: 'Ece Arıkan',
    city: 'Tepebaşı / Eskişehir',
    lines: { 'Çalışma Masası 140 cm': 1 },
  },
  {
    daysAgo: 0,
    on: 'Trendyol',
    orderNo: '10482211963',
    to: 'Volkan Özer',
    city: 'Atakum / Samsun',
    lines: { 'BTI-75-MESE': 2, 'Minder Takımı (4’lü)': 1 },
  },
  {
    daysAgo: 0,
    on: webShop,
    orderNo: 'WEB-2058',
    to: 'Leyla Sönmez',
    city: 'Selçuklu / Konya',
    lines: { 'Frenli Menteşe': 40 },
  },
];

/**
 * Turns a sale into an event. The work waits inside `apply`, so the channel, its prices and the
 * clock are read when the event is replayed, not when the module loads.
 */
const sell = ({ daysAgo, on, orderNo, to, city, lines, became = [], invoiced }: Sale, index: number) => ({
  daysAgo,
  apply(records: Parameters<HistoryEvent['apply']>[0]) {
    const channel = findByName(records.ecommerceChannels, on);
    const feed = feedOf(records, channel);
    const request = createEcommerceOrderRequestSchema.parse({
      channelId: channel.id,
      externalOrderNo: orderNo,
      orderDate: turkishDay(now()),
      customerName: to,
      customerPhone: `0555 555 04 ${String(index + 10)}`,
      shippingAddress: `Çiçek Sokak No: ${3 * index + 2}, ${city}`,
      lines: Object.entries(lines).map(([sold, quantity]) => {
        // The key may be a product's name or the SKU of one of its variants, and has to match
        // exactly.
        const product = records.products
          .all()
          .find(({ name, variants }) => name === sold || variants.some(({ sku }) => sku === sold));
        // A product sold by name sends its code, a variant its own SKU, and an unknown key no SKU
        // at all. The price is looked up by product code, so variants of a product cost the same.
        // What the feed doesn't hold, such as a product that isn't stocked, costs 990.
        return {
          sku: product?.name === sold ? product.code : product && sold,
          description: product?.name ?? sold,
          quantity: String(quantity),
          unitPriceGross: feed.find(({ code }) => code === product?.code)?.channelPrice ?? '990',
        };
      }),
    });
    // Each step hands back the changed order, and the next must start from that one, not from the
    // order as it was placed.
    let order = placeOrder(records, request);
    for (const status of became) {
      // Sent along with each step, whether it ships or not. The tracking number ends in the last
      // six characters of the order number: 10397716204 gives 7718716204.
      const shipping = { cargoCompany: 'Yurtiçi Kargo', trackingNumber: `7718${orderNo.slice(-6)}` };
      order = changeStatus(
        records,
        order,
        changeEcommerceOrderStatusRequestSchema.parse({ status, ...shipping }),
      );
    }
    // Comes last, so the invoice is made from the order in its final status.
    if (invoiced) invoiceOrder(records, order);
  },
});

const lastSync: HistoryEvent = {
  daysAgo: 0,
  // The result and message of the sync were set along with the channels. Only the time is added
  // here, and only for enabled channels, so the others show no sync.
  apply({ ecommerceChannels }) {
    for (const { id, enabled } of ecommerceChannels.all()) {
      if (enabled) ecommerceChannels.update(id, { lastSyncAt: now().toISOString() });
    }
  },
};

/**
 * Stays in order of time, from 60 days ago to today, with the sync closing the last day.
 */
export const ecommerceHistory: HistoryEvent[] = [openChannels, ...sales.map(sell), lastSync];
