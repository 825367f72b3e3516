/*
 * Builds the shop's past through the same functions that the routes call. `openShop` moves goods
 * to the shop's warehouse and chooses the accounts, and each entry of `receipts` then becomes one
 * sale, cancelled again where a reason is given. Warehouses, products and cash accounts are looked
 * up by name, so those records have to exist before these events are applied.
 */
import { createRetailSaleRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { findByName, type HistoryEvent, type Staff } from '../history';
import { transferStock } from '../inventory/transfers';
import { now, withAuthor } from '../store';
import { counterPrice } from './products';
import { cancelSale, sell } from './sales';

/** What the shop got from the main warehouse to sell over the counter. */
const broughtToShop = {
  'Bar Taburesi Ihlara': 6,
  'Kitaplık 5 Raflı': 4,
  'Frenli Menteşe': 60,
  'Su Bazlı Tutkal 5 kg': 4,
};

/**
 * Has to lie further back than the oldest receipt, because `sell` throws while the settings are
 * empty.
 */
export const openShop: HistoryEvent = {
  daysAgo: 25,
  apply(records) {
    const shop = findByName(records.warehouses, 'Selçuklu Mağaza Deposu').id;
    transferStock(records, {
      sourceWarehouseId: findByName(records.warehouses, 'Merkez Depo').id,
      destinationWarehouseId: shop,
      transferDate: turkishDay(now()),
      description: 'Mağazaya sevk',
      lines: Object.entries(broughtToShop).map(([name, quantity]) => {
        // Quantities count in the product's base unit.
        const { id: productId, baseUnitId: unitId } = findByName(records.products, name);
        return { productId, unitId, quantity: String(quantity) };
      }),
    });
    records.retailSettings = {
      warehouseId: shop,
      cashAccountId: findByName(records.cashAccounts, 'Mağaza Kasası').id,
      cardAccountId: findByName(records.cashAccounts, 'Ticari Hesap').id,
    };
  },
};

type Receipt = {
  daysAgo: number;
  /**
   * Quantities by product name, so a product can stand on a receipt only once.
   */
  lines: Record<string, number>;
  by?: keyof Staff;
  /** Paid by card; the rest is paid in cash, rounded up to whole notes. */
  card?: number | 'all';
  /**
   * The reason for cancelling; without one the sale stands.
   */
  cancelled?: string;
};

const receipts: Receipt[] = [
  { daysAgo: 2, lines: { 'Frenli Menteşe': 8 } },
  { daysAgo: 2, lines: { 'Bar Taburesi Ihlara': 2 }, card: 'all' },
  { daysAgo: 1, lines: { 'Kitaplık 5 Raflı': 1, Montaj: 1 }, card: 5000 },
  { daysAgo: 1, lines: { 'Frenli Menteşe': 4 }, cancelled: 'Yanlış ürün okutuldu' },
  { daysAgo: 0, lines: { 'Frenli Menteşe': 6 } },
  { daysAgo: 0, lines: { 'Berjer Göreme': 1 }, by: 'owner', card: 'all' },
];

const note = 50;

export const shopSales: HistoryEvent[] = receipts.map(
  ({ daysAgo, lines, by = 'salesperson', card = 0, cancelled }) => ({
    daysAgo,
    // Prices are looked up when the event is applied, since products and rates are only in
    // `records` by then.
    apply(records, staff) {
      const goods = Object.entries(lines).map(([name, quantity]) => ({
        product: findByName(records.products, name),
        quantity,
      }));
      const listed = goods.reduce(
        (sum, { product, quantity }) => sum + quantity * counterPrice(records, product).gross,
        0,
      );
      const cardAmount = card === 'all' ? listed : card;
      // With 10,780 listed and 5,000 on the card, 5,780 is left, which 116 notes of 50 cover:
      // 5,800 in cash and 20 in change.
      const request = createRetailSaleRequestSchema.parse({
        lines: goods.map(({ product, quantity }) => ({
          productId: product.id,
          quantity: String(quantity),
        })),
        cardAmount: cardAmount.toFixed(2),
        cashAmount: (note * Math.ceil((listed - cardAmount) / note)).toFixed(2),
      });
      // The daily figures group receipts by `createdBy`, so the sale is made in the name of the
      // chosen member of staff.
      withAuthor(staff[by].id, () => {
        const sale = sell(records, request);
        if (cancelled) cancelSale(records, sale, cancelled);
      });
    },
  }),
);
