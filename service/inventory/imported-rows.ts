/** What the rows of an imported file become, by the kind of the import. */
import {
  AppError,
  createProductRequestSchema,
  type InventoryImportDuplicateStrategy,
  type InventoryImportType,
  moneyAmountSchema,
  positiveQuantitySchema,
  updateProductRequestSchema,
  upsertPriceListItemRequestSchema,
} from '@/domain';
import { turkishDay } from '@/lib';
import { day, decimal, type ImportedRow } from '../file-import';
import { checked, conflict, invalid } from '../http';
import type { CompanyRecords } from '../records';
import { type Collection, now } from '../store';
import { keepPrice, samePrice } from './price-lists';
import { createVariant, newProduct, type Product } from './products';
import { defaultVariantId, moveStock } from './stock';
import { enteredLine } from './stock-entries';

type Row = ImportedRow<string>;

/** How a row is written. `source` names it among the rows of all imports. */
type RowKind<Known> = {
  /** What there is already of the row. */
  find: (records: CompanyRecords, row: Row, source: string) => Known | undefined;
  create: (records: CompanyRecords, row: Row, source: string) => void;
  /** Without it a row that is known stays as it is. */
  update?: (records: CompanyRecords, row: Row, known: Known) => void;
};

type Strategy = InventoryImportDuplicateStrategy;
/**
 * True means written and false means left as it was; a row that can't be written throws.
 */
type Importer = (records: CompanyRecords, row: Row, source: string, strategy: Strategy) => boolean;

/** Refuses a row that is there already, and with it the rest of the file. */
export class KnownRow extends AppError {
  constructor() {
    super('CONFLICT', 'Bu kayıt zaten var; aktarma burada durduruldu.', 409);
  }
}

/** Answers whether the row was written; one that is there already may not have to be. */
const importer =
  <Known>({ find, create, update }: RowKind<Known>): Importer =>
  (records, row, source, strategy) => {
    // The strategy matters only for a known row; a new one is created even under FAIL. Only
    // undefined means new, so a find that answered null would send the row on to update.
    const known = find(records, row, source);
    if (known === undefined) create(records, row, source);
    else if (strategy === 'FAIL') throw new KnownRow();
    else if (strategy === 'SKIP' || !update) return false;
    else update(records, row, known);
    return true;
  };

function byCode<T extends { code: string }>(collection: Collection<T>, code: string | undefined) {
  const found = collection.all().find((record) => record.code === code);
  // Tells a code that matches nothing from one that is missing or empty.
  if (!found) throw invalid(code ? `"${code}" kodlu kayıt yok.` : 'Kod eksik.');
  return found;
}

/**
 * A column that the row leaves out stays undefined instead of being refused, since these
 * references are optional at this point.
 */
const idByCode = <T extends { code: string }>(collection: Collection<T>, code: string | undefined) =>
  code === undefined ? undefined : byCode(collection, code).id;

/** What the row says of its product; what it leaves open is undefined. */
const cardOf = ({ productCategories, brands, units }: CompanyRecords, row: Row) => ({
  ...row,
  categoryId: idByCode(productCategories, row.categoryCode),
  brandId: idByCode(brands, row.brandCode),
  baseUnitId: idByCode(units, row.baseUnitCode),
  defaultPurchasePrice: decimal(row.defaultPurchasePrice),
  defaultSalePrice: decimal(row.defaultSalePrice),
  salePrice2: decimal(row.salePrice2),
  salePrice3: decimal(row.salePrice3),
  reorderLevel: decimal(row.reorderLevel),
});

/**
 * Keeps an update from touching what the row doesn't mention: with only a code and a price given,
 * the name isn't passed on at all. Null is kept, as it is a value.
 */
const said = (values: object) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => value !== undefined));

/** The goods that a row is about: a product, and the variant and the unit that it names. */
function goodsOf({ products, units }: CompanyRecords, { productCode, variantSku, unitCode }: Row) {
  const product = byCode(products, productCode);
  const variant = product.variants.find(({ sku }) => sku === variantSku);
  // A misspelt variant is refused rather than booked on the default one, which is meant for rows
  // that name none.
  if (variantSku && !variant) throw invalid(`${product.name}: "${variantSku}" varyantı yok.`);
  // Without a unit the product's base unit applies; a unit code that doesn't exist is refused by
  // idByCode.
  return {
    product,
    productVariantId: variant?.id ?? defaultVariantId(product),
    unitId: idByCode(units, unitCode) ?? product.baseUnitId,
  };
}

const openingReference = 'INVENTORY_IMPORT';

/** Puts the goods of a row into its warehouse. */
function open(records: CompanyRecords, row: Row, source: string) {
  const { product, ...goods } = goodsOf(records, row);
  const { lotCode, expiryDate, serialNumber, unitCost } = row;
  // A serial number stands for a single piece, so its row counts as 1 whatever its quantity says.
  // Any other row without a quantity hands an empty text to the schema.
  const line = enteredLine(records, {
    ...goods,
    productId: product.id,
    warehouseId: byCode(records.warehouses, row.warehouseCode).id,
    direction: 'IN',
    quantity: checked(positiveQuantitySchema, serialNumber ? '1' : (decimal(row.quantity) ?? '')),
    unitCost: unitCost && checked(moneyAmountSchema, decimal(unitCost)),
    lotCode,
    expiryDate: day(expiryDate),
    serialNumbers: serialNumber ? [serialNumber] : undefined,
  });
  // Every row becomes a movement of its own, dated today. The source kept as its reference is what
  // lets OPENING_STOCK recognise a row that was booked before.
  moveStock(records, {
    type: 'OPENING',
    documentDate: turkishDay(now()),
    description: 'Dosyadan içe aktarıldı',
    referenceType: openingReference,
    referenceId: source,
    lines: [line],
  });
}

/** Rows of prices belong to the list that customers without one of their own are served by. */
function priceOf(records: CompanyRecords, row: Row) {
  // Takes the first active sales list; without one, every row of prices is refused.
  const list = records.priceLists.with('type', 'SALES').find(({ isActive }) => isActive);
  if (!list) throw invalid('Fiyatların ekleneceği etkin bir satış fiyat listesi yok.');
  const { product, unitId, productVariantId } = goodsOf(records, row);
  // goodsOf always names a variant, if need be the default one. The price takes it over only if
  // the row named it, so that other prices aren't tied to the default variant.
  const request = checked(upsertPriceListItemRequestSchema, {
    productId: product.id,
    productVariantId: row.variantSku && productVariantId,
    unitId,
    minQuantity: decimal(row.minQuantity),
    price: decimal(row.price),
  });
  return { ...request, priceListId: list.id };
}

/** Writes a barcode on the variant that a row names, in place of what was known of it there. */
function writeBarcode(records: CompanyRecords, row: Row) {
  const { barcode = '' } = row;
  // A row without a barcode matches no entry in the search, so it arrives here as new and has to
  // be stopped.
  if (!barcode) throw invalid('Barkod eksik.');
  const { product, productVariantId, unitId } = goodsOf(records, row);
  // Anything else, a missing value included, means not primary.
  const isPrimary = /^(1|e|evet|true)$/i.test(row.isPrimary ?? '');
  // Only the barcode entry of this variant is used; the variant itself is dropped.
  const [entry] = createVariant('', { barcode }).barcodes;
  const variants: Product['variants'] = product.variants.map((variant) => {
    if (variant.id !== productVariantId || !entry) return variant;
    // Taking the same barcode out first makes a repeated import replace it instead of listing it
    // twice. A new primary one takes the mark from the variant's others; one that isn't primary
    // leaves their marks alone.
    const others = variant.barcodes
      .filter((other) => other.barcode !== barcode)
      .map((other) => (isPrimary ? { ...other, isPrimary: false } : other));
    // The unit is kept only if the row names it, although goodsOf always answers one.
    const unit = row.unitCode ? unitId : undefined;
    return { ...variant, barcodes: [...others, { ...entry, isPrimary, unitId: unit }] };
  });
  records.products.update(product.id, { variants });
}

/**
 * Opening stock and serial numbers have no update, so a known row of theirs is skipped under
 * UPDATE as well. An import type without an entry here has no importer.
 */
export const importers: Partial<Record<InventoryImportType, Importer>> = {
  PRODUCTS: importer({
    find: ({ products }, { code }) => products.all().find((product) => product.code === code),
    create: (records, row) =>
      records.products.create(newProduct(records, checked(createProductRequestSchema, cardOf(records, row)))),
    // Checked against the schema for updates, so a row may give just the code and what changes.
    // The version is that of the record just found.
    update: (records, row, { id, version }) =>
      records.products.update(
        id,
        checked(updateProductRequestSchema, { ...said(cardOf(records, row)), version }),
      ),
  }),
  BARCODES: importer({
    // Searches every product, not only the one that the row names, so that a barcode in use
    // elsewhere counts as known.
    find: ({ products }, { barcode }) =>
      products
        .all()
        .find(({ variants }) =>
          variants.some(({ barcodes }) => barcodes.some((entry) => entry.barcode === barcode)),
        ),
    create: writeBarcode,
    update(records, row, { code, name }) {
      // Reached only under UPDATE: the barcode may be rewritten on its own product but not moved
      // over from another.
      if (row.productCode !== code) throw conflict(`"${row.barcode}" barkodu ${name} kartında kullanılıyor.`);
      writeBarcode(records, row);
    },
  }),
  OPENING_STOCK: importer({
    // Known is only this very row, by its source. Another row with the same goods is booked on
    // top, since stock may come in several rows.
    find: ({ stockMovements }, _, source) => stockMovements.with('referenceId', source)[0],
    create: open,
  }),
  PRICE_LIST_ITEMS: importer({
    find: (records, row) => samePrice(records, priceOf(records, row)),
    create: (records, row) => keepPrice(records, priceOf(records, row)),
    // Writes just as create does, but has to be there, or UPDATE would skip the prices that are
    // known.
    update: (records, row) => keepPrice(records, priceOf(records, row)),
  }),
  LOTS: importer({
    // A lot is known only where a movement has touched it: L-7 in a second warehouse is new there,
    // and its quantity gets booked.
    find({ products, warehouses, lots, stockMovements }, { productCode, warehouseCode, lotCode = '' }) {
      const productId = byCode(products, productCode).id;
      const warehouseId = byCode(warehouses, warehouseCode).id;
      const lies = stockMovements
        .all()
        .some(({ lines }) =>
          lines.some(
            (line) =>
              line.productId === productId && line.warehouseId === warehouseId && line.lotCode === lotCode,
          ),
        );
      // The product is compared too, because two products may use the same lot code.
      return lies ? lots.with('lotCode', lotCode).find((lot) => lot.productId === productId) : undefined;
    },
    create(records, row, source) {
      if (!row.lotCode) throw invalid('Lot kodu eksik.');
      open(records, row, source);
    },
    // Changes only the expiry date; the quantity of a known lot isn't booked again.
    update: ({ lots }, { expiryDate }, { id }) => lots.update(id, said({ expiryDate: day(expiryDate) })),
  }),
  SERIALS: importer({
    // The warehouse plays no part: a serial number that the product already has is known wherever
    // the piece lies.
    find: ({ products, serials }, { productCode, serialNumber = '' }) =>
      serials
        .with('serialNumber', serialNumber)
        .find(({ productId }) => productId === byCode(products, productCode).id),
    create(records, row, source) {
      // Without this check, open would take the row for plain goods and book its quantity.
      if (!row.serialNumber) throw invalid('Seri numarası eksik.');
      open(records, row, source);
    },
  }),
};
