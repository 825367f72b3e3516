import { accounting } from './accounting';
import { cards } from './cards';
import { consignments } from './consignments';
import { crm } from './crm';
import { currentAccounts } from './current-accounts';
import { eDocuments } from './e-documents';
import { ecommerce } from './ecommerce';
import { finance } from './finance';
import { hr } from './hr';
import { inventory } from './inventory';
import { personnel } from './personnel';
import { platform } from './platform';
import { production } from './production';
import { purchaseRequests } from './purchase-requests';
import { quality } from './quality';
import { reports } from './reports';
import { retail } from './retail';
import { service } from './service';
import { settings } from './settings';
import { tasks } from './tasks';
import { tradeFiles } from './trade-files';

/** What stands above each screen and who may see it, by area and by the name of the screen's route within it. */
export const screens = {
  accounting,
  cards,
  consignments,
  crm,
  'current-accounts': currentAccounts,
  'e-documents': eDocuments,
  ecommerce,
  finance,
  hr,
  inventory,
  personnel,
  platform,
  production,
  'purchase-requests': purchaseRequests,
  quality,
  reports,
  retail,
  service,
  settings,
  tasks,
  'trade-files': tradeFiles,
};
