/*
 * Brings the company's own records, routes and sample history together as one area. The class says
 * what is stored for a company, and the route lists of the neighbouring modules work on those
 * records. The history holds events from four modules, which create branches, fiscal periods,
 * contract fields and webhooks.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { appearanceRoutes, defaultAppearance } from './appearance';
import { type Branch, branchRoutes } from './branches';
import { openBranches } from './branches.seed';
import { type CalendarFeed, calendarFeedRoutes } from './calendar-feeds';
import { companyInfoRoutes } from './company-info';
import { addContractFields, type CustomField, customFieldRoutes } from './custom-fields';
import { type FileContent, fileRoutes } from './files';
import { type FiscalPeriod, fiscalPeriodRoutes, openFiscalPeriods } from './fiscal-periods';
import { createNumbering, numberingRoutes } from './numbering';
import { type Setup, setupRoutes } from './setup';
import { connectWebhooks, type WebhookEndpoint, webhookRoutes } from './webhooks';

/**
 * The initialisers run for every new instance, so no two companies share a collection.
 */
class CompanyOwnRecords {
  /**
   * Not empty at the start: it already has one setting for each document type.
   */
  readonly numbering = createNumbering();
  readonly files = new Collection<FileContent>();
  readonly branches = new Collection<Branch>();
  readonly fiscalPeriods = new Collection<FiscalPeriod>();
  readonly customFields = new Collection<CustomField>();
  readonly calendarFeeds = new Collection<CalendarFeed>();
  readonly webhookEndpoints = new Collection<WebhookEndpoint>();
  /**
   * The shared default object itself, not a copy. The set-up steps compare parts of it by identity
   * to see whether anything was saved.
   */
  appearance = defaultAppearance;
  setup: Setup = { dismissed: false, acknowledged: [] };
}

/** The company itself: how it is organised, how it looks and what it keeps for all areas. */
export const company: Area<CompanyOwnRecords> = {
  records: CompanyOwnRecords,
  routes: [
    ...appearanceRoutes,
    ...numberingRoutes,
    ...setupRoutes,
    ...fileRoutes,
    ...branchRoutes,
    ...fiscalPeriodRoutes,
    ...companyInfoRoutes,
    ...customFieldRoutes,
    ...calendarFeedRoutes,
    ...webhookRoutes,
  ],
  history: { furniture: [openBranches, openFiscalPeriods, addContractFields, connectWebhooks] },
};
