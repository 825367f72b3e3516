/*
 * Runs the browser's `showAlert` and `AlertHost` together through the queue they share.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { showAlert } from './alert.web';
import { AlertHost } from './alert-host.web';

test('the browser shows one alert after the other and passes on the answer', () => {
  render(<AlertHost />);
  const leave = jest.fn();
  // Both alerts are queued before either is answered, so the second has to wait.
  act(() => {
    showAlert('Çıkılsın mı?', 'Değişiklikler kaybolur.', [
      { text: 'Vazgeç' },
      { text: 'Çık', onPress: leave },
    ]);
    showAlert('Kaydedildi');
  });
  expect(screen.getByText('Değişiklikler kaybolur.')).toBeVisible();
  expect(screen.queryByText('Kaydedildi')).toBeNull();

  fireEvent.press(screen.getByRole('button', { name: 'Çık' }));
  expect(leave).toHaveBeenCalledTimes(1);
  // Without buttons of its own, the second alert gets the default "Tamam".
  fireEvent.press(screen.getByRole('button', { name: 'Tamam' }));
  expect(screen.toJSON()).toBeNull();
});
