import type { Area } from '../area';
import { Collection } from '../store';
import { accountRoutes } from './accounts';
import { bookRoutes } from './books';
import { createChart } from './chart';
import { entryRoutes, type JournalEntry } from './entries';
import { accountingHistory } from './entries.seed';
import { statementRoutes } from './statements';

class AccountingRecords {
  readonly ledgerAccounts = createChart();
  readonly journalEntries = new Collection<JournalEntry>();
}

/** The accountant's books. Other areas post to them through `bookEntry`. */
export const accounting: Area<AccountingRecords> = {
  records: AccountingRecords,
  routes: [...accountRoutes, ...entryRoutes, ...bookRoutes, ...statementRoutes],
  history: { furniture: accountingHistory },
};
