/*
 * Keeps the recipes by which products are made and the arithmetic that orders share with them. A
 * request body is parsed by its schema, its products are checked by refuseTracked, and the result
 * goes to the boms collection; on the way out bomRow builds the list entry and bomCard adds the
 * lines to it. The estimated cost here and the planned quantities of an order both come from
 * partOf and withWastage, so a change to either moves both.
 */
import type { z } from 'zod';
import {
  bomListQuerySchema,
  createBomRequestSchema,
  type routingStepSchema,
  updateBomRequestSchema,
} from '@/domain';
import type { Bom as BomAnswer, BomSummary } from '@/features/production/production-api';
import { sum } from '@/lib';
import type { Sent } from '../http';
import { invalid } from '../http';
import { averageCostOf } from '../inventory/stock-balances';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import type { Stored } from '../store';

/** A recipe, with the steps that an order made by it goes through. */
export type Bom = z.output<typeof createBomRequestSchema> & {
  isActive: boolean;
  /**
   * A new recipe has none; the routing route of the capacity code replaces the whole list.
   */
  steps: readonly z.output<typeof routingStepSchema>[];
};

type Lines = Pick<Bom, 'lines'>;

/** What production calls a product. */
export function productCard({ products, units }: CompanyRecords, productId: string) {
  const { id, code, name, baseUnitId } = products.get(productId);
  return { id, code, name, unitCode: units.get(baseUnitId).code };
}

/** How much of a component is in so much of the product; making it takes the wastage as well. */
export const partOf = (
  quantity: number,
  { outputQuantity }: Pick<Bom, 'outputQuantity'>,
  line: Pick<Bom['lines'][number], 'quantity'>,
) => (Number(line.quantity) * quantity) / Number(outputQuantity);

/**
 * The rate is a percentage on top of the quantity: 10 at a rate of 5 becomes 10.5.
 */
export const withWastage = (quantity: number, { wastageRate }: Pick<Bom['lines'][number], 'wastageRate'>) =>
  quantity * (1 + Number(wastageRate) / 100);

/**
 * Where this is false, bomRow and orderCard answer the cost as null.
 */
export const maySeeCosts = ({ can }: Pick<MemberContext, 'can'>) =>
  can(['stock.viewCost', 'product.viewCost']);

function bomRow(bom: Stored<Bom>, context: MemberContext): Sent<BomSummary> {
  const { records } = context;
  const { id, name, isActive, notes, outputQuantity, productId, lines } = bom;
  // The cost of one unit, not of one batch: with 4 of a component for an output of 2, 10 percent
  // wastage and an average cost of 5, a line adds 4 / 2 * 1.1 * 5 = 11.
  const unitCost = sum(
    lines.map(
      (line) => withWastage(partOf(1, bom, line), line) * averageCostOf(records, line.componentProductId),
    ),
  );
  return {
    id,
    name,
    isActive,
    notes,
    outputQuantity,
    product: productCard(records, productId),
    lineCount: lines.length,
    estimatedUnitCost: maySeeCosts(context) ? unitCost.toFixed(2) : null,
  };
}

const bomCard = (bom: Stored<Bom>, context: MemberContext): Sent<BomAnswer> => ({
  ...bomRow(bom, context),
  lines: bom.lines.map(({ componentProductId, ...line }) => ({
    ...line,
    component: productCard(context.records, componentProductId),
  })),
});

/** Production couldn't tell which batch or piece it takes. */
export function refuseTracked({ products }: CompanyRecords, productIds: readonly string[]) {
  // Stops at the first tracked product, so the message names one even if several are tracked.
  const tracked = productIds
    .map((id) => products.get(id))
    .find((one) => one.isLotTracked || one.isSerialTracked);
  if (tracked) throw invalid(`${tracked.code} lot/seri takipli; üretimde kullanılamaz.`);
}

const componentsOf = ({ lines }: Lines) => lines.map(({ componentProductId }) => componentProductId);

export const bomRoutes = resource('production/boms', {
  collection: ({ boms }) => boms,
  view: bomRow,
  card: bomCard,
  can: { read: 'production.view', write: 'production.manage' },
  query: bomListQuerySchema,
  search: ({ name, product }) => [name, product.code, product.name],
  filters: {
    productId: ({ product }, id) => product.id === id,
    // The query carries text, so the flag is turned into text before they are compared.
    active: ({ isActive }, active) => String(isActive) === active,
  },
  create({ records, body }) {
    const bom = body(createBomRequestSchema);
    // The product itself is checked along with its components, as orders move both through stock.
    refuseTracked(records, [bom.productId, ...componentsOf(bom)]);
    return { ...bom, isActive: true, steps: [] };
  },
  updateMethod: 'PUT',
  update({ records, body }) {
    const bom = body(updateBomRequestSchema);
    refuseTracked(records, componentsOf(bom));
    return bom;
  },
  // Its orders know what they are made of.
  deletable: () => true,
});
