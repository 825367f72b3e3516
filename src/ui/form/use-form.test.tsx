/*
 * Exercises the form hook through rendered forms, by typing and pressing as a user would and
 * reading back what is on the screen. Both small forms hand their checked request to one shared
 * mock, which plays the service: a test queues an answer or a failure on it, saves, and then looks
 * at the fields, the errors and the calls recorded. One form sits in a sheet and takes a proposed
 * code from outside; the other sits in a panel, has lines and empties itself after a save. Since
 * the mock, the online state and the clock are shared by all tests, a test that changes one of
 * them lastingly has to put it back.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { z } from 'zod';
import { ApiRequestError, apiClient, NetworkOfflineError, setOnline, TransportError } from '@/data';
import { startSignedIn } from '@/data/testing';
import { Button } from '@/design-system';
import { departmentRequestSchema, positiveQuantitySchema } from '@/domain';
import { DecimalField, NOT_A_NUMBER } from '../fields/decimal-field';
import { TextField } from '../fields/text-field';
import { Screen } from '../screens/screen';
import { press, type } from '../testing';
import { messageFor } from './field-errors';
import type { Edits } from './fit-texts';
import { FormPanel } from './form-panel';
import { FormSheet } from './form-sheet';
import { useForm } from './use-form';

const send = jest.fn<Promise<unknown>, [object]>();
const onClose = jest.fn();

/** A new department whose code the service proposes. */
function DepartmentSheet({ nextCode = '' }: { nextCode?: string }) {
  const form = useForm({
    initialValues: { code: nextCode, name: '', monthlyBudget: '', description: '' },
    schema: departmentRequestSchema,
    submit: (request) => send(request),
    success: 'Departman kaydedildi.',
  });
  return (
    <FormSheet title="Yeni departman" form={form} onClose={onClose}>
      <TextField label="Kod" {...form.field('code')} />
      <TextField label="Ad" {...form.field('name')} />
      <DecimalField label="Bütçe" {...form.field('monthlyBudget')} />
    </FormSheet>
  );
}

/**
 * Awaiting an async act lets the check, the call and an answer that is already queued settle
 * before the test looks at the screen. An answer still pending is not waited for, so a test can
 * type in between.
 */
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
  // Renders the same tree again with another proposal, so the form keeps its state and sees only
  // its initial values change.
  return (nextCode: string) =>
    screen.rerender(
      <Screen>
        <DepartmentSheet nextCode={nextCode} />
      </Screen>,
    );
}

// Clears the recorded calls but leaves implementations in place, so a test that gives the mock a
// lasting one must reset it itself.
beforeEach(() => jest.clearAllMocks());

test('what the contract refuses stands at its field until that is edited, and nothing is sent', async () => {
  open();
  type('Kod', 'SAT');
  // The name is left out on purpose, so one save yields two errors: a missing value and an amount
  // that can't be read.
  type('Bütçe', '12x');
  await save();
  expect(errors()).toEqual(expect.arrayContaining(['Bu alan zorunludur.', 'Geçerli bir tutar giriniz.']));

  type('Ad', 'Satış');
  expect(errors()).not.toContain('Bu alan zorunludur.');
  expect(errors()).toContain('Geçerli bir tutar giriniz.');
  expect(send).not.toHaveBeenCalled();

  const summary = /Girilen bilgileri kontrol edin/;
  expect(screen.getByText(summary)).toBeVisible();
  // The summary goes with the last open error, without another save: the name was mended above,
  // and this mends the amount.
  type('Bütçe', '12');
  expect(screen.queryByText(summary)).toBeNull();
});

const required = 'Bu alan zorunludur.';
const tooShort = 'Departman adı en az 2 karakter olmalıdır.';
const positive = 'Miktar sıfırdan büyük, geçerli bir sayı olmalıdır.';
/**
 * Number(null) is 0, so null and 0 break the same minimum as -1 does. Only the value entered can
 * tell "nothing chosen" from "too small", which is why the table tries all three.
 */
const oneOrMore = z.number().nullable().transform(Number).pipe(z.number().min(1));

test.each<[unknown, z.ZodType, Edits | undefined, string]>([
  [0, oneOrMore, undefined, required],
  [null, oneOrMore, undefined, required],
  [-1, oneOrMore, undefined, 'En az 1 olmalıdır.'],
  [' ', departmentRequestSchema.shape.name, undefined, required],
  ['A', departmentRequestSchema.shape.name, undefined, tooShort],
  [' ', z.string().trim().min(10, 'Adres zorunlu.'), undefined, 'Adres zorunlu.'],
  ['', z.guid(), undefined, required],
  ['', positiveQuantitySchema, undefined, positive],
  ['', positiveQuantitySchema, 'changes', 'Bu alan boşaltılamaz.'],
  ['-1', positiveQuantitySchema, 'changes', positive],
  [NOT_A_NUMBER, z.number(), undefined, 'Geçerli bir sayı girin.'],
])('a form says of %p what helps to mend it', (value, schema, edits, message) => {
  // Only the first issue counts. Should a schema accept its value, there is none, and the
  // comparison below fails on undefined instead of passing unnoticed.
  const [issue] = schema.safeParse(value).error?.issues ?? [];
  expect(issue && messageFor(value, issue, edits)).toBe(message);
});

test('a refusal of the service is told in the sheet, at a field or without one; then the save goes through', async () => {
  open();
  type('Kod', 'SAT');
  type('Ad', ' Satış ');
  type('Bütçe', '1.250,50');
  // The sheet has a field for the code but none for the description, so the second message has to
  // turn up outside the fields or the user would never learn of it.
  const fieldErrors = [
    { field: 'code', message: 'Bu kod kullanılıyor.' },
    { field: 'description', message: 'Açıklama uygun değil.' },
  ];
  send.mockRejectedValueOnce(new ApiRequestError('Kaydedilemedi.', 422, 'ANY', undefined, fieldErrors));
  await save();
  expect(screen.getByText('Bu kod kullanılıyor.')).toBeVisible();
  expect(screen.getByText(/Açıklama uygun değil/)).toBeVisible();
  expect(screen.getByText(/Kaydedilemedi/)).toBeVisible();
  expect(onClose).not.toHaveBeenCalled();

  send.mockResolvedValueOnce(null);
  await save();
  // The request carries what the schema made of the entries: the name without its outer spaces,
  // and the amount "1.250,50" as "1250.50".
  expect(send).toHaveBeenLastCalledWith(
    expect.objectContaining({ name: 'Satış', monthlyBudget: '1250.50', description: null }),
  );
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(screen.getByText(/Departman kaydedildi/)).toBeVisible();
});

test('an answer that comes late fills only what nobody has typed into', () => {
  const proposeCode = open();
  type('Ad', 'Satış');
  proposeCode('DEP-3');
  expect(screen.getByLabelText('Kod')).toHaveProp('value', 'DEP-3');
  expect(screen.getByLabelText('Ad')).toHaveProp('value', 'Satış');

  // From here on the code is the user's own, so the next proposal must not replace it, though the
  // previous one was taken.
  type('Kod', 'SAT');
  proposeCode('DEP-4');
  expect(screen.getByLabelText('Kod')).toHaveProp('value', 'SAT');
});

const orderSchema = z.object({
  note: z.string(),
  lines: z.array(z.object({ name: z.string(), quantity: z.string().regex(/^[1-9]/, 'Miktar girin.') })),
});

/** Three lines, of which the request leaves out those without a name. */
function OrderForm({ wares }: { wares?: { value: string; label: string }[] }) {
  const form = useForm({
    initialValues: {
      note: '',
      warehouseId: 'w1',
      lines: ['', 'Masa', 'Sandalye'].map((name, index) => ({ key: `k${index}`, name, quantity: '0' })),
    },
    choices: { warehouseId: wares },
    schema: orderSchema,
    toRequest: ({ note, lines }) => ({ note, lines: lines.filter(({ name }) => name) }),
    // The schema has no warehouse, so it is added from the form's values for the tests to see
    // which one was held at the time.
    submit: (request, { warehouseId }) => send({ ...request, warehouseId }),
    clearOnSave: true,
  });
  const { lines } = form.values;
  return (
    <FormPanel title="Sipariş" form={form} saveLabel="Kaydet">
      <TextField label="Not" {...form.field('note')} />
      {lines.map((line) => (
        <TextField
          key={line.key}
          label={line.name || 'Boş'}
          value={line.quantity}
          onChange={(quantity) =>
            form.setValues({
              lines: lines.map((other) => (other === line ? { ...line, quantity } : other)),
            })
          }
          error={form.errorOf(line.key, 'quantity')}
        />
      ))}
      <Button label="İlkini sil" onPress={() => form.setValues({ lines: lines.slice(1) })} />
    </FormPanel>
  );
}

const orderOneEach = () => {
  for (const label of ['Masa', 'Sandalye']) type(label, '1');
};
const hintOf = (label: string) => screen.getByLabelText(label).props.accessibilityHint;

test('the error of a line stays with it when others go, and leaves once it is edited', async () => {
  render(<OrderForm />);
  type('Masa', '2');
  await save();
  // "Boş" also has the quantity 0, but it is not part of the request and so gets no error.
  // "Sandalye" fails at request position 1, which is form position 2.
  expect(['Boş', 'Masa', 'Sandalye'].map(hintOf)).toEqual([undefined, undefined, 'Miktar girin.']);

  await press('İlkini sil');
  await press('İlkini sil');
  expect(hintOf('Sandalye')).toBe('Miktar girin.');

  send.mockRejectedValueOnce(
    new ApiRequestError('Stok yok.', 422, 'ANY', undefined, [
      { field: 'lines.0.quantity', message: 'Stok 3.' },
    ]),
  );
  type('Sandalye', '4');
  expect(hintOf('Sandalye')).toBeUndefined();
  await save();
  expect(hintOf('Sandalye')).toBe('Stok 3.');
});

test('a form that empties itself after a save keeps what was typed while that was on its way', async () => {
  render(<OrderForm />);
  orderOneEach();
  let answer = (_: unknown) => {};
  // The promise runs its executor at once, so the resolver is in hand before the save starts and
  // the test decides when the answer comes.
  send.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await save();
  type('Not', 'Öğleden sonra');
  await act(async () => answer(null));
  expect(screen.getByLabelText('Not')).toHaveProp('value', 'Öğleden sonra');
  expect(screen.getByLabelText('Masa')).toHaveProp('value', '0');
});

/**
 * A failure that leaves open whether the service did the work. The flag passed in says whether
 * sending it again could do it twice, and the form holds its entries only in that case.
 */
const lost = (mayDouble: boolean) => Object.assign(new TransportError(), { mayBeDone: true, mayDouble });
const conflict = () => new ApiRequestError('Kayıt değişti.', 409, 'CONFLICT');

test.each([
  ['it was refused', [new ApiRequestError('Stok yok.', 422, 'ANY')]],
  ['it has met a conflict for minutes', [conflict(), conflict(), conflict()]],
])('what may have been done is sent again as it was, and can be changed once %s', async (_, failures) => {
  render(<OrderForm />);
  orderOneEach();
  send.mockRejectedValueOnce(lost(true));
  await save();
  // At the top and at the button.
  expect(screen.getAllByText(/şlem yapılmış olabilir.*Yeniden deneyin: ikinci kez yapılmaz\.$/)).toHaveLength(
    2,
  );
  for (const failure of failures) {
    // Typing has no effect while the outcome is unknown, since a changed request could be carried
    // out in addition to the first.
    type('Masa', '2');
    expect(screen.getByLabelText('Masa')).toHaveProp('value', '1');
    // The argument is read through the spy, so each round adds to the last: the clock stands about
    // 3, 6 and 9 minutes ahead. After the first two conflicts the entries are still held; after
    // the third they are free. A plain refusal frees them in one round.
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3 * 60_000);
    send.mockRejectedValueOnce(failure);
    await save();
    // Each repeat must equal the very first call, not carry the "2" typed meanwhile.
    expect(send.mock.lastCall).toEqual(send.mock.calls[0]);
  }
  jest.mocked(Date.now).mockRestore();
  type('Masa', '2');
  expect(screen.getByLabelText('Masa')).toHaveProp('value', '2');
});

test('what is done once however often it is sent can be changed after a lost answer', async () => {
  render(<OrderForm />);
  send.mockRejectedValueOnce(lost(false));
  orderOneEach();
  await save();
  type('Masa', '2');
  expect(screen.getByLabelText('Masa')).toHaveProp('value', '2');
});

test('a form says before it is filled in that it needs a connection, and drops the error once that is back', async () => {
  open();
  act(() => setOnline(false));
  // This query throws when nothing matches, so it is a check in itself.
  screen.getByText(/Kaydetmek için internet bağlantısı gerekir\.$/);
  type('Kod', 'SAT');
  type('Ad', 'Satış');
  send.mockRejectedValueOnce(new NetworkOfflineError());
  await save();
  screen.getByText(/İnternet bağlantısı yok\./);
  // Also puts the shared state back for the tests after this one. The pattern below matches both
  // the notice and the error, so its absence shows that both are gone.
  act(() => setOnline(true));
  expect(screen.queryByText(/bağlantısı/)).toBeNull();
});

test('whoever leaves a form without an answer is told that the record may exist', async () => {
  // The mocked alert picks no button, so the sheet stays open after the first attempt to close it
  // and the test can go on filling it in.
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  open();
  type('Kod', 'SAT');
  await press('Kapat');
  type('Ad', 'Satış');
  send.mockRejectedValueOnce(lost(true));
  await save();
  await press('Kapat');
  expect(alert.mock.calls.map(([title]) => title)).toEqual([
    'Kaydedilmemiş değişiklikler',
    'İşlem yapılmış olabilir',
  ]);
});

test('what is entered is new once the answer to one like it was lost twice behind its form', async () => {
  const { service } = await startSignedIn();
  service.fail({ outcome: 'drop-response', times: 2, on: /^POST/ });
  send.mockImplementation((request) => apiClient.post('departments', request));
  const keys = () => service.requests.flatMap(({ headers }) => headers['idempotency-key'] ?? []);
  const enter = () => {
    open();
    type('Kod', 'SEV');
    type('Ad', 'Sevkiyat');
    // Not awaited, so that the form can be unmounted while its request is still on the way.
    fireEvent.press(screen.getByRole('button', { name: 'Kaydet' }));
  };
  enter();
  screen.unmount();
  await waitFor(() => expect(keys()).toHaveLength(2));
  // Two requests seen does not mean that the loss of the second answer has been dealt with; the
  // short wait leaves time for that before the same entries are made again.
  await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
  enter();
  await waitFor(() => expect(keys()).toHaveLength(3));
  // Three requests are expected under two keys: the repeat shares the key of the first, while the
  // later entry counts as new despite its equal content.
  expect(new Set(keys()).size).toBe(2);
  // Drops the implementation that posts to the service, which would otherwise stay for the next
  // test.
  send.mockReset();
});

test('a choice stays while its options are read again, and goes once they lack it', async () => {
  render(<OrderForm />);
  const warehouseSent = async () => {
    // Needed before each save, because the form empties itself after the previous one and a
    // quantity of 0 would be refused.
    orderOneEach();
    await save();
    return send.mock.lastCall?.[0];
  };
  expect(await warehouseSent()).toHaveProperty('warehouseId', 'w1');
  // Until now the options were undefined, which leaves the choice alone. This list is known and
  // lacks "w1", so the choice is dropped.
  screen.rerender(<OrderForm wares={[{ value: 'w2', label: 'Şube' }]} />);
  expect(await warehouseSent()).toHaveProperty('warehouseId', '');
});
