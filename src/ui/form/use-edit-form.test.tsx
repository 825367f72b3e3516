import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { z } from 'zod';
import { ApiRequestError } from '@/data';
import { Button } from '@/design-system';
import { TextField } from '../fields/text-field';
import { useEditForm, VersionConflict } from './use-edit-form';

type Vehicle = { version: number; name: string; plate: string };

const opened: Vehicle = { version: 1, name: 'Kamyon', plate: '34 A 1' };
const fresh: Vehicle = { version: 2, name: 'Kamyon', plate: '06 B 2' };

const schema = z.object({ name: z.string(), plate: z.string() }).partial().extend({ version: z.number() });
const update = jest.fn<Promise<unknown>, [z.output<typeof schema>]>();

function EditForm({ vehicle }: { vehicle: Vehicle }) {
  const form = useEditForm({
    record: vehicle,
    toValues: ({ name, plate }) => ({ name, plate }),
    reload: async () => fresh,
    schema,
    submit: (request) => update(request),
  });
  return (
    <>
      <VersionConflict conflict={form.conflict} />
      <TextField label="Ad" {...form.field('name')} />
      <TextField label="Plaka" {...form.field('plate')} />
      <Button label="Kaydet" onPress={form.save} />
    </>
  );
}

const press = (name: string) =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name }));
  });
const shown = () => ['Ad', 'Plaka'].map((label) => screen.getByLabelText(label).props.value);

test.each([
  ['Değişikliklerimi güncel sürüme uygula', ['Tır', '06 B 2'], { name: 'Tır', version: 2 }],
  ['Sunucudaki güncel hali yükle', ['Kamyon', '06 B 2'], { version: 2 }],
])('after a refusal for a stale version: %s', async (choice, values, body) => {
  render(<EditForm vehicle={opened} />);
  fireEvent.changeText(screen.getByLabelText('Ad'), 'Tır');
  update.mockRejectedValueOnce(new ApiRequestError('Kayıt değişti.', 409, 'CONFLICT'));
  await press('Kaydet');
  expect(screen.getByText('Kayıt değişti.')).toBeVisible();

  await press(choice);
  expect(screen.queryByText('Kayıt değişti.')).toBeNull();
  expect(shown()).toEqual(values);
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith(body);
});

test('a newer record fills the form only while it is untouched', () => {
  render(<EditForm vehicle={opened} />);
  screen.rerender(<EditForm vehicle={fresh} />);
  expect(shown()).toEqual(['Kamyon', '06 B 2']);

  fireEvent.changeText(screen.getByLabelText('Ad'), 'Tır');
  screen.rerender(<EditForm vehicle={{ version: 3, name: 'Otobüs', plate: '35 C 3' }} />);
  expect(shown()).toEqual(['Tır', '06 B 2']);
});
