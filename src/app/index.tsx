/*
 * Decides where the app opens: login, the tabs or the choice of a company. Until the session and
 * the company selection allow a decision, a skeleton is shown and, if a company is already known,
 * the reads for the home are started.
 */
import { Redirect } from 'expo-router';
import { useEffect } from 'react';
import {
  appearanceRead,
  permissionsRead,
  preferencesRead,
  tenantOptionsRead,
  useAuth,
  useTenant,
} from '@/data';
import { View } from '@/design-system';
import { summaryRead } from '@/shell/home/dashboard-summary';
import { kitStyles, LoadingSkeleton } from '@/ui';

/** All that the home is drawn from. */
const homeReads = [summaryRead, tenantOptionsRead, permissionsRead, preferencesRead, appearanceRead];

/** Where the app starts: it waits for the session and leads on. */
export default function SplashGate() {
  const { status } = useAuth();
  const { selection, loading } = useTenant();
  // True only before the session has settled, so the early reads overlap with that wait instead of
  // following it.
  const leadsHome = status === 'loading' && selection.companyId !== undefined;

  useEffect(() => {
    if (leadsHome) for (const { start } of homeReads) start();
  }, [leadsHome]);

  if (status === 'unauthenticated') return <Redirect href="/login" />;
  if (status === 'authenticated' && selection.companyId) return <Redirect href="/(tabs)" />;
  // Waits for the selection to finish loading; otherwise a user whose company is still being read
  // would be asked to choose one.
  if (status === 'authenticated' && !loading) return <Redirect href="/select-company" />;
  return (
    <View style={kitStyles.loaderHost}>
      <LoadingSkeleton label="Oturum hazırlanıyor" />
    </View>
  );
}
