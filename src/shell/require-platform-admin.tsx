import { useRouter } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from '@/design-system';
import { Button, EmptyState, FullScreenLoader, kit } from '@/ui';
import { usePlatformAdmin } from './use-platform-admin';

/** Shows an area only to those who run the service itself. */
export function RequirePlatformAdmin({ children }: { children: ReactNode }) {
  const isOperator = usePlatformAdmin();
  if (isOperator === null) return <FullScreenLoader />;
  return isOperator ? children : <Refusal />;
}

function Refusal() {
  const router = useRouter();
  const leave = () => (router.canGoBack() ? router.back() : router.replace('/select-company'));
  return (
    <View style={kit.loaderHost}>
      <EmptyState
        title="Bu alan yalnız süper yöneticilere açıktır"
        description="Hesabınızın süper yönetici yetkisi yok."
      />
      <Button label="Uygulamaya dön" variant="secondary" onPress={leave} />
    </View>
  );
}
