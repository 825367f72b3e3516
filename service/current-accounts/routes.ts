/*
 * Joins the route lists of the current-account modules into one, so that whoever registers them
 * needs a single import. Each module defines its own paths and permissions.
 */
import { accountRoutes } from './accounts';
import { contactRoutes } from './contacts';
import { exportRoutes } from './exports';
import { groupRoutes } from './groups';
import { importRoutes } from './imports';
import { insightRoutes } from './insights';
import { ledgerRoutes } from './ledger';
import { loyaltyRoutes } from './loyalty';
import { noteRoutes } from './notes-and-files';
import { paymentPlanRoutes } from './payment-plans';
import { portalRoutes } from './portal';
import { reconciliationRoutes } from './reconciliations';
import { statementRoutes } from './statement';
import { summaryRoutes } from './summary';
import { termAndTagRoutes } from './terms-and-tags';
import { toolRoutes } from './tools';

/**
 * Routes of a new module have to be spread in here to belong to the list. They keep the order in
 * which they stand.
 */
export const currentAccountRoutes = [
  ...accountRoutes,
  ...groupRoutes,
  ...termAndTagRoutes,
  ...ledgerRoutes,
  ...summaryRoutes,
  ...statementRoutes,
  ...insightRoutes,
  ...toolRoutes,
  ...contactRoutes,
  ...noteRoutes,
  ...reconciliationRoutes,
  ...exportRoutes,
  ...importRoutes,
  ...paymentPlanRoutes,
  ...loyaltyRoutes,
  ...portalRoutes,
];
