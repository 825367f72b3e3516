import { TRAINING_CHAPTERS, type TrainingChapter, type TrainingPermission } from './training-chapters';

/** The chapters for a user's permissions. The one about the mobile app is left out on the web. */
export const visibleTrainingChapters = (
  can: (permission: TrainingPermission) => boolean,
  platform = 'web',
): TrainingChapter[] =>
  TRAINING_CHAPTERS.filter(
    ({ key, permissions }) =>
      !(platform === 'web' && key === 'mobile') && (!permissions?.length || permissions.some(can)),
  );

/** How much of the given chapters is completed, from 0 to 100. */
export function trainingProgress(
  chapters: readonly Pick<TrainingChapter, 'key'>[],
  completedKeys: readonly string[],
): number {
  if (chapters.length === 0) return 0;
  const completed = chapters.filter(({ key }) => completedKeys.includes(key));
  return Math.round((completed.length / chapters.length) * 100);
}
