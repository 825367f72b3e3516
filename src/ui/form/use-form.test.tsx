import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ApiRequestError, invalidateQueries } from '@/data';
import { departmentRequestSchema } from '@/domain';
import { DecimalField } from '../fields/decimal-field';
import { TextField } from '../fields/text-field';
import { Screen } from '../screens/screen';
import { FormSheet } from './form-sheet';
import { useForm } from './use-form';

jest.mock('@/data', () => ({ ...jest.requireActual('@/data'), invalidateQueries: jest.fn() }));

const send = jest.fn<Promise<unknown>, [object]>();
const onClose = jest.fn();

/** A new department whose code the service proposes. */
function DepartmentSheet({ nextCode = '' }: { nextCode?: string }) {
  const form = useForm({
    initialValues: { code: nextCode, name: '', monthlyBudget: '', description: '' },
    schema: departmentRequestSchema,
    submit: (request) => send(request),
    success: 'Departman kaydedildi.',
    invalidate: ['cards:departments'],
  });
  return (
    <FormSheet title="Yeni departman" form={form} onClose={onClose}>
      <TextField label="Kod" {...form.field('code')} />
      <TextField label="Ad" {...form.field('name')} />
      <DecimalField label="Bütçe" {...form.field('monthlyBudget')} />
    </FormSheet>
  );
}

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const save = () =>
  act(async () => {
    fireEvent.press(screen.getByRole('button', { name: 'Kaydet' }));
  });
const errors = () => screen.queryAllByRole('alert').map((alert) => alert.props.children);

function open() {
  render(
    <Screen>
      <DepartmentSheet />
    </Screen>,
  );
  return (nextCode: string) =>
    screen.rerender(
      <Screen>
        <DepartmentSheet nextCode={nextCode} />
      </Screen>,
    );
}

beforeEach(() => jest.clearAllMocks());

test('what the contract refuses stands at its field until that is edited, and nothing is sent', async () => {
  open();
  type('Kod', 'SAT');
  type('Ad', 'S');
  type('Bütçe', '12x');
  await save();
  expect(errors()).toEqual(
    expect.arrayContaining(['Departman adı en az 2 karakter olmalıdır.', 'Geçerli bir tutar giriniz.']),
  );

  type('Ad', 'Satış');
  expect(errors()).not.toContain('Departman adı en az 2 karakter olmalıdır.');
  expect(errors()).toContain('Geçerli bir tutar giriniz.');
  expect(send).not.toHaveBeenCalled();
});

test('a refusal of the service is told in the sheet, at a field or without one; then the save goes through', async () => {
  open();
  type('Kod', 'SAT');
  type('Ad', ' Satış ');
  type('Bütçe', '1.250,50');
  const fieldErrors = [
    { field: 'code', message: 'Bu kod kullanılıyor.' },
    { field: 'description', message: 'Açıklama uygun değil.' },
  ];
  send.mockRejectedValueOnce(new ApiRequestError('Kaydedilemedi.', 422, 'ANY', undefined, fieldErrors));
  await save();
  expect(screen.getByText('Bu kod kullanılıyor.')).toBeVisible();
  expect(screen.getByText(/description: Açıklama uygun değil/)).toBeVisible();
  expect(screen.getByText(/Kaydedilemedi/)).toBeVisible();
  expect(onClose).not.toHaveBeenCalled();

  send.mockResolvedValueOnce(null);
  await save();
  expect(send).toHaveBeenLastCalledWith(
    expect.objectContaining({ name: 'Satış', monthlyBudget: '1250.50', description: null }),
  );
  expect(invalidateQueries).toHaveBeenCalledWith('cards:departments');
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(screen.getByText(/Departman kaydedildi/)).toBeVisible();
});

test('an answer that comes late fills only what nobody has typed into', () => {
  const proposeCode = open();
  type('Ad', 'Satış');
  proposeCode('DEP-3');
  expect(screen.getByLabelText('Kod')).toHaveProp('value', 'DEP-3');
  expect(screen.getByLabelText('Ad')).toHaveProp('value', 'Satış');

  type('Kod', 'SAT');
  proposeCode('DEP-4');
  expect(screen.getByLabelText('Kod')).toHaveProp('value', 'SAT');
});
