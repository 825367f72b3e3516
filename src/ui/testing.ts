/** For tests alone: uses a screen as people do. Of controls with one name, they mean the last, which lies in front. */
import { act, fireEvent, screen } from '@testing-library/react-native';

/** Waits for the control, presses it, and lets what follows happen. */
export async function press(name: string | RegExp, role = 'button'): Promise<void> {
  const control = (await screen.findAllByRole(role, { name })).at(-1);
  await act(async () => void fireEvent.press(control ?? screen.root));
}

export const type = (label: string | RegExp, text: string): void =>
  void fireEvent.changeText(screen.getAllByLabelText(label).at(-1) ?? screen.root, text);
