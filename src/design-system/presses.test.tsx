/*
 * Checks through rendered controls which of two quick taps count, with made-up times and places in
 * the events.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { spendTap } from './presses';
import { Pressable, type PressableProps, View } from './primitives';

const onPress = jest.fn();
const Control = ({ label, ...props }: PressableProps & { label: string }) => (
  <Pressable role="button" aria-label={label} onPress={() => onPress(label)} {...props} />
);

/** Taps on the control, as the platforms tell of it. Each test has a day to itself, so that its taps come first. */
let day = 0;
// The last tap outlives a test in its module, and a day's distance puts it far outside the 600 ms.
// `mockReset` also takes away an implementation that a test has set.
beforeEach(() => {
  day += 86_400_000;
  onPress.mockReset();
});
const tap = (name: string, time: number, pageX = 100) =>
  fireEvent.press(screen.getByRole('button', { name }), {
    nativeEvent: { pageX, pageY: 200, timestamp: day + time },
    currentTarget: { textContent: '' },
  });

// Against limits of 600 ms and 32 points: 450 ms at the same spot is refused, 50 points aside
// counts, and so does 650 ms.
test.each([
  ['what has come up under the finger takes none', 450, 100, 0],
  ['a neighbour does', 150, 150, 1],
  ['so does everything once the moment has passed', 650, 100, 1],
])('the second of two taps: %s', (_, time, pageX, count) => {
  const { rerender } = render(<Control label="Reddet" />, { wrapper: View });
  tap('Reddet', 0);
  rerender(<Control key="next" label="Onayla" />);
  tap('Onayla', time, pageX);
  expect(onPress).toHaveBeenCalledTimes(1 + count);
});

test('a control takes quick taps as long as it says the same and has set nothing to work', () => {
  const { rerender } = render(<Control label="Artır" />);
  tap('Artır', 0);
  tap('Artır', 100);
  expect(onPress).toHaveBeenCalledTimes(2);
  rerender(<Control label="Azalt" />);
  tap('Azalt', 200);
  rerender(<Control label="Artır" aria-expanded />);
  tap('Artır', 300);
  expect(onPress).toHaveBeenCalledTimes(2);
  // The tap at 1000 comes 900 ms after the last that counted, at 100, so it passes. `spendTap`
  // then blanks the remembered control, and the tap at 1300 is refused.
  onPress.mockImplementation(spendTap);
  tap('Artır', 1000);
  tap('Artır', 1300);
  expect(onPress).toHaveBeenCalledTimes(3);
  // Keyboards and screen readers name no place.
  fireEvent.press(screen.getByRole('button'), { nativeEvent: {} });
  expect(onPress).toHaveBeenCalledTimes(4);
});
