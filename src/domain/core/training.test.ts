/*
 * Checks which chapters a set of permissions opens and how progress is rounded, both against the
 * real course list. Adding, moving or removing a chapter can therefore change the expected keys
 * and percentages here.
 */
import { trainingProgress, visibleTrainingChapters } from './training';
import { TRAINING_CHAPTERS } from './training-chapters';

/**
 * Turns a plain list of permissions into the check that the filter calls. Without a platform the
 * argument stays undefined, so the filter's default 'web' applies.
 */
const keysFor = (permissions: string[], platform?: string) =>
  visibleTrainingChapters((key) => permissions.includes(key), platform).map(({ key }) => key);

test('a user sees the open chapters and those that one of their rights opens', () => {
  expect(keysFor([], 'mobile')).toEqual(['welcome', 'tasks', 'mobile', 'security', 'finish']);
  expect(keysFor([])).toEqual(['welcome', 'tasks', 'security', 'finish']);
  // One right opens both chapters although 'income-expense' also lists 'cash.view': a single match
  // is enough. Only inclusion is checked, since the open chapters are in the result too.
  expect(keysFor(['purchase.view'])).toEqual(expect.arrayContaining(['purchases', 'income-expense']));
});

test('progress counts the chapters shown', () => {
  const keys = TRAINING_CHAPTERS.map(({ key }) => key);
  // The second 'welcome' and the unknown 'other' add nothing, because chapters are counted and not
  // keys: 3 of 22 is 13.6, rounded to 14.
  expect(trainingProgress(TRAINING_CHAPTERS, [...keys.slice(0, 3), 'welcome', 'other'])).toBe(14);
  // 1 of 8 is 12.5, and Math.round takes the half up to 13.
  expect(trainingProgress(TRAINING_CHAPTERS.slice(0, 8), keys.slice(0, 1))).toBe(13);
  expect(trainingProgress(TRAINING_CHAPTERS, keys)).toBe(100);
  // Without the early return for an empty list, 0 / 0 would give NaN.
  expect(trainingProgress([], keys)).toBe(0);
});
