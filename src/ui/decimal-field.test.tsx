/*
 * Types into a `DecimalField` whose text is held in state, as a form would hold it, and checks
 * that the text stays untouched while the message below it changes.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { DecimalField } from './decimal-field';

function Amount() {
  const [text, setText] = useState('');
  return <DecimalField label="Tutar" hint="Vergi dahil" value={text} onChangeText={setText} />;
}

test('leaves what is typed alone and says when it is no number', () => {
  render(<Amount />);
  const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Tutar'), text);

  // A trailing comma still counts as readable, so the hint stays.
  type('1.234,');
  expect(screen.getByLabelText('Tutar')).toHaveProp('value', '1.234,');
  expect(screen.getByText('Vergi dahil')).toBeOnTheScreen();

  // With the separators swapped the text is unreadable, and the error appears.
  type('1,234.5');
  expect(screen.getByLabelText('Tutar')).toHaveProp('value', '1,234.5');
  expect(screen.getByRole('alert')).toHaveTextContent('Geçerli bir sayı girin.');
});
