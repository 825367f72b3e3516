/*
 * Runs stock checks of vehicles: a check is opened with the stock expected on board, counted by
 * scans or by hand, submitted, then approved or rejected. Counting goes through `withCount`, which
 * derives a line's status, and `countLines`, which stores the lines and moves the check to
 * `IN_PROGRESS`. `step` wraps each transition, refusing checks at the wrong status and answering
 * with the full view. Stored lines hold ids only; product names are joined in when a check is
 * shown.
 */
import { randomUUID } from 'node:crypto';
import type {
  VehicleStockCheckLine,
  VehicleStockCheckSummary,
  VehicleStockCheck as View,
} from '@/data/api/inventory/vehicles';
import {
  AppError,
  createVehicleStockCheckRequestSchema,
  rejectVehicleStockCheckRequestSchema,
  updateVehicleStockCheckLineRequestSchema,
  type VehicleStockCheckLineStatus,
  type VehicleStockCheckStatus,
  vehicleStockCheckListQuerySchema,
  vehicleStockCheckScanRequestSchema,
} from '@/domain';
import { roundHalfUp } from '@/lib';
import { takeNumber } from '../company/numbering';
import { conflict } from '../http';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, patch, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { loadOf } from './vehicles';

/**
 * Product code, name and SKU are left out because `view` reads them from the product, so a renamed
 * product shows its present name.
 */
type Line = Omit<VehicleStockCheckLine, 'productCode' | 'productName' | 'variantSku'> & {
  productVariantId: string;
  note?: string | null;
};

/**
 * The vehicle's display name is likewise looked up on reading and not stored.
 */
export type StockCheck = Omit<VehicleStockCheckSummary, 'id' | 'vehicleDisplayName'> & {
  vehicleId: string;
  notes?: string;
  rejectionReason?: string;
  lines: readonly Line[];
};

/** A check of a vehicle, with a line for all that should be on board. */
export function openCheck(records: CompanyRecords, vehicleId: string, notes?: string) {
  // Expected quantities are copied as text at this moment; stock moved later doesn't change a
  // check already opened.
  const lines = loadOf(records, records.vehicles.get(vehicleId)).map(
    ({ productId, productVariantId, onHand }): Line => ({
      id: randomUUID(),
      productId,
      productVariantId,
      expectedQuantity: String(onHand),
      countedQuantity: '0',
      status: 'UNSCANNED',
    }),
  );
  return records.vehicleStockChecks.create({
    sessionNumber: takeNumber(records, 'VEHICLE_STOCK_CHECK'),
    vehicleId,
    status: 'DRAFT',
    startedAt: now().toISOString(),
    notes,
    lines,
  });
}

/**
 * Derives the status from the count. With 24 expected, 24 is `PRESENT`, 25 is `EXCESS` and 23 is
 * `MISSING`. Zero is tested first, so a line counted back to nothing becomes `UNSCANNED` and not
 * `MISSING`.
 */
function withCount(line: Line, counted: number): Line {
  // Quantities are stored as strings, so they are made numbers before the subtraction.
  const expected = Number(line.expectedQuantity);
  const difference = counted - expected;
  return {
    ...line,
    countedQuantity: String(counted),
    status:
      counted === 0 ? 'UNSCANNED' : difference === 0 ? 'PRESENT' : difference > 0 ? 'EXCESS' : 'MISSING',
  };
}

/** Keeps the changed lines. What wasn't expected and isn't there after all needs none. */
const countLines = (records: CompanyRecords, { id }: Stored<StockCheck>, lines: readonly Line[]) =>
  records.vehicleStockChecks.update(id, {
    status: 'IN_PROGRESS',
    lines: lines.filter(
      ({ expectedQuantity, countedQuantity }) =>
        Number(expectedQuantity) !== 0 || Number(countedQuantity) > 0,
    ),
  });

/** The variants that a code may mean: by their SKU, a barcode, or the code of their product. */
const variantsOf = ({ products }: CompanyRecords, code: string) =>
  products
    .with('type', 'STOCKED')
    .flatMap((product) =>
      product.variants
        .filter(
          ({ sku, barcodes }) =>
            sku === code || product.code === code || barcodes.some(({ barcode }) => barcode === code),
        )
        .map((variant) => ({ productId: product.id, productVariantId: variant.id })),
    );

/** Counts what a code stands for; a negative quantity takes back what was counted. */
export function countCode(
  records: CompanyRecords,
  check: Stored<StockCheck>,
  code: string,
  quantity: number,
) {
  // One code can yield several variants, since a product's code matches each variant it has.
  const variants = variantsOf(records, code);
  const isMeant = (line: Line) =>
    variants.some(({ productVariantId }) => productVariantId === line.productVariantId);
  // An unknown code stops here, before anything is written.
  const [variant] = variants;
  if (!variant) throw new AppError('NOT_FOUND', `"${code}" için ürün bulunamadı.`, 404);

  // A variant already on the check wins over the first match. Only if none is there does a new
  // line start, expecting nothing; its status is a placeholder that `withCount` replaces.
  const line = check.lines.find(isMeant) ?? {
    ...variant,
    id: randomUUID(),
    expectedQuantity: '0',
    countedQuantity: '0',
    status: 'EXCESS' as const,
  };
  // Rounding to 6 decimals removes floating-point noise, as in 0.1 + 0.2. The floor at 0 keeps a
  // large take-back from going negative: 1 counted and -5 scanned gives 0, and if nothing was
  // expected `countLines` then drops the line.
  const counted = withCount(line, Math.max(0, roundHalfUp(Number(line.countedQuantity) + quantity, 6)));
  // Compares by identity: a line found above is the very object in the array and is replaced in
  // place, while a fresh one is appended.
  const lines = check.lines.includes(line)
    ? check.lines.map((one) => (one === line ? counted : one))
    : [...check.lines, counted];
  return countLines(records, check, lines);
}

/**
 * The short form for lists; `view` builds on it for a single check.
 */
const summaryOf = ({ vehicles }: CompanyRecords, check: Stored<StockCheck>) => ({
  id: check.id,
  sessionNumber: check.sessionNumber,
  vehicleId: check.vehicleId,
  vehicleDisplayName: vehicles.get(check.vehicleId).displayName,
  status: check.status,
  startedAt: check.startedAt,
});

function view(records: CompanyRecords, check: Stored<StockCheck>): View {
  // Counts lines, not quantities: a line of 24 hinges adds 1.
  const count = (status: VehicleStockCheckLineStatus) =>
    check.lines.filter((line) => line.status === status).length;
  return {
    ...summaryOf(records, check),
    summary: {
      present: count('PRESENT'),
      missing: count('MISSING'),
      excess: count('EXCESS'),
      unscanned: count('UNSCANNED'),
    },
    lines: check.lines.map(({ productVariantId, note: _, ...line }) => {
      // `note` and `productVariantId` are taken out here so that they don't reach the answer
      // through `...line`.
      const { code, name, variants } = records.products.get(line.productId);
      // Falls back to the product's code when the variant is no longer found or has no SKU.
      const sku = variants.find(({ id }) => id === productVariantId)?.sku ?? code;
      return { ...line, productCode: code, productName: name, variantSku: sku };
    }),
  };
}

/** A step of a check that stands at one of these statuses. It answers with the check as it is then. */
const step =
  (
    from: readonly VehicleStockCheckStatus[],
    take: (context: MemberContext, check: Stored<StockCheck>) => Stored<StockCheck>,
  ) =>
  (context: MemberContext) => {
    const check = context.records.vehicleStockChecks.get(context.param('id'));
    // Checked before `take` runs, so a refused step changes nothing. Approving a check still at
    // `DRAFT`, for instance, is a conflict.
    if (!from.includes(check.status)) throw conflict('Bu kontrol artık bu işleme açık değil.');
    return view(context.records, take(context, check));
  };

/**
 * The statuses at which lines may still change; submitting ends them.
 */
const open = ['DRAFT', 'IN_PROGRESS'] as const;

/**
 * Makes a step that changes nothing but the status.
 */
const to = (status: VehicleStockCheckStatus) => (context: MemberContext, check: Stored<StockCheck>) =>
  context.records.vehicleStockChecks.update(check.id, { status });

const mayCount = requireMember('vehicle.stockCount');
const mayApprove = requireMember('vehicle.stockApprove');

export const stockCheckRoutes = [
  ...resource('vehicle-stock-checks', {
    collection: ({ vehicleStockChecks }) => vehicleStockChecks,
    view: (check, { records }) => summaryOf(records, check),
    // A single check comes with its lines and counts, whereas the list shows only the summary.
    card: (check, { records }) => view(records, check),
    can: { read: 'vehicle.stockCount' },
    query: vehicleStockCheckListQuerySchema,
  }),
  post('vehicle-stock-checks', mayCount, ({ records, body }) => {
    const { vehicleId, notes } = body(createVehicleStockCheckRequestSchema);
    return view(records, openCheck(records, vehicleId, notes));
  }),
  post(
    'vehicle-stock-checks/:id/scan',
    mayCount,
    step(open, ({ records, body }, check) => {
      // The quantity arrives apart from the code and may be negative, which takes back earlier
      // scans.
      const { code, quantityDelta } = body(vehicleStockCheckScanRequestSchema);
      return countCode(records, check, code, Number(quantityDelta));
    }),
  ),
  patch(
    'vehicle-stock-checks/:id/lines/:lineId',
    mayCount,
    step(open, ({ records, body, param }, check) => {
      const { countedQuantity, ...changes } = body(updateVehicleStockCheckLineRequestSchema);
      const lines = check.lines.map((line) => {
        if (line.id !== param('lineId')) return line;
        // The remaining changes are spread last, so they win over what `withCount` derived.
        // Without a new count the line keeps its quantity and status.
        return { ...(countedQuantity ? withCount(line, Number(countedQuantity)) : line), ...changes };
      });
      // Goes through `countLines` like a scan does, so a line neither expected nor counted
      // disappears here too.
      return countLines(records, check, lines);
    }),
  ),
  post(
    'vehicle-stock-checks/:id/mark-unscanned-missing',
    mayCount,
    step(open, ({ records }, check) =>
      countLines(
        records,
        check,
        check.lines.map((line) => (line.status === 'UNSCANNED' ? { ...line, status: 'MISSING' } : line)),
      ),
    ),
  ),
  post('vehicle-stock-checks/:id/submit', requireMember('vehicle.stockSubmit'), step(open, to('SUBMITTED'))),
  post('vehicle-stock-checks/:id/approve', mayApprove, step(['SUBMITTED'], to('APPROVED'))),
  post(
    'vehicle-stock-checks/:id/reject',
    mayApprove,
    step(['SUBMITTED'], ({ records, body }, { id }) => {
      // The reason is stored together with the status, in one update.
      const { reason } = body(rejectVehicleStockCheckRequestSchema);
      return records.vehicleStockChecks.update(id, { status: 'REJECTED', rejectionReason: reason });
    }),
  ),
];
