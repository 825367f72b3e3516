import { type Href, router } from 'expo-router';

/** Leaves the screen; the first one of the app's history has the tabs behind it. */
export function goBack(): void {
  if (router.canGoBack()) router.back();
  else router.replace('/(tabs)');
}

/** Leaves the screen for a page that lies below it as a rule, or else for the one that does. */
export function goBackTo(page: Href | undefined): void {
  if (page) router.dismissTo(page);
  else goBack();
}
