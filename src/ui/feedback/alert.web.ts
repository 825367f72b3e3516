/*
 * Queues the alert for `AlertHost`; the returned function withdraws it.
 */
import { pushAlert, type ShowAlert } from './alert-queue';

export const showAlert: ShowAlert = (title, message, buttons = [{ text: 'Tamam' }], options) =>
  pushAlert({ title, message, buttons, options });
