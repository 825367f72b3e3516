import { ApiRequestError } from '@/data';
import { createJournalEntryRequestSchema } from '@/domain';
import { showError, useEditForm, useToday } from '@/ui';
import { ACCOUNTING_KEYS, accountingApi, type JournalEntry } from './accounting-api';
import {
  type EntryValues,
  entryErrors,
  isBlankLine,
  lineFromEntry,
  newEntryLine,
  toLineRequest,
} from './entry-lines';

/** Once a colleague has posted the draft, its page takes the place of the form, and of what the form would say. */
function tellOnPage(error: unknown): never {
  if (error instanceof ApiRequestError && error.statusCode === 409) showError(error.message);
  throw error;
}

/** The form of a draft, or of a new entry. */
export function useEntryForm(draft?: JournalEntry) {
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
    toValues: ({ lines }) => ({ lines: lines.map(lineFromEntry) }),
    schema: createJournalEntryRequestSchema,
    toRequest: ({ lines, ...values }) => ({
      ...values,
      lines: lines.filter((line) => !isBlankLine(line)).map(toLineRequest),
    }),
    validate: entryErrors,
    submit: (request) =>
      draft
        ? accountingApi.updateEntry(draft.id, request).catch(tellOnPage)
        : accountingApi.createEntry(request),
    invalidate: [ACCOUNTING_KEYS],
    success: 'Fiş kaydedildi.',
    fallback: 'Fiş kaydedilemedi.',
  });
}
