import { createContext, type ReactNode, useState } from 'react';
import { usePermissions } from '@/data';
import { Button, EmptyState } from '@/design-system';
import { s } from '../constants';
import { ErrorState } from './error-state';
import { FullScreenLoader } from './loading';
import { goBack } from './navigation';
import { Screen } from './screen';

type RequirePermissionProps = {
  /** The user must hold this key, or every key of the list. */
  permission?: string | readonly string[];
  /** The user must hold at least one of these. */
  any?: readonly string[];
  /** What others see in place of the usual refusal, such as in a part of a screen. */
  refusal?: ReactNode;
  children: ReactNode;
};

/**
 * Lets a form that fills the screen stay, whatever becomes meanwhile of what it was opened for, or of the right to
 * open it: the service refuses the save, and what was typed isn't lost.
 */
export const KeepContentContext = createContext<(isKept: boolean) => void>(() => {});

/** Shows a screen only to users who may see it in the selected company. */
export function RequirePermission({ permission, any, refusal, children }: RequirePermissionProps) {
  const { loading, error, can, canAny, reload } = usePermissions();
  const [isKept, setKept] = useState(false);
  // Until the screen is left, as the save that empties the form still has to lead on from it.
  const keep = (holds: boolean) => setKept((kept) => kept || holds);
  if (loading) return <FullScreenLoader />;
  const granted = (!permission || can(permission)) && (!any || canAny(any));
  if (granted || isKept) return <KeepContentContext value={keep}>{children}</KeepContentContext>;
  if (!error) return refusal ?? <AccessDenied />;
  return (
    <Screen contentStyle={centered}>
      <ErrorState title="Yetkileriniz yüklenemedi" message={error} onRetry={reload} />
    </Screen>
  );
}

type AccessDeniedProps = {
  /** What the service says, such as that the company has switched the module off. */
  reason?: string | null;
};

/** Stands in place of a screen that the user may not see. */
export function AccessDenied({ reason }: AccessDeniedProps) {
  return (
    <Screen testID="permission-denied" contentStyle={centered}>
      <EmptyState
        title="Bu ekrana erişim yetkiniz yok"
        description={[reason, 'Yetki almak için şirket yöneticinizle iletişime geçin.']
          .filter(Boolean)
          .join(' ')}
      />
      <Button label="Geri dön" variant="secondary" onPress={goBack} />
    </Screen>
  );
}

const centered = { flexGrow: 1, justifyContent: 'center', paddingBottom: s.lg } as const;
