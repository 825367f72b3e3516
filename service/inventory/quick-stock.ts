/*
 * Creates many product cards from one request, together with a single opening stock movement for
 * those that have goods. It works in two passes: the first checks every row and writes nothing,
 * the second creates the cards and collects the opening lines. A dry run, or one bad row, ends
 * after the first pass and answers with the verdict on each row.
 */
import { createProductRequestSchema, quickStockRequestSchema } from '@/domain';
import type { QuickStockResult } from '@/features/inventory/stock/stock-api';
import { turkishDay } from '@/lib';
import { takeNumber } from '../company/numbering';
import type { Sent } from '../http';
import { type MemberContext, post, requireMember } from '../route';
import { now } from '../store';
import { createVariant } from './products';
import { moveStock } from './stock';

/** Opens all cards at once, with what there is of them, or none as long as one of them is wrong. */
function openCards({ records, body }: MemberContext): Sent<QuickStockResult> {
  const { rows, warehouseId, documentDate, dryRun } = body(quickStockRequestSchema);
  const codes = new Set(records.products.all().map(({ code }) => code));
  const barcodes = new Set(
    records.products
      .all()
      .flatMap(({ variants }) =>
        variants.flatMap((variant) => variant.barcodes.map(({ barcode }) => barcode)),
      ),
  );
  /** Whether the text is another card's, be it one of this request. */
  const isTaken = (taken: Set<string>, text: string | undefined) => {
    // An empty code or barcode never clashes, so several rows may leave it out.
    if (!text) return false;
    const before = taken.has(text);
    // Asking also claims the text. If two rows bring the code "A1", the first passes and the
    // second is refused, even when no stored card has it.
    taken.add(text);
    return before;
  };
  // The checks stop at the first error, so a row shows one message at a time, and a row refused
  // for its unit or code does not claim its barcode.
  const errors = rows.map(({ code, barcode, baseUnitId }) => {
    if (!records.units.find(baseUnitId)) return 'Birim bulunamadı.';
    if (isTaken(codes, code)) return `"${code}" kodu başka bir kartta kullanılıyor.`;
    return isTaken(barcodes, barcode) ? `"${barcode}" barkodu başka bir kartta kullanılıyor.` : null;
  });
  const checked = errors.map((error, index) => ({ index, ok: error === null, error }));
  const ok = checked.every((row) => row.ok);
  // Must stay ahead of takeNumber and create below: up to here nothing has been stored.
  if (!ok || dryRun) return { ok, created: 0, openingMovementNumber: null, rows: checked };

  const opening = rows.flatMap(
    ({ barcode, taxRateId, salePrice, purchasePrice, openingQuantity, ...row }) => {
      const code = row.code ?? takeNumber(records, 'PRODUCT');
      // The one tax rate of the row serves for both sales and purchases. Code, status and variants
      // come after the parsed fields, so they win over whatever the schema gives.
      const { id: productId } = records.products.create({
        ...createProductRequestSchema.parse({
          ...row,
          salesTaxRateId: taxRateId,
          purchaseTaxRateId: taxRateId,
          defaultSalePrice: salePrice,
          defaultPurchasePrice: purchasePrice,
        }),
        code,
        status: 'ACTIVE',
        variants: [createVariant(code, { isDefault: true, barcode })],
      });
      // Only stocked goods with a quantity above zero get an opening line; a missing quantity
      // counts as 0. The purchase price becomes the unit cost.
      const isOpened = row.type === 'STOCKED' && Number(openingQuantity ?? 0) > 0;
      return isOpened ? [{ productId, quantity: openingQuantity ?? '0', unitCost: purchasePrice }] : [];
    },
  );
  // Falls back to the main warehouse. With no warehouse or no opening lines there is no movement,
  // and its number is answered as null.
  const warehouse = warehouseId ?? records.warehouses.all().find(({ isMain }) => isMain)?.id;
  const movement =
    warehouse && opening.length > 0
      ? moveStock(records, {
          type: 'OPENING',
          documentDate: documentDate ?? turkishDay(now()),
          description: 'Hızlı stok açılışı',
          lines: opening.map((line) => ({ ...line, warehouseId: warehouse, direction: 'IN' })),
        })
      : null;
  return {
    ok,
    created: rows.length,
    openingMovementNumber: movement?.documentNumber ?? null,
    rows: checked,
  };
}

export const quickStockRoutes = [post('product-quick-stock', requireMember('product.create'), openCards)];
