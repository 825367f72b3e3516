import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from '@/design-system';
import { DecimalField } from './decimal-field';

function Amount() {
  const [amount, setAmount] = useState('1250.50');
  return (
    <>
      <DecimalField label="Tutar" hint="Vergi dahil" value={amount} onChange={setAmount} />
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

  fireEvent.press(screen.getByText('=NaN'));
  expect(field()).toHaveProp('value', '99,9');
});
