/*
 * Tests `LineList` together with a real form, joined by `bindLines`. One test follows a refused
 * line while others are moved and removed around it; the other checks that typing in a long list
 * draws no other line again.
 */
import { render, screen } from '@testing-library/react-native';
import { z } from 'zod';
import { Button } from '@/design-system';
import { DecimalField, useForm } from '@/ui';
import { press, type } from '@/ui/testing';
import { LineList } from './line-list';
import { bindLines } from './lines';

type Line = { key: string; name: string; quantity: string };

/**
 * The name doubles as the key, so names within one document must differ, and it can hold one blank
 * line at most.
 */
const line = (name: string, quantity = '1'): Line => ({ key: name, name, quantity });

/**
 * A mock, so that its calls tell which lines were drawn. Both tests share it.
 */
const summary = jest.fn(({ name, quantity }: Line) => ({ title: name, value: quantity }));

const schema = z.object({
  lines: z.array(z.object({ quantity: z.string().regex(/^[1-9]/, 'Miktar sıfırdan büyük olmalı.') })),
});

function Document({ initial }: { initial: readonly Line[] }) {
  const form = useForm({
    initialValues: { lines: initial },
    schema,
    // Places in the request differ from those in the form: in the first test "Kulp" is at index 3
    // of the form but at 2 of the request, as the blank line is left out.
    toRequest: ({ lines }) => ({ lines: lines.filter(({ name }) => name !== '') }),
    submit: async () => {},
  });
  return (
    <>
      <LineList
        {...bindLines(form, 'lines')}
        summary={summary}
        isBlank={({ name }) => name === ''}
        copy={({ key: _, ...rest }) => ({ ...rest, key: '', quantity: '' })}
      >
        {(_, { field, position }) => <DecimalField label={`${position}. miktar`} {...field('quantity')} />}
      </LineList>
      <Button label="Kaydet" onPress={form.save} />
    </>
  );
}
test('an error stays with its line until the user mends it', async () => {
  render(<Document initial={[line('Menteşe'), line(''), line('Ray'), line('Kulp', '0')]} />);
  await press('Kaydet');
  // Puts "Kulp" above "Ray". Once "Menteşe" and the blank line are gone, it is first, hence "1.
  // miktar" below.
  await press('Yukarı');
  await press(/^Menteşe/);
  await press(/sil$/i);
  await press(/sil$/i);
  expect(screen.getByRole('button', { name: /^Kulp/ })).toHaveTextContent(/Miktar sıfırdan büyük olmalı\./);
  await press(/^Kulp/);
  type('1. miktar', '3');
  expect(screen.queryByText('Miktar sıfırdan büyük olmalı.')).toBeNull();
});

test('a key pressed in one of many lines draws no other', async () => {
  const names = Array.from({ length: 250 }, (_, index) => `Ürün ${index + 1}`);
  render(<Document initial={names.map((name) => line(name))} />);
  await press('Sonraki ›');
  await press(/^Ürün 150/);
  // Forgets the calls of the first draw and of opening the line, so that only those caused by
  // typing count.
  summary.mockClear();
  type('150. miktar', '7');
  expect(summary.mock.calls.filter(([{ name }]) => name !== 'Ürün 150')).toEqual([]);
  await press('Ürün 150 kopyala');
  expect(screen.getByLabelText('151. miktar')).toHaveProp('value', '');
  expect(screen.getByRole('button', { name: 'Ürün 150, 7' })).toBeOnTheScreen();
});
