import { useEffect, useState } from 'react';
import {
  describeError,
  getOfflineCacheScope,
  holdReaders,
  isConflict,
  isOfflineError,
  isOutcomeUnknown,
  mayDouble,
  onResume,
  untilReadAgain,
} from '@/data';
import { getPressCount, spendTap } from '@/design-system';
import { beginOperation } from './operation-status';
import { clearMessage, dropError, getScreenMessage, showError, showSuccess } from './screen-message';

export type ActionOptions<Result = unknown> = {
  /** What the banner says while the action runs; with null there is none. */
  pending?: string | null;
  /** What the screen says once it has succeeded. */
  success?: string | ((result: Result) => string | undefined);
  /** What is said of a failure that has no text of its own. */
  fallback?: string;
  /** The user goes on to something else after a success, and needn't wait until the screen shows what has changed. */
  movesOn?: boolean;
};

/**
 * Runs an action under the name of its control and gives its result, or nothing when it failed. Until it has ended
 * and the screen shows what has changed, the same control's further presses do nothing.
 */
type Run = <Result>(
  key: string,
  action: () => Promise<Result>,
  options?: ActionOptions<Result>,
) => Promise<Result | undefined>;

type ActionState = {
  /** The key of the action that runs; of several, the one that started last. */
  busy: string | null;
  run: Run;
};

/** Runs what the controls of a screen do. The screen says how it ended. */
export function useAction(): ActionState {
  const [busy, setBusy] = useState<string | null>(null);
  const [run] = useState(() =>
    createRun(setBusy, (error, _, owner) => error && showError(error, owner), dropError),
  );
  return { busy, run };
}

export type LocalAction = ActionState & { error: string | null; setError: (error: string | null) => void };

/**
 * For a sheet or a panel, which shows a failure itself, where the user looks. It may go with its step once that is
 * done, be it by a colleague or by an action whose answer was lost: then the screen says what came of it.
 */
export function useLocalAction(): LocalAction {
  const [busy, setBusy] = useState<string | null>(null);
  const [error, setText] = useState<string | null>(null);
  const [panel] = useState(() => createPanel(setText));
  useEffect(() => panel.open(), [panel]);
  const drop = (text: string) => setText((last) => (last === text ? null : last));
  const [run] = useState(() => createRun(setBusy, panel.tell, drop));
  return { busy, run, error, setError: (error) => panel.tell(error) };
}

const DONE = 'İşlem yapıldı.';

/** Tells what came of an action where its panel can't any more. */
type Epilogue = () => void;

function createPanel(setText: (text: string | null) => void) {
  let isGone = false;
  /** What the panel must not take with it, unless the user closes it. */
  let kept: { epilogue: Epilogue; pressCount: number } | null = null;
  return {
    tell(text: string | null, epilogue?: Epilogue) {
      kept = epilogue ? { epilogue, pressCount: getPressCount() } : null;
      if (isGone && epilogue) epilogue();
      else setText(text);
    },
    open() {
      isGone = false;
      return () => {
        isGone = true;
        if (kept?.pressCount === getPressCount()) kept.epilogue();
      };
    },
  };
}

function createRun(
  setBusy: (key: string | null) => void,
  setError: (error: string | null, epilogue?: Epilogue, owner?: string | null) => void,
  /** Takes an error back that is still shown. */
  dropError: (error: string) => void,
): Run {
  let running: readonly string[] = [];
  const setRunning = (keys: readonly string[]) => {
    running = keys;
    setBusy(keys.at(-1) ?? null);
  };

  return async <Result>(
    key: string,
    action: () => Promise<Result>,
    { pending, success, fallback = 'İşlem yapılamadı.', movesOn = false }: ActionOptions<Result> = {},
  ) => {
    if (running.includes(key)) return undefined;
    spendTap();
    setRunning([...running, key]);
    setError(null);
    clearMessage();
    const endOperation = pending === null ? undefined : beginOperation(pending);
    const owner = getOfflineCacheScope();
    /** What has been done is told as done, also when its text can't make anything of the answer. */
    const textOf = (result: Result) => {
      try {
        return typeof success === 'function' ? success(result) : success;
      } catch {
        return DONE;
      }
    };
    try {
      const result = await holdReaders(action);
      if (!movesOn) await untilReadAgain();
      const text = textOf(result);
      if (text) showSuccess(text, owner);
      return result;
    } catch (error) {
      const text = describeError(error, fallback);
      /** The service does a repeated write once, and answers what came of the first. */
      const askAgain = () => {
        // Another user's session, or another company, would do it a second time.
        if (getOfflineCacheScope() !== owner) return;
        holdReaders(action).then(
          (result) => {
            const text = textOf(result);
            // An action without a text may have told by itself what came of it.
            if (text || !getScreenMessage()) showSuccess(text ?? DONE);
          },
          (failure: unknown) => showError(describeError(failure, fallback)),
        );
      };
      const tell = () => showError(text, owner);
      if (mayDouble(error)) setError(text, askAgain, owner);
      else setError(text, isConflict(error) || isOutcomeUnknown(error) ? tell : undefined, owner);
      if (isOfflineError(error)) onceResumed(() => dropError(text));
      return undefined;
    } finally {
      endOperation?.();
      setRunning(running.filter((other) => other !== key));
    }
  };
}

/** Runs once the connection is back. */
function onceResumed(work: () => void): void {
  const stop = onResume(() => {
    stop();
    work();
  });
}
