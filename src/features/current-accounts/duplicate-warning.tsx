/*
 * Searches for accounts that match the typed details and names them in a warning, or renders
 * nothing. A change to an input restarts the pause, so the search goes out after half a second
 * without typing.
 */
import { useEffect, useState } from 'react';
import { Notice } from '@/ui';
import { accounts, type DuplicateMatch } from './accounts-api';

type DuplicateWarningProps = {
  taxIdentifier: string;
  name: string;
  phone: string;
  email: string;
  /** The account that is being edited. */
  excludeId?: string;
};

const PAUSE_MS = 500;

/** Tells while somebody types that the account may exist already. */
export function DuplicateWarning({ taxIdentifier, name, phone, email, excludeId }: DuplicateWarningProps) {
  const [matches, setMatches] = useState<DuplicateMatch[]>([]);

  useEffect(() => {
    const query = {
      taxIdentifier: taxIdentifier.trim() || undefined,
      name: name.trim() || undefined,
      phone: phone.trim() || undefined,
      email: email.trim() || undefined,
    };
    // When all four inputs are blank there is nothing to search for, and earlier matches are
    // cleared. excludeId alone doesn't start a search.
    if (!Object.values(query).some(Boolean)) return setMatches([]);
    let isLatest = true;
    const show = (found: DuplicateMatch[]) => isLatest && setMatches(found);
    const pause = setTimeout(
      () =>
        accounts
          .duplicates({ ...query, excludeId })
          .fetch()
          .then(show, () => show([])),
      PAUSE_MS,
    );
    return () => {
      // Clearing the timer can't stop a request that has already gone out, so the flag makes show
      // ignore its late answer.
      isLatest = false;
      clearTimeout(pause);
    };
  }, [taxIdentifier, name, phone, email, excludeId]);

  if (matches.length === 0) return null;
  const known = matches.map(({ code, name, reason }) => `${code} · ${name} (${reason})`);
  return <Notice tone="warning">{`Bu cari zaten kayıtlı olabilir: ${known.join('; ')}`}</Notice>;
}
