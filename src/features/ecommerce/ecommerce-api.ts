import { apiPath, createQueries, createWrites, type ListFilters } from '@/data';
import type {
  ChangeEcommerceOrderStatusRequest,
  CreateEcommerceOrderRequest,
  DecimalString,
  EcommerceOrderListQuery,
  EcommerceOrderStatus,
  EcommercePlatform,
  EcommerceReportQuery,
  ImportEcommerceOrdersRequest,
  Undoing,
  UpdateEcommerceIntegrationRequest,
  UpsertEcommerceChannelRequest,
} from '@/domain';

/** The connection to a marketplace. Secrets that were saved never come back. */
export type ChannelIntegration = {
  /** Whether the platform can be connected at all. */
  supported: boolean;
  configured: boolean;
  enabled: boolean;
  autoSync: boolean;
  pushStock: boolean;
  publicFields: Readonly<Record<string, string>>;
  lastSyncAt?: string;
  lastSyncStatus?: 'OK' | 'ERROR';
  lastSyncMessage?: string;
};

export type EcommerceChannel = {
  id: string;
  name: string;
  platform: EcommercePlatform;
  isActive: boolean;
  /** In percent. */
  commissionRate: DecimalString;
  /** What the channel's prices are above the company's own, in percent. */
  priceMarkup: DecimalString;
  currentAccount?: { id: string; name: string };
  warehouse?: { id: string };
  openOrders: number;
  integration: ChannelIntegration;
};

/** A product as a channel sells it; prices include the tax. */
export type ChannelFeedRow = {
  code: string;
  barcode?: string;
  name: string;
  stock: DecimalString;
  salePrice: DecimalString;
  channelPrice: DecimalString;
  taxRate: DecimalString;
};

export type EcommerceOrderRow = {
  id: string;
  channel: { name: string };
  /** The order's number on the channel. */
  externalOrderNo: string;
  customerName: string;
  status: EcommerceOrderStatus;
  total: DecimalString;
  orderDate: string;
};

export type EcommerceOrderLine = {
  id: string;
  description: string;
  quantity: DecimalString;
  /** Absent when the line matches no product. */
  productId?: string;
  lineTotal: DecimalString;
};

export type EcommerceOrder = EcommerceOrderRow & {
  customerPhone?: string;
  shippingAddress?: string;
  cargoCompany?: string;
  trackingNumber?: string;
  /** The total less the channel's commission. */
  net: DecimalString;
  availableTransitions: readonly EcommerceOrderStatus[];
  /** The invoice that was made from it. */
  tradeDocument?: { id: string; documentNumber: string };
  undoing?: Undoing;
  lines: readonly EcommerceOrderLine[];
};

type ChannelFigures = {
  orderCount: number;
  gross: DecimalString;
  commission: DecimalString;
  net: DecimalString;
};

export type ChannelReportRow = ChannelFigures & {
  channel: { id: string; name: string; platform: EcommercePlatform };
  cancelledCount: number;
  returnedCount: number;
};

export type ChannelReport = {
  from: string;
  to: string;
  totals: ChannelFigures;
  awaitingShipment: number;
  rows: readonly ChannelReportRow[];
};

export type OrderImportResult = {
  rows: number;
  orders: number;
  created: number;
  /** Orders that were there already. */
  skipped: number;
  errors: readonly string[];
};

export type ChannelSyncResult = {
  fetched: number;
  created: number;
  updated: number;
  /** How many products were sent; missing when none are. */
  stockPushed?: number;
  errors: readonly string[];
};

const { get, list } = createQueries('finance:ecommerce:');
const { post, put, patch } = createWrites('finance:', 'inv:');

/** A marketplace takes its time, and so does a large file. */
const slow = { timeoutMs: 120_000 };

export const ecommerceApi = {
  report: (range: EcommerceReportQuery = {}) => get<ChannelReport>('ecommerce/report', { query: range }),
  list: (query: ListFilters<EcommerceOrderListQuery>) =>
    list<EcommerceOrderRow>('ecommerce/orders', { query: { pageSize: 30, ...query } }),
  detail: (id: string) => get<EcommerceOrder>(apiPath`ecommerce/orders/${id}`),
  changeStatus: (id: string, body: ChangeEcommerceOrderStatusRequest) =>
    patch(apiPath`ecommerce/orders/${id}/status`, body),
  invoice: (id: string) => post<{ tradeDocumentId: string }>(apiPath`ecommerce/orders/${id}/invoice`, {}),
  createOrder: (body: CreateEcommerceOrderRequest) => post<{ id: string }>('ecommerce/orders', body),
  importOrders: (body: ImportEcommerceOrdersRequest) =>
    post<OrderImportResult>('ecommerce/orders/import', body, slow),

  /** With the keys that a seller has at the marketplaces. */
  channels: () => get<EcommerceChannel[]>('ecommerce/channels', { secret: true }),
  saveChannel: (id: string | undefined, body: UpsertEcommerceChannelRequest) =>
    id ? put(apiPath`ecommerce/channels/${id}`, body) : post('ecommerce/channels', body),
  /** The products with their prices and stock. */
  feed: (channelId: string) =>
    createQueries('inv:ecommerce:').get<ChannelFeedRow[]>(apiPath`ecommerce/channels/${channelId}/feed`),
  saveIntegration: (channelId: string, body: UpdateEcommerceIntegrationRequest) =>
    put<Pick<EcommerceChannel, 'integration'>>(apiPath`ecommerce/channels/${channelId}/integration`, body),
  testIntegration: (channelId: string) =>
    post<{ message: string }>(apiPath`ecommerce/channels/${channelId}/test`, {}, { idempotent: true }),
  sync: (channelId: string) =>
    post<ChannelSyncResult>(apiPath`ecommerce/channels/${channelId}/sync`, {}, { ...slow, idempotent: true }),
};
