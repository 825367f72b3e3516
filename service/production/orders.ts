/*
 * Carries a production order from its recipe to finished stock and, if need be, back again.
 * openOrder copies the recipe into planned lines, reserves what is there and creates the
 * operations; completeOrder takes the inputs out, spreads their cost over the outputs and closes
 * the reservations; cancelOrder reverses the movements. An ASSEMBLY order turns components into
 * the product, and the other kind takes the product apart, so inputs and outputs swap.
 * Reservations and movements carry the id of the order, which is how they are found again.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  allocateProductionCost,
  cancelProductionOrderRequestSchema,
  completeProductionOrderRequestSchema,
  createProductionOrderRequestSchema,
  type DecimalString,
  isOpenProductionOrder as isOpen,
  type ProductionOrderStatus,
  productionOrderListQuerySchema,
} from '@/domain';
import type {
  MaterialRequirement,
  ProductionOrder as OrderAnswer,
  ProductionOrderSummary,
  ProductionSummary,
} from '@/features/production/production-api';
import { roundHalfUp, sum, turkishDay } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { groupedBy } from '../grouped-by';
import type { Sent } from '../http';
import { conflict, invalid } from '../http';
import { moveStock, reserveStock, reverseMovementsOf } from '../inventory/stock';
import { averageCostOf } from '../inventory/stock-balances';
import { COST_DIGITS } from '../money';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { get, type MemberContext, patch, post, requireMember } from '../route';
import { now, type Stored } from '../store';
import { undoingOf } from '../undoing';
import { maySeeCosts, partOf, productCard, withWastage } from './boms';
import { consumeGoods, madeOf, stockIn } from './consumption';
import { createOperations } from './operations';

type Request = z.output<typeof createProductionOrderRequestSchema>;

/** It holds what its recipe said, which may change or go meanwhile. */
export type ProductionOrder = Omit<Request, 'bomId'> & {
  orderNumber: string;
  status: ProductionOrderStatus;
  productId: string;
  lines: readonly OrderLine[];
  /** What has come of it, once it is completed. */
  result?: { day: string; quantity: DecimalString; unitCost: DecimalString };
  cancelReason?: string;
};

/**
 * The planned quantity is for the whole order, not for one unit. The consumed quantity stays '0'
 * until completion and goes back to it on cancelling; for a product taken apart it holds what came
 * out of it.
 */
type OrderLine = {
  id: string;
  productId: string;
  plannedQuantity: DecimalString;
  consumedQuantity: DecimalString;
};

/**
 * Quantities are stored as text with at most six decimals, which drops the noise of floating-point
 * sums.
 */
const quantityText = (quantity: number) => String(roundHalfUp(quantity, 6));

/**
 * Days are compared as text. An order due today isn't overdue yet, and a closed one never is.
 */
const isOverdue = (order: ProductionOrder) => isOpen(order) && order.plannedDate < turkishDay(now());

type Goods = { productId: string; quantity: number };

const componentsOf = ({ lines }: ProductionOrder): Goods[] =>
  lines.map(({ productId, plannedQuantity }) => ({ productId, quantity: Number(plannedQuantity) }));

const productOf = ({ productId, quantity }: ProductionOrder): Goods[] => [
  { productId, quantity: Number(quantity) },
];

/** What an order needs: the components, or the product that is taken apart. */
const neededBy = (order: ProductionOrder) =>
  order.kind === 'ASSEMBLY' ? componentsOf(order) : productOf(order);

/**
 * Written on both reservations and movements, next to the id of the order.
 */
const referenceType = 'PRODUCTION_ORDER';

export function openOrder(records: CompanyRecords, { bomId, ...request }: Request) {
  const bom = records.boms.get(bomId);
  // This and the warehouse lookups come before anything is created, so a refusal here leaves no
  // half-made order.
  if (!bom.isActive) throw invalid('Pasif reçeteyle iş emri açılamaz.');
  for (const id of [request.sourceWarehouseId, request.targetWarehouseId]) records.warehouses.get(id);

  const order = records.productionOrders.create({
    ...request,
    orderNumber: nextInTurn(records.productionOrders, 'IE'),
    status: 'PLANNED',
    productId: bom.productId,
    lines: bom.lines.map((line) => {
      // With 10 ordered, an output of 2 and 3 on the line, the part is 15. At 10 percent wastage
      // an assembly plans 16.5, while taking apart plans to get just the 15 back.
      const part = partOf(Number(request.quantity), bom, line);
      return {
        id: randomUUID(),
        productId: line.componentProductId,
        plannedQuantity: quantityText(request.kind === 'ASSEMBLY' ? withWastage(part, line) : part),
        consumedQuantity: '0',
      };
    }),
  });
  // What isn't there yet can't be kept for the order; it shows as missing.
  for (const { productId, quantity } of neededBy(order)) {
    // If 16.5 is needed and 10 is available, 10 is reserved. With nothing available, or less than
    // nothing, there is no reservation at all. The stock is read again for each item, after the
    // reservations made before it.
    const { available } = stockIn(records, productId, order.sourceWarehouseId);
    const kept = Math.min(quantity, available);
    if (kept > 0) {
      reserveStock(records, {
        productId,
        warehouseId: order.sourceWarehouseId,
        quantity: quantityText(kept),
        referenceType,
        referenceId: order.id,
      });
    }
  }
  createOperations(records, order, bom);
  return order;
}

function endReservations({ reservations }: CompanyRecords, orderId: string, status: 'CONSUMED' | 'RELEASED') {
  for (const reservation of reservations.with('referenceId', orderId)) {
    // Only active ones change, so cancelling a completed order leaves its consumed reservations as
    // they are.
    if (reservation.status === 'ACTIVE') reservations.update(reservation.id, { status });
  }
}

function startOrder({ productionOrders }: CompanyRecords, { id, status }: Stored<ProductionOrder>) {
  // An order also gets past PLANNED when its first operation starts, and then this refuses it.
  if (status !== 'PLANNED') throw conflict('Yalnızca planlanan iş emri başlatılabilir.');
  productionOrders.update(id, { status: 'IN_PROGRESS' });
}

/** Takes the goods in the planned proportion; what they have cost is what comes of them. */
export function completeOrder(
  records: CompanyRecords,
  order: Stored<ProductionOrder>,
  quantity: DecimalString,
) {
  if (!isOpen(order)) throw conflict('Yalnızca açık iş emri tamamlanabilir.');
  const { id, kind, orderNumber, sourceWarehouseId, targetWarehouseId } = order;
  // The share of the order that was made: 8 of 10 gives 0.8, and each input and output is scaled
  // by it.
  const done = Number(quantity) / Number(order.quantity);
  const [inputs, outputs] =
    kind === 'ASSEMBLY' ? [componentsOf(order), productOf(order)] : [productOf(order), componentsOf(order)];
  const day = turkishDay(now());
  const movement = {
    documentDate: day,
    description: `İş emri ${orderNumber}`,
    referenceType,
    referenceId: id,
  };

  // This has to come first. It throws if the stock is short, before anything has moved, and the
  // lines it returns carry the unit costs that the outputs are valued by.
  const consumed = consumeGoods(
    records,
    movement,
    sourceWarehouseId,
    inputs.map((input) => ({ ...input, quantity: quantityText(input.quantity * done) })),
  );
  // The cost comes from what the movement took, not from the estimate of the recipe.
  const cost = sum(consumed.lines.map((line) => Number(line.quantity) * Number(line.unitCost)));
  // The planned quantities will do as weights here: all outputs are scaled by the same share, so
  // their proportions stay the same.
  const costs = allocateProductionCost(
    cost,
    outputs.map((output) => ({
      quantity: output.quantity,
      price: averageCostOf(records, output.productId),
    })),
    'PRICE',
  );
  // The costs stand in the order of the outputs, so the index pairs them. Each output's part of
  // the cost is divided by the quantity really made: 800 for 8 pieces gives 100 each. madeOf links
  // the output to the consumed lines by its share of the cost; if the inputs cost nothing, that
  // share is 0 / 0, which madeOf turns into 0.
  moveStock(records, {
    ...movement,
    type: 'PRODUCTION_YIELD',
    lines: outputs.map((output, index) => ({
      productId: output.productId,
      warehouseId: targetWarehouseId,
      direction: 'IN',
      quantity: quantityText(output.quantity * done),
      unitCost: ((costs[index] ?? 0) / (output.quantity * done)).toFixed(COST_DIGITS),
      madeOf: madeOf(consumed, (costs[index] ?? 0) / cost),
    })),
  });

  // Reached only once both movements have gone through; if either throws, the reservations stay
  // active and the order stays open.
  endReservations(records, id, 'CONSUMED');
  // The unit cost kept here is for the product of the order, also when it was taken apart: the
  // whole cost divided by the quantity. It has two decimals, whereas the stock lines keep
  // COST_DIGITS.
  records.productionOrders.update(id, {
    status: 'COMPLETED',
    result: { day, quantity, unitCost: (cost / Number(quantity)).toFixed(2) },
    lines: order.lines.map((line) => ({
      ...line,
      consumedQuantity: quantityText(Number(line.plannedQuantity) * done),
    })),
  });
}

/** Ends an open order, or brings back what a completed one has used for what it has made. */
export function cancelOrder(records: CompanyRecords, order: Stored<ProductionOrder>, cancelReason: string) {
  if (order.status === 'CANCELLED') throw conflict('İş emri zaten iptal edilmiş.');
  // The movements are reversed before the order changes, so if that throws, the order keeps its
  // status and result.
  reverseMovementsOf(records, order.id, cancelReason);
  endReservations(records, order.id, 'RELEASED');
  // Without a result the order no longer counts as completed this month and shows no produced
  // quantity. Its operations aren't touched, as planOperations passes over those of an order that
  // isn't open.
  records.productionOrders.update(order.id, {
    status: 'CANCELLED',
    cancelReason,
    result: undefined,
    lines: order.lines.map((line) => ({ ...line, consumedQuantity: '0' })),
  });
}

function orderRow(order: Stored<ProductionOrder>, { records }: MemberContext): Sent<ProductionOrderSummary> {
  const { id, orderNumber, status, kind, plannedDate, productId, quantity, result } = order;
  return {
    id,
    orderNumber,
    status,
    kind,
    overdue: isOverdue(order),
    plannedDate,
    product: productCard(records, productId),
    quantity,
    producedQuantity: result?.quantity ?? null,
  };
}

function orderCard(order: Stored<ProductionOrder>, context: MemberContext): Sent<OrderAnswer> {
  const { records } = context;
  const { kind, sourceWarehouseId, targetWarehouseId, quantity, lines, result, cancelReason } = order;
  const isAssembly = kind === 'ASSEMBLY';
  const inStock = (productId: string) => stockIn(records, productId, sourceWarehouseId).onHand;
  // How many times over the stock would cover the whole order, for each thing needed: 30 on hand
  // for a need of 20 is 1.5.
  const runs = neededBy(order).map((needed) => inStock(needed.productId) / needed.quantity);
  // The scarcest item decides. With 10 ordered and runs of 1.5 and 0.45, the most is 4.5, answered
  // as 4 because 10 is a whole number. Rounding to six decimals before the floor keeps a
  // 2.9999999999 from losing a piece, and stock below zero gives 0.
  const most = roundHalfUp(Math.max(0, Number(quantity) * Math.min(...runs)), 6);
  return {
    ...orderRow(order, context),
    sourceWarehouse: { name: records.warehouses.get(sourceWarehouseId).name },
    targetWarehouse: { name: records.warehouses.get(targetWarehouseId).name },
    unitCost: maySeeCosts(context) ? result?.unitCost : null,
    cancelReason,
    undoing: undoingOf(records, order),
    // What is ordered in whole pieces is made in whole pieces.
    maxProducible: String(Number.isInteger(Number(quantity)) ? Math.floor(most) : most),
    lines: lines.map(({ productId, ...line }) => {
      // What is on hand in the source warehouse, reserved or not; consumeGoods checks the same
      // figure on completion.
      const available = inStock(productId);
      return {
        ...line,
        component: productCard(records, productId),
        available: String(available),
        // Taking a product apart brings its components; none has to be there.
        shortage: isAssembly && available < Number(line.plannedQuantity),
      };
    }),
  };
}

function summary({ records }: MemberContext): ProductionSummary {
  const orders = records.productionOrders.all();
  // The first seven characters of the day are its year and month.
  const month = turkishDay(now()).slice(0, 7);
  const count = (counts: (order: ProductionOrder) => boolean) => orders.filter(counts).length;
  return {
    planned: count(({ status }) => status === 'PLANNED'),
    inProgress: count(({ status }) => status === 'IN_PROGRESS'),
    overdue: count(isOverdue),
    completedThisMonth: count(({ result }) => result?.day.startsWith(month) ?? false),
  };
}

function requirements({ records }: MemberContext): MaterialRequirement[] {
  // Open orders are taken together, since each may look covered while all of them aren't: needs of
  // 5 and 7 against 10 on hand give 12 required and a shortage of 2.
  const needs = records.productionOrders
    .all()
    .filter(isOpen)
    .flatMap((order) => neededBy(order).map((goods) => ({ ...goods, warehouseId: order.sourceWarehouseId })));
  // The same product in two warehouses makes two entries, as stock in one doesn't help an order
  // that takes from the other.
  return groupedBy(needs, ({ productId, warehouseId }) => `${productId} ${warehouseId}`).flatMap(
    ([, [first, ...others]]) => {
      if (!first) return [];
      const { productId, warehouseId } = first;
      const required = sum([first, ...others].map(({ quantity }) => quantity));
      const { onHand } = stockIn(records, productId, warehouseId);
      const { id, name } = records.warehouses.get(warehouseId);
      return [
        {
          component: productCard(records, productId),
          warehouse: { id, name },
          required: quantityText(required),
          available: String(onHand),
          shortage: quantityText(Math.max(0, required - onHand)),
        },
      ];
    },
  );
}

const orderOf = ({ records, param }: MemberContext) => records.productionOrders.get(param('id'));
const mayManage = requireMember('production.manage');

export const productionOrderRoutes = [
  get('production/summary', requireMember('production.view'), summary),
  get('production/requirements', requireMember('production.view'), requirements),
  ...resource('production/orders', {
    // Only reading is set up here; opening, starting, completing and cancelling have their own
    // routes below, which ask for production.manage.
    collection: ({ productionOrders }) => productionOrders,
    view: orderRow,
    card: orderCard,
    can: { read: 'production.view' },
    query: productionOrderListQuerySchema,
    search: ({ orderNumber, product }) => [orderNumber, product.name],
    filters: {
      // OPEN stands for whatever isOpen accepts; other values must match the status exactly.
      status: (order, status) => (status === 'OPEN' ? isOpen(order) : order.status === status),
    },
  }),
  post('production/orders', mayManage, (context) =>
    orderCard(openOrder(context.records, context.body(createProductionOrderRequestSchema)), context),
  ),
  patch('production/orders/:id/start', mayManage, (context) => startOrder(context.records, orderOf(context))),
  post('production/orders/:id/complete', mayManage, (context) => {
    const { producedQuantity } = context.body(completeProductionOrderRequestSchema);
    completeOrder(context.records, orderOf(context), producedQuantity);
  }),
  post('production/orders/:id/cancel', mayManage, (context) => {
    const { reason } = context.body(cancelProductionOrderRequestSchema);
    cancelOrder(context.records, orderOf(context), reason);
  }),
];
