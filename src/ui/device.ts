import { useContext, useEffect, useState } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { AccessibilityInfo } from '@/design-system';

const NONE = { top: 0, right: 0, bottom: 0, left: 0 };

/** The room that the system's bars and the camera take at the edges. */
export const useInsets = () => useContext(SafeAreaInsetsContext) ?? NONE;

/** Whether the system asks for less motion; false until it has answered. */
export function useReducedMotion(): boolean {
  const [reduced, setReduced] = useState(false);
  useEffect(() => {
    let shown = true;
    AccessibilityInfo.isReduceMotionEnabled().then(
      (answer) => shown && setReduced(answer),
      () => {},
    );
    const changes = AccessibilityInfo.addEventListener('reduceMotionChanged', setReduced);
    return () => {
      shown = false;
      changes.remove();
    };
  }, []);
  return reduced;
}
