import {
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { Keyboard, type TextInputElement } from '@/design-system';

type Input = RefObject<TextInputElement | null>;

const Inputs = createContext<Set<Input> | null>(null);

/** The fields of a screen or sheet, through which the keyboard's Enter leads. */
export function FieldOrder({ children }: { children: ReactNode }) {
  const [inputs] = useState(() => new Set<Input>());
  return <Inputs value={inputs}>{children}</Inputs>;
}

/** Makes Enter lead on from a text input. It goes to the next one in reading order, and never sends the form. */
export function useNextField({ multiline = false, editable = true } = {}) {
  const inputs = useContext(Inputs);
  const ref = useRef<TextInputElement>(null);
  useEffect(() => {
    if (!inputs || !editable) return;
    inputs.add(ref);
    return () => void inputs.delete(ref);
  }, [inputs, editable]);

  if (!inputs || multiline) return { ref };
  const goOn = async () => {
    const places = await Promise.all([...inputs].map(placeOf));
    places.sort(byPlace);
    const next = places[places.findIndex(({ input }) => input === ref) + 1];
    if (next) next.input.current?.focus();
    else Keyboard.dismiss();
  };
  return { ref, onSubmitEditing: goOn, returnKeyType: 'next', submitBehavior: 'submit' } as const;
}

type Place = { input: Input; top: number; left: number };

const placeOf = (input: Input) =>
  new Promise<Place>((resolve) => {
    input.current?.measureInWindow((left, top) => resolve({ input, top, left }));
  });

/** Fields side by side may stand a line of their labels apart. */
const SAME_ROW = 30;

const byPlace = (a: Place, b: Place) =>
  Math.abs(a.top - b.top) < SAME_ROW ? a.left - b.left : a.top - b.top;
