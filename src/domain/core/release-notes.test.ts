/*
 * Guards the hand-kept order and uniqueness of the release notes, and the two values derived from
 * them.
 */
import { LATEST_RELEASE, PREVIOUS_RELEASES, RELEASE_NOTES } from './release-notes';

test('notes run from the newest to the oldest and can be told apart', () => {
  const dates = RELEASE_NOTES.map(({ date }) => date);
  // Zero-padded dates sort correctly as text. The copy matters, since sort() works in place and
  // would otherwise reorder the array it is compared with.
  expect(dates).toEqual([...dates].sort().reverse());
  expect(new Set(RELEASE_NOTES.map(({ date, title }) => date + title)).size).toBe(RELEASE_NOTES.length);
  for (const { highlights } of RELEASE_NOTES) {
    expect(new Set(highlights.map(({ title }) => title)).size).toBe(highlights.length);
  }
});

test('recent notes leave out the newest one and the cut-off day', () => {
  // toContain compares by identity, so this checks for the very same object.
  expect(PREVIOUS_RELEASES).not.toContain(LATEST_RELEASE);
  // The last entry is the oldest one kept; moving the cut-off or adding older notes means changing
  // this date.
  expect(PREVIOUS_RELEASES.at(-1)?.date).toBe('2026-10-10');
});
