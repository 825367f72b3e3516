/*
 * Gathers accounting into one Area object: the collections it keeps, the routes it answers and its
 * seeded history. The route modules are spread into one flat list, and their handlers reach the
 * collections declared here through the records they are given.
 */
import type { Area } from '../area';
import { Collection } from '../store';
import { accountRoutes } from './accounts';
import { baBsRoutes } from './ba-bs';
import { bookRoutes } from './books';
import { createChart } from './chart';
import { eLedgerRoutes } from './e-ledger';
import { entryRoutes, type JournalEntry } from './entries';
import { accountingHistory } from './entries.seed';
import { integrationRoutes } from './integration';
import { journalExportRoutes } from './journal-export';
import { type AccountingSettings, settingsRoutes } from './settings';
import { statementRoutes } from './statements';
import { yearEndRoutes } from './year-end';

class AccountingRecords {
  readonly ledgerAccounts = createChart();
  /**
   * The initialiser runs again for each new AccountingRecords, so two instances do not share a
   * journal.
   */
  readonly journalEntries = new Collection<JournalEntry>();
  readonly accountingSettings = new Collection<AccountingSettings>();
}

/** The accountant's books. Other areas post to them through `bookEntry`. */
export const accounting: Area<AccountingRecords> = {
  module: 'accounting',
  records: AccountingRecords,
  routes: [
    ...accountRoutes,
    ...entryRoutes,
    ...bookRoutes,
    ...statementRoutes,
    ...settingsRoutes,
    ...integrationRoutes,
    ...baBsRoutes,
    ...eLedgerRoutes,
    ...journalExportRoutes,
    ...yearEndRoutes,
  ],
  history: { furniture: accountingHistory },
};
