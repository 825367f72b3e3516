/*
 * Joins the vehicle records, routes and seeded history into one area for the service to take in.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type StockCheck, stockCheckRoutes } from './stock-checks';
import { type Vehicle, vehicleRoutes } from './vehicles';
import { vehicleHistory } from './vehicles.seed';

/**
 * Collections are created per instance, so two sets of records share no vehicles or checks.
 */
class VehicleRecords {
  readonly vehicles = new Collection<Vehicle>();
  readonly vehicleStockChecks = new Collection<StockCheck>();
}

export const vehicles: Area<VehicleRecords> = {
  module: 'vehicles',
  records: VehicleRecords,
  routes: [...vehicleRoutes, ...stockCheckRoutes],
  history: { furniture: vehicleHistory },
};
