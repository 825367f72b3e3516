import type { QueryResult } from '@/data';
import { useWayTo } from '@/shell/screens/can-open';
import { ListGroup, ListItem, type ListItemProps, QueryView } from '@/ui';

type RecordLinksProps<Row> = {
  query: QueryResult<readonly Row[]>;
  /** What stands in place of a list without entries. */
  empty: string;
  /** The address below which each record has its page. */
  path:
    | '/inventory/counts'
    | '/inventory/movements'
    | '/inventory/transfers'
    | '/inventory/vehicle-stock-control';
  children: (row: Row) => Pick<ListItemProps, 'title' | 'subtitle' | 'right'>;
};

/** The records that belong to a place or a vehicle, each of which leads to its own page. */
export function RecordLinks<Row extends { id: string }>({
  query,
  empty,
  path,
  children,
}: RecordLinksProps<Row>) {
  const wayTo = useWayTo();
  return (
    <QueryView query={query} empty={{ title: empty }}>
      {(rows) => (
        <ListGroup iconInset={false}>
          {rows.map((row) => (
            <ListItem key={row.id} {...children(row)} onPress={wayTo(`${path}/${row.id}`)} />
          ))}
        </ListGroup>
      )}
    </QueryView>
  );
}
