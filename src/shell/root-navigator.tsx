import { type Href, router, Stack, useSegments } from 'expo-router';
import * as SplashScreen from 'expo-splash-screen';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useAuth, useTenant } from '@/data';
import { deleteAllTemporaryFiles } from '@/devices/files';
import { unregisterFromPushNotifications } from '@/devices/push-notifications';
import { RequirePermission, stackHeader, useOpenPage, useResetTo } from '@/ui';
import { screens } from './screens';

/** Where somebody who isn't signed in may stay. */
const PUBLIC_SEGMENTS: ReadonlySet<string> = new Set([
  'login',
  'forgot-password',
  'register',
  'reset-password',
  'verify-email',
  'accept-invitation',
  'training',
]);

/** The screens that stand in the root stack under a header; all others draw their own. */
const titles: Readonly<Record<string, string>> = {
  'forgot-password': 'Şifremi Unuttum',
  training: 'Eğitim Modu',
  register: 'Hesap Oluştur',
  'reset-password': 'Şifre Sıfırla',
  'verify-email': 'E-posta Doğrulama',
  'accept-invitation': 'Daveti Kabul Et',
  onboarding: 'Kurulum Rehberi',
  'select-company': 'Şirket Seçin',
  notifications: 'Bildirimler',
  approvals: 'Onaylar',
  expenses: 'Masraf Beyanı',
  offline: 'Çevrimdışı ve Bekleyen İşlemler',
  profile: 'Profil',
  security: 'Güvenlik',
  preferences: 'Kişiselleştirme',
  apps: 'Uygulamalar',
  setup: 'Kurulum sihirbazı',
  '+not-found': 'Sayfa bulunamadı',
};

/**
 * Sends a signed-out user to sign-in, from wherever the session ended. What they wanted to open, such as by a link,
 * while the session on the device couldn't be restored, opens once that has let them in after all, or once they have
 * signed in by hand and chosen a company.
 */
function useSignInRedirects() {
  const startAt = useResetTo();
  const openPage = useOpenPage();
  const { status, isRestored, mayReturn } = useAuth();
  const [segment] = useSegments();
  const wanted = useRef<Href>(undefined);
  const mustSignIn = status === 'unauthenticated' && segment !== undefined && !PUBLIC_SEGMENTS.has(segment);
  const mayEnter = isRestored && segment === 'login';
  const isHome = status === 'authenticated' && segment === '(tabs)';

  const leadToSignIn = useEffectEvent(() => {
    wanted.current = mayReturn ? (openPage() as Href) : undefined;
    startAt('/login');
  });
  const leadIn = useEffectEvent(() => {
    startAt(wanted.current ?? '/');
    wanted.current = undefined;
  });
  const leadOn = useEffectEvent(() => {
    if (wanted.current) router.push(wanted.current);
    wanted.current = undefined;
  });
  useEffect(() => {
    if (mustSignIn) leadToSignIn();
  }, [mustSignIn]);
  useEffect(() => {
    if (mayEnter) leadIn();
  }, [mayEnter]);
  useEffect(() => {
    if (isHome) leadOn();
  }, [isHome]);
}

/** Sends a user without a company to the choice of one, from every screen that shows a company's records. */
function useCompanyRedirect() {
  const startAt = useResetTo();
  const leadToChoice = useEffectEvent(() => startAt('/select-company'));
  const { status } = useAuth();
  const { selection, loading } = useTenant();
  const [segment = ''] = useSegments();
  const mayChoose = status === 'authenticated' && !loading && !selection.companyId;
  const mustChoose = mayChoose && (segment === '(tabs)' || (segment in screens && segment !== 'platform'));

  useEffect(() => {
    if (mustChoose) leadToChoice();
  }, [mustChoose]);
}

/** Whoever holds the phone next must read neither the former user's notifications nor any files. */
async function leaveNothingBehind() {
  unregisterFromPushNotifications();
  await deleteAllTemporaryFiles();
}

export function RootNavigator() {
  const { status, mayReturn } = useAuth();
  const isOver = status === 'unauthenticated' && !mayReturn;
  useSignInRedirects();
  useCompanyRedirect();

  useEffect(() => {
    if (status !== 'loading') SplashScreen.hideAsync().catch(() => {});
  }, [status]);
  useEffect(() => {
    if (isOver) leaveNothingBehind().catch(() => {});
  }, [isOver]);

  return (
    <Stack
      screenOptions={({ route }) => ({
        ...stackHeader,
        headerShown: route.name in titles,
        title: titles[route.name] ?? 'Kelvora',
        ...(route.name === 'select-company' && { headerBackVisible: false, headerLeft: () => null }),
      })}
      // The areas do so for each of their own.
      screenLayout={({ route, children }) =>
        route.name in titles ? <RequirePermission>{children}</RequirePermission> : children
      }
    />
  );
}
