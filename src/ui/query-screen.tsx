import { pullToRefresh } from './pull-to-refresh';
import { QueryView, type QueryViewProps } from './query-view';
import { Screen, type ScreenProps } from './screen';

export type QueryScreenProps<Data> = QueryViewProps<Data> & Pick<ScreenProps, 'action' | 'footer' | 'testID'>;

/** A screen that shows one answer, and reads it again when it is pulled down. */
export function QueryScreen<Data>({ action, footer, testID, ...view }: QueryScreenProps<Data>) {
  return (
    <Screen {...pullToRefresh(view.query)} action={action} footer={footer} testID={testID}>
      <QueryView {...view} />
    </Screen>
  );
}
