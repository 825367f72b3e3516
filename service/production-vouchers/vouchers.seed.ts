/*
 * Builds a past for the production of the furniture company: a metal workshop with its goods and
 * opening stock, then upholstery and sheet cutting, with one voucher entered wrongly and
 * cancelled. The voucher events parse a request and pass it to produceGoods or cutSheets, so stock
 * and costs come about as they do for the routes. Products and warehouses are named, not given by
 * id, and looked up when an event is applied, so they must exist by then. That is why the workshop
 * opens 80 days ago, before any cut.
 */
import {
  type CreateSheetProductionRequest,
  createGeneralProductionRequestSchema,
  createProductRequestSchema,
  createSheetProductionRequestSchema,
  createUnitRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { takeNumber } from '../company/numbering';
import { findByName, type HistoryEvent } from '../history';
import { createVariant } from '../inventory/products';
import { moveStock } from '../inventory/stock';
import type { CompanyRecords } from '../records';
import { now, type Stored } from '../store';
import { cancelVoucher, cutSheets, type ProductionVoucher, produceGoods } from './vouchers';

/**
 * Only the two sheets have an opening stock; the rest comes out of the cuts. The 942 kg are 30
 * sheets, as one of 1 m × 2 m × 2 mm at a density of 7.85 weighs 31.4 kg.
 */
const metal = [
  { name: 'DKP Sac 2 mm', unit: 'KG', opening: 942, defaultPurchasePrice: '34.5' },
  { name: 'Galvaniz Levha 1 mm 1000 × 2000', unit: 'ADET', opening: 24, defaultPurchasePrice: '985' },
  { name: 'Masa Ayağı Flanşı', unit: 'ADET', defaultSalePrice: '145' },
  { name: 'Raf Konsolu 300 mm', unit: 'ADET', defaultSalePrice: '95' },
  { name: 'Hurda Sac', unit: 'KG', defaultSalePrice: '11' },
];

/** The metal workshop begins: its sheets, what it cuts from them and the scrap. */
const openMetalWorkshop: HistoryEvent = {
  daysAgo: 80,
  apply(records) {
    // The cards below look up their unit by its code, so KG has to be there first. ADET isn't
    // created here and must exist already.
    records.units.create(createUnitRequestSchema.parse({ code: 'KG', name: 'Kilogram' }));
    const { id: warehouseId } = findByName(records.warehouses, 'Merkez Depo');
    // Creates a card for each entry but returns a stock line only for those with an opening
    // quantity. Taking unit and opening out leaves just the fields meant for the product schema.
    const lines = metal.flatMap(({ unit, opening, ...card }) => {
      // The same number serves as the product's code and as that of its default variant.
      const code = takeNumber(records, 'PRODUCT');
      const baseUnitId = records.units.with('code', unit)[0]?.id;
      const { id: productId } = records.products.create({
        ...createProductRequestSchema.parse({ ...card, baseUnitId }),
        code,
        status: 'ACTIVE',
        variants: [createVariant(code, { isDefault: true })],
      });
      const unitCost = card.defaultPurchasePrice;
      return opening
        ? [{ productId, warehouseId, direction: 'IN' as const, quantity: String(opening), unitCost }]
        : [];
    });
    moveStock(records, {
      type: 'MANUAL_IN',
      documentDate: turkishDay(now()),
      description: 'Metal atölyesinin ilk levhaları',
      lines,
    });
  },
};

type Goods = Record<string, string>;

const linesOf = ({ products }: CompanyRecords, goods: Goods) =>
  Object.entries(goods).map(([name, quantity]) => ({ productId: findByName(products, name).id, quantity }));

/**
 * Goods are taken from the main warehouse and go back into it unless another target is named. The
 * date comes from now(), so this has to run while the event is applied, not when the history is
 * put together.
 */
const places = ({ warehouses }: CompanyRecords, target = 'Merkez Depo') => ({
  documentDate: turkishDay(now()),
  sourceWarehouseId: findByName(warehouses, 'Merkez Depo').id,
  targetWarehouseId: findByName(warehouses, target).id,
});

/**
 * The first call only describes the work; the function it returns does it once the history reaches
 * that day. The cost is divided by sale price, so an event gives no shares.
 */
const upholster =
  (inputs: Goods, outputs: Goods, extraCost: string, target?: string) => (records: CompanyRecords) =>
    produceGoods(
      records,
      createGeneralProductionRequestSchema.parse({
        ...places(records, target),
        costMethod: 'PRICE',
        extraCost,
        inputs: linesOf(records, inputs),
        outputs: linesOf(records, outputs),
      }),
    );

type Part = [name: string, widthMm: string, lengthMm: string, quantity: string];
type Sheet = Pick<
  CreateSheetProductionRequest,
  'material' | 'density' | 'thicknessMm' | 'sheetCount' | 'consumeUnit'
>;

/**
 * Works in two calls like upholster. All cuts here use sheets of 1000 × 2000 mm and send what is
 * left over to the scrap product, at 9.5 a kilogram.
 */
const cut = (sheetName: string, sheet: Sheet, parts: Part[]) => (records: CompanyRecords) =>
  cutSheets(
    records,
    createSheetProductionRequestSchema.parse({
      ...places(records),
      ...sheet,
      sheetProductId: findByName(records.products, sheetName).id,
      widthMm: '1000',
      lengthMm: '2000',
      parts: parts.map(([name, widthMm, lengthMm, quantity]) => ({
        productId: findByName(records.products, name).id,
        widthMm,
        lengthMm,
        quantity,
      })),
      scrapProductId: findByName(records.products, 'Hurda Sac').id,
      scrapUnitValue: '9.5',
    }),
  );

/**
 * consumeUnit has to fit the unit on the sheet's card: this steel is kept in KG, so four sheets
 * take 4 × 31.4 = 125.6 kg from the stock, whereas the galvanized sheet below is kept by the
 * piece.
 */
const steel: Sheet = {
  material: 'DKP',
  density: '7.85',
  thicknessMm: '2',
  sheetCount: '4',
  consumeUnit: 'KG',
};
const galvanized: Sheet = {
  material: 'GALVANIZ',
  density: '7.85',
  thicknessMm: '1',
  sheetCount: '3',
  consumeUnit: 'SHEET',
};

const event = (
  daysAgo: number,
  work: (records: CompanyRecords) => Stored<ProductionVoucher>,
  cancelReason?: string,
): HistoryEvent => ({
  daysAgo,
  apply(records) {
    // The cancellation happens within the same event, so the voucher and its undoing fall on the
    // same day.
    const voucher = work(records);
    if (cancelReason) cancelVoucher(records, voucher, cancelReason);
  },
});

/**
 * 440 pieces of 120 × 120 mm cover 6.336 m² of the 8 m² in four sheets, before anything is lost to
 * the cut itself.
 */
const flanges: Part = ['Masa Ayağı Flanşı', '120', '120', '440'];

/**
 * The voucher of 44 days ago takes 14 × 31.4 = 439.6 kg and gives it back when cancelled; a day
 * later the same cut is entered with four sheets. The opening 942 kg less the first cut leaves
 * 816.4 kg, enough for the wrong entry to be posted at all. A greater opening number of sheets
 * here needs a look at that sum.
 */
export const productionVoucherHistory = [
  openMetalWorkshop,
  event(
    72,
    upholster(
      { 'Döşemelik Kumaş': '9', 'Meşe Kereste': '0.08' },
      { 'Otel Baza ve Başlık Seti': '1' },
      '3250',
      'Selçuklu Mağaza Deposu',
    ),
  ),
  event(61, cut('DKP Sac 2 mm', steel, [flanges])),
  event(
    44,
    cut('DKP Sac 2 mm', { ...steel, sheetCount: '14' }, [flanges]),
    'Levha adedi 4 yerine 14 girilmiş',
  ),
  event(43, cut('DKP Sac 2 mm', steel, [flanges])),
  event(25, upholster({ 'Meşe Kereste': '0.12' }, { 'Meşe Sandalye': '4', 'Sehpa Truva': '1' }, '1800')),
  event(9, cut('Galvaniz Levha 1 mm 1000 × 2000', galvanized, [['Raf Konsolu 300 mm', '80', '300', '210']])),
];
