/*
 * Holds an area back until the operator check has answered, then draws either the area or a
 * refusal; before that, a loader or an error with a retry stands in its place.
 */
import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from '@/design-system';
import { Button, EmptyState, ErrorState, FullScreenLoader, kitStyles } from '@/ui';
import { useOperatorCheck } from './use-operator-check';

/** Shows an area only to those who run the service itself. */
export function RequirePlatformAdmin({ children }: { children: ReactNode }) {
  const { data: isOperator, error, offline, refresh } = useOperatorCheck();
  // Undefined means no answer yet, while false is an answer. This test goes first, so an answer
  // that is present wins over an error beside it.
  if (isOperator !== undefined) return isOperator ? children : <Refusal />;
  if (error === null) return <FullScreenLoader />;
  return (
    <View style={kitStyles.loaderHost}>
      <ErrorState message={error} offline={offline} onRetry={refresh} />
    </View>
  );
}

function Refusal() {
  const router = useRouter();
  // With no earlier screen, as when a link opened the area directly, going back would lead
  // nowhere.
  const leave = () => (router.canGoBack() ? router.back() : router.replace('/select-company'));
  return (
    <View style={kitStyles.loaderHost}>
      <EmptyState
        title="Bu alan yalnız süper yöneticilere açıktır"
        description="Hesabınızın süper yönetici yetkisi yok."
      />
      <Button label="Uygulamaya dön" variant="secondary" onPress={leave} />
    </View>
  );
}
