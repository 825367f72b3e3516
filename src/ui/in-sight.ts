import { createContext, use, useEffect, useEffectEvent, useRef } from 'react';
import {
  type LayoutChangeEvent,
  type LayoutRectangle,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  useWindowDimensions,
} from '@/design-system';
import { s } from './constants';

type Show = (place: LayoutRectangle) => void;

/** Brings a part of the row around it into sight. */
export const ShowInRowContext = createContext<Show | undefined>(undefined);

/** A row that scrolls sideways from one edge of the screen to the other, and shows what is chosen in it whole. */
export function useSidewaysRow() {
  const { width } = useWindowDimensions();
  const row = useRef<ScrollView>(null);
  const offset = useRef(0);
  const hasShown = useRef(false);
  const show: Show = (place) => {
    const least = place.x + place.width + s.xl - width;
    const most = Math.max(0, place.x - s.xl);
    const x = Math.min(Math.max(offset.current, least), most);
    if (x !== offset.current) row.current?.scrollTo({ x, animated: hasShown.current });
    hasShown.current = true;
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    offset.current = nativeEvent.contentOffset.x;
  };
  return { show, scroll: { ref: row, onScroll, scrollEventThrottle: 50 } };
}

/** For a part of such a row: the listener to its layout, by which it comes into sight once it is chosen. */
export function useInSight(chosen: boolean) {
  const show = use(ShowInRowContext);
  const place = useRef<LayoutRectangle>(null);
  const showPlace = useEffectEvent(() => place.current && show?.(place.current));
  useEffect(() => {
    if (chosen) showPlace();
  }, [chosen]);
  return ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    place.current = layout;
    if (chosen) show?.(layout);
  };
}
