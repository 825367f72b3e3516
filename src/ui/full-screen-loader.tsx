import { View } from '@/design-system';
import { LoadingSkeleton } from './loading-skeleton';
import { styles } from './styles';

export function FullScreenLoader() {
  return (
    <View style={styles.loaderHost}>
      <LoadingSkeleton />
    </View>
  );
}
