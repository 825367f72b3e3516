/*
 * Presses both buttons of the decision form and checks which verdicts and notes reach `decide`,
 * also after a call that fails.
 */
import { render, screen } from '@testing-library/react-native';
import { press, type } from '@/ui/testing';
import { Decision } from './decision';

test('a rejection needs its reason, an approval none, and a refused one can be sent again', async () => {
  const decide = jest.fn(async () => {});
  decide.mockRejectedValueOnce(new Error('refused'));
  render(<Decision decide={decide} noteLabel="Red nedeni" minRejectionNote={3} />);
  await press('Reddet');
  // Four characters as typed but two once trimmed, so the minimum of 3 still refuses it and
  // `decide` isn't called.
  type('Red nedeni', ' ab ');
  await press('Reddet');
  screen.getByText('Red nedeni en az 3 karakter olmalı.');
  expect(decide).not.toHaveBeenCalled();
  type('Red nedeni', ' eksik ');
  await press('Reddet');
  await screen.findByText(/İşlem yapılamadı\./);
  type('Red nedeni', '');
  await press('Onayla');
  expect(decide.mock.calls).toEqual([
    ['reject', 'eksik'],
    ['approve', ''],
  ]);
});
