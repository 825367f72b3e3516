import { Fragment, type ReactNode, useState } from 'react';
import type { QueryResult } from '@/data';
import { Button, type EmptyStateProps } from '@/design-system';
import { ConfirmAction, type ConfirmActionProps } from '../feedback/confirm-action';
import { pullToRefresh, QueryView } from '../screens/query-screen';
import { Screen } from '../screens/screen';

export type Deletion = Pick<
  ConfirmActionProps<unknown>,
  'title' | 'description' | 'action' | 'success' | 'fallback' | 'invalidate'
>;

export type CrudScreenProps<Row extends { id: string }> = {
  query: QueryResult<readonly Row[]>;
  empty: EmptyStateProps;
  /** Stands above the records. */
  header?: ReactNode;
  /** The button that adds a record; without it nobody can. */
  addLabel?: string | false;
  canEdit?: boolean;
  /** How a record is deleted, for those that may be. */
  deletion?: (row: Row) => Deletion | false;
  /** The `FormSheet` of a record, or with null that of a new one. */
  sheet: (row: Row | null, onClose: () => void) => ReactNode;
  /** Draws a record, as a rule as a `RecordCard` with the buttons in it. */
  children: (row: Row, buttons: ReactNode) => ReactNode;
  testID?: string;
};

/** A screen that keeps a short list of small records: it shows, adds, edits and deletes them. */
export function CrudScreen<Row extends { id: string }>({
  query,
  empty,
  header,
  addLabel,
  canEdit = false,
  deletion,
  sheet,
  children,
  testID,
}: CrudScreenProps<Row>) {
  const [open, setOpen] = useState<{ row: Row | null }>();
  const [deleting, setDeleting] = useState<Deletion>();
  const close = () => setOpen(undefined);

  const buttonsOf = (row: Row) => {
    const deletes = deletion?.(row);
    return [
      canEdit && <Button key="edit" label="Düzenle" variant="secondary" onPress={() => setOpen({ row })} />,
      deletes && <Button key="delete" label="Sil" variant="secondary" onPress={() => setDeleting(deletes)} />,
    ];
  };
  return (
    <Screen
      {...pullToRefresh(query)}
      footer={addLabel && <Button label={addLabel} onPress={() => setOpen({ row: null })} />}
      testID={testID}
    >
      {header}
      <QueryView query={query} empty={empty}>
        {(rows) => rows.map((row) => <Fragment key={row.id}>{children(row, buttonsOf(row))}</Fragment>)}
      </QueryView>
      {open && sheet(open.row, close)}
      {deleting && (
        <ConfirmAction
          {...deleting}
          visible
          confirmLabel="Sil"
          destructive
          onClose={() => setDeleting(undefined)}
        />
      )}
    </Screen>
  );
}
