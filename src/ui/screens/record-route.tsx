import { useLocalSearchParams } from 'expo-router';
import type { ReactNode } from 'react';
import { type Query, type QueryResult, useQuery } from '@/data';
import { QueryScreen } from './query-screen';

type RecordRouteProps<Data> = {
  read: (id: string) => Query<Data>;
  /** Asks the service even for what was read a moment ago: for whoever edits the record. */
  fresh?: boolean;
  errorTitle?: string;
  /** The screen of the record, such as a `RecordScreen` or a form. */
  children: (record: Data, query: QueryResult<Data>) => ReactNode;
};

/** What stands under `[id]`: reads the record with the id of the address, and hands it over. */
export function RecordRoute<Data>({ read, fresh, errorTitle, children }: RecordRouteProps<Data>) {
  const { id } = useLocalSearchParams<{ id: string }>();
  const query = useQuery(read(id), { fresh });
  return (
    <QueryScreen query={query} errorTitle={errorTitle} ownScreen={false}>
      {(record) => children(record, query)}
    </QueryScreen>
  );
}
