/*
 * Tops the catalog up to a given number of products and books their opening stock in one movement.
 * Names, prices, barcodes and quantities are computed from the index, so the same start gives the
 * same goods.
 */
import { createProductRequestSchema } from '@/domain';
import { turkishDay } from '@/lib';
import { findByName } from '../history';
import type { CompanyRecords } from '../records';
import { now } from '../store';
import { createVariant, type Product } from './products';
import { moveStock } from './stock';

const kinds = ['Vida', 'Menteşe', 'Kulp', 'Ray', 'Köşebent', 'Dübel', 'Kilit', 'Tekerlek', 'Ayak', 'Askı'];
/**
 * The 7 and 10 used below are the lengths of these two lists and must change with them. Index 12
 * gives "Alüminyum Kulp 13", priced at 5038.
 */
const materials = ['Çelik', 'Pirinç', 'Krom', 'Ahşap', 'Plastik', 'Alüminyum', 'Siyah'];

/** Fills the catalog up to so many products, most of them with stock, for lists under load. */
export function openManyProducts(records: CompanyRecords, count: number) {
  const baseUnitId = findByName(records.units, 'Adet').id;
  const [warehouse] = records.warehouses.all();
  const request = createProductRequestSchema.parse({ name: 'Ürün', baseUnitId, reorderLevel: '20' });
  const opened = Array.from({ length: Math.max(0, count - records.products.all().length) }, (_, index) => {
    const code = `YK${String(index + 1).padStart(6, '0')}`;
    const product: Product = {
      ...request,
      code,
      name: `${materials[index % 7]} ${kinds[index % 10]} ${index + 1}`,
      defaultSalePrice: String(10 + ((index * 7919) % 9000)),
      status: 'ACTIVE',
      variants: [createVariant(code, { barcode: `2${String(index).padStart(11, '0')}`, isDefault: true })],
    };
    return records.products.create(product);
  });
  // Without a warehouse the products stay, but no stock is booked.
  if (!warehouse || opened.length === 0) return;
  moveStock(records, {
    type: 'OPENING',
    documentDate: turkishDay(now()),
    lines: opened.map(({ id }, index) => ({
      productId: id,
      warehouseId: warehouse.id,
      direction: 'IN',
      quantity: String((index * 31) % 400),
    })),
  });
}
