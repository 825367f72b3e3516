import { invalidateQueries } from '@/data';
import { QueryView, type QueryViewProps } from './query-view';
import { Screen, type ScreenProps } from './screen';

export type QueryScreenProps<Data> = QueryViewProps<Data> &
  Pick<ScreenProps, 'action' | 'footer' | 'testID'> & {
    /** False for a content that is a screen by itself, such as a `FormScreen`. */
    ownScreen?: boolean;
    /** How the query keys of parts that read for themselves begin: they are read again with the answer. */
    refreshAlso?: string;
  };

/** A screen that shows one answer, and reads it again when it is pulled down. */
export function QueryScreen<Data>({
  action,
  footer,
  testID,
  ownScreen = true,
  refreshAlso,
  ...view
}: QueryScreenProps<Data>) {
  const { data, refreshing, refresh } = view.query;
  if (!ownScreen && data !== undefined) return view.children(data);
  const refreshAll = () => {
    if (refreshAlso) invalidateQueries(refreshAlso);
    refresh();
  };
  return (
    <Screen refreshing={refreshing} onRefresh={refreshAll} action={action} footer={footer} testID={testID}>
      <QueryView {...view} />
    </Screen>
  );
}
