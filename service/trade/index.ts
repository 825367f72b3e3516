/*
 * Puts the trade area together: the collections that a company's trade data lives in, the routes
 * of its modules in one flat list and the past events for two kinds of company. Route modules
 * reach these collections through the company's records, so a field renamed here has to be renamed
 * there.
 */
import { type EDocumentSettings, eDocumentSettingsSchema } from '@/domain';
import type { Area } from '../area';
import { furnitureAccounts } from '../current-accounts/accounts.seed';
import { Collection } from '../store';
import { conversionRoutes } from './conversions';
import { habitualTrade } from './deals.seed';
import { documentPdfRoutes } from './document-pdf';
import { documentRoutes } from './document-routes';
import type { TradeDocument } from './documents';
import { type EDocument, eDocumentRoutes } from './e-documents';
import { designDeals, furnitureDeals } from './invoices.seed';
import { postingRoutes } from './posting';
import { recentProductRoutes } from './recent-products';
import { type RecurringInvoice, recurringInvoiceRoutes } from './recurring-invoices';
import { recurringInvoiceHistory } from './recurring-invoices.seed';
import { type LineTemplate, type PrintTemplate, templateRoutes } from './templates';
import { tradeHistory } from './trade.seed';
import { ublImportRoutes } from './ubl-import';

class TradeRecords {
  readonly tradeDocuments = new Collection<TradeDocument>();
  readonly lineTemplates = new Collection<LineTemplate>();
  readonly printTemplates = new Collection<PrintTemplate>();
  readonly eDocuments = new Collection<EDocument>();
  readonly recurringInvoices = new Collection<RecurringInvoice>();
  /**
   * Parsing an empty object yields the starting settings, so a new setting needs a default or has
   * to be optional in the schema; otherwise creating the records throws.
   */
  eDocumentSettings: EDocumentSettings = eDocumentSettingsSchema.parse({});
}

/**
 * Here records is the class itself and not an instance.
 */
export const trade: Area<TradeRecords> = {
  records: TradeRecords,
  routes: [
    ...documentRoutes,
    ...postingRoutes,
    ...conversionRoutes,
    ...documentPdfRoutes,
    ...templateRoutes,
    ...recentProductRoutes,
    ...eDocumentRoutes,
    ...recurringInvoiceRoutes,
    ...ublImportRoutes,
  ],
  history: {
    furniture: [
      ...furnitureDeals,
      ...habitualTrade(furnitureAccounts),
      ...tradeHistory,
      ...recurringInvoiceHistory,
    ],
    design: designDeals,
  },
};
