import { type Href, router, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { invalidateQueries } from '@/data';
import { goBack } from './go-back';
import { useUnsavedChangesGuard } from './use-unsaved-changes-guard';

type FormState = {
  /** Whether leaving now would lose something; the user is asked then. */
  dirty: boolean;
  /** The beginnings of the query keys whose answers the save makes outdated. */
  outdates: readonly string[];
};

/** Saves and, when that succeeds, leaves for the page of the saved record, or back without one. */
type SaveAndLeave = <Saved>(
  save: () => Promise<Saved | undefined>,
  pageOf?: (saved: Saved) => Href,
) => Promise<void>;

/** The end of every form: its save, and the way out of it. */
export function useSaveAndLeave({ dirty, outdates }: FormState): SaveAndLeave {
  const { allowLeave } = useUnsavedChangesGuard(dirty);
  const inFront = useIsFocused();
  const [leave, setLeave] = useState<() => void>();

  // The user may have gone on to another screen meanwhile, which is not ours to close.
  useEffect(() => {
    if (inFront) leave?.();
  }, [inFront, leave]);

  return async (save, pageOf) => {
    if (leave) return;
    const saved = await save();
    if (!saved) return;
    for (const prefix of outdates) invalidateQueries(prefix);
    allowLeave();
    const page = pageOf?.(saved);
    setLeave(() => (page ? () => router.replace(page) : goBack));
  };
}
