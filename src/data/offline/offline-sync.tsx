import { useEffect, useLayoutEffect } from 'react';
import { useAuth } from '../session/auth';
import { useTenant } from '../session/tenant';
import { offlineScope, setOfflineCacheScope } from './offline-cache';
import { setOutboxScope, startOutboxAutoFlush } from './outbox';

/** Points the offline cache and the outbox at the signed-in user and the selected company. */
export function OfflineSync() {
  const { user, status } = useAuth();
  const { organizationId, companyId } = useTenant().selection;
  const userId = (status === 'authenticated' && user?.id) || null;
  const scope = userId && companyId ? offlineScope(userId, organizationId, companyId) : null;

  useEffect(startOutboxAutoFlush, []);
  // Ahead of all other effects, as the first reads of the screens belong to this scope.
  useLayoutEffect(() => {
    setOfflineCacheScope(scope);
    // A record that can't be read now is read again when a write is queued or sent.
    setOutboxScope(scope, userId).catch(() => {});
  }, [scope, userId]);

  return null;
}
