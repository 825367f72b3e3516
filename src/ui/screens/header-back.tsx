import { router } from 'expo-router';
import { HeaderBackButton } from 'expo-router/react-navigation';
import { StyleSheet } from '@/design-system';
import { MIN_TOUCH, theme } from '../constants';
import { drawsBackArrow } from '../platform';

// The app's start leads each user home, and whoever isn't signed in to sign-in.
const leave = () => (router.canGoBack() ? router.back() : router.replace('/'));

/** The way back from a screen, also from one that a link has opened and that has nothing below it. */
export const headerBack = ({ canGoBack }: { canGoBack?: boolean }) =>
  canGoBack && drawsBackArrow ? null : (
    <HeaderBackButton
      accessibilityLabel="Geri"
      tintColor={theme.textPrimary}
      onPress={leave}
      style={styles.button}
    />
  );

// Large enough to touch, in no more room than the library gives the arrow, so that the title stays where it is.
const styles = StyleSheet.create({
  button: { marginHorizontal: 4, marginVertical: 0, minHeight: MIN_TOUCH, paddingHorizontal: 7 },
});
