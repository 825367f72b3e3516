/*
 * Runs `useEditForm` behind two text fields and checks what a save sends when the stored record
 * has changed since the form opened. The `vehicle` prop is the record that the form starts from,
 * `query.fetch` gives the record as it stands at the time of a save, and the mocks `update` and
 * `create` receive the request. The schema handed to the form decides whether a version, the
 * changed fields alone or the whole record is sent. Where both sides changed the same thing,
 * `VersionConflict` offers the choices that the tests press.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native';
import { z } from 'zod';
import { ApiRequestError } from '@/data';
import { setOfflineCacheScope } from '@/data/offline/offline-cache';
import { Button } from '@/design-system';
import { TextField } from '../fields/text-field';
import { press, type } from '../testing';
import { useEditForm } from './use-edit-form';
import { VersionConflict } from './version-conflict';

type Vehicle = { version: number; name: string; plate?: string; status?: string };

/**
 * The two differ in version and plate only. A typed name therefore goes together with the
 * colleague's change, while a typed plate collides with it.
 */
const opened: Vehicle = { version: 1, name: 'Kamyon', plate: '34 A 1' };
const fresh: Vehicle = { version: 2, name: 'Kamyon', plate: '06 B 2' };

/**
 * `whole` demands both fields, `changes` lets either be absent, and `versioned` adds the version
 * that lets the service refuse a stale save.
 */
const whole = z.object({ name: z.string(), plate: z.string() });
const changes = whole.partial();
const versioned = changes.extend({ version: z.number() });

const update = jest.fn<Promise<unknown>, [z.output<typeof changes>]>();
const create = jest.fn<Promise<unknown>, [z.output<typeof changes>]>();
const query = { key: 'vehicle', fetch: jest.fn(async () => fresh) };

type EditFormProps = { vehicle: Vehicle; schema?: typeof whole | typeof changes | typeof versioned };

function EditForm({ vehicle, schema = versioned }: EditFormProps) {
  const form = useEditForm({
    record: vehicle,
    query,
    initialValues: { name: '', plate: '' },
    schema,
    // The wrappers pass on the request alone, since the call assertions compare the full list of
    // arguments.
    create: (request) => create(request),
    update: (request) => update(request),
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

const shown = () => ['Ad', 'Plaka'].map((label) => screen.getByLabelText(label).props.value);

beforeEach(() => {
  jest.clearAllMocks();
  // `clearAllMocks` forgets calls but keeps implementations, so what one test makes these two
  // answer would otherwise last into the next.
  query.fetch.mockImplementation(async () => fresh);
  update.mockImplementation(async () => null);
});

// The first choice keeps the typed "Tır" and takes over the colleague's plate; the second drops
// "Tır", so nothing but the version is left to send. Both bodies carry version 2, the fresh one,
// as version 1 was just refused.
test.each([
  ['Değişikliklerimi güncel sürüme uygula', ['Tır', '06 B 2'], { name: 'Tır', version: 2 }],
  ['Sunucudaki güncel hali yükle', ['Kamyon', '06 B 2'], { version: 2 }],
])('after a refusal for a stale version: %s', async (choice, values, body) => {
  render(<EditForm vehicle={opened} />);
  type('Ad', 'Tır');
  update.mockRejectedValueOnce(new ApiRequestError('Kayıt değişti.', 409, 'CONFLICT'));
  await press('Kaydet');
  expect(screen.getByText('Kayıt değişti.')).toBeVisible();

  await press(choice);
  expect(screen.queryByText('Kayıt değişti.')).toBeNull();
  expect(shown()).toEqual(values);
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith(body);
});

test('without a version, only what was changed is sent, or the record as it stands by then with that', async () => {
  render(<EditForm vehicle={opened} schema={changes} />);
  type('Ad', 'Tır');
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith({ name: 'Tır' });
  screen.unmount();

  render(<EditForm vehicle={opened} schema={whole} />);
  type('Ad', 'Tır');
  await press('Kaydet');
  // The user never touched the plate, so the whole record goes out with the fetched "06 B 2" and
  // not with the "34 A 1" that the form opened with. Sending the old one would undo the
  // colleague's change.
  expect(update).toHaveBeenLastCalledWith({ name: 'Tır', plate: '06 B 2' });

  // The fetched name now equals the one just saved, which leaves the plate as the only clash:
  // opened as "34 A 1", stored as "06 B 2", typed as "35 C 3". The count stays at two, one call
  // from each form so far, because the question comes before anything is sent.
  query.fetch.mockResolvedValue({ ...fresh, name: 'Tır' });
  type('Plaka', '35 C 3');
  await press('Kaydet');
  expect(update).toHaveBeenCalledTimes(2);
  await press('Değişikliklerimi güncel sürüme uygula');
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith({ name: 'Tır', plate: '35 C 3' });

  // No fresh record would help against this refusal.
  update.mockRejectedValueOnce(new ApiRequestError('Kayıt kapatılmış.', 409, 'CONFLICT'));
  await press('Kaydet');
  expect(screen.queryByText('Kayıt kapatılmış.')).toBeNull();
});

test('a change of what a colleague has changed as well is asked about, also where changes are sent alone', async () => {
  render(<EditForm vehicle={opened} schema={changes} />);
  type('Plaka', '35 C 3');
  await press('Kaydet');
  // The request has no version by which the service could notice the clash, so the form has to
  // find it before it sends.
  expect(update).not.toHaveBeenCalled();
  await press('Değişikliklerimi güncel sürüme uygula');
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith({ plate: '35 C 3' });
});

// The first row makes the fetch itself fail with 404, the second returns a record whose status has
// become POSTED. Each must show its own reason and still offer the way to a new record.
test.each([
  ['deleted', new ApiRequestError('Bu kayıt artık yok.', 404, 'NOT_FOUND'), /başka biri sildi/],
  ['posted', { ...fresh, status: 'POSTED' }, /Kesinleşen kayıt düzenlenemez/],
])('what was typed into a record that a colleague has %s can become a new one', async (_, now, reason) => {
  query.fetch.mockImplementation(async () => {
    if (now instanceof Error) throw now;
    return now;
  });
  update.mockRejectedValue(new ApiRequestError('Kesinleşen kayıt düzenlenemez.', 409, 'CONFLICT'));
  render(<EditForm vehicle={opened} schema={whole} />);
  type('Ad', 'Tır');
  await press('Kaydet');
  screen.getByText(reason);
  await press('Yeni kayıt yap');
  // The new record starts from what the form showed, so the plate is "34 A 1" even where the
  // fetched record says "06 B 2".
  expect(shown()).toEqual(['Tır', '34 A 1']);
  await press('Kaydet');
  expect(create).toHaveBeenLastCalledWith({ name: 'Tır', plate: '34 A 1' });
});

test('what the record has chosen stays in sight and in the save, also once it is out of use', async () => {
  const record = {
    driverUserId: 'u1',
    driverName: 'Ayşe Kaya',
    garage: { id: 'g1', name: 'Tuzla' },
    depotId: 'd1',
    type: 'Kapalı',
  };
  const submit = jest.fn(async () => null);
  const { result } = renderHook(() =>
    useEditForm({
      record,
      query: { key: 'van', fetch: async () => record },
      initialValues: { driverUserId: '', garageId: '', depotId: '', type: '' },
      toValues: ({ garage }) => ({ garageId: garage.id }),
      choices: { driverUserId: [], garageId: [], depotId: [], type: [] },
      schema: z.object({ driverUserId: z.string(), garageId: z.string() }),
      submit,
    }),
  );
  // All lists of choices are empty, so each label has to come from the record: from `driverName`
  // beside the id, from the nested `garage`, and from the value itself for `type`. Nothing names
  // the depot, which gets the fallback text.
  const names = (['driverUserId', 'garageId', 'depotId', 'type'] as const).map(
    (name) => result.current.choice(name).options?.[0]?.label,
  );
  expect(names).toEqual(['Ayşe Kaya', 'Tuzla', 'Adı bilinmiyor', 'Kapalı']);
  await act(async () => void (await result.current.save()));
  // The schema names two of the four fields, and only those reach `submit`.
  expect(submit).toHaveBeenCalledWith({ driverUserId: 'u1', garageId: 'g1' }, expect.anything());
});

test('a save ends when another company is chosen before it has left', async () => {
  let answer = (_: Vehicle) => {};
  // The fetch is held open, so the save is still under way, with nothing sent, when the scope
  // changes. It then answers with the unchanged record, so no clash can be what keeps `update`
  // from being called.
  query.fetch.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  render(<EditForm vehicle={opened} schema={whole} />);
  type('Ad', 'Tır');
  await press('Kaydet');
  setOfflineCacheScope('another company');
  await act(async () => answer(opened));
  expect(update).not.toHaveBeenCalled();
});

test('what the user has saved last is no change by others, even if its answer was lost', async () => {
  // The second fetch returns "Tır": the first save was stored although its answer timed out.
  // Opened as "Kamyon", stored as "Tır" and typed as "Otobüs" would look like a clash, but "Tır"
  // is what this form sent, so the save goes through without a question.
  query.fetch.mockResolvedValueOnce(opened).mockResolvedValueOnce({ ...opened, name: 'Tır' });
  render(<EditForm vehicle={opened} schema={whole} />);
  type('Ad', 'Tır');
  update.mockRejectedValueOnce(new ApiRequestError('Yanıt alınamadı.', 504, 'TIMEOUT'));
  await press('Kaydet');
  type('Ad', 'Otobüs');
  await press('Kaydet');
  expect(update).toHaveBeenLastCalledWith({ name: 'Otobüs', plate: '34 A 1' });
});

test('a newer record fills the form only while nothing of the user would be lost', () => {
  render(<EditForm vehicle={opened} />);
  const receive = (vehicle: Vehicle) => act(() => screen.rerender(<EditForm vehicle={vehicle} />));
  receive(fresh);
  expect(shown()).toEqual(['Kamyon', '06 B 2']);
  // An answer leaves out what a colleague has emptied.
  receive({ version: 2, name: 'Kamyon' });
  expect(shown()).toEqual(['Kamyon', '']);

  type('Ad', 'Tır');
  receive({ version: 3, name: 'Otobüs', plate: '35 C 3' });
  // Once something is typed, a newer record fills in nothing, not even the untouched plate, which
  // stays empty instead of becoming "35 C 3".
  expect(shown()).toEqual(['Tır', '']);
});
