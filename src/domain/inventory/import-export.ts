/*
 * Holds the fixed vocabularies and request schemas for importing inventory records from a file and
 * exporting them to one. An import takes two requests: the first names the uploaded file and the
 * import type for a preview, the second starts the job with a column mapping and a strategy for
 * duplicates. An export needs a single request with its type, format and optional filter. The two
 * tables keyed by import type tell which fields can be mapped and what identifies an existing row.
 */
import { id, schema } from '../core/common/schema';
import { z } from '../core/common/zod';

/**
 * The schema, the type and both tables below hang on this list. A type added here does not compile
 * until it has its target fields and its duplicate key.
 */
const importTypes = [
  'PRODUCTS',
  'PRODUCT_VARIANTS',
  'BARCODES',
  'UNIT_CONVERSIONS',
  'PRODUCT_SUPPLIERS',
  'PRICE_LIST_ITEMS',
  'OPENING_STOCK',
  'SERIALS',
  'LOTS',
] as const;
export const inventoryImportTypeSchema = schema(() => z.enum(importTypes));
/**
 * Taken from the list and not from the schema, so the tables can be keyed by it directly.
 */
export type InventoryImportType = (typeof importTypes)[number];

/** The fields that an import can fill. Rows name other records by their codes. */
export const INVENTORY_IMPORT_TARGET_FIELDS: Record<InventoryImportType, readonly string[]> = {
  PRODUCTS: [
    'code',
    'name',
    'type',
    'categoryCode',
    'brandCode',
    'baseUnitCode',
    'defaultPurchasePrice',
    'defaultSalePrice',
    'salePrice2',
    'salePrice3',
    'currency',
    'reorderLevel',
  ],
  PRODUCT_VARIANTS: ['productCode', 'sku', 'attributes', 'purchasePrice', 'salePrice'],
  BARCODES: ['productCode', 'variantSku', 'barcode', 'unitCode', 'isPrimary'],
  UNIT_CONVERSIONS: ['productCode', 'unitCode', 'factor'],
  PRODUCT_SUPPLIERS: [
    'productCode',
    'supplierCode',
    'supplierProductCode',
    'purchasePrice',
    'currency',
    'leadTimeDays',
  ],
  PRICE_LIST_ITEMS: ['productCode', 'variantSku', 'unitCode', 'minQuantity', 'price'],
  OPENING_STOCK: [
    'productCode',
    'variantSku',
    'warehouseCode',
    'quantity',
    'unitCode',
    'unitCost',
    'lotCode',
    'expiryDate',
  ],
  SERIALS: ['productCode', 'warehouseCode', 'serialNumber', 'unitCost'],
  LOTS: ['productCode', 'warehouseCode', 'lotCode', 'quantity', 'unitCode', 'unitCost', 'expiryDate'],
};

/** Tells the user by what a row is recognised as one that exists already. */
export const INVENTORY_IMPORT_DUPLICATE_KEYS: Record<InventoryImportType, string> = {
  PRODUCTS: 'code (şirket başına benzersiz ürün kodu)',
  PRODUCT_VARIANTS: "sku (şirket başına benzersiz varyant SKU'su)",
  BARCODES: 'barcode (şirket başına benzersiz barkod)',
  UNIT_CONVERSIONS: 'productCode + unitCode',
  PRODUCT_SUPPLIERS: 'productCode + supplierCode',
  PRICE_LIST_ITEMS: 'productCode + variantSku + minQuantity (seçili fiyat listesi içinde)',
  OPENING_STOCK:
    'idempotencyKey (jobId+satır no) — her satır tekil bir stok hareketidir, "güncelleme" kavramı yoktur',
  SERIALS: 'productCode + serialNumber',
  LOTS: 'productCode + warehouseCode + lotCode',
};

/** What becomes of a row that exists already: skip it, update the record, or stop. */
export const inventoryImportDuplicateStrategySchema = schema(() => z.enum(['SKIP', 'UPDATE', 'FAIL']));
export type InventoryImportDuplicateStrategy = z.infer<typeof inventoryImportDuplicateStrategySchema>;

/**
 * An import passes through two states that an export lacks, VALIDATING and PREVIEW_READY, because
 * its preview comes before the rows are processed.
 */
export const inventoryImportJobStatusSchema = schema(() =>
  z.enum(['PENDING', 'VALIDATING', 'PREVIEW_READY', 'PROCESSING', 'COMPLETED', 'FAILED']),
);
export type InventoryImportJobStatus = z.infer<typeof inventoryImportJobStatusSchema>;

/**
 * The values in `options` are unknown to the type system, so code that reads one has to narrow it
 * first.
 */
export const createInventoryImportPreviewRequestSchema = schema(() =>
  z.object({
    fileAssetId: id(),
    importType: inventoryImportTypeSchema,
    options: z.record(z.string(), z.unknown()).optional(),
  }),
);
export type CreateInventoryImportPreviewRequest = z.input<typeof createInventoryImportPreviewRequestSchema>;

/**
 * The request does not carry the import type, so the schema takes any text as a target field. A
 * mapping such as { code: 'Stok Kodu', brandCode: null } fills the code from that column and
 * leaves the brand unfilled.
 */
export const startInventoryImportRequestSchema = schema(() =>
  z.object({
    /** From a target field to the column that fills it, or null where none does. */
    columnMapping: z.record(z.string(), z.string().nullable()),
    duplicateStrategy: inventoryImportDuplicateStrategySchema.default('SKIP'),
  }),
);
/**
 * The input type leaves `duplicateStrategy` optional for callers; after parsing it is always set,
 * to SKIP unless given.
 */
export type StartInventoryImportRequest = z.input<typeof startInventoryImportRequestSchema>;

/**
 * A list of its own, not an extension of the import types: PRODUCTS, BARCODES, PRICE_LIST_ITEMS,
 * SERIALS and LOTS occur in both, while the stock reports can only be exported.
 */
export const inventoryExportTypeSchema = schema(() =>
  z.enum([
    'PRODUCTS',
    'BARCODES',
    'PRICE_LIST_ITEMS',
    'WAREHOUSE_BALANCES',
    'AVAILABLE_STOCK',
    'STOCK_MOVEMENTS',
    'SERIALS',
    'LOTS',
    'LOW_STOCK',
    'STOCK_VALUE',
  ]),
);
export type InventoryExportType = z.infer<typeof inventoryExportTypeSchema>;

/**
 * The spreadsheet is called EXCEL here but XLSX among the print formats, so the two sets of values
 * cannot be exchanged.
 */
export const inventoryExportFormatSchema = schema(() => z.enum(['CSV', 'EXCEL']));
export type InventoryExportFormat = z.infer<typeof inventoryExportFormatSchema>;

export const inventoryExportJobStatusSchema = schema(() =>
  z.enum(['PENDING', 'PROCESSING', 'COMPLETED', 'FAILED']),
);
export type InventoryExportJobStatus = z.infer<typeof inventoryExportJobStatusSchema>;

/**
 * The filter and each of its fields may be left out. The dates stay texts, and parsing only trims
 * them.
 */
export const createInventoryExportRequestSchema = schema(() =>
  z.object({
    exportType: inventoryExportTypeSchema,
    format: inventoryExportFormatSchema.default('CSV'),
    filter: z
      .object({
        warehouseId: id().optional(),
        categoryId: id().optional(),
        priceListId: id().optional(),
        dateFrom: z.string().trim().optional(),
        dateTo: z.string().trim().optional(),
      })
      .optional(),
  }),
);
export type CreateInventoryExportRequest = z.input<typeof createInventoryExportRequestSchema>;
