/*
 * Fills a company's records with units, products and their opening stock. The lists describe
 * products by the names of their units; openProducts turns those names into ids, creates the
 * products and then books what lies in stock as one movement. The main warehouse has to exist
 * before it is called.
 */
import { type CreateProductRequest, createProductRequestSchema, createUnitRequestSchema } from '@/domain';
import { turkishDay } from '@/domain/core/calendar';
import { takeNumber } from './numbering';
import type { CompanyRecords } from './records';
import { moveStock } from './stock';
import { now } from './store';

/**
 * A product as the lists give it, with the unit by name, since ids don't exist until the units are
 * created. Without a unit it is counted in "Adet".
 */
type Opening = Omit<CreateProductRequest, 'baseUnitId'> & {
  /** The name of the unit. */
  unit?: string;
  /** What lies in the main warehouse. */
  opening?: number;
};

/**
 * Code and name of each unit. Products refer to the name, so a renamed unit must be renamed in the
 * lists as well.
 */
const units = { ADET: 'Adet', M: 'Metre', M3: 'Metreküp', LT: 'Litre' };

/**
 * Short form for goods that are stocked. Prices and the reorder level are strings, while the
 * opening is a number that becomes a string when it is booked.
 */
const goods = (
  name: string,
  defaultSalePrice: string,
  defaultPurchasePrice: string,
  opening: number,
  reorderLevel: string,
): Opening => ({ name, defaultSalePrice, defaultPurchasePrice, opening, reorderLevel });

/**
 * The production and purchasing histories find products by these names. The furniture opens above
 * its reorder level and the materials below it, such as 60 boards of MDF against a level of 80.
 */
export const furnitureProducts: Opening[] = [
  goods('Meşe Yemek Masası 180 cm', '28500', '15800', 14, '4'),
  goods('Ceviz Yemek Masası 220 cm', '36900', '21000', 5, '3'),
  goods('Meşe Sandalye', '4250', '2350', 96, '24'),
  goods('Üçlü Kanepe Bergama', '42000', '24500', 11, '4'),
  goods('Berjer Göreme', '14900', '8200', 26, '6'),
  goods('TV Ünitesi 160 cm', '16750', '9100', 12, '4'),
  goods('Kitaplık 5 Raflı', '9800', '5100', 38, '8'),
  goods('Çalışma Masası 140 cm', '11400', '6250', 44, '10'),
  goods('Ofis Dolabı Kilitli', '8950', '4900', 30, '8'),
  goods('Toplantı Masası 300 cm', '47500', '27800', 4, '1'),
  goods('Otel Baza ve Başlık Seti', '18600', '10400', 40, '12'),
  goods('Gardırop 3 Kapılı', '31200', '17900', 7, '3'),
  { ...goods('Meşe Kereste', '46000', '38000', 3, '4'), unit: 'Metreküp' },
  goods('MDF Levha 18 mm', '1850', '1450', 60, '80'),
  goods('Suntalam Levha 18 mm', '1280', '980', 45, '60'),
  { ...goods('Döşemelik Kumaş', '590', '420', 80, '150'), unit: 'Metre' },
  { ...goods('Parlak Vernik', '430', '310', 25, '40'), unit: 'Litre' },
  goods('Frenli Menteşe', '62', '38', 350, '500'),
  goods('Çekmece Rayı 45 cm', '145', '96', 0, '100'),
  { type: 'SERVICE', name: 'Montaj', defaultSalePrice: '1500' },
  { type: 'SERVICE', name: 'Yerine Teslim', defaultSalePrice: '900' },
];

/**
 * Services alone, so this list books no stock.
 */
export const designProducts: Opening[] = [
  { type: 'SERVICE', name: 'İç Mekân Projesi', defaultSalePrice: '85000' },
  { type: 'SERVICE', name: 'Üç Boyutlu Görsel', defaultSalePrice: '6500' },
  { type: 'SERVICE', name: 'Uygulama Takibi', defaultSalePrice: '24000' },
];

export function openProducts(records: CompanyRecords, products: Opening[]) {
  const unitIds = new Map<string, string>();
  for (const [code, name] of Object.entries(units)) {
    unitIds.set(name, records.units.create(createUnitRequestSchema.parse({ code, name })).id);
  }
  // Without a main warehouse the products are still created, but their opening stock is left out.
  const warehouseId = records.warehouses.all().find(({ isMain }) => isMain)?.id;

  const lines = products.flatMap(({ unit = 'Adet', opening, ...product }) => {
    const { id: productId } = records.products.create({
      ...createProductRequestSchema.parse({ ...product, baseUnitId: unitIds.get(unit) }),
      code: takeNumber(records, 'PRODUCT'),
      status: 'ACTIVE',
    });
    // A service has no opening and the drawer rail has 0; both are created without a stock line.
    if (!opening || !warehouseId) return [];
    // Opening stock is valued at the purchase price: 14 oak tables come in at 15800 each.
    const unitCost = product.defaultPurchasePrice;
    return [{ productId, warehouseId, direction: 'IN' as const, quantity: String(opening), unitCost }];
  });
  // A list of services leaves no lines, and no movement is made for it.
  if (lines.length > 0) {
    moveStock(records, { type: 'OPENING', documentDate: turkishDay(now()), description: 'Açılış', lines });
  }
}
