/*
 * Builds a list of past stock events: transfers, vouchers, reservations and a second packaging for
 * one product. The helpers return events rather than act, so products and warehouses are looked up
 * by name only when an event is applied. Later events lean on earlier ones: the armchair that goes
 * back to the main warehouse is one of the two sent to the shop before.
 */
import { randomUUID } from 'node:crypto';
import { createUnitRequestSchema, type StockVoucherKind } from '@/domain';
import { turkishDay } from '@/lib';
import { companyAge, findByName, type HistoryEvent } from '../history';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { reserveStock, reverseMovement } from './stock';
import { bookVoucher } from './stock-vouchers';
import { transferStock } from './transfers';

/**
 * Both are looked up by findByName, so they have to match the names of the stored warehouses.
 */
const MAIN = 'Merkez Depo';
const SHOP = 'Selçuklu Mağaza Deposu';

/** Hinges also come in boxes, which have a barcode of their own. */
const packHinges: HistoryEvent = {
  daysAgo: companyAge + 2,
  apply({ units, products, unitConversions }) {
    const { id: unitId } = units.create(createUnitRequestSchema.parse({ code: 'KOLI', name: 'Koli' }));
    const { id: productId, variants } = findByName(products, 'Frenli Menteşe');
    const box = { id: randomUUID(), barcode: '18691425301806', isPrimary: false, unitId };
    // The box is added after the barcodes already there. Order matters, as the QR labels print the
    // first barcode of a variant.
    products.update(productId, {
      variants: variants.map((variant) => ({ ...variant, barcodes: [...variant.barcodes, box] })),
    });
    // Ties the box unit to this product with a factor of 50, the same unit that the new barcode
    // carries.
    unitConversions.create({ productId, unitId, factor: 50 });
  },
};

/**
 * Quantities by product name, so one event can name a product only once.
 */
type Goods = Record<string, string>;

/**
 * Keeps the order in which the goods are written, which keepInVain relies on when it takes the
 * lines apart. The unit is the product's base unit, so quantities are never in boxes.
 */
const idsOf = (records: CompanyRecords, goods: Goods) =>
  Object.entries(goods).map(([name, quantity]) => {
    const { id: productId, baseUnitId: unitId } = findByName(records.products, name);
    return { productId, unitId, quantity };
  });

const transfer = (
  daysAgo: number,
  from: string,
  to: string,
  goods: Goods,
  description?: string,
): HistoryEvent => ({
  daysAgo,
  apply: (records) =>
    transferStock(records, {
      sourceWarehouseId: findByName(records.warehouses, from).id,
      destinationWarehouseId: findByName(records.warehouses, to).id,
      transferDate: turkishDay(now()),
      description,
      lines: idsOf(records, goods),
    }),
});

const voucher = (
  daysAgo: number,
  kind: StockVoucherKind,
  goods: Goods,
  description: string,
  reversal?: string,
): HistoryEvent => ({
  daysAgo,
  apply(records) {
    // Voucher lines are passed without the unit that transfers and reservations carry.
    const movement = bookVoucher(records, {
      kind,
      warehouseId: findByName(records.warehouses, MAIN).id,
      documentDate: turkishDay(now()),
      description,
      lines: idsOf(records, goods).map(({ unitId: _, ...line }) => line),
    });
    // With a reversal text the movement is booked and then undone at once, so both stay in the
    // books; without one it stands.
    if (reversal) reverseMovement(records, movement, reversal);
  },
});

/** Tables that were kept for customers who have changed their minds, or never came. */
const keepInVain: HistoryEvent = {
  daysAgo: 40,
  apply(records) {
    const { id: warehouseId } = findByName(records.warehouses, MAIN);
    const [desk, chair] = idsOf(records, { 'Çalışma Masası 140 cm': '3', 'Meşe Sandalye': '6' });
    // Ten days from now, as a day has 86,400,000 milliseconds.
    const expiresAt = new Date(now().getTime() + 10 * 86_400_000).toISOString();
    // The desks are left to run out: their stored status is not changed here, and they read as
    // expired once the time has passed.
    if (desk) reserveStock(records, { ...desk, warehouseId, expiresAt });
    // The chairs are kept without an end, so only the release on the next line frees them.
    const kept = chair && reserveStock(records, { ...chair, warehouseId });
    if (kept) records.reservations.update(kept.id, { status: 'RELEASED' });
  },
};

/** What the storekeeper has written down over the year. */
export const moveGoods: HistoryEvent[] = [
  packHinges,
  transfer(210, MAIN, SHOP, { 'Otel Baza ve Başlık Seti': '2', 'Berjer Göreme': '2' }, 'Vitrin yenileme'),
  voucher(180, 'CONSUMPTION', { 'Parlak Vernik': '2' }, 'Showroom parkelerinin bakımı'),
  voucher(120, 'WASTE', { 'Suntalam Levha 18 mm': '2' }, 'Su baskınında şişen levhalar'),
  voucher(75, 'SAMPLE', { 'Kenar Bandı 22 mm': '5' }, 'Ege Yapı Market için renk numunesi'),
  voucher(
    50,
    'IN',
    { 'Frenli Menteşe': '100' },
    'Yanlış ürün okutuldu',
    'Çekmece rayı yerine menteşe girilmiş',
  ),
  keepInVain,
  voucher(20, 'RETURN_IN', { 'Meşe Sandalye': '1' }, 'Fişsiz iade, kutusu açılmamış'),
  transfer(12, SHOP, MAIN, { 'Berjer Göreme': '1' }),
  transfer(
    1,
    MAIN,
    SHOP,
    { 'Çalışma Masası 140 cm': '1', 'Ofis Dolabı Kilitli': '1' },
    'Hafta sonu kampanyası',
  ),
];
