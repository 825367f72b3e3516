/*
 * Draws the placeholder for content that is being read: a card with a spinner, a hint and pulsing
 * bars, read out as one progress element. All bars share a single animated opacity, so they pulse
 * in step without rendering again. The full-screen form wraps the same skeleton with its defaults.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, Animated, Text, View } from '@/design-system';
import { useReducedMotion } from '../device';
import { nativeAnimations } from '../platform';
import { kitStyles } from '../styles';

type LoadingSkeletonProps = {
  /** How many placeholder bars it draws. */
  rows?: number;
  label?: string;
  testID?: string;
};

export function LoadingSkeleton({
  rows = 4,
  label = 'Veriler hazırlanıyor',
  testID = 'loading-skeleton',
}: LoadingSkeletonProps) {
  // With the default of 4 rows, three bars span the full width and the last one 70%, like the end
  // of a paragraph.
  const opacity = usePulse();
  return (
    <View accessible role="progressbar" aria-label="Yükleniyor" style={kitStyles.loadingCard} testID={testID}>
      <View style={kitStyles.loadingHead}>
        <ActivityIndicator aria-hidden size="large" />
        <View style={kitStyles.flex}>
          <Text style={kitStyles.loadingTitle}>Yükleniyor</Text>
          <Text style={kitStyles.loadingHint}>{label}</Text>
        </View>
      </View>
      {Array.from({ length: rows }, (_, row) => (
        <Animated.View
          // biome-ignore lint/suspicious/noArrayIndexKey: the bars have no identity but their place.
          key={row}
          style={[kitStyles.skeletonRow, { opacity, width: row === rows - 1 ? '70%' : '100%' }]}
        />
      ))}
    </View>
  );
}

/** An opacity that swells and fades without end, unless the system asks for less motion. */
function usePulse(): Animated.Value {
  const reducedMotion = useReducedMotion();
  // Kept in state so that each render gets the same value; a new one would cut the bars off from
  // the running animation.
  const [opacity] = useState(() => new Animated.Value(0.45));
  useEffect(() => {
    // The bars then rest at the opacity they have, 0.45 if no pulse has run.
    if (reducedMotion) return;
    const towards = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 700, useNativeDriver: nativeAnimations });
    // Ends at the 0.45 it began with, so the loop repeats without a jump; one round takes 1.4
    // seconds.
    const pulse = Animated.loop(Animated.sequence([towards(1), towards(0.45)]));
    pulse.start();
    // Runs on unmount and when the motion setting changes; without it the endless loop would go
    // on.
    return () => pulse.stop();
  }, [opacity, reducedMotion]);
  return opacity;
}

export function FullScreenLoader() {
  return (
    <View style={kitStyles.loaderHost}>
      <LoadingSkeleton />
    </View>
  );
}
