/*
 * Catches addresses that match no route, and offers a way back if there is history as well as a
 * way to the start. An address opened from outside may have no history, hence the check.
 */
import { useRouter } from 'expo-router';
import { Button, EmptyState, goBack, Screen, useResetTo } from '@/ui';

export default function NotFoundScreen() {
  const router = useRouter();
  const startAt = useResetTo();
  return (
    <Screen>
      <EmptyState
        title="Bu sayfa bulunamadı"
        description="Adres değişmiş ya da sayfa kaldırılmış olabilir."
      />
      {router.canGoBack() && <Button label="Geri dön" variant="secondary" onPress={goBack} />}
      <Button label="Ana sayfaya dön" onPress={() => startAt('/')} />
    </Screen>
  );
}
