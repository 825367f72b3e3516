import { type Href, router, useNavigationContainerRef, usePathname } from 'expo-router';
import { StackActions } from 'expo-router/react-navigation';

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

/** Leads to a page with nothing behind it: a way back would show another company or a session that has ended. */
export function useResetTo(): (page: Href) => void {
  const navigation = useNavigationContainerRef();
  return (page) => {
    // The router's own `dismissAll` empties only the stack in front, which may be that of an area.
    // There is no state at all where the root layout has failed.
    const stack = navigation.getRootState()?.routes[0]?.state;
    if (stack && stack.routes.length > 1)
      navigation.dispatch({ ...StackActions.popToTop(), target: stack.key });
    router.replace(page);
  };
}

/** Tells what stands above the screen that the user sees by then. */
export function useScreenTitle(): () => string | undefined {
  const navigation = useNavigationContainerRef();
  // There is none where the root layout has failed.
  return () => (navigation?.isReady() ? Object(navigation.getCurrentOptions()).title : undefined);
}

export type Page = { pathname: string; params: Record<string, string | string[]> };

/** Tells the page that the user sees by then, without the parameters of the pages below it: they may name another record. */
export function useOpenPage(): () => Page {
  const navigation = useNavigationContainerRef();
  const pathname = usePathname();
  return () => ({ pathname, params: { ...Object(navigation.getCurrentRoute()).params } });
}
