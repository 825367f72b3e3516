import { type ReactNode, useState } from 'react';
import type { QueryResult } from '@/data';
import { Button, type EmptyStateProps } from '@/design-system';
import type { Actions } from '../actions';
import { ConfirmAction, type ConfirmActionProps } from '../feedback/confirm-action';
import { RowIdContext } from '../screens/frames';
import { pullToRefresh, QueryView } from '../screens/query-screen';
import { Screen, type ScreenProps } from '../screens/screen';

type Deletion = Pick<
  ConfirmActionProps<unknown>,
  'title' | 'description' | 'action' | 'success' | 'fallback'
>;

type CrudScreenProps<Row extends { id: string }> = Pick<ScreenProps, 'head'> & {
  query: QueryResult<readonly Row[]>;
  empty: EmptyStateProps;
  /** Stands above the records. */
  header?: ReactNode;
  /** The button that adds a record; without it nobody can. */
  addLabel?: string | false;
  canEdit?: boolean;
  /** How a record is deleted, for those that may be. */
  deletion?: (row: Row) => Deletion | false;
  /** In place of `deletion`: a sheet that asks for more than a yes, such as where the record's members go. */
  deletionSheet?: (row: Row, onClose: () => void) => ReactNode;
  /** The `FormSheet` of a record, or with null that of a new one. */
  sheet: (row: Row | null, onClose: () => void) => ReactNode;
  /** Draws a record, as a rule as a `RecordCard` that offers the actions. */
  children: (row: Row, actions: Actions) => ReactNode;
  testID?: string;
};

/** A screen that keeps a short list of small records: it shows, adds, edits and deletes them. */
export function CrudScreen<Row extends { id: string }>({
  query,
  empty,
  head,
  header,
  addLabel,
  canEdit = false,
  deletion,
  deletionSheet,
  sheet,
  children,
  testID,
}: CrudScreenProps<Row>) {
  const [open, setOpen] = useState<{ row: Row | null }>();
  const [deleting, setDeleting] = useState<Row>();
  const close = () => setOpen(undefined);

  const stopDeleting = () => setDeleting(undefined);
  const question = deleting && deletion?.(deleting);

  const actionsOf = (row: Row): Actions => [
    canEdit && { label: 'Düzenle', onPress: () => setOpen({ row }) },
    Boolean(deletionSheet || deletion?.(row)) && {
      label: 'Sil',
      destructive: true,
      onPress: () => setDeleting(row),
    },
  ];
  return (
    <Screen
      {...pullToRefresh(query)}
      head={head}
      footer={addLabel && <Button label={addLabel} onPress={() => setOpen({ row: null })} />}
      testID={testID}
    >
      {header}
      <QueryView query={query} empty={empty}>
        {(rows) =>
          rows.map((row) => (
            <RowIdContext key={row.id} value={row.id}>
              {children(row, actionsOf(row))}
            </RowIdContext>
          ))
        }
      </QueryView>
      {open && sheet(open.row, close)}
      {deleting && deletionSheet?.(deleting, stopDeleting)}
      {question && (
        <ConfirmAction {...question} visible confirmLabel="Sil" destructive onClose={stopDeleting} />
      )}
    </Screen>
  );
}
