/*
 * Serves the business reports by id, along with the lists of names that filters can be chosen
 * from. run finds the id, checks the permission, fills in the period and passes the context to the
 * report's function, whose output toResult turns into the answer. A report thus starts with the
 * default dates in its query and with access to it settled, though it may still hide columns by
 * finer rights.
 */
import { hasAnyPermission } from '@/data/session/permission-catalog';
import {
  BUSINESS_REPORT_IDS,
  BUSINESS_REPORTS,
  type BusinessReportId,
  businessReportQuerySchema,
  defaultReportRange,
} from '@/domain';
import { compareTexts } from '@/lib';
import { forbidden } from '../../http';
import { get, type MemberContext, requireMember } from '../../route';
import { notFound, now } from '../../store';
import { companyStatus } from './company-status';
import { bankBalances, cashBalances, currentAccountMovements } from './money-reports';
import { orderLineReport, orderStock } from './order-reports';
import { type BusinessReport, toResult } from './report';
import { stockCountReport } from './stock-count-report';
import { stockBalanceReport, stockInventory, stockMovementReport, stockTurnover } from './stock-reports';
import { customerSales, invoiceLineReport, invoiceProfitability } from './trade-reports';

/**
 * The Record type makes a report id without a function a compile error.
 */
const reports: Record<BusinessReportId, BusinessReport> = {
  'current-account-movements': currentAccountMovements,
  'customer-sales': customerSales,
  'bank-balances': bankBalances,
  'cash-balances': cashBalances,
  'stock-turnover': stockTurnover,
  'stock-inventory': stockInventory,
  'invoice-lines': invoiceLineReport,
  'order-lines': orderLineReport,
  'order-stock': orderStock,
  'invoice-profitability': invoiceProfitability,
  'stock-counts': stockCountReport,
  'stock-movements': stockMovementReport,
  'stock-balances': stockBalanceReport,
  'company-status': companyStatus,
};

function run(context: MemberContext) {
  // Searching the known ids narrows the text from the path to BusinessReportId, so what follows
  // can index with it.
  const id = BUSINESS_REPORT_IDS.find((known) => known === context.param('id'));
  if (!id) throw notFound();
  const { permissions, defaultRange } = BUSINESS_REPORTS[id];
  // Stands before the report is built, so no figures are worked out for someone without the right.
  if (!hasAnyPermission(context.permissions, permissions)) throw forbidden();
  const period = defaultReportRange(defaultRange, now());
  const asked = context.query(businessReportQuerySchema);
  // Later spreads win: dates that were asked for replace the default period, and asOf starts as
  // the last day of that default.
  return toResult(reports[id]({ ...context, query: { ...period, asOf: period.dateTo, ...asked } }));
}

function lookups({ records }: MemberContext) {
  // Gives out id and name alone. The map also makes a new list, so sorting does not touch the one
  // the collection returned.
  const named = (collection: { all(): { id: string; name: string }[] }) =>
    collection
      .all()
      .map(({ id, name }) => ({ id, name }))
      .sort((a, b) => compareTexts(a.name, b.name));
  return {
    warehouses: named(records.warehouses),
    categories: named(records.productCategories),
    brands: named(records.brands),
    groups: named(records.accountGroups),
    salesReps: named(records.salesReps),
    projects: named(records.projects),
    branches: named(records.branches),
  };
}

/**
 * The fixed path stands before the one with a parameter, which fits it too: there 'lookups' would
 * be taken for a report id and answered as not found.
 */
export const businessReportRoutes = [
  get('business-reports/lookups', requireMember(), lookups),
  get('business-reports/:id', requireMember(), run),
];
