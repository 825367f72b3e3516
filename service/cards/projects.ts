/*
 * Serves projects together with what they have earned and cost. figuresOf gathers a project's
 * counted invoices, the goods taken from stock and the linked expenses, and turns them into totals
 * and a row for each month. projectCard adds names and the linked documents, and projectRow is the
 * same card without its lists. Nothing of this is stored on the project: the figures are worked
 * out again on each request, and they depend on whether the member may see costs.
 */
import { z } from 'zod';
import {
  PROJECT_STATUSES,
  paginationQuerySchema,
  projectRequestSchema,
  TRADE_DOCUMENT_KIND_META,
} from '@/domain';
import { turkishDay } from '@/lib';
import { costsOfLines, countedInvoices, currency, isReturn, isStocked, signOf } from '../finance/accruals';
import { groupedBy } from '../grouped-by';
import { total } from '../money';
import type { CompanyRecords } from '../records';
import { resource } from '../resource';
import { type MemberContext, patch, requireMember } from '../route';
import { now, type Stored } from '../store';
import type { TradeDocument } from '../trade/documents';
import { expensesOf, linkedDocument, netInLira, totalOf, usageOf } from './linked-costs';

export type Project = z.output<typeof projectRequestSchema>;

/**
 * Statuses other than these two count as open, so a project that is still planned does too.
 */
const isOpen = ({ status }: Project) => status !== 'COMPLETED' && status !== 'CANCELLED';

/** What goods from stock have cost, by their invoices. Those that were bought for the project count with that. */
function goodsFromStock(records: CompanyRecords, invoices: readonly Stored<TradeDocument>[]) {
  // Running quantities by product. They make the result depend on the order of the invoices, which
  // the caller has to sort by date.
  const bought = new Map<string, number>();
  const delivered = new Map<string, number>();
  const add = (to: Map<string, number>, key: string, quantity: number) =>
    to.set(key, (to.get(key) ?? 0) + quantity).get(key) ?? 0;
  return invoices.flatMap((document) => {
    const costs = costsOfLines(records, document);
    return document.lines.flatMap((line, index) => {
      const { productId } = line;
      // Free text lines and goods that are not kept in stock cost nothing here.
      if (!productId || !isStocked(records, line)) return [];
      const quantity = signOf(document) * Number(line.quantity);
      // The purchase invoice is itself among the costs in figuresOf. Here it just raises the
      // quantity that later deliveries may use up free of charge; returning a cost as well would
      // count the goods twice.
      if (TRADE_DOCUMENT_KIND_META[document.kind].side === 'PURCHASE') {
        add(bought, productId, quantity);
        return [];
      }
      // What was delivered beyond what was bought for the project, and never below 0 while bought
      // goods are left.
      const fromStock = () => Math.max(0, (delivered.get(productId) ?? 0) - (bought.get(productId) ?? 0));
      const before = fromStock();
      add(delivered, productId, quantity);
      // The part of the line that came from stock. With 10 bought and 6 delivered, a line of 8
      // raises the deliveries to 14 and the excess from 0 to 4, so the share is 4 / 8 and half of
      // the line's cost counts. Where signOf is negative the excess can shrink, and the share
      // takes cost off again.
      const share = (fromStock() - before) / Number(line.quantity);
      // The costs run parallel to the lines of the document, so the index has to be that of the
      // unfiltered lines.
      return [{ date: document.documentDate, amount: (costs[index] ?? 0) * share }];
    });
  });
}

/** What a project has earned and cost, in lira and without VAT. */
function figuresOf({ records, can }: MemberContext, { id, budget }: Stored<Project>) {
  const maySeeCosts = can(['stock.viewCost', 'product.viewCost']);
  // goodsFromStock needs this order, because it sets each delivery against the purchases before
  // it.
  const posted = countedInvoices(records.tradeDocuments.with('projectId', id)).sort((a, b) =>
    a.documentDate.localeCompare(b.documentDate),
  );
  const invoices = posted.map((document) => ({
    date: document.documentDate,
    amount: netInLira(document),
    isSale: TRADE_DOCUMENT_KIND_META[document.kind].side === 'SALES',
    isReturn: isReturn(document),
  }));
  const sales = invoices.filter(({ isSale }) => isSale);
  const expenses = expensesOf(records, 'projectId', id);
  // Without the right to see costs the goods are left out, so costs and budgetUsage then cover
  // purchases and expenses alone, and the profit is null.
  const goods = maySeeCosts ? goodsFromStock(records, posted) : [];
  const spent = [...invoices.filter(({ isSale }) => !isSale), ...goods, ...expenses];
  const [revenue, costs] = [totalOf(sales), totalOf(spent)];
  // Each entry carries 0 for the side it does not belong to, so one pass can sum both. A month
  // with a sale of 500 and an expense of 200 has two entries, (500, 0) and (0, 200). The key is
  // the year and month at the start of the date.
  const months = groupedBy(
    [
      ...sales.map(({ date, amount }) => ({ date, revenue: amount, costs: 0 })),
      ...spent.map(({ date, amount }) => ({ date, revenue: 0, costs: amount })),
    ].sort((a, b) => a.date.localeCompare(b.date)),
    ({ date }) => date.slice(0, 7),
  );
  return {
    revenue: revenue.toFixed(2),
    salesReturns: Math.abs(totalOf(sales.filter((sale) => sale.isReturn))).toFixed(2),
    costs: costs.toFixed(2),
    expenses: totalOf(expenses).toFixed(2),
    profit: maySeeCosts ? total([revenue, -costs]).toFixed(2) : null,
    budgetUsage: usageOf(costs, budget),
    months: months.map(([month, entries]) => ({
      month,
      revenue: total(entries.map((entry) => entry.revenue)).toFixed(2),
      costs: total(entries.map((entry) => entry.costs)).toFixed(2),
    })),
  };
}

function projectCard(project: Stored<Project>, context: MemberContext) {
  const { records, service } = context;
  const { id, currentAccountId, managerUserId, endDate } = project;
  const { cashAccounts, incomeExpenseCategories } = records;
  // A project that ends today is not overdue yet, and one without an end date or that is no longer
  // open never is.
  return {
    ...project,
    ...figuresOf(context, project),
    currency,
    currentAccountName: records.currentAccounts.find(currentAccountId ?? '')?.name,
    managerName: service.nameOf(managerUserId) || null,
    overdue: isOpen(project) && Boolean(endDate && endDate < turkishDay(now())),
    documents: records.tradeDocuments
      .with('projectId', id)
      .map((document) => linkedDocument(records, document))
      .reverse(),
    cashTransactions: records.cashTransactions
      .with('projectId', id)
      .map((entry) => ({
        id: entry.id,
        description: entry.description,
        transactionDate: entry.transactionDate,
        type: entry.type,
        categoryName: incomeExpenseCategories.find(entry.categoryId ?? '')?.name,
        amount: entry.amount,
        currency: cashAccounts.get(entry.cashAccountId).currency,
      }))
      .reverse(),
  };
}

function projectRow(project: Stored<Project>, context: MemberContext) {
  // Takes the lists off a finished card, so a row costs as much work as a card.
  const { months, documents, cashTransactions, ...row } = projectCard(project, context);
  return row;
}

export const projectRoutes = [
  ...resource('projects', {
    collection: ({ projects }) => projects,
    view: projectRow,
    card: projectCard,
    can: { write: ['settings.update', 'sales.manage'] },
    query: z.object({
      ...paginationQuerySchema.shape,
      status: z.enum(['OPEN', 'ALL', ...PROJECT_STATUSES]).default('ALL'),
    }),
    paged: false,
    search: ({ code, name }) => [code, name],
    filters: {
      // OPEN and ALL are no statuses of a project. OPEN goes by isOpen, ALL lets every project
      // through, and any other value has to match exactly.
      status: (project, asked) =>
        asked === 'OPEN' ? isOpen(project) : asked === 'ALL' || project.status === asked,
    },
    sortBy: ({ code }) => code,
    create: projectRequestSchema,
    update: projectRequestSchema,
    updateMethod: 'PUT',
    unique: 'code',
    // A project that a document or a cash transaction refers to has to stay, or the reference
    // would lead nowhere.
    deletable: ({ id }, { records }) =>
      records.tradeDocuments.with('projectId', id).length === 0 &&
      records.cashTransactions.with('projectId', id).length === 0,
  }),
  patch('projects/:id/status', requireMember(['settings.update', 'sales.manage']), (context) => {
    // Takes real statuses alone, so the OPEN and ALL of the list query can't be stored.
    const { status } = context.body(z.object({ status: z.enum(PROJECT_STATUSES) }));
    return projectCard(context.records.projects.update(context.param('id'), { status }), context);
  }),
];
