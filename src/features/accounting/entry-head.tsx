/*
 * Builds the title, subtitle and status badge at the head of an entry, for the form and the
 * reading page alike. An entry without a journal number or a source type leaves that part of the
 * subtitle out.
 */
import { JOURNAL_ENTRY_STATUS_LABELS, JOURNAL_ENTRY_TYPE_LABELS } from '@/domain';
import { EnumBadge, joinTexts, type RecordHeadProps } from '@/ui';
import type { JournalEntry } from './accounting-api';

/** What stands above an entry while it scrolls. */
export const headOf = (entry: JournalEntry): RecordHeadProps => ({
  title: `${JOURNAL_ENTRY_TYPE_LABELS[entry.type]} ${entry.entryNumber}`,
  subtitle: joinTexts(
    entry.journalNo && `Madde no ${entry.journalNo}`,
    entry.sourceType && 'Ön muhasebeden aktarıldı',
  ),
  badge: <EntryBadge status={entry.status} />,
});

/**
 * DRAFT has no tone of its own here, so its look is left to EnumBadge.
 */
export const EntryBadge = ({ status }: Pick<JournalEntry, 'status'>) => (
  <EnumBadge
    value={status}
    labels={JOURNAL_ENTRY_STATUS_LABELS}
    tones={{ POSTED: 'success', CANCELLED: 'error' }}
  />
);
