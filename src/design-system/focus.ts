import { TextInput } from 'react-native';

/** Whether some text field has the focus, on whichever screen or sheet. */
export const isTyping = (): boolean => Boolean(TextInput.State.currentlyFocusedInput());

/** Keeps the focus in its text field while buttons are pressed, until the answer is called. On phones it stays there anyway. */
export const keepFocusInField = (): (() => void) => () => {};

/** Receives the keys that are typed while no field has the focus, and answers whether it takes them. Phones have none such. */
export const hearStrayKeys =
  (_hear: (key: string) => boolean): (() => void) =>
  () => {};
