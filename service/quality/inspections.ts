/*
 * Opens quality inspections, records the decision on them and shows them as rows or as a full
 * card. An inspection starts as PENDING with its plan and the origin of the goods stored on it,
 * and is decided once, which may also move rejected goods to a quarantine warehouse. The routes
 * check permissions and parse bodies; openInspection and decideInspection hold the remaining rules
 * and are also called directly by the seed.
 */
import type { z } from 'zod';
import {
  criterionPassed,
  type QualityInspectionStatus,
  qualityInspectionCreateSchema,
  qualityInspectionDecideSchema,
  suggestedSampleSize,
} from '@/domain';
import { roundHalfUp, turkishDay } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { conflict, forbidden, invalid } from '../http';
import { transferStock } from '../inventory/transfers';
import type { CompanyRecords } from '../records';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { type Arrival, arrivalOf, pendingInspections } from './pending';
import { planFor, type QualityPlan } from './plans';

type Request = z.output<typeof qualityInspectionCreateSchema>;
type Decision = z.output<typeof qualityInspectionDecideSchema>;

export type Inspection = Request & {
  number: string;
  status: QualityInspectionStatus;
  /** The plan as it was when the inspection was opened. */
  plan?: Pick<QualityPlan, 'name' | 'criteria'>;
  /**
   * Undefined when no plan applied at opening.
   */
  sampleSize?: number;
  /** Where the goods have come from; an inspection opened by hand has none. */
  source?: Arrival;
  /**
   * Absent while the status is PENDING; decideInspection writes both in one update.
   */
  decision?: Decision & { inspectedAt: string; inspectorId?: string; transferId?: string };
};

/**
 * Opens an inspection for a delivery line, a production order or, with neither id, for goods
 * picked by hand.
 */
export function openInspection(records: CompanyRecords, request: Request) {
  const { trigger, productId, warehouseId, quantity, documentLineId, productionOrderId } = request;
  const { qualityInspections, qualityPlans } = records;
  // A delivery line or production order can be inspected once, whether or not the earlier
  // inspection has been decided. A request with neither id skips both tests, so the same product
  // may be inspected by hand repeatedly.
  const isInspected =
    (documentLineId && qualityInspections.with('documentLineId', documentLineId).length > 0) ||
    (productionOrderId && qualityInspections.with('productionOrderId', productionOrderId).length > 0);
  if (isInspected) throw conflict('Bu kayıt için muayene zaten açılmış.');
  records.products.get(productId);
  records.warehouses.get(warehouseId);
  // A plan named in the request is taken whatever its triggers; planFor chooses by product and
  // trigger only when none is named.
  const plan = request.planId ? qualityPlans.get(request.planId) : planFor(records, productId, trigger);
  // The plan is kept beside its id because results refer to criteria by position. Editing the plan
  // later must not shift what an older inspection was measured against.
  return qualityInspections.create({
    ...request,
    planId: plan?.id,
    plan,
    number: nextInTurn(qualityInspections, 'KK'),
    status: 'PENDING',
    sampleSize: plan && suggestedSampleSize(Number(quantity), plan.samplePercent),
    source: arrivalOf(records, request),
  });
}

/** Moves what was refused out of the way. */
function quarantine(records: CompanyRecords, inspection: Stored<Inspection>, decision: Decision) {
  const { productId, warehouseId, lotCode, number, source } = inspection;
  const { quarantineWarehouseId, rejectedQuantity } = decision;
  // With no warehouse named or nothing rejected there is no transfer, and the decision is stored
  // without a transferId.
  if (!quarantineWarehouseId || Number(rejectedQuantity) === 0) return undefined;
  const { baseUnitId } = records.products.get(productId);
  // The goods leave in the unit and variant they arrived in, so that the rejected quantity means
  // the same in both records. Goods without a known unit use the product's base unit, and a lot
  // code on the inspection goes before that of the arrival.
  return transferStock(records, {
    sourceWarehouseId: warehouseId,
    destinationWarehouseId: quarantineWarehouseId,
    transferDate: turkishDay(now()),
    description: `Muayene ${number} reddi`,
    lines: [
      {
        productId,
        productVariantId: source?.productVariantId,
        quantity: rejectedQuantity,
        unitId: source?.unitId ?? baseUnitId,
        lotCode: lotCode ?? source?.lotCode,
      },
    ],
  });
}

/**
 * Settles a pending inspection: checks the quantities, moves the rejected goods if asked to, then
 * stores status and decision.
 */
export function decideInspection(
  records: CompanyRecords,
  inspection: Stored<Inspection>,
  decision: Decision,
  inspectorId?: string,
) {
  const { id, status, quantity } = inspection;
  // Must come before the transfer, or a repeated decision would move the rejected goods a second
  // time.
  if (status !== 'PENDING') throw conflict('Bu muayene için karar verilmiş.');
  const [accepted, rejected] = [Number(decision.acceptedQuantity), Number(decision.rejectedQuantity)];
  // Rounding to three decimals absorbs floating-point residue: 0.1 + 0.2 - 0.3 isn't exactly 0 but
  // rounds to it. For 30 inspected, 25.5 and 4.5 pass, while 25.5 and 4.4 leave -0.1 and are
  // refused.
  if (roundHalfUp(accepted + rejected - Number(quantity), 3) !== 0) {
    throw invalid(`Kabul ve red miktarlarının toplamı ${Number(quantity)} olmalı.`);
  }
  // Runs before the update because the decision keeps the id of the transfer.
  const transfer = quarantine(records, inspection, decision);
  // Of 30, rejecting 0 gives ACCEPTED, accepting 0 gives REJECTED, and 25.5 against 4.5 gives
  // PARTIAL.
  records.qualityInspections.update(id, {
    status: rejected === 0 ? 'ACCEPTED' : accepted === 0 ? 'REJECTED' : 'PARTIAL',
    decision: {
      ...decision,
      inspectedAt: now().toISOString(),
      inspectorId,
      transferId: transfer?.id,
    },
  });
  return { transferNumber: transfer?.transferNumber ?? null };
}

/**
 * The fields shared by the list and the card. Those that depend on a source or a decision are null
 * until there is one.
 */
function inspectionRow(records: CompanyRecords, inspection: Stored<Inspection>) {
  const { id, number, status, trigger, productId, createdAt, quantity, source, decision } = inspection;
  return {
    id,
    number,
    status,
    trigger,
    createdAt,
    quantity,
    productCode: records.products.get(productId).code,
    sourceNumber: source?.sourceNumber ?? null,
    inspectedAt: decision?.inspectedAt ?? null,
    rejectedQuantity: decision?.rejectedQuantity ?? null,
  };
}

function inspectionCard({ records, service, param }: MemberContext) {
  const inspection = records.qualityInspections.get(param('id'));
  const { productId, warehouseId, plan, sampleSize, source, decision } = inspection;
  const { name: productName, baseUnitId } = records.products.get(productId);
  const transfer = records.stockTransfers.find(decision?.transferId ?? '');
  return {
    ...inspectionRow(records, inspection),
    productName,
    warehouseId,
    warehouseName: records.warehouses.get(warehouseId).name,
    unitCode: records.units.find(source?.unitId ?? baseUnitId)?.code ?? null,
    supplierName: records.currentAccounts.find(source?.supplierId ?? '')?.name ?? null,
    planName: plan?.name ?? null,
    sampleSize: sampleSize === undefined ? null : String(sampleSize),
    results: (plan?.criteria ?? []).map((criterion, position) => {
      // A result belongs to the criterion at the same position in the stored plan, so index 1 is
      // the second criterion. Before the decision each criterion is still listed, with a null
      // value.
      const result = decision?.results.find(({ index }) => index === position);
      const value = result?.value ?? null;
      return { ...criterion, value, passed: criterionPassed(criterion, value, result?.passed) };
    }),
    acceptedQuantity: decision?.acceptedQuantity ?? null,
    transferNumber: transfer?.transferNumber ?? null,
    quarantineWarehouseName: records.warehouses.find(transfer?.destinationWarehouseId ?? '')?.name ?? null,
    inspectorName: service.nameOf(decision?.inspectorId) || null,
    note: decision?.note ?? null,
  };
}

export const inspectionRoutes = [
  get('quality/pending', requireMember('quality.view'), ({ records }) => pendingInspections(records)),
  get('quality/inspections', requireMember('quality.view'), ({ records }) =>
    records.qualityInspections
      .all()
      .reverse()
      .map((inspection) => inspectionRow(records, inspection)),
  ),
  get('quality/inspections/:id', requireMember('quality.view'), inspectionCard),
  post('quality/inspections', requireMember('quality.manage'), ({ records, body }) =>
    openInspection(records, body(qualityInspectionCreateSchema)),
  ),
  post('quality/inspections/:id/decide', requireMember('quality.manage'), (context) => {
    const { records, param, body, can, user } = context;
    const decision = body(qualityInspectionDecideSchema);
    // Naming a quarantine warehouse needs the stock permission on top of quality.manage, even if
    // nothing is rejected. The test stands in the route, so direct callers of decideInspection
    // don't pass through it.
    if (decision.quarantineWarehouseId && !can('stock.transfer')) throw forbidden();
    return decideInspection(records, records.qualityInspections.get(param('id')), decision, user.id);
  }),
];
