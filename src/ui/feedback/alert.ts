import { Alert } from '@/design-system';

/** The system's dialog, also where the platform has none: there the `AlertHost` draws it. */
export const showAlert: typeof Alert.alert = (title, message, buttons = [{ text: 'Tamam' }], options) =>
  Alert.alert(title, message, buttons, options);
