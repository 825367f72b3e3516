/*
 * Holds the first products of a company and the event that opens them. openProducts turns each
 * entry into a card with its variants, lots and serial numbers, and collects the opening
 * quantities as lines, which it books in one movement at the end. Units have to be opened before
 * the products, and products stored before the movement, since each step needs the ids of the one
 * before. An entry's place in its list goes into its barcodes, so inserting one changes the
 * barcodes of those after it.
 */
import {
  type CreateProductRequest,
  createProductRequestSchema,
  type ProductStatus,
  type VariantAttributes,
} from '@/domain';
import { ean13CheckDigit } from '@/domain/inventory/internal-barcodes';
import { addDays, turkishDay } from '@/lib';
import { takeNumber } from '../company/numbering';
import { companyAge, exchangeRates, findByName, type HistoryEvent } from '../history';
import { now } from '../store';
import { createVariant } from './products';
import { moveStock } from './stock';
import { openUsualUnits } from './usual-units';

/**
 * Entries name their unit instead of giving a baseUnitId; openProducts looks up the id and takes
 * Adet where no unit is named.
 */
type Opening = Omit<CreateProductRequest, 'baseUnitId'> & {
  /** The name of the unit. */
  unit?: string;
  /**
   * ACTIVE where it is left out.
   */
  status?: ProductStatus;
  /** By SKU, the first of them the default one. */
  variants?: Record<string, VariantAttributes>;
  lots?: string[];
  /**
   * One for each piece: Motorlu Masa Ayağı lists three for an opening of 3.
   */
  serials?: string[];
  /** How much there is, shared by the variants and batches. */
  opening?: number;
  /** How many of them stand in the shop instead of the main warehouse. */
  inShop?: number;
};

/**
 * The two further price levels are worked out from the sale price: 28500 gives 26505.00 and
 * 25080.00.
 */
const goods = (
  name: string,
  defaultSalePrice: string,
  defaultPurchasePrice: string,
  opening: number,
  reorderLevel: string,
): Opening => ({
  name,
  defaultSalePrice,
  // For wholesale and for dealers.
  salePrice2: (0.93 * Number(defaultSalePrice)).toFixed(2),
  salePrice3: (0.88 * Number(defaultSalePrice)).toFixed(2),
  defaultPurchasePrice,
  opening,
  reorderLevel,
});

/**
 * KB-MESE appears twice, as the SKU of a variant and as the code of an older card, so readLabel
 * finds two products for it and answers AMBIGUOUS.
 */
export const furnitureProducts: Opening[] = [
  goods('Meşe Yemek Masası 180 cm', '28500', '15800', 14, '4'),
  goods('Ceviz Yemek Masası 220 cm', '36900', '21000', 5, '3'),
  goods('Meşe Sandalye', '4250', '2350', 96, '24'),
  { ...goods('Üçlü Kanepe Bergama', '42000', '24500', 11, '4'), inShop: 2 },
  { ...goods('Berjer Göreme', '14900', '8200', 26, '6'), inShop: 3 },
  { ...goods('TV Ünitesi 160 cm', '16750', '9100', 12, '4'), inShop: 1 },
  { ...goods('Kitaplık 5 Raflı', '9800', '5100', 38, '5'), inShop: 2 },
  goods('Çalışma Masası 140 cm', '11400', '6250', 44, '1'),
  goods('Ofis Dolabı Kilitli', '8950', '4900', 30, '8'),
  goods('Toplantı Masası 300 cm', '47500', '27800', 4, '1'),
  goods('Otel Baza ve Başlık Seti', '18600', '10400', 40, '12'),
  goods('Gardırop 3 Kapılı', '31200', '17900', 7, '3'),
  { ...goods('Meşe Kereste', '46000', '38000', 3, '4'), unit: 'Metreküp' },
  goods('MDF Levha 18 mm', '1850', '1450', 60, '80'),
  goods('Suntalam Levha 18 mm', '1280', '980', 45, '60'),
  { ...goods('Döşemelik Kumaş', '590', '420', 80, '150'), unit: 'Metre' },
  { ...goods('Parlak Vernik', '430', '310', 25, '40'), unit: 'Litre' },
  goods('Frenli Menteşe', '62', '38', 350, '40'),
  goods('Çekmece Rayı 45 cm', '145', '96', 0, '100'),
  { type: 'SERVICE', name: 'Montaj', defaultSalePrice: '1500' },
  { type: 'SERVICE', name: 'Yerine Teslim', defaultSalePrice: '900' },
  {
    ...goods('Kenar Bandı 22 mm', '9', '5.5', 900, '200'),
    unit: 'Metre',
    hasVariants: true,
    variants: {
      'KB-MESE': { Renk: 'Meşe' },
      'KB-CEVIZ': { Renk: 'Ceviz' },
      'KB-BEYAZ': { Renk: 'Beyaz', Yüzey: 'Parlak' },
    },
  },
  // The card from before the colours became variants of one.
  { ...goods('Kenar Bandı Meşe', '8.5', '5', 40, '0'), unit: 'Metre', code: 'KB-MESE' },
  { ...goods('Sehpa Truva', '3900', '2100', 2, '0'), status: 'PASSIVE' },
  { ...goods('Sehpa Likya', '3400', '1900', 0, '0'), status: 'ARCHIVED' },
  {
    ...goods('Motorlu Masa Ayağı', '12800', '8900', 3, '1'),
    isSerialTracked: true,
    serials: ['MMA-26-0117', 'MMA-26-0118', 'MMA-26-0124'],
  },
  {
    ...goods('Su Bazlı Tutkal 5 kg', '640', '455', 18, '4'),
    isLotTracked: true,
    lots: ['TTK-2609', 'TTK-2611'],
  },
  { ...goods('Gazlı Amortisör 100 N', '10', '6.4', 160, '40'), currency: 'USD' },
  {
    ...goods('Bar Taburesi Ihlara', '5600', '3100', 34, '2'),
    hasVariants: true,
    variants: {
      'BTI-65-MESE': { Oturma: '65 cm', Renk: 'Meşe' },
      'BTI-65-SIYAH': { Oturma: '65 cm', Renk: 'Siyah' },
      'BTI-75-MESE': { Oturma: '75 cm', Renk: 'Meşe' },
      'BTI-75-SIYAH': { Oturma: '75 cm', Renk: 'Siyah' },
    },
    inShop: 2,
  },
];

/**
 * Services without any opening quantity, so openProducts stores the cards but books no movement
 * for this list.
 */
export const designProducts: Opening[] = [
  { type: 'SERVICE', name: 'İç Mekân Projesi', defaultSalePrice: '85000' },
  { type: 'SERVICE', name: 'Üç Boyutlu Görsel', defaultSalePrice: '6500' },
  { type: 'SERVICE', name: 'Uygulama Takibi', defaultSalePrice: '24000' },
];

/** The company's own EAN-13 numbers, which begin with the country's 869. */
function makerBarcode(product: number, variant: number): string {
  // Eight fixed digits and four from 10 * product + variant make twelve; the check digit is the
  // thirteenth. Product 3 with variant 0 gives 0030. Variants must stay below 10, or variant 10 of
  // product 3 would share 0040 with product 4, and products below 1000, or the number gets too
  // long.
  const digits = `86914253${String(10 * product + variant).padStart(4, '0')}`;
  return `${digits}${ean13CheckDigit(digits)}`;
}

/** Whole pieces for each part; those that can't be shared go to the first. */
const share = (quantity: number, parts: number) =>
  Array.from(
    { length: parts },
    (_, part) => Math.floor(quantity / parts) + (part === 0 ? quantity % parts : 0),
  );

export const openProducts = (products: readonly Opening[]): HistoryEvent => ({
  daysAgo: companyAge + 3,
  apply(records) {
    openUsualUnits(records);
    // Puts the main warehouse first, and the one after it serves as the shop. If there is only one
    // warehouse, the lines for the shop are dropped further down.
    const [main, shop] = records.warehouses.all().sort((a, b) => Number(b.isMain) - Number(a.isMain));

    const lines = products.flatMap(
      ({ unit = 'Adet', status = 'ACTIVE', opening = 0, inShop = 0, ...product }, index) => {
        const code = product.code ?? takeNumber(records, 'PRODUCT');
        // A product without variants gets a single one, with the product's code as its SKU and no
        // attributes.
        const skus = Object.entries(product.variants ?? { [code]: undefined });
        const variants = skus.map(([sku, attributes], position) =>
          createVariant(sku, {
            attributes,
            isDefault: position === 0,
            barcode: product.type === 'SERVICE' ? undefined : makerBarcode(index + 1, position),
          }),
        );
        // code, status and variants stand after the parsed request, so they win over anything it
        // holds under those names.
        const { id: productId } = records.products.create({
          ...createProductRequestSchema.parse({ ...product, baseUnitId: findByName(records.units, unit).id }),
          code,
          status,
          variants,
        });
        // Lots and serial numbers are recorded for the first variant alone, which fits because the
        // entries that have them list no variants.
        const variantId = variants[0]?.id ?? '';
        for (const [index, lotCode] of (product.lots ?? []).entries()) {
          // The first lot expires companyAge + 60 days after the day of now(), the second 60 days
          // later.
          const expiryDate = addDays(turkishDay(now()), companyAge + 60 * (index + 1));
          records.lots.create({ productId, variantId, lotCode, expiryDate });
        }
        for (const serialNumber of product.serials ?? [])
          records.serials.create({ productId, variantId, serialNumber });

        // A product without a currency, or with one that has no rate listed, counts at 1. At a
        // rate of 40, a purchase price of 6.4 would become a unit cost of 256.0000.
        const rate = Number(exchangeRates[product.currency ?? ''] ?? 1);
        const unitCost = (rate * Number(product.defaultPurchasePrice ?? 0)).toFixed(4);
        // One undefined lot stands in where a product has none, so that each variant still yields
        // a part; an empty list would yield no lines and the stock would be lost.
        const { lots = [undefined], serials: serialNumbers } = product;
        const parts = variants.flatMap(({ id }) =>
          lots.map((lotCode) => ({ productId, productVariantId: id, lotCode, serialNumbers, unitCost })),
        );
        // What stands in the shop is taken off first: 34 of Bar Taburesi Ihlara with 2 in the shop
        // leave 32, which is 8 for each of four variants. An uneven 10 over four parts would
        // become 4, 2, 2 and 2. The opening must not be less than inShop.
        const quantities = share(opening - inShop, parts.length);
        return [
          ...parts.map((part, index) => ({
            ...part,
            warehouseId: main?.id,
            quantity: quantities[index] ?? 0,
          })),
          { productId, unitCost, warehouseId: shop?.id, quantity: inShop },
        ].flatMap(({ warehouseId, quantity, ...line }) =>
          warehouseId && quantity > 0
            ? [{ ...line, warehouseId, direction: 'IN' as const, quantity: String(quantity) }]
            : [],
        );
      },
    );
    if (lines.length > 0) {
      moveStock(records, { type: 'OPENING', documentDate: turkishDay(now()), description: 'Açılış', lines });
    }
  },
});
