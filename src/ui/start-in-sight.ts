import { createContext, useRef } from 'react';
import { type LayoutChangeEvent, type ScrollView, useWindowDimensions } from '@/design-system';
import { s } from './constants';

/** What the chosen one of a row that scrolls sideways tells its place to. */
export const ShowChosenContext = createContext<((event: LayoutChangeEvent) => void) | undefined>(undefined);

/** Scrolls a row from one edge of the screen to the other once, to what is chosen from the start. */
export function useChosenInSight() {
  const { width } = useWindowDimensions();
  const row = useRef<ScrollView>(null);
  const hasMoved = useRef(false);
  const showChosen = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const end = layout.x + layout.width;
    if (!hasMoved.current) row.current?.scrollTo({ x: Math.max(0, end + s.xl - width), animated: false });
    hasMoved.current = true;
  };
  return { row, showChosen };
}
