import type { ReactNode } from 'react';
import { usePermissions } from '@/data';
import { Button, EmptyState, StyleSheet, View } from '@/design-system';
import { s, theme } from './constants';
import { FullScreenLoader } from './full-screen-loader';
import { goBack } from './go-back';

type RequirePermissionProps = {
  /** The user must hold this key, or every key of the list. */
  permission?: string | readonly string[];
  /** The user must hold at least one of these. */
  any?: readonly string[];
  children: ReactNode;
};

/** Shows a screen only to users who may see it in the selected company. */
export function RequirePermission({ permission, any, children }: RequirePermissionProps) {
  const { loading, can, canAny } = usePermissions();
  if (loading) return <FullScreenLoader />;
  const granted = (!permission || can(permission)) && (!any || canAny(any));
  return granted ? children : <PermissionDenied />;
}

function PermissionDenied() {
  return (
    <View testID="permission-denied" style={styles.screen}>
      <EmptyState
        title="Bu ekrana erişim yetkiniz yok"
        description="Yetki almak için şirket yöneticinizle iletişime geçin."
      />
      <Button label="Geri dön" variant="secondary" onPress={goBack} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    justifyContent: 'center',
    gap: s.md,
    padding: s.lg,
    backgroundColor: theme.background,
  },
});
