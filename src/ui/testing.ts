/** For tests alone: uses a screen as people do. Of controls with one name, they mean the one that lies in front. */
import { act, configure, fireEvent, screen, waitFor } from '@testing-library/react-native';

// A busy machine takes its time, and what is there ends the wait at once.
configure({ asyncUtilTimeout: 5000 });

const isInSheet = (control: typeof screen.root | null): boolean =>
  control !== null && (control.props['aria-modal'] === true || isInSheet(control.parent));

const spokenName = ({ props }: typeof screen.root): string =>
  props['aria-label'] ?? props.accessibilityLabel ?? '';

const MORE = ' diğer işlemler';

/** The "…" of the card whose record the name of an action begins with. */
const moreAround = (name: string | RegExp) =>
  screen
    .queryAllByRole('button', { name: new RegExp(`${MORE}$`) })
    .find(
      (control) => typeof name === 'string' && name.startsWith(spokenName(control).slice(0, -MORE.length)),
    );

/** Waits for the control, presses it, and lets what follows happen. An action may stand behind the "…" of its card. */
export async function press(name: string | RegExp, role = 'button'): Promise<void> {
  const isInSight = () => screen.queryAllByRole(role, { name }).length > 0;
  await waitFor(() => expect(isInSight() || moreAround(name)).toBeTruthy()).catch(() => {});
  const more = !isInSight() && moreAround(name);
  if (more) await act(async () => void fireEvent.press(more));
  const controls = await screen.findAllByRole(role, { name });
  const control = controls.filter(isInSheet).at(-1) ?? controls.at(-1);
  await act(async () => void fireEvent.press(control ?? screen.root));
}

export const type = (label: string | RegExp, text: string): void =>
  void fireEvent.changeText(screen.getAllByLabelText(label).at(-1) ?? screen.root, text);

/** What can be done with the record: the words that follow its name. */
export const actionsOf = (record: string): string[] =>
  screen
    .queryAllByRole('button')
    .map(spokenName)
    .filter((name) => name.startsWith(`${record} `))
    .map((name) => name.slice(record.length + 1));
