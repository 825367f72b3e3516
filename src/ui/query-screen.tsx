import { invalidateQueries } from '@/data';
import { QueryView, type QueryViewProps } from './query-view';
import { Screen, type ScreenProps } from './screen';

export type QueryScreenProps<Data> = QueryViewProps<Data> &
  Pick<ScreenProps, 'action' | 'footer' | 'testID'> & {
    /** False for a content that is a screen by itself, such as a `FormScreen`. */
    framed?: boolean;
    /** How the query keys of parts that read for themselves begin: they are read again with the answer. */
    parts?: string;
  };

/** A screen that shows one answer, and reads it again when it is pulled down. */
export function QueryScreen<Data>({
  action,
  footer,
  testID,
  framed = true,
  parts,
  ...view
}: QueryScreenProps<Data>) {
  const { data, refreshing, refresh } = view.query;
  if (!framed && data !== undefined) return view.children(data);
  const refreshAll = () => {
    if (parts) invalidateQueries(parts);
    refresh();
  };
  return (
    <Screen refreshing={refreshing} onRefresh={refreshAll} action={action} footer={footer} testID={testID}>
      <QueryView {...view} />
    </Screen>
  );
}
