import { type Href, useRouter } from 'expo-router';
import { NavigationContext } from 'expo-router/react-navigation';
import { useContext } from 'react';

/** Opens a screen, and only one: a second tap, made before the first has shown its screen, does nothing. */
export function useOpen(): (href: Href) => void {
  const router = useRouter();
  const navigation = useContext(NavigationContext);
  return (href) => {
    if (navigation?.isFocused() ?? true) router.push(href);
  };
}
