import { useNavigationContainerRef } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useBrowserBack } from './use-browser-back';

/** While a wizard has a step to go back to, every way back leads there, and not out of the screen. */
export function useStepBack(stepBack: (() => void) | undefined) {
  const navigation = useNavigationContainerRef();
  const hasStep = stepBack !== undefined;

  useBrowserBack(hasStep, () => stepBack?.());
  usePreventRemove(hasStep, ({ data: { action } }) => {
    if (action.type === 'GO_BACK' || action.type === 'POP') stepBack?.();
    else navigation.dispatch(action);
  });
}
