import { useRef } from 'react';

/** Takes the only thing that fits what Enter has ended in a search, and once alone when it is pressed twice. */
export function useOnlyMatch<Item>(
  find: (text: string) => Promise<readonly Item[]>,
  take: (item: Item) => void,
) {
  const entered = useRef<string>(undefined);
  return async (text: string) => {
    entered.current = text;
    // What shows the search tells of a failure.
    const [only, ...others] = await find(text).catch(() => []);
    if (entered.current !== text) return;
    entered.current = undefined;
    if (only && others.length === 0) take(only);
  };
}
