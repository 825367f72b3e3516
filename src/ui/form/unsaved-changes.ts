import { type Href, router, useIsFocused, useNavigationContainerRef } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAuth, useIsScreenFocused } from '@/data';
import { showAlert } from '../feedback/alert';
import { goBackTo } from '../screens/navigation';
import { useKeepContent } from '../screens/require-permission';
import { giveUpUnanswered } from './drafts';
import { useBrowserBack } from './use-browser-back';
import type { Form } from './use-form';

/**
 * Asks before a form with unsaved changes is left, whichever way the user leaves it. `ask` is for a
 * screen that can still save them, or keeps them.
 * `allowLeave` ends that for good: call it right before leaving after a save or a delete.
 */
export function useUnsavedChangesGuard(
  dirty: boolean,
  ask: (leave: () => void) => void,
): { allowLeave: () => void } {
  const navigation = useNavigationContainerRef();
  // Once the session has ended nothing can be saved here, and the way to sign-in must be free.
  const signedIn = useAuth().status === 'authenticated';
  const leaveAllowed = useRef(false);
  const allowLeave = () => {
    leaveAllowed.current = true;
  };

  useKeepContent(dirty);
  useBrowserBack(dirty && signedIn, ask);
  usePreventRemove(dirty && signedIn, ({ data: { action } }) => {
    const leave = () => {
      allowLeave();
      // From the root, as it came: sent from this screen, it could move only this screen's own stack.
      navigation.dispatch(action);
    };
    if (leaveAllowed.current) leave();
    else ask(leave);
  });

  return { allowLeave };
}

type Unsaved = Pick<Form<object>, 'locked'> & Partial<Pick<Form<object>, 'isSaving'>>;
type Leavable = Unsaved & Pick<Form<object>, 'dirty'>;

/** Most saves have ended by then. Whoever waits longer would think that the app hangs. */
const patienceMs = 2000;

/**
 * Leaves a form, after a question if that would lose something. A save that is on its way is waited for a moment, as
 * it mostly leads on by itself: whoever presses again is asked at once.
 */
export function useLeaveForm({ dirty, locked, isSaving = false }: Leavable): (leave: () => void) => void {
  const [waiting, setWaiting] = useState<{ leave: () => void }>();
  const takeBack = useRef(() => {});
  const inFront = useIsScreenFocused();
  const ask = locked || isSaving ? confirmUnanswered : dirty ? confirmDiscard : null;

  const decide = (leave: () => void) => {
    setWaiting(undefined);
    if (ask) takeBack.current = ask(leave);
    else leave();
  };
  const endWaiting = useEffectEvent(({ leave }: { leave: () => void }) => {
    if (inFront) decide(leave);
    else setWaiting(undefined);
  });
  useEffect(() => {
    if (!waiting) return;
    if (!isSaving) return endWaiting(waiting);
    const patience = setTimeout(() => endWaiting(waiting), patienceMs);
    return () => clearTimeout(patience);
  }, [waiting, isSaving]);
  // The question goes with what it is about.
  useEffect(() => (ask ? () => takeBack.current() : undefined), [ask]);

  return (leave) => (isSaving && !waiting ? setWaiting({ leave }) : decide(leave));
}

/** Asks before a form is left that holds changes, or whose last save got no answer. */
export const useFormGuard = (form: Leavable) =>
  useUnsavedChangesGuard(form.dirty || form.locked, useLeaveForm(form));

/** Collects the forms in a part of a screen that hold something unsaved, and asks about them before it is left. */
export function useUnsavedForms() {
  const [forms, setForms] = useState<readonly Unsaved[]>([]);
  const all = {
    dirty: forms.length > 0,
    locked: forms.some(({ locked }) => locked),
    isSaving: forms.some(({ isSaving }) => isSaving),
  };
  useFormGuard(all);
  return { setForms, leave: useLeaveForm(all) };
}

type FormEnd = Partial<Unsaved> & {
  /** Whether leaving without a save would lose something; the user is asked then. */
  dirty: boolean;
  /** Where the form goes back to, if that is a certain page. */
  backTo?: Href;
};

/** Runs the save; when it gives a record, leaves for that record's page, or back if it has none. */
type SaveAndLeave = <Saved>(
  save: () => Promise<Saved | undefined>,
  pageOf?: (saved: Saved) => Href | undefined,
) => Promise<void>;

/**
 * The two ways out of a form that fills its screen: saved, or after a question if changes would be lost. Until
 * then it stays, also where a colleague ends what it edits.
 */
export function useSaveAndLeave({ dirty, locked = false, backTo, ...form }: FormEnd): SaveAndLeave {
  // A save empties the form, and still has to lead on from it.
  const [isSaving, setSaving] = useState(false);
  const { allowLeave } = useFormGuard({ dirty, locked, isSaving: isSaving || form.isSaving });
  useKeepContent(dirty || locked || isSaving, { outlivesRecord: true });
  const inFront = useIsFocused();
  const saved = useRef(false);
  const [exit, setExit] = useState<{ page?: Href }>();

  // The user may have opened another screen meanwhile; this one then closes on their return.
  useEffect(() => {
    if (!exit || !inFront) return;
    if (exit.page) router.replace(exit.page);
    else goBackTo(backTo);
  }, [exit, inFront, backTo]);

  return async (save, pageOf) => {
    // A press on a screen that is sliding away would create the record again.
    if (saved.current) return;
    setSaving(true);
    const record = await save();
    if (!record) return setSaving(false);
    saved.current = true;
    allowLeave();
    setExit({ page: pageOf?.(record) });
  };
}

/** Asks whether changes that aren't saved may go, and leaves if so. */
const confirmDiscard = (leave: () => void) =>
  showAlert(
    'Kaydedilmemiş değişiklikler',
    'Değişiklikleriniz kaybolacak. Çıkmak istediğinize emin misiniz?',
    [
      { text: 'Düzenlemeye devam et', style: 'cancel' },
      { text: 'Çık', style: 'destructive', onPress: leave },
    ],
  );

/** Asks whoever leaves a form before it is known what came of its save. What they enter afterwards is meant as new. */
const confirmUnanswered = (leave: () => void) =>
  showAlert(
    'İşlem yapılmış olabilir',
    'Son denemenin yanıtı alınamadı. Kalıp yeniden denerseniz sonucu belli olur; ikinci kez yapılmaz. Çıkarsanız yeniden girmeden önce yapılıp yapılmadığına bakın.',
    [
      { text: 'Formda kal', style: 'cancel' },
      {
        text: 'Çık',
        style: 'destructive',
        onPress() {
          giveUpUnanswered();
          leave();
        },
      },
    ],
  );
