import {
  createContext,
  type Dispatch,
  type ReactNode,
  type RefObject,
  type SetStateAction,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useConnectivity } from '@/data';
import { type ScrollView, StyleSheet, View } from '@/design-system';
import type { FieldError } from '@/domain';
import { s } from '../constants';
import { Notice } from '../feedback/notice';
import { kitStyles } from '../styles';
import type { Form } from './use-form';

type ShownError = { message: string; place: RefObject<View | null> };

const ShownErrors = createContext<Set<ShownError> | null>(null);

/** Registers an error that a field shows with the form around it; the field puts the ref where it stands. */
export function useShownError(message: string): RefObject<View | null> {
  const shown = useContext(ShownErrors);
  const place = useRef<View>(null);
  useEffect(() => {
    const error = { message, place };
    shown?.add(error);
    return () => void shown?.delete(error);
  }, [shown, message]);
  return place;
}

const SaveHolds = createContext<Dispatch<SetStateAction<number>>>(() => {});

/**
 * For what enters something into the form around it once that has been read, when the user may be at the save
 * button already: the save waits until the hold is let go of.
 */
export function useHoldSave(): () => () => void {
  const setHolds = useContext(SaveHolds);
  return () => {
    setHolds((count) => count + 1);
    return () => setHolds((count) => count - 1);
  };
}

type FormBodyProps = {
  form: Pick<Form<object>, 'fieldErrors' | 'locked' | 'setHolds'>;
  /** What to scroll to new errors; a form that is in sight as a whole needs none. */
  scrollRef?: RefObject<ScrollView | null>;
  children: ReactNode;
};

/** The fields of a form. It says itself what was refused and no field shows, such as an error of a hidden one. */
export function FormBody({ form, scrollRef, children }: FormBodyProps) {
  const { fieldErrors, locked, setHolds } = form;
  const body = useRef<View>(null);
  const [shown] = useState(() => new Set<ShownError>());
  const [unshown, setUnshown] = useState<readonly FieldError[]>([]);
  const known = useRef(fieldErrors);

  useEffect(() => {
    const atFields = [...shown].map(({ message }) => message);
    const missing = fieldErrors.filter(
      ({ message }) => countOf(message, atFields) < countOf(message, fieldErrors.map(messageOf)),
    );
    setUnshown(missing);
    const hasNew = fieldErrors.some((error) => !known.current.includes(error));
    known.current = fieldErrors;
    if (!hasNew) return;
    if (missing.length > 0) scrollRef?.current?.scrollTo({ y: 0 });
    else if (scrollRef) scrollToFirst(shown, body.current, scrollRef.current);
  }, [fieldErrors, shown, scrollRef]);

  useEffect(() => {
    if (locked) scrollRef?.current?.scrollTo({ y: 0 });
  }, [locked, scrollRef]);

  return (
    <ShownErrors value={shown}>
      {locked && <LockedNotice />}
      <View ref={body} style={[styles.body, locked && kitStyles.locked]}>
        {unshown.length > 0 && (
          <Notice tone="error">{[...new Set(unshown.map(messageOf))].join('\n')}</Notice>
        )}
        <SaveHolds value={setHolds}>{children}</SaveHolds>
      </View>
    </ShownErrors>
  );
}

/** Says without a connection what becomes of a save. It comes up where no field moves away under the finger. */
export function ConnectionNotice({ form: { canWait } }: { form: Pick<Form<object>, 'canWait'> }) {
  const { online } = useConnectivity();
  return !online && <Notice>{canWait ? WAITS : NEEDS_CONNECTION}</Notice>;
}

const WAITS = 'Bağlantı yok. Kaydınız telefonda bekler, bağlantı gelince gönderilir.';
const NEEDS_CONNECTION = 'Kaydetmek için internet bağlantısı gerekir.';

export const LockedNotice = () => (
  <Notice tone="warning">
    İşlem yapılmış olabilir; sonucu belli olana kadar girdikleriniz değiştirilemez. Yeniden deneyin: ikinci
    kez yapılmaz.
  </Notice>
);

const styles = StyleSheet.create({
  body: { gap: s.md },
});

const messageOf = ({ message }: FieldError) => message;
const countOf = (text: string, texts: readonly string[]) => texts.filter((other) => other === text).length;

/** How much stays in sight above an error: its field and the label. */
const ROOM_ABOVE = 120;

function scrollToFirst(errors: Iterable<ShownError>, body: View | null, scroll: ScrollView | null) {
  if (!body) return;
  let first = Number.POSITIVE_INFINITY;
  for (const { place } of errors) {
    place.current?.measureLayout(body, (_left, top) => {
      if (top >= first) return;
      first = top;
      scroll?.scrollTo({ y: Math.max(0, top - ROOM_ABOVE) });
    });
  }
}
