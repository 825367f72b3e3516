import { pullToRefresh } from './pull-to-refresh';
import { QueryView, type QueryViewProps } from './query-view';
import { Screen, type ScreenProps } from './screen';

export type QueryScreenProps<Data> = QueryViewProps<Data> &
  Pick<ScreenProps, 'action' | 'footer' | 'testID'> & {
    /** False for a content that is a screen by itself, such as a `FormScreen`. */
    framed?: boolean;
  };

/** A screen that shows one answer, and reads it again when it is pulled down. */
export function QueryScreen<Data>({
  action,
  footer,
  testID,
  framed = true,
  ...view
}: QueryScreenProps<Data>) {
  const { data } = view.query;
  if (!framed && data !== undefined) return view.children(data);
  return (
    <Screen {...pullToRefresh(view.query)} action={action} footer={footer} testID={testID}>
      <QueryView {...view} />
    </Screen>
  );
}
