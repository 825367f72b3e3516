/*
 * Tries the date field, the period stepper and the colour check with tables of input and expected
 * outcome. Small wrappers keep the value in state and hand each change back as a prop, as a form
 * would. Without that, a step or key would change nothing on the screen.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { press, type } from '../testing';
import { colorError } from './color-field';
import { DateField } from './date-field';
import { PeriodStepper } from './period-stepper';

function Stepper({ first }: { first: string }) {
  const [value, setValue] = useState(first);
  return <PeriodStepper value={value} onChange={setValue} />;
}

// The length of the start value picks the unit: "2026-12" has seven characters, so a month is
// added to "2026-12-01" and the result cut to "2027-01".
test.each([
  ['2024-02-28', 'Sonraki gün', '29 Şubat Perşembe'],
  ['2026-12', 'Sonraki ay', 'Ocak 2027'],
  ['2026-01', 'Önceki ay', 'Aralık 2025'],
  ['2026', 'Önceki yıl', '2025'],
])('from %s, "%s" leads to %s', async (first, button, title) => {
  render(<Stepper first={first} />);
  await press(button);
  screen.getByText(title);
});

test.each([
  ['', null],
  ['#1f4e9c', null],
  ['#1F4E9', 'Renk #RRGGBB biçiminde olmalıdır.'],
  ['#FFCC00', expect.stringMatching(/^Beyaz metinle kontrast yetersiz \(1\.5:1, en az 4\.5:1\)\.$/)],
])('the colour "%s" is judged by the white text on it', (color, error) => {
  // `toEqual` takes null, a plain message and the `stringMatching` matcher alike; `toBe` would
  // fail on the matcher.
  expect(colorError(color)).toEqual(error);
});

function Day({ first = '' }) {
  const [value, setValue] = useState(first);
  return <DateField label="Tarih" value={value} onChange={setValue} />;
}

test.each([
  ['', '2027032', '2027-03-2', true],
  ['', '050327', '05.03.27', true],
  ['2027-03-20', '⌫', '2027-03-2', true],
  ['', '2027-3-2', '2027-03-02', false],
  ['', '5.3.27', '2027-03-05', false],
])('a day that was "%s" and is left after the keys %s stands as %s', (first, keys, left, isHalf) => {
  render(<Day first={first} />);
  // Found once, but its props are read again for each key, so every key builds on the text as the
  // field last rewrote it.
  const field = screen.getByLabelText('Tarih');
  for (const key of keys)
    type('Tarih', key === '⌫' ? field.props.value.slice(0, -1) : field.props.value + key);
  fireEvent(field, 'blur');
  expect(field).toHaveProp('value', left);
  expect(screen.queryByText('Tarihi YYYY-AA-GG biçiminde girin.') !== null).toBe(isHalf);
});
