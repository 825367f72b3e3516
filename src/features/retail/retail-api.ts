import { apiPath, campaigns, createQueries, createWrites, type Query } from '@/data';
import type {
  CampaignEvaluation,
  CreateRetailSaleRequest,
  DecimalString,
  EvaluateCampaignsRequest,
  Undoing,
  UpdateRetailSettingsRequest,
} from '@/domain';

type Named = { id: string; name: string };

export type RetailSettings = {
  /** Whether a warehouse and a till are set, without which nothing can be sold. */
  ready: boolean;
  warehouse?: { id: string };
  cashAccount?: { id: string };
  /** Takes card payments; without it there are none. */
  cardAccount?: { id: string };
  defaultCustomer?: Named;
};

export type RetailProduct = Named & {
  productVariantId?: string;
  code: string;
  priceGross: DecimalString;
  /** Absent where no stock is kept. */
  available?: DecimalString;
};

export type RetailSale = {
  id: string;
  documentNumber: string;
  createdAt: string;
  customerName: string;
  cashierName: string;
  lines: {
    description: string;
    quantity: DecimalString;
    unitPriceGross: DecimalString;
    discountRate: DecimalString;
    lineTotal: DecimalString;
  }[];
  subtotal: DecimalString;
  taxTotal: DecimalString;
  total: DecimalString;
  cashAmount: DecimalString;
  cardAmount: DecimalString;
  changeAmount: DecimalString;
  cancelled: boolean;
  cancelReason?: string;
  undoing?: Undoing;
  tradeDocumentId: string;
};

type RetailDay = {
  date: string;
  total: DecimalString;
  saleCount: number;
  cancelledCount: number;
  cash: DecimalString;
  card: DecimalString;
  averageBasket: DecimalString;
  taxTotal: DecimalString;
  byCashier: { cashierId: string; name: string; count: number; total: DecimalString }[];
  topProducts: { productId: string; name: string; quantity: DecimalString; total: DecimalString }[];
};

const settings = createQueries('retail:');
const products = createQueries('inv:retail:');
const { post } = createWrites('finance:', 'inv:');
// The invoice of a sale can be cancelled by itself, too.
const receipts = createQueries('finance:retail:');

export const retail = {
  settings: () => settings.get<RetailSettings>('retail/settings'),
  saveSettings: (body: UpdateRetailSettingsRequest) =>
    createWrites('retail:', 'inv:retail:').put('retail/settings', body),
  search: (search: string) => products.get<RetailProduct[]>('retail/products', { query: { search } }),
  /** The customer stands there, so on a dead line the cashier soon hears of it. */
  barcode: (barcode: string) =>
    products.get<RetailProduct[]>('retail/products', { query: { barcode }, timeoutMs: 5000 }),
  /** What is typed may be a barcode as well. */
  find(text: string): Query<RetailProduct[]> {
    const byText = retail.search(text);
    if (!/^\d{8,14}$/.test(text)) return byText;
    return {
      key: `${byText.key}#barcode`,
      async fetch(options) {
        const found = await byText.fetch(options);
        return found.length > 0 ? found : retail.barcode(text).fetch(options);
      },
    };
  },
  /** What the running campaigns take off a cart. */
  discounts: (lines: EvaluateCampaignsRequest['lines']): Query<CampaignEvaluation> => ({
    key: `inv:campaigns:evaluate:${JSON.stringify(lines)}`,
    fetch: () => campaigns.evaluate({ channel: 'RETAIL', lines }),
  }),
  /** After a lost answer the same cart is sold once, also when other money is typed by then. */
  sell: (body: CreateRetailSaleRequest, cartId: string) =>
    post<RetailSale>('retail/sales', body, { identity: [cartId, body.lines] }),
  /** Today's, unless a date is given. */
  day: (date?: string) => receipts.get<RetailDay>('retail/daily', { query: { date } }),
  sales: (date: string) => receipts.get<RetailSale[]>('retail/sales', { query: { date } }),
  cancel: (id: string, reason: string) => post(apiPath`retail/sales/${id}/cancel`, { reason }),
};
