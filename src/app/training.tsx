import { type ReactNode, useState } from 'react';
import { ChapterList } from '@/account/training-chapter-list';
import { ChapterPlayer } from '@/account/training-chapter-player';
import { useAuth, usePermissions, useUserPreferences } from '@/data';
import { TRAINING_CHAPTERS, type TrainingChapter, visibleTrainingChapters } from '@/domain';
import { ErrorState } from '@/ui';

export default function TrainingScreen() {
  return useAuth().status === 'authenticated' ? <OwnTraining /> : <PublicTraining />;
}

/** The chapters on what the user may do; their progress is kept for all of the user's devices. */
function OwnTraining() {
  const { can } = usePermissions();
  const { preferences, loaded, error, offline, refresh, update } = useUserPreferences();
  return (
    <Training
      failure={!loaded && error && <ErrorState message={error} offline={offline} onRetry={refresh} />}
      chapters={visibleTrainingChapters(can, 'mobile')}
      completed={preferences.trainingCompleted ?? []}
      onChange={(change) =>
        // The training goes on, whether the progress could be kept or not.
        update((now) => ({ trainingCompleted: change(now.trainingCompleted ?? []) })).catch(() => {})
      }
      opensScreens
    />
  );
}

/** All chapters, for somebody who has no account yet. */
function PublicTraining() {
  const [completed, setCompleted] = useState<readonly string[]>([]);
  return <Training chapters={TRAINING_CHAPTERS} completed={completed} onChange={setCompleted} />;
}

type TrainingProps = {
  /** Stands in place of a progress that could not be read. */
  failure?: ReactNode;
  chapters: readonly TrainingChapter[];
  /** The keys of the finished chapters, in the order of finishing. */
  completed: readonly string[];
  onChange: (change: (completed: readonly string[]) => string[]) => void | Promise<void>;
  /** Whether the screens that are taught may be opened from here. */
  opensScreens?: boolean;
};

function Training({ failure, chapters, completed, onChange, opensScreens = false }: TrainingProps) {
  const [openKey, setOpenKey] = useState<string>();
  const index = chapters.findIndex(({ key }) => key === openKey);
  const chapter = chapters[index];

  if (!chapter) {
    return (
      <ChapterList
        failure={failure}
        chapters={chapters}
        completed={completed}
        onOpen={setOpenKey}
        onRestart={() => onChange(() => [])}
      />
    );
  }

  const complete = async () => {
    await onChange((done) => [...new Set([...done, chapter.key])]);
    // Whoever has gone back to the list meanwhile stays there.
    setOpenKey((now) => (now === chapter.key ? chapters[index + 1]?.key : now));
  };
  return (
    <ChapterPlayer
      key={chapter.key}
      chapter={chapter}
      position={index + 1}
      total={chapters.length}
      opensScreen={opensScreens}
      onComplete={complete}
      onClose={() => setOpenKey(undefined)}
    />
  );
}
