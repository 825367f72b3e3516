/*
 * Lists an account's notes with the pinned ones on top, and lets those with the permission add,
 * edit and pin them. Adding, editing and pinning all go through notes.save, which gets undefined
 * in place of an id for a new note. The section itself keeps only the note being edited; the panel
 * and the sheet each hold their own form.
 */
import { useState } from 'react';
import { entryOf, Permission, usePermissions, useQuery } from '@/data';
import {
  createCurrentAccountNoteRequestSchema,
  type NotePrivacyLevel,
  updateCurrentAccountNoteRequestSchema,
} from '@/domain';
import {
  ChoiceField,
  date,
  FormPanel,
  FormSheet,
  joinTexts,
  QueryView,
  RecordCard,
  TextField,
  useAction,
  useEditForm,
  useForm,
} from '@/ui';
import { type AccountNote, notes } from './account-records-api';

const PRIVACY_LABELS: Record<NotePrivacyLevel, string> = {
  PUBLIC: 'Herkese Açık',
  PRIVATE: 'Özel (yalnızca ben)',
};

type NotesSectionProps = { accountId: string };

/** What people have noted down about an account. */
export function NotesSection({ accountId }: NotesSectionProps) {
  const { run } = useAction();
  // Without this permission the list stays readable, but the panel for new notes and the actions
  // on each card are left out.
  const mayChange = usePermissions().can(Permission.CURRENT_ACCOUNT_MANAGE_NOTES);
  const query = useQuery(notes.list(accountId));
  // The note whose sheet is open; undefined means that no sheet is shown.
  const [editing, setEditing] = useState<AccountNote>();

  // Sends nothing but the flipped flag, so the note's text and privacy level aren't part of the
  // request. The id in the action's key tells the pinning of one note from that of another.
  const togglePin = ({ id, isPinned }: AccountNote) =>
    run(`pin ${id}`, () => notes.save(accountId, id, { isPinned: !isPinned }), {
      fallback: 'Güncellenemedi.',
    });
  return (
    <>
      {mayChange && <NewNotePanel accountId={accountId} />}
      {editing && <NoteSheet accountId={accountId} note={editing} onClose={() => setEditing(undefined)} />}
      <QueryView query={query} empty={{ title: 'Henüz not yok' }}>
        {(all) =>
          pinnedFirst(all).map((note) => (
            <RecordCard
              key={note.id}
              title={note.isPinned ? `📌 ${note.content}` : note.content}
              lines={[
                joinTexts(note.authorName, date(note.createdAt), note.privacyLevel === 'PRIVATE' && 'Özel'),
              ]}
              name={note.content}
              actions={
                mayChange
                  ? [
                      {
                        label: note.isPinned ? 'Sabitlemeyi Kaldır' : 'Sabitle',
                        onPress: () => togglePin(note),
                      },
                      { label: 'Düzenle', onPress: () => setEditing(note) },
                    ]
                  : []
              }
            />
          ))
        }
      </QueryView>
    </>
  );
}

/**
 * Sorts a copy, since sort works in place and would reorder the array that the query handed out. A
 * pinned note counts 1 and any other 0, and the sort is stable, so each group keeps the order it
 * came in: a, b (pinned), c, d (pinned) becomes b, d, a, c.
 */
const pinnedFirst = (all: readonly AccountNote[]) =>
  [...all].sort((a, b) => Number(b.isPinned) - Number(a.isPinned));

/**
 * The text lives in the form, which is cleared on saving, and the privacy level in a state beside
 * it, which is not.
 */
function NewNotePanel({ accountId }: { accountId: string }) {
  // Stays for the next note.
  const [privacyLevel, setPrivacyLevel] = useState<NotePrivacyLevel>('PUBLIC');
  const form = useForm({
    initialValues: { content: '' },
    schema: createCurrentAccountNoteRequestSchema,
    // Joins the two again, as the form's own values hold only the text.
    toRequest: ({ content }) => ({ content, privacyLevel }),
    submit: (request) => notes.save(accountId, undefined, request),
    clearOnSave: true,
    fallback: 'Not eklenemedi.',
  });
  return (
    <FormPanel title="Yeni Not" form={form} saveLabel="Ekle" canSave={form.values.content.trim() !== ''}>
      <TextField label="Not" placeholder="Not ekle..." multiline {...form.field('content')} />
      <ChoiceField
        label="Kim görebilir"
        labels={PRIVACY_LABELS}
        value={privacyLevel}
        onChange={setPrivacyLevel}
      />
    </FormPanel>
  );
}

type NoteSheetProps = { accountId: string; note: AccountNote; onClose: () => void };

/**
 * Edits the text alone. The privacy level is chosen when a note is made and has no field here.
 */
function NoteSheet({ accountId, note, onClose }: NoteSheetProps) {
  const form = useEditForm({
    record: note,
    query: entryOf(notes.list(accountId), note.id),
    initialValues: { content: '' },
    schema: updateCurrentAccountNoteRequestSchema,
    submit: (request) => notes.save(accountId, note.id, request),
    fallback: 'Not güncellenemedi (yalnızca kendi notunuzu düzenleyebilirsiniz).',
  });
  return (
    <FormSheet title="Notu Düzenle" form={form} onClose={onClose}>
      <TextField label="Not" required multiline {...form.field('content')} />
    </FormSheet>
  );
}
