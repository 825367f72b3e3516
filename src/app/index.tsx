import { Redirect } from 'expo-router';
import { useEffect } from 'react';
import { useAuth, useTenant } from '@/data';
import { View } from '@/design-system';
import { askForFiguresAhead } from '@/shell/home/dashboard-summary';
import { LoadingSkeleton, styles } from '@/ui';

/** Where the app starts: it waits for the session and leads on. */
export default function SplashGate() {
  const { status } = useAuth();
  const { selection, loading } = useTenant();
  const leadsHome = status === 'loading' && selection.companyId !== undefined;

  useEffect(() => {
    if (leadsHome) askForFiguresAhead();
  }, [leadsHome]);

  if (status === 'unauthenticated') return <Redirect href="/login" />;
  if (status === 'authenticated' && selection.companyId) return <Redirect href="/(tabs)" />;
  if (status === 'authenticated' && !loading) return <Redirect href="/select-company" />;
  return (
    <View style={styles.loaderHost}>
      <LoadingSkeleton label="Oturum hazırlanıyor" />
    </View>
  );
}
