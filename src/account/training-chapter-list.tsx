/*
 * Shows the training as a list of chapters with the progress above it and a button that leads to
 * the next one. It keeps no state: the parent supplies the chapters and the finished keys, and
 * reacts when a chapter is opened or the training restarted. If the progress couldn't be loaded,
 * the parent's message takes its place while the chapters can still be opened.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '@/design-system';
import { type TrainingChapter, trainingProgress } from '@/domain';
import { Button, kitStyles, Muted, ProgressBar, Screen, s, theme } from '@/ui';

type ChapterListProps = {
  /** Stands in place of the progress. */
  failure?: ReactNode;
  chapters: readonly TrainingChapter[];
  /**
   * Keys of finished chapters, in any order. They may include keys that aren't among the chapters
   * shown.
   */
  completed: readonly string[];
  onOpen: (key: string) => void;
  onRestart: () => void;
};

/** Shows how far the user has come, and leads into a chapter. */
export function ChapterList({ failure, chapters, completed, onOpen, onRestart }: ChapterListProps) {
  const isCompleted = ({ key }: TrainingChapter) => completed.includes(key);
  // The first gap in list order, not the chapter after the last finished one: with a, b, c and a,
  // c finished it is b. When all are finished it starts over at the first, and an empty list gives
  // undefined, which hides the button.
  const next = chapters.find((chapter) => !isCompleted(chapter)) ?? chapters[0];
  const percent = trainingProgress(chapters, completed);
  // Looks at all finished keys, while the count below takes in the listed chapters alone. Someone
  // whose finished chapters aren't listed sees 0 of them and is still offered to continue.
  const hasBegun = completed.length > 0;

  return (
    <Screen testID="training">
      <Muted>
        Kelvora’yı bölüm bölüm öğrenin. Her bölüm kısa adımlardan oluşur; istediğiniz bölümden
        başlayabilirsiniz.
      </Muted>
      {failure || (
        <>
          <View style={styles.progress}>
            <Text style={kitStyles.body}>
              {`${chapters.filter(isCompleted).length} / ${chapters.length} bölüm`}
            </Text>
            <Text style={kitStyles.strong}>{`%${percent}`}</Text>
          </View>
          <ProgressBar label="Eğitim ilerlemesi" percent={percent} />
        </>
      )}
      {next && (
        <Button
          label={hasBegun ? 'Kaldığım yerden devam et' : 'Eğitime başla'}
          onPress={() => onOpen(next.key)}
          testID="training-start"
        />
      )}
      {chapters.map((chapter, index) => (
        <ChapterCard
          key={chapter.key}
          chapter={chapter}
          position={index + 1}
          completed={isCompleted(chapter)}
          onPress={() => onOpen(chapter.key)}
        />
      ))}
      {hasBegun && <Button label="Baştan al" variant="secondary" onPress={onRestart} />}
    </Screen>
  );
}

type ChapterCardProps = {
  chapter: TrainingChapter;
  /**
   * Counts from 1, for display. A finished card shows the tick in its place.
   */
  position: number;
  completed: boolean;
  onPress: () => void;
};

function ChapterCard({ chapter, position, completed, onPress }: ChapterCardProps) {
  const { title, summary, minutes } = chapter;
  return (
    <Pressable
      role="button"
      android_ripple={{ color: theme.border }}
      onPress={onPress}
      style={[kitStyles.panel, styles.card, completed && { borderColor: theme.success }]}
    >
      <Text style={[kitStyles.muted, completed && { color: theme.successStrong }]}>
        {`${completed ? '✓ Tamamlandı' : `${position}. bölüm`} · ${minutes} dk`}
      </Text>
      <Text style={kitStyles.strong}>{title}</Text>
      <Muted>{summary}</Muted>
    </Pressable>
  );
}

/**
 * The transparent border reserves its width, so a card doesn't shift when finishing it turns the
 * border green. Hiding the overflow keeps the ripple within the card.
 */
const styles = StyleSheet.create({
  progress: { flexDirection: 'row', justifyContent: 'space-between' },
  card: { borderColor: 'transparent', borderWidth: 1, gap: s.xs, overflow: 'hidden' },
});
