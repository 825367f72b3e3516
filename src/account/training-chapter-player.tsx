/*
 * Shows one chapter a step at a time, with buttons back and forth, and reports to the parent when
 * the last step is completed. The current step is local state and is saved nowhere, so leaving a
 * chapter and opening it again begins at the first step. Which chapter follows, and how completion
 * is stored, is up to the parent.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, useAccent, View } from '@/design-system';
import type { TrainingChapter } from '@/domain';
import { useCanOpen } from '@/shell/screens/can-open';
import { Button, kitStyles, Muted, Panel, Screen, SectionTitle, s, theme } from '@/ui';

type ChapterPlayerProps = {
  chapter: TrainingChapter;
  /**
   * Counts from 1. When it equals total, the last step offers to finish the training and not just
   * the chapter.
   */
  position: number;
  total: number;
  /** Offers the screen that the chapter is about to those who may see it. */
  opensScreen: boolean;
  onComplete: () => Promise<void>;
  onClose: () => void;
};

/** Walks through the steps of one chapter. */
export function ChapterPlayer({
  chapter,
  position,
  total,
  opensScreen,
  onComplete,
  onClose,
}: ChapterPlayerProps) {
  const router = useRouter();
  const { fill, tint } = useAccent();
  // Belongs to the mounted component and isn't reset by a new chapter prop. A parent that goes
  // straight on to another chapter has to remount the player, for example with a key.
  const [index, setIndex] = useState(0);
  const [completing, setCompleting] = useState(false);
  const { title, steps, mobileRoute } = chapter;
  // The hook runs on every render, even when opensScreen is false, because hooks can't be called
  // conditionally. The button needs both: the parent's offer and the user's right to the route.
  const mayOpenScreen = useCanOpen()(mobileRoute);
  const step = steps[index];
  const isLast = index === steps.length - 1;

  // The button keeps its loading state from here on, since completing isn't set back in this
  // component. It ends when the parent replaces or closes the player.
  const complete = () => {
    setCompleting(true);
    onComplete();
  };

  // The bars are filled up to and including the current step: at index 2 of 5, three are coloured.
  // They are hidden from screen readers because the panel says the same in words, "Adım 3 / 5".
  return (
    <Screen testID="training-chapter">
      <Muted>{`${position}/${total} · ${title}`}</Muted>
      <View aria-hidden style={styles.steps}>
        {steps.map((other, place) => (
          <View key={other.title} style={[styles.step, place <= index && { backgroundColor: fill }]} />
        ))}
      </View>
      {step && (
        <Panel>
          <Muted>{`Adım ${index + 1} / ${steps.length}`}</Muted>
          <SectionTitle>{step.title}</SectionTitle>
          <Text style={kitStyles.body}>{step.body}</Text>
          {step.tip && (
            <View style={[kitStyles.notice, { backgroundColor: tint }]}>
              <Text style={kitStyles.body}>
                <Text style={kitStyles.strong}>İpucu: </Text>
                {step.tip}
              </Text>
            </View>
          )}
        </Panel>
      )}
      <View style={kitStyles.row}>
        <View style={kitStyles.flex}>
          <Button
            label="Önceki"
            variant="secondary"
            disabled={index === 0}
            onPress={() => setIndex(index - 1)}
          />
        </View>
        <View style={kitStyles.flex}>
          {isLast ? (
            <Button
              label={position === total ? 'Eğitimi bitir' : 'Bölümü tamamla'}
              loading={completing}
              onPress={complete}
              testID="training-complete"
            />
          ) : (
            <Button label="Sonraki" onPress={() => setIndex(index + 1)} testID="training-next" />
          )}
        </View>
      </View>
      {opensScreen && mayOpenScreen && (
        <Button label="Ekranı aç" variant="secondary" onPress={() => router.push(mobileRoute)} />
      )}
      <Button label="Bölüm listesi" variant="secondary" onPress={onClose} />
    </Screen>
  );
}

/**
 * Equal flex shares the width among the bars, however many steps a chapter has.
 */
const styles = StyleSheet.create({
  steps: { flexDirection: 'row', gap: s.xs },
  step: { backgroundColor: theme.border, borderRadius: 2, flex: 1, height: 4 },
});
