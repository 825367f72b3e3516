/*
 * Takes a small edit form through a save refused for a stale version, and through newer records
 * that arrive as props. `opened` is what the screen starts with and `fresh` is what `reload`
 * gives; the assertions look at the two fields and at the body handed to `update`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ApiRequestError } from '@/data';
import { Button, TextInput } from '@/design-system';
import { changedFields } from './changed-fields';
import { useVersionedForm } from './use-versioned-form';
import { VersionConflict } from './version-conflict';

type Vehicle = { version: number; name: string; plate: string };

const opened: Vehicle = { version: 1, name: 'Kamyon', plate: '34 A 1' };
/**
 * Only the plate differs from `opened`, so 'Tır' on the screen can come from the typing alone and
 * '06 B 2' from the newer record alone.
 */
const fresh: Vehicle = { version: 2, name: 'Kamyon', plate: '06 B 2' };

const update = jest.fn<Promise<true>, [Partial<Vehicle>]>();

function EditForm({ vehicle }: { vehicle: Vehicle }) {
  const { form, original, version, change, save, conflict } = useVersionedForm({
    record: vehicle,
    toForm: ({ name, plate }) => ({ name, plate }),
    reload: async () => fresh,
  });
  return (
    <>
      <VersionConflict conflict={conflict} />
      <TextInput aria-label="Ad" value={form.name} onChangeText={(name) => change({ name })} />
      <TextInput aria-label="Plaka" value={form.plate} onChangeText={(plate) => change({ plate })} />
      <Button
        label="Kaydet"
        onPress={() => save(() => update({ ...changedFields(original, form), version }))}
      />
    </>
  );
}

/**
 * The async `act` lets the promises that a press sets off settle before the next assertion reads
 * the screen.
 */
const press = (name: string) =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name }));
  });
const shown = () => ['Ad', 'Plaka'].map((label) => screen.getByLabelText(label).props.value);

// The last column is the body expected of the second save: keeping sends the typed name but no
// plate, which equals the fresh one; dropping leaves only version 2.
test.each([
  ['Değişikliklerimi güncel sürüme uygula', ['Tır', '06 B 2'], { name: 'Tır', version: 2 }],
  ['Sunucudaki güncel hali yükle', ['Kamyon', '06 B 2'], { version: 2 }],
])('after a refusal for a stale version: %s', async (choice, form, body) => {
  render(<EditForm vehicle={opened} />);
  fireEvent.changeText(screen.getByLabelText('Ad'), 'Tır');
  update.mockRejectedValueOnce(new ApiRequestError('Kayıt değişti.', 409, 'CONFLICT'));
  await press('Kaydet');
  expect(screen.getByText('Kayıt değişti.')).toBeVisible();

  await press(choice);
  expect(screen.queryByText('Kayıt değişti.')).toBeNull();
  expect(shown()).toEqual(form);
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith(body);
});

test('a newer record fills the form only while it is untouched', () => {
  render(<EditForm vehicle={opened} />);
  screen.rerender(<EditForm vehicle={fresh} />);
  expect(shown()).toEqual(['Kamyon', '06 B 2']);

  // From here the form is dirty, so version 3 must not get in although it is newer than 2.
  fireEvent.changeText(screen.getByLabelText('Ad'), 'Tır');
  screen.rerender(<EditForm vehicle={{ version: 3, name: 'Otobüs', plate: '35 C 3' }} />);
  expect(shown()).toEqual(['Tır', '06 B 2']);
});
