/*
 * Gathers the current-account area into one value that the service can take in: where its records
 * are kept, which routes work on them and which seeded events fill them. Route handlers reach the
 * collections by field name through the records object, so these names are shared by the whole
 * area. The ledger entries are the centre of it, since balances, insights and loyalty credits are
 * worked out from them or written to them. The class is passed on itself rather than as an
 * instance, which leaves it to the reader of the area when a set of records is created.
 */
import { DEFAULT_LOYALTY_SETTINGS, type LoyaltySettings } from '@/domain';
import type { Area } from '../area';
import { Collection } from '../store';
import { accountRoutes, type CurrentAccount } from './accounts';
import { designAccounts, furnitureAccounts, openCurrentAccounts } from './accounts.seed';
import { type AccountAddress, type AccountContact, contactRoutes } from './contacts';
import { accountHistory, fillCards } from './details.seed';
import { type ExportJob, exportRoutes } from './exports';
import { type AccountGroup, groupRoutes } from './groups';
import { type ImportJob, importRoutes } from './imports';
import { insightRoutes } from './insights';
import { type AccountTransaction, ledgerRoutes } from './ledger';
import { type LoyaltyRedemption, loyaltyRoutes } from './loyalty';
import { loyaltyAndPortalHistory } from './loyalty-and-portal.seed';
import { type AccountFile, type AccountNote, noteRoutes } from './notes-and-files';
import { type PaymentPlan, paymentPlanRoutes } from './payment-plans';
import { type PortalAccess, portalRoutes } from './portal';
import { type Reconciliation, reconciliationRoutes } from './reconciliations';
import { statementRoutes } from './statement';
import { summaryRoutes } from './summary';
import { type AccountTag, type PaymentTerm, termAndTagRoutes } from './terms-and-tags';
import { timelineRoutes } from './timeline';
import { toolRoutes } from './tools';

class CurrentAccountRecords {
  readonly currentAccounts = new Collection<CurrentAccount>();
  /**
   * No balance is kept beside these entries. The ledger adds them up on request, so a change here
   * changes the balance at once.
   */
  readonly accountTransactions = new Collection<AccountTransaction>();
  readonly accountGroups = new Collection<AccountGroup>();
  readonly accountTags = new Collection<AccountTag>();
  readonly paymentTerms = new Collection<PaymentTerm>();
  readonly accountContacts = new Collection<AccountContact>();
  readonly accountAddresses = new Collection<AccountAddress>();
  readonly accountNotes = new Collection<AccountNote>();
  readonly accountFiles = new Collection<AccountFile>();
  readonly reconciliations = new Collection<Reconciliation>();
  readonly exportJobs = new Collection<ExportJob>();
  readonly importJobs = new Collection<ImportJob>();
  readonly paymentPlans = new Collection<PaymentPlan>();
  readonly loyaltyRedemptions = new Collection<LoyaltyRedemption>();
  readonly portalAccesses = new Collection<PortalAccess>();
  /**
   * One settings object rather than a collection. It starts as the shared default object itself,
   * so replace it to change a setting: editing it in place would alter the default for other
   * instances too.
   */
  loyalty: LoyaltySettings = DEFAULT_LOYALTY_SETTINGS;
}

/**
 * The loyalty and portal events look their accounts up by name, so openCurrentAccounts has to have
 * been applied before them.
 */
export const currentAccounts: Area<CurrentAccountRecords> = {
  records: CurrentAccountRecords,
  routes: [
    ...accountRoutes,
    ...groupRoutes,
    ...termAndTagRoutes,
    ...ledgerRoutes,
    ...summaryRoutes,
    ...statementRoutes,
    ...insightRoutes,
    ...timelineRoutes,
    ...toolRoutes,
    ...contactRoutes,
    ...noteRoutes,
    ...reconciliationRoutes,
    ...exportRoutes,
    ...importRoutes,
    ...paymentPlanRoutes,
    ...loyaltyRoutes,
    ...portalRoutes,
  ],
  history: {
    furniture: [
      openCurrentAccounts(furnitureAccounts),
      fillCards,
      ...accountHistory,
      ...loyaltyAndPortalHistory,
    ],
    design: [openCurrentAccounts(designAccounts)],
  },
};
