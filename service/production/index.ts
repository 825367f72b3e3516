/*
 * Joins the production code into one area: the collections it keeps, its routes and the history
 * for the furniture company. The recipe, order, operation and capacity code reach the collections
 * by the field names given here, so a rename has to reach them too.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Bom, bomRoutes } from './boms';
import { capacityRoutes } from './capacity';
import { type Operation, operationRoutes, type WorkCenter } from './operations';
import { type ProductionOrder, productionOrderRoutes } from './orders';
import { productionHistory } from './production.seed';

class ProductionRecords {
  readonly boms = new Collection<Bom>();
  readonly productionOrders = new Collection<ProductionOrder>();
  readonly workCenters = new Collection<WorkCenter>();
  readonly operations = new Collection<Operation>();
}

export const production: Area<ProductionRecords> = {
  module: 'production',
  records: ProductionRecords,
  routes: [...bomRoutes, ...productionOrderRoutes, ...operationRoutes, ...capacityRoutes],
  history: { furniture: productionHistory },
};
