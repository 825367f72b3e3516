/*
 * Works out which goods have arrived and which of them still await inspection. Posted delivery
 * lines and finished assembly orders are brought into one shape, then matched with inspections by
 * the id of their origin. Nothing is stored: the list is derived anew on each call from documents,
 * plans and inspections, so a plan made active later also brings in earlier arrivals. The same
 * matching gives a newly opened inspection its source.
 */
import { roundHalfUp } from '@/lib';
import type { CompanyRecords } from '../records';
import { planFor } from './plans';

/** Goods that have come in or were made. */
export type Arrival = {
  trigger: 'RECEIPT' | 'PRODUCTION';
  /** Either the line of a goods receipt or a work order. */
  documentLineId?: string;
  /**
   * Each arrival has exactly one of the two ids, the one that fits its trigger; isSame relies on
   * this.
   */
  productionOrderId?: string;
  productId: string;
  productVariantId?: string;
  /**
   * Empty for made goods, and possibly for a delivery line; the product's base unit then stands
   * in.
   */
  unitId?: string | null;
  lotCode?: string;
  warehouseId: string;
  quantity: number;
  sourceNumber: string;
  sourceDate: string;
  supplierId?: string;
};

/**
 * One arrival for each line, not for each document, so the lines of one delivery are inspected
 * separately. Drafts don't count, as only POSTED and CLOSED deliveries pass.
 */
const deliveries = ({ tradeDocuments, products }: CompanyRecords) =>
  tradeDocuments
    .with('kind', 'PURCHASE_DELIVERY')
    .filter(({ status }) => status === 'POSTED' || status === 'CLOSED')
    .flatMap(({ documentNumber, documentDate, currentAccountId, warehouseId, lines }) =>
      lines.flatMap(({ id, productId, productVariantId, unitId, lotCode, quantity }): Arrival[] => {
        // Lines without a product or warehouse, and products that aren't STOCKED, have nothing on
        // a shelf to inspect.
        if (!productId || !warehouseId || products.get(productId).type !== 'STOCKED') return [];
        return [
          {
            trigger: 'RECEIPT',
            documentLineId: id,
            productId,
            productVariantId: productVariantId ?? undefined,
            unitId,
            lotCode: lotCode ?? undefined,
            warehouseId,
            quantity: Number(quantity),
            sourceNumber: documentNumber,
            sourceDate: documentDate,
            supplierId: currentAccountId,
          },
        ];
      }),
    );

/**
 * Quantity and day come from the recorded result of the order. Orders of another kind than
 * ASSEMBLY, or without a result, give no arrival.
 */
const madeGoods = ({ productionOrders }: CompanyRecords) =>
  productionOrders
    .with('status', 'COMPLETED')
    .flatMap(({ id, kind, orderNumber, productId, targetWarehouseId, result }): Arrival[] =>
      result && kind === 'ASSEMBLY'
        ? [
            {
              trigger: 'PRODUCTION',
              productionOrderId: id,
              productId,
              warehouseId: targetWarehouseId,
              quantity: Number(result.quantity),
              sourceNumber: orderNumber,
              sourceDate: result.day,
            },
          ]
        : [],
    );

const arrivals = (records: CompanyRecords) => [...deliveries(records), ...madeGoods(records)];

type Origin = Pick<Arrival, 'documentLineId' | 'productionOrderId'>;

/**
 * Both ids must agree, and the comparison is strict: an id that is absent has to be undefined on
 * both sides, since null would not match. An origin with neither id matches no arrival, which
 * leaves an inspection opened by hand without a source.
 */
const isSame = (one: Origin, other: Origin) =>
  one.documentLineId === other.documentLineId && one.productionOrderId === other.productionOrderId;

/** Where the goods of an inspection have come from; one that was opened by hand doesn't say. */
export const arrivalOf = (records: CompanyRecords, origin: Origin) =>
  arrivals(records).find((arrival) => isSame(arrival, origin));

/** What is to be inspected by a plan and hasn't been yet. */
export const pendingInspections = (records: CompanyRecords) =>
  arrivals(records).flatMap((arrival) => {
    const { trigger, productId, warehouseId, quantity, unitId, supplierId } = arrival;
    const plan = planFor(records, productId, trigger);
    // An arrival is left out if no active plan covers its product and trigger, or once an
    // inspection exists for it. A pending inspection is enough, so goods drop off this list when
    // the inspection is opened, not when it is decided.
    if (!plan || records.qualityInspections.all().some((inspection) => isSame(inspection, arrival)))
      return [];
    const product = records.products.get(productId);
    // The absent one of the two ids is given as null here, unlike in an arrival, where it is
    // undefined.
    return [
      {
        documentLineId: arrival.documentLineId ?? null,
        productionOrderId: arrival.productionOrderId ?? null,
        trigger,
        productId,
        productCode: product.code,
        productName: product.name,
        warehouseId,
        quantity: String(roundHalfUp(quantity, 3)),
        unitCode: records.units.get(unitId ?? product.baseUnitId).code,
        sourceNumber: arrival.sourceNumber,
        sourceDate: arrival.sourceDate,
        supplierName: records.currentAccounts.find(supplierId ?? '')?.name ?? null,
        planId: plan.id,
      },
    ];
  });
