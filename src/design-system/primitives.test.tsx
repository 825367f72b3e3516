/*
 * Checks how `Text` and `TextInput` put the company's typography into the style they hand to the
 * platform. Each test sets the typography store, draws an element and compares its flattened
 * style. The store is module state that outlives a test, so `afterEach` puts it back to null,
 * within `act` because mounted texts listen to it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text, TextInput, type TextProps } from './primitives';
import { setCompanyTypography } from './typography';

const styleOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

afterEach(() => act(() => setCompanyTypography(null, 'android')));

const large = { fontFamily: 'system', headingFontFamily: 'system', fontScale: 'lg' } as const;
const serif = { fontFamily: 'classic', headingFontFamily: 'modern', fontScale: 'md' } as const;

// Each row gives settings, props and the flattened style. In the third, the later 20 beats 12 and
// becomes 20 × 1.1 = 22.
test.each<[string, Parameters<typeof setCompanyTypography>[0], TextProps, object | undefined]>([
  ['defaults change nothing', { ...large, fontScale: 'md' }, {}, undefined],
  ['the scale applies to the size a style leaves out', large, {}, { fontSize: 14 * 1.1 }],
  [
    'the scale applies to size and line height',
    large,
    { style: [{ fontSize: 12 }, { fontSize: 20, lineHeight: 24 }] },
    { fontSize: 22, lineHeight: 24 * 1.1 },
  ],
  ['texts take the body font', serif, {}, { fontFamily: 'serif' }],
  ['headings take the heading font', serif, { role: 'heading' }, { fontFamily: 'sans-serif-medium' }],
  ['a font of its own stays', serif, { style: { fontFamily: 'monospace' } }, { fontFamily: 'monospace' }],
])('company typography: %s', (_, settings, props, expected) => {
  render(<Text {...props}>Bakiye</Text>);
  // Set after drawing, so the text must follow the change through its subscription.
  act(() => setCompanyTypography(settings, 'android'));
  expect(styleOf('Bakiye')).toEqual(expected);
});

// The outer text already carries 14 × 1.22, so an inner one without a size must add nothing.
test('a nested text is not scaled twice', () => {
  setCompanyTypography({ ...serif, fontScale: 'xl' }, 'android');
  render(
    <Text>
      <Text>alacak</Text>
      <Text style={{ fontSize: 12 }}>borç</Text>
    </Text>,
  );
  expect(styleOf('alacak')).toBeUndefined();
  expect(styleOf('borç')).toEqual({ fontSize: 12 * 1.22 });
});

test('an input takes the body font, whatever its role', () => {
  setCompanyTypography({ ...serif, fontScale: 'sm' }, 'android');
  render(<TextInput accessibilityRole="header" placeholder="Ara" />);
  expect(StyleSheet.flatten(screen.getByPlaceholderText('Ara').props.style)).toMatchObject({
    fontFamily: 'serif',
    fontSize: 14 * 0.92,
  });
});
