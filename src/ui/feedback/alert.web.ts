import type { Alert } from '@/design-system';
import { pushAlert } from './alert-queue';

export const showAlert: typeof Alert.alert = (title, message, buttons = [{ text: 'Tamam' }], options) =>
  pushAlert({ title, message, buttons, options });
