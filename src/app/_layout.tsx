/*
 * Builds the frame around the whole app: the providers outside, then the navigator with the
 * banners, alerts and lock beside it. The session provider is outermost, followed by tenant and
 * permissions, so an inner provider can read the outer ones but not the reverse.
 */
import * as SplashScreen from 'expo-splash-screen';
import { StatusBar } from 'expo-status-bar';
import { AppLock } from '@/account/app-lock';
import { AuthProvider, OfflineSync, PermissionsProvider, TenantProvider } from '@/data';
import { View } from '@/design-system';
import { AppearanceSync } from '@/shell/appearance-sync';
import { ConnectivityBanner } from '@/shell/connectivity-banner';
import { OfflineFrame } from '@/shell/offline-bar';
import { OperationBanner } from '@/shell/operation-banner';
import { RootNavigator } from '@/shell/root-navigator';
import { AlertHost, kitStyles } from '@/ui';

export { ScreenErrorBoundary as ErrorBoundary } from '@/ui';

// The splash screen stays until the session is known.
SplashScreen.preventAutoHideAsync().catch(() => {});

/**
 * Whatever stands beside RootNavigator stays mounted while screens change. Siblings that overlap
 * are drawn in order, so moving AppLock or AlertHost up changes what can cover them.
 */
export default function RootLayout() {
  return (
    <AuthProvider>
      <TenantProvider>
        <PermissionsProvider>
          <View style={kitStyles.flex}>
            <StatusBar style="dark" />
            <AppearanceSync />
            <OfflineSync />
            <OfflineFrame>
              <RootNavigator />
            </OfflineFrame>
            <ConnectivityBanner />
            <OperationBanner />
            <AlertHost />
            <AppLock />
          </View>
        </PermissionsProvider>
      </TenantProvider>
    </AuthProvider>
  );
}
