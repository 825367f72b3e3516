import { useNavigationContainerRef } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useRef } from 'react';
import { useAuth } from '@/data';
import { confirmDiscard } from './ask-before-loss';
import { useBrowserBack } from './use-browser-back';

/**
 * Asks before a form with unsaved changes is left, whichever way the user leaves it.
 * `allowLeave` ends that for good: call it right before leaving after a save or a delete.
 */
export function useUnsavedChangesGuard(dirty: boolean): { allowLeave: () => void } {
  const navigation = useNavigationContainerRef();
  // Once the session has ended nothing can be saved here, and the way to sign-in must be free.
  const signedIn = useAuth().status === 'authenticated';
  const leaveAllowed = useRef(false);
  const allowLeave = () => {
    leaveAllowed.current = true;
  };

  useBrowserBack(dirty && signedIn);
  usePreventRemove(dirty && signedIn, ({ data: { action } }) => {
    const leave = () => {
      allowLeave();
      // From the root, as it came: sent from this screen, it could move only this screen's own stack.
      navigation.dispatch(action);
    };
    if (leaveAllowed.current) leave();
    else confirmDiscard(leave);
  });

  return { allowLeave };
}
