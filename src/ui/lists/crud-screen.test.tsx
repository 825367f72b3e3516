/*
 * Runs `CrudScreen` on a small list of tags kept in memory. The variable `tags` plays the server:
 * the query reads it, the sheet and the mocked `remove` replace it, and `noteChange` then makes
 * the query read it again. One test walks through adding, editing, a refused deletion and a
 * successful one; the other renders the same screen without the right to change anything.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { z } from 'zod';
import { ApiRequestError, clearQueryCache, invalidateQueries, useQuery } from '@/data';
import { TextField } from '../fields/text-field';
import { FormSheet } from '../form/form-sheet';
import { useForm } from '../form/use-form';
import { press } from '../testing';
import { CrudScreen } from './crud-screen';
import { RecordCard } from './record-card';

type Tag = { id: string; name: string };

/**
 * Outlives a single test, so a test that needs certain records must set them itself. It is
 * replaced, never mutated.
 */
let tags: readonly Tag[] = [];
const remove = jest.fn<Promise<void>, [string]>();
/**
 * Must name the key that `Tags` queries, or the screen would go on showing the old records.
 */
const noteChange = () => invalidateQueries('ref:tags:');

function Tags({ mayChange }: { mayChange: boolean }) {
  const query = useQuery({ key: 'ref:tags:', fetch: async () => tags });
  return (
    <CrudScreen
      query={query}
      empty={{ title: 'Etiket yok' }}
      addLabel={mayChange && 'Yeni etiket'}
      canEdit={mayChange}
      deletion={({ id, name }) =>
        mayChange && {
          title: 'Etiket silinsin mi?',
          // `finally` reloads the list after a failure too, and passes the rejection on, so that
          // the question can show it.
          action: () => remove(id).finally(noteChange),
          success: `${name} silindi.`,
        }
      }
      sheet={(tag, onClose) => <TagSheet tag={tag} onClose={onClose} />}
    >
      {({ name }, actions) => <RecordCard title={name} small actions={actions} />}
    </CrudScreen>
  );
}

function TagSheet({ tag, onClose }: { tag: Tag | null; onClose: () => void }) {
  const form = useForm({
    initialValues: { name: tag?.name ?? '' },
    schema: z.object({ name: z.string().min(1) }),
    submit: async ({ name }) => {
      // A new tag takes its name as its id and keeps that id when renamed. After "Bayi" becomes
      // "Toptan" the list holds only { id: 'Bayi', name: 'Toptan' }, because the filter drops the
      // entry with the same id first.
      const saved = { id: tag?.id ?? name, name };
      tags = [...tags.filter(({ id }) => id !== saved.id), saved];
      noteChange();
    },
  });
  return (
    <FormSheet title="Etiket" form={form} onClose={onClose}>
      <TextField label="Ad" {...form.field('name')} />
    </FormSheet>
  );
}

test('adds, edits and deletes records, and shows each change at once', async () => {
  render(<Tags mayChange />);
  // Lets the first fetch settle; before that the empty state can't be expected.
  await act(async () => {});
  expect(screen.getByText('Etiket yok')).toBeVisible();

  await press('Yeni etiket');
  fireEvent.changeText(screen.getByLabelText('Ad'), 'Bayi');
  await press('Kaydet');
  await press('Düzenle');
  fireEvent.changeText(screen.getByLabelText('Ad'), 'Toptan');
  await press('Kaydet');
  expect(screen.queryByText('Bayi')).toBeNull();
  expect(screen.getByText('Toptan')).toBeVisible();

  // The record's name tells this button from the plain "Sil" that confirms the question.
  await press('Toptan sil');
  // Gets its real work only when `remove` is called. Until then the deletion hangs, which leaves
  // time to press "Kapat" while it runs.
  let refuse = () => {};
  remove.mockImplementationOnce(
    () =>
      new Promise((_, reject) => {
        refuse = () => reject(new ApiRequestError('Etiket kullanımda.', 409, 'CONFLICT'));
      }),
  );
  await press('Sil');
  await press('Kapat');
  await act(async () => refuse());
  // Neither "Kapat" during the deletion nor the refusal may take the question away; it stays, with
  // the reason, for another try.
  expect(screen.getByText('Etiket silinsin mi?')).toBeVisible();
  expect(screen.getByText(/Etiket kullanımda/)).toBeVisible();

  // Holds for the second press of "Sil" only, and empties the list before `noteChange` reloads it.
  remove.mockImplementationOnce(async (id) => {
    tags = tags.filter((tag) => tag.id !== id);
  });
  await press('Sil');
  expect(screen.getByText('Etiket yok')).toBeVisible();
  expect(screen.getByText(/Toptan silindi/)).toBeVisible();
});

test('offers no change to those who may only look', async () => {
  // The first test used the same query key, and its cached result could otherwise show here.
  clearQueryCache();
  tags = [{ id: '1', name: 'Bayi' }];
  render(<Tags mayChange={false} />);
  await act(async () => {});
  expect(screen.getByText('Bayi')).toBeVisible();
  // Covers adding, editing and deleting at once: with `mayChange` false, the add label and both
  // actions are false.
  expect(screen.queryAllByRole('button')).toEqual([]);
});
