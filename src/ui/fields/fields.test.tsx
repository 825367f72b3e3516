import { render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { press } from '../testing';
import { colorError } from './color-field';
import { PeriodStepper } from './period-stepper';

function Stepper({ first }: { first: string }) {
  const [value, setValue] = useState(first);
  return <PeriodStepper value={value} onChange={setValue} />;
}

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
  expect(colorError(color)).toEqual(error);
});
