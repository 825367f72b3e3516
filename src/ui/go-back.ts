import { router } from 'expo-router';

/** Leaves the screen; the first one of the app's history has the tabs behind it. */
export function goBack(): void {
  if (router.canGoBack()) router.back();
  else router.replace('/(tabs)');
}
