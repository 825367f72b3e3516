import { useRef, useState } from 'react';
import type { SetupStepKey } from '@/domain';
import type { SetupStep } from '@/shell/setup-status';

type Expansion = {
  expanded: SetupStepKey | null;
  /** The step that has been finished since the steps were read last. */
  finished: SetupStepKey | null;
};

const isOpen = ({ done }: SetupStep) => !done;
const isDue = ({ done, optional }: SetupStep) => !done && !optional;

/** What the guide shows of steps that have just been read: after a finished one the next that is still due. */
export function expandedStep(
  steps: readonly SetupStep[],
  { expanded, finished }: Expansion,
): SetupStepKey | null {
  if (expanded && !finished) return expanded;
  const next = steps.slice(steps.findIndex(({ key }) => key === finished) + 1);
  return (next.find(isDue) ?? steps.find(isDue) ?? next.find(isOpen))?.key ?? null;
}

/**
 * Which step is open: the one that the user has chosen or was led to, or the next one to do. After a finished step
 * that may lie out of sight, so `onNext` hears where.
 */
export function useExpandedStep(
  steps: readonly SetupStep[],
  onNext: (top: number) => void,
  asked?: SetupStepKey,
) {
  const [state, setState] = useState<Expansion & { read?: readonly SetupStep[] }>({
    expanded: asked ?? null,
    finished: null,
  });
  const leaving = useRef<SetupStepKey | 'start'>(asked && 'start');
  const { expanded, finished, read } = state;
  if (read !== steps)
    setState({ read: steps, expanded: expandedStep(steps, { expanded, finished }), finished: null });

  return {
    expanded,
    /** What the user opens stays open, also when the steps come that were read after a finished one. */
    toggle(step: SetupStepKey) {
      leaving.current = undefined;
      setState((last) => ({ ...last, expanded: step === last.expanded ? null : step, finished: null }));
    },
    finish(step: SetupStepKey) {
      leaving.current = step;
      setState((last) => ({ ...last, finished: step }));
    },
    /** Takes where a step lies, each time that its size or place changes. */
    place(step: SetupStepKey, top: number) {
      if (!leaving.current || leaving.current === step || step !== expanded) return;
      leaving.current = undefined;
      onNext(top);
    },
  };
}
