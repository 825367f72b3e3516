/*
 * Answers which serials of a product are in stock and how much is left of each lot. Neither is
 * read from the serial or lot record: both are worked out from the product's movement lines on
 * every request.
 */
import { roundHalfUp, sum } from '@/lib';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, requireMember } from '../route';

/** All that came and went of a product, oldest first. */
const linesOf = ({ stockMovements }: CompanyRecords, productId: string) =>
  stockMovements.all().flatMap(({ lines }) => lines.filter((line) => line.productId === productId));

function serialsOf({ records, param }: MemberContext) {
  const moved = linesOf(records, param('id'));
  return records.serials.with('productId', param('id')).map((serial) => {
    // The latest line that names the serial decides, so this relies on the movements being oldest
    // first. A serial that no line names counts as in stock.
    const last = moved.filter((line) => line.serialNumbers?.includes(serial.serialNumber)).at(-1);
    return { ...serial, status: last?.direction === 'OUT' ? 'ISSUED' : 'IN_STOCK' };
  });
}

function lotsOf({ records, param }: MemberContext) {
  const moved = linesOf(records, param('id'));
  return records.lots.with('productId', param('id')).map((lot) => {
    const ofLot = moved.filter(({ lotCode }) => lotCode === lot.lotCode);
    // Incoming lines add and outgoing ones subtract: 10 in and 3.5 out give "6.5". Rounding to six
    // places below removes floating-point residue.
    const quantities = ofLot.map(
      ({ direction, quantity }) => (direction === 'IN' ? 1 : -1) * Number(quantity),
    );
    return {
      ...lot,
      quantityOnHand: String(roundHalfUp(sum(quantities), 6)),
      expiryDate: lot.expiryDate ?? null,
    };
  });
}

export const serialAndLotRoutes = [
  get('products/:id/serials', requireMember('product.view'), serialsOf),
  get('products/:id/lots', requireMember('product.view'), lotsOf),
];
