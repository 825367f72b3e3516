/*
 * Fits journal entries to the shared edit form: starting values, conversion both ways, checks and
 * requests. A draft is updated under its id; without one a new entry is created.
 */
import { createJournalEntryRequestSchema } from '@/domain';
import { useEditForm, useToday } from '@/ui';
import { accountingApi, type JournalEntry } from './accounting-api';
import {
  type EntryValues,
  entryErrors,
  isBlankLine,
  linesFromEntry,
  newEntryLine,
  toLineRequest,
} from './entry-lines';

/** The form of a draft, or of a new entry. */
export function useEntryForm(draft?: JournalEntry) {
  // This object is built on every render, so the two lines have fixed keys.
  const initialValues: EntryValues = {
    type: 'GENERAL',
    entryDate: useToday(),
    description: '',
    lines: [newEntryLine('first'), newEntryLine('second')],
  };
  return useEditForm({
    record: draft ?? null,
    query: draft ? accountingApi.entry(draft.id) : null,
    initialValues,
    toValues: ({ lines }) => ({ lines: linesFromEntry(lines) }),
    schema: createJournalEntryRequestSchema,
    // Blank lines may stay in the form but aren't sent; entryErrors leaves them out of its count
    // by the same test.
    toRequest: ({ lines, ...values }) => ({
      ...values,
      lines: lines.filter((line) => !isBlankLine(line)).map(toLineRequest),
    }),
    validate: entryErrors,
    create: accountingApi.createEntry,
    update: (request, { id }) => accountingApi.updateEntry(id, request),
    success: 'Fiş kaydedildi.',
    fallback: 'Fiş kaydedilemedi.',
  });
}
