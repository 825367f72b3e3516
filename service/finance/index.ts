/*
 * Gathers the finance area into one object: the class that holds its records, the routes that work
 * on them, and the steps that fill two sample companies. The handlers share no state among
 * themselves except these records, so what one route writes, such as a charge of interest or a
 * gateway setting, another finds there. A new kind of record needs its field here, and new routes
 * need to be added to the list, before a request can reach them.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { type BankStatement, type BankStatementLine, bankStatementRoutes } from './bank-statements';
import { importedStatement } from './bank-statements.seed';
import { type Budget, budgetRoutes } from './budgets';
import { plannedYear } from './budgets.seed';
import { type CashAccount, type CashTransaction, cashRoutes, createIncomeExpenseCategories } from './cash';
import { designCashAccounts, furnitureCashAccounts, openCashAccounts } from './cash.seed';
import { cashForecastRoutes } from './cash-forecast';
import { cashTransactionRoutes } from './cash-transactions';
import { chequeRoutes } from './cheque-routes';
import type { Cheque, ChequeEvent } from './cheques';
import { chequeHistory } from './cheques.seed';
import { collectionReportRoutes } from './collection-report';
import { onlineCollections } from './collections.seed';
import { dailyActivityRoutes } from './daily-activity';
import { exchangeDifferenceRoutes, type ProcessedDifference } from './exchange-differences';
import { foreignPrices } from './exchange-differences.seed';
import { designExpenses, furnitureExpenses } from './expenses.seed';
import { financeReportRoutes } from './finance-reports';
import { handoverRoutes } from './handover';
import { incomeExpenseRoutes } from './income-expense';
import { invoiceTrackingRoutes } from './invoice-tracking';
import { type ChargedInterest, lateInterestRoutes } from './late-interest';
import { type GatewaySetting, noGateway, paymentGatewayRoutes } from './payment-gateway';
import { type PaymentLink, paymentLinkRoutes } from './payment-links';
import { type PaymentSubscription, paymentSubscriptionRoutes } from './payment-subscriptions';
import { positionRoutes } from './position';
import { type CurrencyRate, rateRoutes } from './rates';
import { currencyRates } from './rates.seed';
import { tillHistory } from './till.seed';

/**
 * Holds one company's finance data. The collections are made with the instance, so two instances
 * don't share entries.
 */
class FinanceRecords {
  readonly cashAccounts = new Collection<CashAccount>();
  readonly cashTransactions = new Collection<CashTransaction>();
  /**
   * Comes from a function of the cash module instead of an empty collection like its neighbours.
   */
  readonly incomeExpenseCategories = createIncomeExpenseCategories();
  readonly bankStatements = new Collection<BankStatement>();
  readonly bankStatementLines = new Collection<BankStatementLine>();
  readonly currencyRates = new Collection<CurrencyRate>();
  readonly cheques = new Collection<Cheque>();
  readonly chequeEvents = new Collection<ChequeEvent>();
  /**
   * Holds the status as it was stored. Expiry isn't written here but worked out from the last day
   * when a link is read.
   */
  readonly paymentLinks = new Collection<PaymentLink>();
  readonly paymentSubscriptions = new Collection<PaymentSubscription>();
  /**
   * The one field that isn't readonly, because saving the setting puts a new object in its place.
   * Don't change the object itself: noGateway is one constant that every new instance starts with.
   */
  paymentGateway: GatewaySetting = noGateway;
  readonly budgets = new Collection<Budget>();
  readonly processedDifferences = new Collection<ProcessedDifference>();
  /**
   * Late interest reads these entries to find which days of an invoice were already charged, so
   * losing one would let the same days be charged again.
   */
  readonly chargedInterest = new Collection<ChargedInterest>();
}

/**
 * Takes the class itself, not an instance. Both histories put the opening of the cash accounts
 * first, ahead of the steps for expenses, and the design company gets a much shorter list.
 */
export const finance: Area<FinanceRecords> = {
  records: FinanceRecords,
  routes: [
    ...cashRoutes,
    ...cashTransactionRoutes,
    ...handoverRoutes,
    ...incomeExpenseRoutes,
    ...bankStatementRoutes,
    ...rateRoutes,
    ...positionRoutes,
    ...chequeRoutes,
    ...invoiceTrackingRoutes,
    ...collectionReportRoutes,
    ...paymentLinkRoutes,
    ...paymentGatewayRoutes,
    ...paymentSubscriptionRoutes,
    ...budgetRoutes,
    ...cashForecastRoutes,
    ...exchangeDifferenceRoutes,
    ...lateInterestRoutes,
    ...financeReportRoutes,
    ...dailyActivityRoutes,
  ],
  history: {
    furniture: [
      openCashAccounts(furnitureCashAccounts),
      ...currencyRates,
      ...furnitureExpenses,
      ...chequeHistory,
      ...onlineCollections,
      ...tillHistory,
      importedStatement,
      ...foreignPrices,
      plannedYear,
    ],
    design: [openCashAccounts(designCashAccounts), ...currencyRates, ...designExpenses],
  },
};
