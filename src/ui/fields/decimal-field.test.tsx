/*
 * Types into the number fields and checks both sides: the text that stays in the field and the
 * value handed to the parent, which the harness prints after "=". A text that can't be read, or
 * can be read in two ways, is handed on as NaN with an alert.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from '@/design-system';
import { AmountField, DecimalField, RateField } from './decimal-field';

/**
 * Pressing the printed value sets 99.90 from outside, as a form does when it loads another record.
 */
function Amount({ Field = DecimalField }) {
  const [amount, setAmount] = useState('1250.50');
  return (
    <>
      <Field label="Tutar" hint="Vergi dahil" value={amount} onChange={setAmount} />
      <Text onPress={() => setAmount('99.90')}>{`=${amount}`}</Text>
    </>
  );
}

test('leaves what is typed alone, hands on what it means and says when it is no number', () => {
  render(<Amount />);
  const field = () => screen.getByLabelText('Tutar');
  expect(field()).toHaveProp('value', '1250,5');

  fireEvent.changeText(field(), '1.234,');
  expect(field()).toHaveProp('value', '1.234,');
  expect(screen.getByText('=1234')).toBeOnTheScreen();
  expect(screen.getByText('Vergi dahil')).toBeOnTheScreen();

  fireEvent.changeText(field(), '1,234.5');
  expect(field()).toHaveProp('value', '1,234.5');
  expect(screen.getByRole('alert')).toHaveTextContent('Geçerli bir sayı girin.');

  // Leaving the field rewrites only a text that was read; an unreadable one stays, so that the
  // user can correct it.
  fireEvent(field(), 'blur');
  expect(field()).toHaveProp('value', '1,234.5');

  // The new value differs from the one last typed, so it replaces the text.
  fireEvent.press(screen.getByText('=NaN'));
  expect(field()).toHaveProp('value', '99,9');
});

// The same text gives 1250 as an amount and 1.25 as a rate.
test.each([
  [AmountField, '1250', '1.250,00'],
  [RateField, '1.250', '1,25'],
])('whoever leaves the field sees how "1.250" was read', (Field, value, shown) => {
  render(<Amount Field={Field} />);
  const field = screen.getByLabelText('Tutar');
  fireEvent.changeText(field, '1.250');
  expect(screen.getByText(`=${value}`)).toBeOnTheScreen();
  fireEvent(field, 'blur');
  expect(field).toHaveProp('value', shown);
});

// The chosen chip's text is read as if typed: "12,500" has a comma, so it gives 12.500 and asks
// nothing more.
test.each([
  ['1.000', '1000', '1000'],
  ['12.500', '12,500', '12.500'],
])('a quantity of %s is asked about, and counts once it is clear', (typed, choice, value) => {
  render(<Amount />);
  fireEvent.changeText(screen.getByLabelText('Tutar'), typed);
  expect(screen.getByText('=NaN')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('button', { name: choice }));
  expect(screen.getByText(`=${value}`)).toBeOnTheScreen();
  expect(screen.queryByRole('alert')).toBeNull();
});

// Each has one reading: "1234.567", for instance, has too many digits before the point for a
// thousands group.
test.each(['0.125', '1.250.000', '1234.567', '1.25', '1.250,5'])('%s is clear', (typed) => {
  render(<Amount />);
  fireEvent.changeText(screen.getByLabelText('Tutar'), typed);
  expect(screen.queryByRole('alert')).toBeNull();
});

// Twelve digits or more at the start are refused, though they would otherwise read as a whole
// number.
test('a barcode that a scanner types into it is no number', () => {
  render(<Amount />);
  fireEvent.changeText(screen.getByLabelText('Tutar'), '58691425300305');
  expect(screen.getByText('=NaN')).toBeOnTheScreen();
  expect(screen.getByRole('alert')).toHaveTextContent(/barkod okutuldu/);
});
