/*
 * Covers which notification types count as important and how a stored sound choice turns into a
 * sound to play.
 */
import { isImportantNotification, isNotificationSound, resolveNotificationSound } from './notifications';

test('a notification is important when the user marked its type', () => {
  expect(isImportantNotification('task.assigned', ['task.assigned'])).toBe(true);
  expect(isImportantNotification('task.assigned', ['task.completed'])).toBe(false);
  expect(isImportantNotification('task.assigned', null)).toBe(false);
});

// Unknown, empty and missing choices are not valid ones, yet they still resolve to the default
// sound; only "off" gives silence.
test.each([
  ['off', true, null],
  ['kristal', true, 'kristal'],
  ['', false, 'kel'],
  ['zil', false, 'kel'],
  [undefined, false, 'kel'],
])('stored sound "%s"', (choice, valid, sound) => {
  expect(isNotificationSound(choice)).toBe(valid);
  expect(resolveNotificationSound(choice)).toBe(sound);
});
