import { useLocalSearchParams } from 'expo-router';
import { Permission, usePermissions, useQuery } from '@/data';
import { accountingApi } from '@/features/accounting/accounting-api';
import { EntryForm } from '@/features/accounting/entry-form';
import { EntryPage } from '@/features/accounting/entry-page';
import { QueryScreen } from '@/ui';

export default function JournalEntryScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(accountingApi.entry(id));
  const mayManage = usePermissions().can(Permission.ACCOUNTING_MANAGE);
  return (
    <QueryScreen query={query} ownScreen={false}>
      {(entry) =>
        entry.status === 'DRAFT' && !entry.sourceType && mayManage ? (
          <EntryForm key={entry.id} draft={entry} />
        ) : (
          <EntryPage entry={entry} query={query} />
        )
      }
    </QueryScreen>
  );
}
