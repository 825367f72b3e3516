/*
 * Records production: goods leave one warehouse, products and scrap enter another, and the
 * products share the cost. produceGoods and cutSheets turn their requests into the common form
 * Production and pass it to produce, which creates the voucher, moves the stock and then writes
 * the amounts. The movements carry the voucher's id, by which cancelVoucher reverses them later.
 * voucherRow and voucherCard shape the answers for the list and for one voucher, and both hide
 * costs from members who may not see them.
 */
import { randomUUID } from 'node:crypto';
import type { z } from 'zod';
import {
  allocateProductionCost,
  calculateSheet,
  cancelProductionVoucherRequestSchema,
  createGeneralProductionRequestSchema,
  createSheetProductionRequestSchema,
  type DecimalString,
  type ProductionCostMethod,
  type ProductionCostOutput,
  type ProductionVoucherKind,
  productionVoucherListQuerySchema,
  SHEET_MATERIALS,
  sheetConsumeQuantity,
} from '@/domain';
import type {
  ProductionVoucherLine,
  ProductionVoucherSummary,
  ProductionVoucher as VoucherAnswer,
} from '@/features/production/vouchers/vouchers-api';
import { roundHalfUp, sum } from '@/lib';
import { nextInTurn } from '../company/numbering';
import { convert } from '../finance/rates';
import type { Sent } from '../http';
import { conflict, invalid } from '../http';
import { moveStock, reverseMovementsOf } from '../inventory/stock';
import { COST_DIGITS } from '../money';
import { maySeeCosts, productCard, refuseTracked } from '../production/boms';
import { consumeGoods, madeOf } from '../production/consumption';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, post, requireMember } from '../route';
import type { Stored } from '../store';
import { undoingOf } from '../undoing';

/**
 * A stored line keeps just the id of its product. voucherCard looks the product up for each
 * answer, so a voucher shows the product as it is now.
 */
type Line = Omit<Sent<ProductionVoucherLine>, 'product'> & { productId: string };

/**
 * Once posted, totalCost is inputCost plus extraCost less scrapValue, and the OUTPUT lines share
 * it. The amounts are decimal strings, so calculations turn them into numbers first. sheet is set
 * only for vouchers made by cutSheets.
 */
export type ProductionVoucher = {
  kind: ProductionVoucherKind;
  voucherNumber: string;
  status: VoucherAnswer['status'];
  documentDate: string;
  sourceWarehouseId: string;
  targetWarehouseId: string;
  costMethod: ProductionCostMethod;
  inputCost: DecimalString;
  extraCost: DecimalString;
  scrapValue: DecimalString;
  totalCost: DecimalString;
  cancelReason: string | null;
  sheet: VoucherAnswer['sheet'];
  lines: readonly Line[];
};

type Goods = { productId: string; quantity: DecimalString };
/**
 * Besides the goods, an output carries what its cost can be divided by: produceGoods fills in
 * share and price, cutSheets the weight. costMethod decides which of them counts.
 */
type Output = Goods & Partial<Pick<Line, 'widthMm' | 'lengthMm'>> & Omit<ProductionCostOutput, 'quantity'>;

type Production = Pick<
  ProductionVoucher,
  'kind' | 'documentDate' | 'sourceWarehouseId' | 'targetWarehouseId' | 'costMethod'
> & {
  extraCost?: DecimalString;
  sheet?: VoucherAnswer['sheet'];
  inputs: readonly Goods[];
  outputs: readonly Output[];
  scrap?: Goods & { unitValue: DecimalString };
};

/**
 * A missing unit cost counts as zero, so goods without a known cost add nothing to the total.
 */
const amountOf = (quantity: DecimalString, unitCost: DecimalString | undefined) =>
  roundHalfUp(Number(quantity) * Number(unitCost ?? 0));

/** Takes the inputs from their warehouse, and brings in what has come of them at their cost. */
function produce(records: CompanyRecords, production: Production) {
  const { inputs, outputs, scrap, costMethod, extraCost = '0', sheet, ...header } = production;
  const { documentDate, sourceWarehouseId, targetWarehouseId } = header;
  // Inputs, outputs and scrap are all checked before the voucher is created or any stock is moved.
  refuseTracked(
    records,
    [...inputs, ...outputs, ...(scrap ? [scrap] : [])].map(({ productId }) => productId),
  );

  // The voucher has to come first, as the movements need its number and id, while its costs are
  // known only after the inputs have been taken. It therefore starts with zeros and no lines, and
  // the update at the end fills them in.
  const voucher = records.productionVouchers.create({
    ...header,
    voucherNumber: nextInTurn(records.productionVouchers, 'UF'),
    status: 'POSTED',
    costMethod,
    inputCost: '0',
    extraCost,
    scrapValue: '0',
    totalCost: '0',
    cancelReason: null,
    sheet,
    lines: [],
  });
  // Shared by the movements out and in, so that both are found under the voucher's id when it is
  // cancelled.
  const movement = {
    documentDate,
    description: `Üretim fişi ${voucher.voucherNumber}`,
    referenceType: 'PRODUCTION_VOUCHER',
    referenceId: voucher.id,
  };
  // The cost of an input is learned from taking it: the lines returned here carry the unit cost,
  // which the request doesn't have.
  const consumed = consumeGoods(records, movement, sourceWarehouseId, inputs);

  const line = (role: Line['role'], { productId, quantity, widthMm, lengthMm }: Partial<Output> & Goods) => ({
    id: randomUUID(),
    role,
    productId,
    quantity,
    widthMm: widthMm ?? null,
    lengthMm: lengthMm ?? null,
  });
  const inputLines = consumed.lines.map((used) => ({
    ...line('INPUT', used),
    unitCost: used.unitCost ?? null,
    totalCost: amountOf(used.quantity, used.unitCost).toFixed(2),
  }));
  // Adds the amounts already rounded per line, so the lines shown on a voucher add up to its
  // inputCost.
  const inputCost = sum(inputLines.map(({ totalCost }) => Number(totalCost)));
  const scrapValue = scrap ? amountOf(scrap.quantity, scrap.unitValue) : 0;
  // Scrap lowers what the products have to bear: inputs of 2166.60 with 100 extra and scrap of
  // 282.60 leave 1984.00.
  const totalCost = roundHalfUp(inputCost + Number(extraCost) - scrapValue);
  // Scrap worth more than everything put in would give the products a negative cost.
  if (totalCost < 0) throw invalid('Hurda değeri üretim maliyetini aşıyor.');

  // The costs come back in the order of the outputs, and the lines below pick theirs by index, so
  // neither list may be sorted or filtered in between.
  const costs = allocateProductionCost(
    totalCost,
    outputs.map((output) => ({ ...output, quantity: Number(output.quantity) })),
    costMethod,
  );
  // The unit cost is worked out from the line's rounded cost, not the other way round: 1623.27 for
  // 9 pieces gives about 180.36 each, with as many decimals as COST_DIGITS says.
  const madeLines = outputs.map((output, index) => {
    const cost = costs[index] ?? 0;
    return {
      ...line('OUTPUT', output),
      unitCost: (cost / Number(output.quantity)).toFixed(COST_DIGITS),
      totalCost: cost.toFixed(2),
    };
  });
  const scrapLines = scrap
    ? [{ ...line('SCRAP', scrap), unitCost: scrap.unitValue, totalCost: scrapValue.toFixed(2) }]
    : [];
  // Each product takes along its part of the consumed goods, in proportion to its cost: 1623.27 of
  // 1984.00 is about 0.82. Scrap gets no such part and enters at the unit value given for it.
  moveStock(records, {
    ...movement,
    type: 'PRODUCTION_YIELD',
    lines: [...madeLines, ...scrapLines].map(({ role, productId, quantity, unitCost, totalCost: worth }) => ({
      productId,
      quantity,
      unitCost,
      madeOf: role === 'OUTPUT' ? madeOf(consumed, Number(worth) / totalCost) : undefined,
      warehouseId: targetWarehouseId,
      direction: 'IN',
    })),
  });

  return records.productionVouchers.update(voucher.id, {
    inputCost: inputCost.toFixed(2),
    scrapValue: scrapValue.toFixed(2),
    totalCost: totalCost.toFixed(2),
    lines: [...inputLines, ...madeLines, ...scrapLines],
  });
}

/**
 * Gives every output both a share and a price, whichever costMethod then uses. Prices are
 * converted first, so that products sold in different currencies can be weighed against each
 * other. A missing share, price or conversion counts as 0.
 */
export const produceGoods = (
  records: CompanyRecords,
  { outputs, ...request }: z.output<typeof createGeneralProductionRequestSchema>,
) =>
  produce(records, {
    ...request,
    kind: 'GENERAL',
    outputs: outputs.map(({ costShare, ...output }) => {
      const { defaultSalePrice, currency: from } = records.products.get(output.productId);
      const price = convert(records, Number(defaultSalePrice ?? 0), { from }) ?? 0;
      return { ...output, share: Number(costShare ?? 0), price };
    }),
  });

export function cutSheets(
  records: CompanyRecords,
  request: z.output<typeof createSheetProductionRequestSchema>,
) {
  const { sheetProductId, material, consumeUnit, parts, extraInputs, scrapProductId, scrapUnitValue } =
    request;
  const { documentDate, sourceWarehouseId, targetWarehouseId, extraCost } = request;
  // The request holds decimal strings, but the calculation and the sheet data kept on the voucher
  // need numbers, so they are converted once for both.
  const size = {
    thicknessMm: Number(request.thicknessMm),
    widthMm: Number(request.widthMm),
    lengthMm: Number(request.lengthMm),
    sheetCount: Number(request.sheetCount),
  };
  const { widthMm, lengthMm, sheetCount } = size;
  // figures.parts follows the order of parts, by which each output below finds its weight.
  const figures = calculateSheet({
    ...size,
    density: Number(request.density),
    kerfMm: Number(request.kerfMm),
    parts: parts.map((part) => ({
      widthMm: Number(part.widthMm),
      lengthMm: Number(part.lengthMm),
      quantity: Number(part.quantity),
    })),
  });
  const { sheetWeightKg, consumedKg, partsKg, scrapKg, scrapRate } = figures;
  // The stock is reduced in the unit asked for, which has to be the one the sheet is kept in: with
  // KG, two sheets of 31.4 kg make 62.8.
  const quantity = sheetConsumeQuantity(consumeUnit, sheetCount, sheetWeightKg, widthMm, lengthMm);
  // The cost goes by weight, so a part twice as heavy bears twice as much. Extra inputs are
  // consumed together with the sheet and add to the cost. Scrap is booked only if a product is
  // named for it and some is left; otherwise the parts bear the full cost. A material without an
  // entry in SHEET_MATERIALS is shown by its key.
  return produce(records, {
    kind: 'SHEET',
    documentDate,
    sourceWarehouseId,
    targetWarehouseId,
    costMethod: 'WEIGHT',
    extraCost,
    sheet: {
      ...size,
      materialLabel: SHEET_MATERIALS.find(({ key }) => key === material)?.label ?? material,
      consumedKg,
      partsKg,
      scrapKg,
      scrapRate,
    },
    inputs: [{ productId: sheetProductId, quantity: String(quantity) }, ...extraInputs],
    outputs: parts.map((part, index) => ({ ...part, weight: figures.parts[index]?.totalWeightKg })),
    scrap:
      scrapProductId && scrapKg > 0
        ? { productId: scrapProductId, quantity: String(scrapKg), unitValue: scrapUnitValue }
        : undefined,
  });
}

/** Brings the inputs back, and takes out again what had come of them. */
export function cancelVoucher(
  records: CompanyRecords,
  { id, status }: Stored<ProductionVoucher>,
  cancelReason: string,
) {
  // Must come before the reversal: a second cancellation would otherwise move the same goods back
  // twice.
  if (status !== 'POSTED') throw conflict('Fiş zaten iptal edilmiş.');
  reverseMovementsOf(records, id, cancelReason);
  return records.productionVouchers.update(id, { status: 'CANCELLED', cancelReason });
}

/**
 * The summary joins the products made, as in "9 × Masa Ayağı Flanşı, 1 × Raf Konsolu 300 mm", and
 * leaves out inputs and scrap. Going through Number drops trailing zeros, and the Turkish format
 * writes 1234.5 as 1.234,5.
 */
function voucherRow(voucher: Stored<ProductionVoucher>, context: MemberContext) {
  const { id, kind, voucherNumber, documentDate, status, totalCost, sheet, lines } = voucher;
  const outputs = lines.flatMap(({ role, productId, quantity }) => {
    const { name } = context.records.products.get(productId);
    return role === 'OUTPUT' ? [`${Number(quantity).toLocaleString('tr-TR')} × ${name}`] : [];
  });
  return {
    id,
    kind,
    voucherNumber,
    documentDate,
    outputSummary: outputs.join(', '),
    totalCost: maySeeCosts(context) ? totalCost : null,
    scrapRate: sheet?.scrapRate ?? null,
    status,
  } satisfies Sent<ProductionVoucherSummary> & { kind: ProductionVoucherKind };
}

function voucherCard(
  voucher: Stored<ProductionVoucher>,
  context: MemberContext,
): Sent<VoucherAnswer> & { id: string } {
  const { records } = context;
  // The warehouse ids are taken out so that the spread below doesn't send them; the answer has an
  // id with a name in their place.
  const { sourceWarehouseId, targetWarehouseId, lines, ...card } = voucher;
  const place = (id: string) => ({ id, name: records.warehouses.get(id).name });
  // A hidden cost becomes null and isn't left out, so the answer has the same fields for everyone.
  // All amounts pass through here, those of the lines too, and a new one has to do the same.
  const shown = <Cost>(cost: Cost) => (maySeeCosts(context) ? cost : null);
  return {
    ...card,
    undoing: undoingOf(records, voucher),
    sourceWarehouse: place(sourceWarehouseId),
    targetWarehouse: place(targetWarehouseId),
    inputCost: shown(card.inputCost),
    extraCost: shown(card.extraCost),
    scrapValue: shown(card.scrapValue),
    totalCost: shown(card.totalCost),
    lines: lines.map(({ productId, unitCost, totalCost, ...line }) => ({
      ...line,
      product: productCard(records, productId),
      unitCost: shown(unitCost),
      totalCost: shown(totalCost),
    })),
  };
}

/**
 * Creating and cancelling need this permission, while the list and the card ask only for
 * production.view.
 */
const mayManage = requireMember('production.manage');

export const productionVoucherRoutes = [
  ...resource('production/vouchers', {
    collection: ({ productionVouchers }) => productionVouchers,
    view: voucherRow,
    card: voucherCard,
    can: { read: 'production.view' },
    query: productionVoucherListQuerySchema,
    // Searches the finished row, so a voucher is also found by the name of a product it made.
    search: ({ voucherNumber, outputSummary }) => [voucherNumber, outputSummary],
    filters: {
      // Both ends belong to the range, so the same day in dateFrom and dateTo finds the vouchers
      // of that day.
      dateFrom: ({ documentDate }, day) => documentDate >= day,
      dateTo: ({ documentDate }, day) => documentDate <= day,
    },
  }),
  post('production/vouchers/general', mayManage, (context) =>
    voucherCard(produceGoods(context.records, context.body(createGeneralProductionRequestSchema)), context),
  ),
  post('production/vouchers/sheet', mayManage, (context) =>
    voucherCard(cutSheets(context.records, context.body(createSheetProductionRequestSchema)), context),
  ),
  post('production/vouchers/:id/cancel', mayManage, (context) => {
    // cancelVoucher returns the updated record, so the card already shows the new status and the
    // reason.
    const { records, param, body } = context;
    const { reason } = body(cancelProductionVoucherRequestSchema);
    return voucherCard(cancelVoucher(records, records.productionVouchers.get(param('id')), reason), context);
  }),
];
