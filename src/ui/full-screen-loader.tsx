/*
 * Shows the loading skeleton inside the shared `loaderHost` style, without any props.
 */
import { View } from '@/design-system';
import { LoadingSkeleton } from './loading-skeleton';
import { kit } from './styles';

export function FullScreenLoader() {
  return (
    <View style={kit.loaderHost}>
      <LoadingSkeleton />
    </View>
  );
}
