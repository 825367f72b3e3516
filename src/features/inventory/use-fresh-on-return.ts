import { useEffect } from 'react';
import { type QueryResult, useIsScreenFocused } from '@/data';

/** Asks again when the user comes back to the screen, unless the answer is still fresh. */
export function useFreshOnReturn({ revalidate }: Pick<QueryResult<unknown>, 'revalidate'>) {
  const isFocused = useIsScreenFocused();
  useEffect(() => {
    if (isFocused) revalidate();
  }, [isFocused, revalidate]);
}
