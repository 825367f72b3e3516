import { useEffect, useState } from 'react';
import { AccessibilityInfo } from '@/design-system';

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
