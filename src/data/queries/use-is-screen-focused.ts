import { NavigationContext } from 'expo-router/react-navigation';
import { useContext, useSyncExternalStore } from 'react';

/** Whether the screen around the caller is the one that the user sees; true outside any screen. */
export function useIsScreenFocused(): boolean {
  const navigation = useContext(NavigationContext);
  return useSyncExternalStore(
    (changed) => {
      const stops = [navigation?.addListener('focus', changed), navigation?.addListener('blur', changed)];
      return () => {
        for (const stop of stops) stop?.();
      };
    },
    () => navigation?.isFocused() ?? true,
    () => true,
  );
}
