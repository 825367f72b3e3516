import { type Href, router, useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { invalidateQueries } from '@/data';
import { goBackTo } from './go-back';
import { useUnsavedChangesGuard } from './use-unsaved-changes-guard';

type FormEnd = {
  /** Whether leaving without a save would lose something; the user is asked then. */
  dirty: boolean;
  /** Prefixes of the query keys whose answers the save makes outdated. */
  invalidate?: readonly string[];
  /** Where the form goes back to, if that is a certain page. */
  backTo?: Href;
};

/** Runs the save; when it gives a record, leaves for that record's page, or back if it has none. */
type SaveAndLeave = <Saved>(
  save: () => Promise<Saved | undefined>,
  pageOf?: (saved: Saved) => Href | undefined,
) => Promise<void>;

/** The two ways out of a form: saved, or after a question if changes would be lost. */
export function useSaveAndLeave({ dirty, invalidate = [], backTo }: FormEnd): SaveAndLeave {
  const { allowLeave } = useUnsavedChangesGuard(dirty);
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
    const record = await save();
    if (!record) return;
    saved.current = true;
    for (const prefix of invalidate) invalidateQueries(prefix);
    allowLeave();
    setExit({ page: pageOf?.(record) });
  };
}
