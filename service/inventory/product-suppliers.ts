/*
 * Serves the suppliers of a product with their terms. Code and name are joined from the current
 * account on each reading. Creating and updating both clear the former preferred mark before they
 * hand back the new data, and one account can be added to a product only once.
 */
import type { z } from 'zod';
import {
  createProductSupplierRequestSchema,
  paginationQuerySchema,
  updateProductSupplierRequestSchema,
} from '@/domain';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';

export type ProductSupplier = z.output<typeof createProductSupplierRequestSchema> & { productId: string };

/** A product has one preferred supplier at most: the next one takes the mark from the former. */
function unmarkPreferred({ productSuppliers }: CompanyRecords, productId: string) {
  const former = productSuppliers.with('productId', productId).find(({ isPreferred }) => isPreferred);
  if (former) productSuppliers.update(former.id, { isPreferred: false });
}

export const productSupplierRoutes = resource('products/:productId/suppliers', {
  collection: ({ productSuppliers }) => productSuppliers,
  view(supplier, { records, can }) {
    const { code, name } = records.currentAccounts.get(supplier.currentAccountId);
    // Without the right to see costs the price is sent as null, the same as when none is known.
    const maySeeCost = can(['product.viewCost', 'stock.viewCost']);
    return {
      ...supplier,
      supplierCode: code,
      supplierName: name,
      leadTimeDays: supplier.leadTimeDays ?? null,
      purchasePrice: (maySeeCost && supplier.purchasePrice) || null,
    };
  },
  can: { read: 'product.view', write: 'product.update' },
  query: paginationQuerySchema,
  paged: false,
  // A supplier without a priority counts as 100 and so ranks behind those with 1 or 2.
  sortBy: ({ priority }) => priority ?? 100,
  where: ({ productId }, { param }) => productId === param('productId'),
  create({ records, param, body }) {
    const supplier = body(createProductSupplierRequestSchema);
    const { id: productId } = records.products.get(param('productId'));
    const { name } = records.currentAccounts.get(supplier.currentAccountId);
    const known = records.productSuppliers.with('productId', productId);
    if (known.some(({ currentAccountId }) => currentAccountId === supplier.currentAccountId)) {
      throw conflict(`${name} bu ürünün tedarikçileri arasında zaten var.`);
    }
    // Comes after the check for duplicates, so a refused request doesn't take the mark from the
    // former supplier.
    if (supplier.isPreferred) unmarkPreferred(records, productId);
    return { productId, ...supplier };
  },
  update({ records, body }, { productId }) {
    const changes = body(updateProductSupplierRequestSchema);
    // Clears a mark only when the change sets one. A supplier that is preferred already loses its
    // mark here and gets it back with the returned changes.
    if (changes.isPreferred) unmarkPreferred(records, productId);
    return changes;
  },
  deletable: () => true,
});
