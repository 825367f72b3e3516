/*
 * Runs the picker as a user would: open the sheet, search, choose and clear. The wrapper holds the
 * choice in state, so a press in the sheet comes back as the text of the field. What the button
 * reads out tells the tests what is chosen.
 */
import { render, screen, userEvent } from '@testing-library/react-native';
import { useState } from 'react';
import type { PickerOption } from '../constants';
import { PickerField } from './picker-field';

/**
 * Eight on purpose: the picker offers a search only above eight options. The first test therefore
 * sees none, and the ninth option added in the second brings it up.
 */
const cities = ['Adana', 'Ankara', 'Bursa', 'Iğdır', 'İstanbul', 'İzmir', 'Konya', 'Van'].map((label) => ({
  value: label,
  label,
}));

/**
 * The spread stands after the defaults, so a test can replace them, but before `value` and
 * `onChange`, which stay tied to the state.
 */
function City(props: { options?: PickerOption[]; allowClear?: boolean }) {
  const [value, setValue] = useState<string | null>(null);
  return (
    <PickerField
      label="İl"
      options={cities}
      allowClear={false}
      {...props}
      value={value}
      onChange={setValue}
    />
  );
}

const user = userEvent.setup();
const field = (shown: string) => screen.getByRole('button', { name: `İl: ${shown}` });
/**
 * Gives null instead of throwing, so it can also show that the sheet has closed. The full label
 * must match, so the button "İl: Bursa" isn't taken for the option "Bursa".
 */
const option = (label: string) => screen.queryByLabelText(label);

test('a choice shows in the field and can be cleared', async () => {
  render(<City allowClear />);
  await user.press(field('Seçin'));
  expect(screen.queryByLabelText('İl içinde ara')).toBeNull();
  await user.press(screen.getByLabelText('Bursa'));
  expect(option('Ankara')).toBeNull();

  await user.press(field('Bursa'));
  expect(option('Bursa')).toBeSelected();
  await user.press(screen.getByLabelText('Seçimi temizle'));
  expect(field('Seçin')).toBeOnTheScreen();
});

test.each([
  ['istanbul', ['İstanbul']],
  ['ı', ['Iğdır']],
  ['ana kasa merkez', ['Ana kasa']],
  ['  ', ['Iğdır', 'Ana kasa', 'İstanbul']],
  ['yok', []],
])('the search %j finds %j by Turkish letters in label and description', async (query, found) => {
  const cash = { value: 'cash', label: 'Ana kasa', description: 'Merkez şube' };
  render(<City options={[...cities, cash]} />);
  await user.press(field('Seçin'));
  await user.type(screen.getByLabelText('İl içinde ara'), query);
  // Looks for these three labels only, and keeps their order here, not that of the list.
  const shown = ['Iğdır', 'Ana kasa', 'İstanbul'].filter(option);
  expect(shown).toEqual(found);
  expect(screen.queryAllByText('Eşleşen seçenek yok.')).toHaveLength(found.length ? 0 : 1);
});
