/*
 * Exports stock tables in two steps: a post stores a job, and a later request builds the file and
 * answers its address. The job holds only the type and the format, so the file shows the records
 * as they are at the download. No work runs in between; the status follows from the job's age.
 * Both steps go through tableOf, which checks the right to see costs and fills empty cells.
 */
import type { InventoryExportJob } from '@/data/api/inventory/import-export';
import {
  createInventoryExportRequestSchema,
  INVENTORY_IMPORT_TARGET_FIELDS,
  type InventoryExportFormat,
  type InventoryExportType,
  STOCK_MOVEMENT_TYPE_LABELS,
} from '@/domain';
import type { Cell } from '@/lib';
import { downloadUrl } from '../company/files';
import { conflict, forbidden, invalid } from '../http';
import { get, type MemberContext, post, requireMember } from '../route';
import { writeCsv } from '../sheet';
import type { Stored } from '../store';
import { excelFile, writeWorkbook } from '../workbook';
import { lowStockRows, stockRows, valueRows } from './stock-panel';

export type ExportJob = { exportType: InventoryExportType; format: InventoryExportFormat };

/**
 * Null, undefined and false are allowed so that a table can write a cell as a condition and a
 * value; tableOf turns them into empty text.
 */
type Rows = readonly (readonly (Cell | null | undefined | false)[])[];

/**
 * Sets a figure apart from plain text. Being an object, even an empty one passes tableOf
 * unchanged.
 */
const number = (value: string | null) => ({ number: value ?? '' });

/**
 * Goes by the name of the field: defaultSalePrice and reorderLevel match, baseUnitCode doesn't.
 */
const isNumber = (field: string) => /price|level/i.test(field);

/** As the import of products reads them again. */
function productTable({ records, can }: MemberContext): Rows {
  const { products, productCategories, brands, units } = records;
  const maySeeCost = can('product.viewCost');
  // The field names serve as headings and also fix the order of the cells, so the two can't drift
  // apart.
  const fields = INVENTORY_IMPORT_TARGET_FIELDS.PRODUCTS;
  const rows = products.all().map((product) => {
    // Adds codes for the category, the brand and the unit, which the product itself holds as ids.
    // Without the right to see costs the purchase price becomes false, and so an empty cell below.
    const values: Readonly<Record<string, unknown>> = {
      ...product,
      categoryCode: productCategories.find(product.categoryId ?? '')?.code,
      brandCode: brands.find(product.brandId ?? '')?.code,
      baseUnitCode: units.get(product.baseUnitId).code,
      defaultPurchasePrice: maySeeCost && product.defaultPurchasePrice,
    };
    return fields.map((field) => {
      const text = String(values[field] || '');
      return isNumber(field) ? number(text) : text;
    });
  });
  return [fields, ...rows];
}

/** The tables that can be written, each with its headings first. */
const tables: Partial<Record<InventoryExportType, (context: MemberContext) => Rows>> = {
  PRODUCTS: productTable,
  LOW_STOCK: ({ records }) => [
    ['Kod', 'Ürün', 'Depo', 'Birim', 'Mevcut', 'Kullanılabilir', 'Siparişte', 'Seviye', 'Eksik', 'Tedarikçi'],
    ...lowStockRows(records).map((row) => [
      row.productCode,
      row.productName,
      row.warehouseName,
      row.unitCode,
      number(row.quantityOnHand),
      number(row.quantityAvailable),
      number(row.quantityOnOrder ?? null),
      number(row.reorderLevel),
      number(row.shortageQuantity),
      row.supplierName,
    ]),
  ],
  // Doesn't check the right to see costs itself; tableOf does so before calling it.
  STOCK_VALUE: ({ records }) => [
    ['Kod', 'Ürün', 'Depo', 'Mevcut', 'Ortalama maliyet', 'Değer', 'Para birimi'],
    ...valueRows(records).map((row) => [
      row.productCode,
      row.productName,
      row.warehouseName,
      number(row.quantityOnHand),
      number(row.averageCost),
      number(row.totalValue),
      row.currency,
    ]),
  ],
  WAREHOUSE_BALANCES: ({ records }) => [
    ['Depo', 'Kod', 'Ürün', 'Mevcut'],
    ...stockRows(records).map(({ place }) => [
      place.warehouseName,
      place.productCode,
      place.productName,
      number(place.quantityOnHand),
    ]),
  ],
  // Gives a row for each line, so a movement of two lines repeats its document number. The
  // quantity stands in only one of the last two columns: 5 going out leaves Giriş empty and puts 5
  // under Çıkış.
  STOCK_MOVEMENTS: ({ records }) => [
    ['Belge', 'Tarih', 'Tür', 'Kod', 'Ürün', 'Depo', 'Giriş', 'Çıkış'],
    ...records.stockMovements.all().flatMap(({ documentNumber, documentDate, type, lines }) =>
      lines.map(({ productId, warehouseId, direction, quantity }) => {
        const { code, name } = records.products.get(productId);
        return [
          documentNumber,
          documentDate,
          STOCK_MOVEMENT_TYPE_LABELS[type],
          code,
          name,
          records.warehouses.get(warehouseId).name,
          direction === 'IN' && number(quantity),
          direction === 'OUT' && number(quantity),
        ];
      }),
    ),
  ],
};

/** Writes the table for those who may see what is in it. */
function tableOf(context: MemberContext, exportType: InventoryExportType) {
  // Stock values are refused as a whole, whereas the product table only leaves its purchase prices
  // empty.
  if (exportType === 'STOCK_VALUE' && !context.can('stock.viewCost')) throw forbidden();
  const write = tables[exportType];
  if (!write) throw invalid('Bu tür dışa aktarılamaz.');
  return write(context).map((row) => row.map((cell) => cell || ''));
}

function start(context: MemberContext) {
  const { exportType, format } = context.body(createInventoryExportRequestSchema);
  // The rows are thrown away; building them refuses a forbidden or unknown type before a job is
  // stored.
  tableOf(context, exportType);
  return view(context.records.inventoryExports.create({ exportType, format }));
}

/** How long a file takes. */
const workMs = 1000;

/**
 * A job that is 400 ms old is still PROCESSING; from 1000 ms on it is COMPLETED, without anything
 * being written to it.
 */
const view = ({ id, exportType, format, createdAt }: Stored<ExportJob>): InventoryExportJob => ({
  id,
  exportType,
  format,
  status: Date.now() - Date.parse(createdAt) < workMs ? 'PROCESSING' : 'COMPLETED',
});

function download(context: MemberContext) {
  const job = context.records.inventoryExports.get(context.param('id'));
  if (view(job).status !== 'COMPLETED') throw conflict('Dosya henüz hazır değil.');
  // Built anew with the rights of whoever downloads, who need not be the one who started the job.
  // Two downloads of one job can differ if the stock changed between them.
  const rows = tableOf(context, job.exportType);
  const file =
    job.format === 'EXCEL'
      ? excelFile(`${job.exportType}.xlsx`, writeWorkbook(rows))
      : { name: `${job.exportType}.csv`, mimeType: 'text/csv', bytes: writeCsv(rows) };
  return { url: downloadUrl(context, file) };
}

const mayExport = requireMember('product.export');

export const exportRoutes = [
  get('inventory-exports', mayExport, ({ records }) => records.inventoryExports.all().reverse().map(view)),
  post('inventory-exports', mayExport, start),
  get('inventory-exports/:id/download-url', mayExport, download),
];
