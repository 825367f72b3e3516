import type { Area } from '../area';
import { Collection } from '../store';
import { accountRoutes } from './accounts';
import { createChart } from './chart';
import { entryRoutes, type JournalEntry } from './entries';

class AccountingRecords {
  readonly ledgerAccounts = createChart();
  readonly journalEntries = new Collection<JournalEntry>();
}

/** The accountant's books. Other areas post to them through `bookEntry`. */
export const accounting: Area<AccountingRecords> = {
  records: AccountingRecords,
  routes: [...accountRoutes, ...entryRoutes],
};
