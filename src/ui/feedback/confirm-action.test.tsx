/*
 * Drives `ConfirmSheet` through its props alone, with the test in the place of the parent that
 * sets `loading`, `error` and `visible`. One test follows the reason from typing to reset, the
 * other the lock while an action runs.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { ConfirmSheet, type ConfirmSheetProps } from './confirm-action';

const user = userEvent.setup();
const onConfirm = jest.fn();

/**
 * `props` come last, so a test can override any default.
 */
const sheet = (props: Partial<ConfirmSheetProps>) => (
  <ConfirmSheet
    visible
    title="Belge iptal edilsin mi?"
    confirmLabel="İptal et"
    onCancel={() => {}}
    onConfirm={onConfirm}
    {...props}
  />
);

// The mock is shared, so its calls are cleared to keep the counts per test.
beforeEach(() => onConfirm.mockClear());

test('confirms only with a reason that is long enough, and forgets it when it closes', async () => {
  const asking = { reasonLabel: 'Neden', reasonMinLength: 3 };
  const { rerender } = render(sheet(asking));
  const confirm = () => screen.getByRole('button', { name: 'İptal et' });

  // Three characters typed, but "ab" after the trim: one short of the minimum.
  await user.type(screen.getByLabelText('Neden'), 'ab ');
  expect(confirm()).toBeDisabled();
  expect(screen.getByText('En az 3 karakter girin.')).toBeOnTheScreen();

  // The field now holds "ab c ", which is sent trimmed as "ab c".
  await user.type(screen.getByLabelText('Neden'), 'c ');
  expect(screen.queryByText('En az 3 karakter girin.')).toBeNull();
  await user.press(confirm());
  expect(onConfirm).toHaveBeenCalledWith('ab c');

  // A failure keeps the raw text, trailing space included, for another try.
  rerender(sheet({ ...asking, error: 'Sunucu yanıt vermedi.' }));
  expect(screen.getByLabelText('Neden')).toHaveDisplayValue('ab c ');
  rerender(sheet({ ...asking, visible: false }));
  rerender(sheet(asking));
  expect(screen.getByLabelText('Neden')).toHaveDisplayValue('');
});

test('takes no second press while the action runs', async () => {
  const { rerender } = render(sheet({}));
  await user.press(screen.getByRole('button', { name: 'İptal et' }));
  rerender(sheet({ loading: true }));
  // While loading, the button's accessible name has a suffix, so it must be looked up anew.
  await user.press(screen.getByRole('button', { name: 'İptal et, yükleniyor' }));
  expect(onConfirm).toHaveBeenCalledTimes(1);
  expect(onConfirm).toHaveBeenCalledWith('');
});
