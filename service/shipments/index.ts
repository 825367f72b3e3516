/*
 * Puts the shipment collection, its routes and the events of its `furniture` history together as
 * one area of the `sales` module.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Shipment, shipmentRoutes } from './shipments';
import { shipmentHistory } from './shipments.seed';

class ShipmentRecords {
  readonly shipments = new Collection<Shipment>();
}

export const shipments: Area<ShipmentRecords> = {
  module: 'sales',
  records: ShipmentRecords,
  routes: shipmentRoutes,
  history: { furniture: shipmentHistory },
};
