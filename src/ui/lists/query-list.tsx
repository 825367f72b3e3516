import type { ReactNode } from 'react';
import type { QueryResult } from '@/data';
import type { EmptyStateProps } from '@/design-system';
import { pullToRefresh, QueryView } from '../screens/query-screen';
import { GroupedList, type GroupedListProps } from './grouped-list';

type QueryListProps<Row> = Omit<GroupedListProps<Row>, 'groups' | 'cards' | 'header'> & {
  query: QueryResult<readonly Row[]>;
  empty?: EmptyStateProps;
  /** Filters, totals and the like; they scroll away with the rows. */
  header?: ReactNode;
};

/** A screen with the cards of a list that `useQuery` reads whole, of which there may be many. */
export function QueryList<Row extends { id: string }>({
  query,
  empty,
  header,
  ...list
}: QueryListProps<Row>) {
  return (
    <GroupedList
      {...pullToRefresh(query)}
      {...list}
      cards
      header={
        <>
          {header}
          <QueryView query={query} empty={empty}>
            {() => null}
          </QueryView>
        </>
      }
      groups={[{ key: 'all', rows: query.data ?? [] }]}
    />
  );
}
