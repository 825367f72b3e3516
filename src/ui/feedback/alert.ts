import { Alert, press } from '@/design-system';
import type { ShowAlert } from './alert-queue';

/**
 * The system's dialog, also where the platform has none: there the `AlertHost` draws it. Android's can't be taken back
 * from the screen, but its buttons then do nothing.
 */
export const showAlert: ShowAlert = (title, message, buttons = [{ text: 'Tamam' }], options) => {
  let isOver = false;
  const answers = buttons.map(({ onPress, ...button }) => ({
    ...button,
    onPress: () => void (isOver || press(() => onPress?.())),
  }));
  Alert.alert(title, message, answers, options);
  return () => {
    isOver = true;
  };
};
