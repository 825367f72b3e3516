import { useLocalSearchParams } from 'expo-router';
import { createContext, use, useEffect, useState } from 'react';

/** What stands around a record on its page. */
type Frame = { subtitle: boolean; amount: boolean; footer: boolean; tabs: readonly string[] };

/** Each kind of page as its last record had it, so that the next one finds its room while it is read. */
const frames = new WeakMap<object, Frame>();

const NOTHING = { id: '', name: '' };

/** The record whose row was pressed last, until its page is there. */
let opened = NOTHING;

/** The entry of the screen among those of its area, which stands for its kind of page. */
export const ScreenEntryContext = createContext<object | null>(null);

/** Keeps what the page has around its record. */
export function useKeptFrame({ subtitle, amount, footer, tabs }: Frame): void {
  const entry = use(ScreenEntryContext);
  const labels = tabs.join('\n');
  useEffect(() => {
    if (entry) frames.set(entry, { subtitle, amount, footer, tabs: labels ? labels.split('\n') : [] });
  }, [entry, subtitle, amount, footer, labels]);
  useEffect(() => {
    // The record's further pages, such as its form, have no such head.
    opened = NOTHING;
  }, []);
}

/** The id of the record that a list draws its row for. */
export const RowIdContext = createContext('');

/** For what opens the record of its row: keeps the name that stands there, by which the page is headed at once. */
export function useOpenedName(name: string | undefined): () => void {
  const id = use(RowIdContext);
  return () => {
    if (id && name) opened = { id, name };
  };
}

/** What is known of a page whose record is on its way; nothing for the first of its kind that no list has named. */
export function useKnownFrame(): (Partial<Frame> & { title: string }) | undefined {
  const { id } = useLocalSearchParams<{ id?: string }>();
  const entry = use(ScreenEntryContext);
  const [known] = useState(() => {
    const frame = entry ? frames.get(entry) : undefined;
    const name = id && opened.id === id ? opened.name : '';
    return frame || name ? { ...frame, title: name } : undefined;
  });
  return known;
}
