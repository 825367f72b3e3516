/*
 * Checks that a record's title gives way to the open keyboard when texts are drawn at 1.8 times
 * their size, and stays at normal size.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Dimensions, Keyboard } from '@/design-system';
import { RecordHead } from './record-head';

test.each([
  { fontScale: 1, staysInSight: true },
  { fontScale: 1.8, staysInSight: false },
])('beside the keyboard, with texts × $fontScale, the head stays: $staysInSight', (phone) => {
  const listeners: (() => void)[] = [];
  jest
    .spyOn(Dimensions, 'get')
    .mockReturnValue({ width: 360, height: 740, scale: 3, fontScale: phone.fontScale });
  // Keeps the listeners of whatever event in one list, so that the test can announce the keyboard
  // itself.
  jest.spyOn(Keyboard, 'addListener').mockImplementation((_, listener) => {
    listeners.push(listener as () => void);
    return { remove: () => {} } as ReturnType<typeof Keyboard.addListener>;
  });
  const keyboard = jest.spyOn(Keyboard, 'isVisible').mockReturnValue(false);
  render(<RecordHead title="Ada Mimarlık" />);
  expect(screen.getByText('Ada Mimarlık')).toBeOnTheScreen();

  // `isVisible` has to answer true before the listeners run, or one that asks it would still find
  // the keyboard closed.
  keyboard.mockReturnValue(true);
  act(() => {
    for (const notify of listeners) notify();
  });
  expect(screen.queryByText('Ada Mimarlık') !== null).toBe(phone.staysInSight);
});
