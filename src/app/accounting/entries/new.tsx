/*
 * Opens the entry form without a draft, for a new entry.
 */
import { EntryForm } from '@/features/accounting/entry-form';

export default function NewJournalEntryScreen() {
  return <EntryForm />;
}
