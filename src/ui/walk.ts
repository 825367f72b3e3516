/** For tests alone: goes through the app by the names of what is pressed. */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
// Lets all that is waited for take its time.
import './testing';

/** The address, and the names or parts of the names of what is pressed there. */
export type Way = readonly [address: string, ...presses: string[]];

/** A piece of the screen as drawn, which the type of its component tells apart from the components around it. */
export type Element = {
  type: unknown;
  props: Record<string, unknown>;
  parent: Element | null;
  children: (Element | string)[];
  findAll: (fits: (element: Element) => boolean) => Element[];
};

export const isDrawn = ({ type }: Element) => typeof type === 'string';

const textIn = (piece: Element | string): string =>
  typeof piece === 'string' ? piece : piece.children.map(textIn).join(' ');

/** What is read out of it: its label, or else its texts. */
export const nameOf = (element: Element): string =>
  String(element.props['aria-label'] ?? element.props.accessibilityLabel ?? textIn(element));

export function isChosen({ props }: Element): boolean {
  const { selected, checked } = Object(props.accessibilityState);
  return selected === true || checked === true;
}

/** What the nearest component around the element was given under this name. */
export const given = (element: Element | null, name: string): unknown =>
  element && (element.props[name] ?? given(element.parent, name));

const page = (): Element => screen.root;
export const buttonsIn = (element: Element) =>
  element.findAll((one) => isDrawn(one) && ['button', 'tab', 'link'].includes(String(one.props.role)));

export const tap = (element: Element) => act(async () => void fireEvent.press(element));

/** Waits for what is looked for, and presses it. */
export async function tapOnce(find: () => Element | undefined) {
  await waitFor(() => expect(find()).toBeDefined());
  const found = find();
  if (found) await tap(found);
}

export const sheets = () => page().findAll((one) => isDrawn(one) && one.props['aria-modal'] === true);

/** The open sheet, or else the page. */
export const inFront = () => sheets().at(-1) ?? page();

/** What is said there to be wrong. */
export const alerts = () =>
  inFront()
    .findAll((one) => isDrawn(one) && one.props.role === 'alert')
    .map(nameOf);

/** The button, tab or row of this name, or else the first whose name holds it. */
export function named(name: string): Element | undefined {
  const found = buttonsIn(inFront()).filter((button) => nameOf(button).includes(name));
  return found.findLast((button) => nameOf(button) === name) ?? found[0];
}

export const tapNamed = (name: string) => tapOnce(() => named(name));

/** Opens the app at the address, and presses one after the other. */
export async function walk([address, ...presses]: Way): Promise<void> {
  renderRouter('./src/app', { initialUrl: address });
  // The app reads what the device has stored.
  await act(async () => {});
  for (const name of presses) await tapNamed(name);
}
