/*
 * Opens one journal entry, either as a form or as a page to read.
 */
import { Permission, usePermissions } from '@/data';
import { accountingApi } from '@/features/accounting/accounting-api';
import { EntryForm } from '@/features/accounting/entry-form';
import { EntryPage } from '@/features/accounting/entry-page';
import { RecordRoute } from '@/ui';

export default function JournalEntryScreen() {
  const mayManage = usePermissions().can(Permission.ACCOUNTING_MANAGE);
  // Three things must hold for the form: a draft, no sourceType, and the right to manage. The key
  // gives each entry a form of its own, so typed values never carry over to another entry.
  return (
    <RecordRoute read={accountingApi.entry}>
      {(entry, query) =>
        entry.status === 'DRAFT' && !entry.sourceType && mayManage ? (
          <EntryForm key={entry.id} draft={entry} />
        ) : (
          <EntryPage entry={entry} query={query} />
        )
      }
    </RecordRoute>
  );
}
