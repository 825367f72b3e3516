/*
 * Joins the route lists of the trade modules into a single list, in which the routes of the
 * documents themselves come first and those of e-documents last.
 */
import { conversionRoutes } from './conversions';
import { documentPdfRoutes } from './document-pdf';
import { documentRoutes } from './document-routes';
import { eDocumentRoutes } from './e-documents';
import { postingRoutes } from './posting';
import { recentProductRoutes } from './recent-products';
import { templateRoutes } from './templates';

export const tradeRoutes = [
  ...documentRoutes,
  ...postingRoutes,
  ...conversionRoutes,
  ...documentPdfRoutes,
  ...templateRoutes,
  ...recentProductRoutes,
  ...eDocumentRoutes,
];
