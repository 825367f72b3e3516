import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { KeptPermissions, usePermissions } from '@/data';
import { Button, EmptyState } from '@/design-system';
import { s } from '../constants';
import { joinSentences } from '../format';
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
 * Lets what the user has typed stay on its screen, whatever becomes meanwhile of what that was opened for, or of
 * the right to open it: the service refuses the save, and nothing is lost. The answer lets go of it again.
 */
export const KeepContentContext = createContext<Keep>(() => () => {});

type Holding = {
  /** Whether it is of use without the state of the record that it was typed for, as a new record can be made of it. */
  outlivesRecord?: boolean;
};

type Keep = (holding: Holding) => () => void;

/** Whether something below `keep` holds what was typed. Whatever lies around it stays as well. */
export function useKeptContent(counts: (holding: Holding) => boolean = () => true) {
  const keepAround = useContext(KeepContentContext);
  const [holders, setHolders] = useState(0);
  const keep: Keep = (holding) => {
    const letGo = keepAround(holding);
    if (!counts(holding)) return letGo;
    setHolders((count) => count + 1);
    return () => {
      letGo();
      setHolders((count) => count - 1);
    };
  };
  return { isKept: holders > 0, keep };
}

/** Keeps the screen around the caller while it holds something that would be lost. */
export function useKeepContent(isHolding: boolean, { outlivesRecord = false }: Holding = {}): void {
  const keep = useContext(KeepContentContext);
  useEffect(() => (isHolding ? keep({ outlivesRecord }) : undefined), [isHolding, outlivesRecord, keep]);
}

/** Shows a screen only to users who may see it in the selected company, or to all where it names no right. */
export function RequirePermission({ permission, any, refusal, children }: RequirePermissionProps) {
  const { loading, error, can, canAny, reload } = usePermissions();
  const { isKept, keep } = useKeptContent();
  const granted = (!permission || can(permission)) && (!any || canAny(any));

  if (loading && (permission || any)) return <FullScreenLoader />;
  // It goes once it holds nothing more.
  if (granted || isKept)
    return (
      <KeptPermissions isKept={isKept}>
        <KeepContentContext value={keep}>{children}</KeepContentContext>
      </KeptPermissions>
    );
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
        description={joinSentences(reason, 'Yetki almak için şirket yöneticinizle iletişime geçin.')}
      />
      <Button label="Geri dön" variant="secondary" onPress={goBack} />
    </Screen>
  );
}

const centered = { flexGrow: 1, justifyContent: 'center', paddingBottom: s.lg } as const;
