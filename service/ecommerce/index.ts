/*
 * Puts the area of online selling together: the collections it adds to the records, the routes of
 * its modules and the demo history for the furniture company.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type Channel, channelRoutes } from './channels';
import { ecommerceHistory } from './ecommerce.seed';
import { marketplaceRoutes } from './marketplace';
import { orderImportRoutes } from './order-import';
import { type ChannelOrder, orderRoutes } from './orders';
import { reportRoutes } from './report';

class EcommerceRecords {
  readonly ecommerceChannels = new Collection<Channel>();
  readonly ecommerceOrders = new Collection<ChannelOrder>();
}

/**
 * The class itself is handed over, not an instance, so that its records can be created more than
 * once.
 */
export const ecommerce: Area<EcommerceRecords> = {
  module: 'ecommerce',
  records: EcommerceRecords,
  routes: [...channelRoutes, ...marketplaceRoutes, ...orderRoutes, ...orderImportRoutes, ...reportRoutes],
  history: { furniture: ecommerceHistory },
};
